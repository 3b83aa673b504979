/*
 * Draws many pictures of one texture as a single mesh. The background owns arrays of vertices,
 * texture coordinates and alphas, and a quad writes to the four places that start at 4 times its
 * index. AddQuad takes a free index and DestroyObject gives it back, while Grow makes more when
 * none is left. Changes stay in the arrays until UploadMesh hands them to the mesh. The texture
 * should be set before quads are added, since SetTexture doesn't work out their coordinates again.
 */
#include "scene/flat/MergedBackground.h"

#include <algorithm>
#include <cmath>

#include "core/config/ScreenConfig.h"
#include "core/service/Provided.h"
#include "engine/graphics/Texture.h"
#include "engine/render/MeshRenderer.h"
#include "resource/questions/ShaderRegistry.h"

namespace scene {

using engine::Rect;
using engine::Vector2;
using engine::Vector3;

std::array<Vector2, 4> CornersOf(const Rect& box) {
    // The order belongs to kQuadTriangles and is the same for vertices and texture coordinates;
    // changing one alone would twist the pictures.
    return {Vector2{box.x, box.y}, {box.XMax(), box.YMax()}, {box.XMax(), box.y}, {box.x, box.YMax()}};
}

// ---- One picture ----

void MergedQuad::Setup(const Rect& part) {
    // A quad is used again and again, so what its last user set must go. This comes before
    // SetTextureRect, which computes the vertices from it.
    position_ = {};
    scale_ = {1, 1};
    rotation_ = {};
    isEnabled_ = true;
    SetAlpha(1);
    SetTextureRect(part);
}

void MergedQuad::Clear() {
    isEnabled_ = false;
    position_ = scale_ = {};
    const std::ptrdiff_t first = 4 * index_;
    // With its four corners in one point the quad covers no area. The mesh keeps its triangles, so
    // nobody else's index moves.
    std::fill_n(owner_.vertices_.begin() + first, 4, Vector3());
    std::fill_n(owner_.alphas_.begin() + first, 4, Vector2());
}

void MergedQuad::SetAlpha(float alpha) {
    // Alpha travels in the x of the second set of texture coordinates, the same for the four
    // corners.
    std::fill_n(owner_.alphas_.begin() + 4 * index_, 4, Vector2{std::clamp(alpha, 0.0f, 1.0f), 0});
}
void MergedQuad::SetPosition(Vector2 position) {
    position_ = position;
    UpdateVertices();
}
void MergedQuad::SetScale(Vector2 scale) {
    scale_ = scale;
    UpdateVertices();
}
void MergedQuad::SetRotation(engine::Quaternion rotation) {
    rotation_ = rotation;
    UpdateVertices();
}

void MergedQuad::SetTextureRect(const Rect& part) {
    // Half of the size in units: 200 pixels at 100 per unit give 1.
    halfSize_ = Vector2{part.width, part.height} * (0.5f / core::ScreenConfig::PixelsPerUnit);
    if (const engine::Texture* texture = owner_.texture_.Get()) {
        const auto width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
        // Pixels become fractions of the texture: 200 by 100 from the corner of a 400 by 400 one
        // ends at 0.5, 0.25. Without a texture the old coordinates stay.
        std::ranges::copy(CornersOf({part.x / width, part.y / height, part.width / width, part.height / height}),
                          owner_.uvs_.begin() + 4 * index_);
    }
    UpdateVertices();
}

void MergedQuad::UpdateVertices() {
    std::ranges::transform(CornersOf({-halfSize_.x, -halfSize_.y, 2 * halfSize_.x, 2 * halfSize_.y}),
                           owner_.vertices_.begin() + 4 * index_, [this](Vector2 corner) {
                               // Scaled first, then turned about its middle, then moved.
                               return Vector3{position_.x, position_.y, 0} +
                                      rotation_ * Vector3{corner.x * scale_.x, corner.y * scale_.y, 0};
                           });
}

engine::Bounds MergedQuad::GetBounds() const {
    return {{position_.x, position_.y, 0}, {halfSize_.x * scale_.x, halfSize_.y * scale_.y, 0}};
}

void MergedQuad::Destroy() {
    owner_.DestroyObject(index_);
}

std::unique_ptr<MergedQuad> MergedQuadFactory::CreateQuad(int index, MergedBackground& owner) {
    return std::make_unique<MergedQuad>(index, owner);
}

engine::Material* MergedQuadFactory::CreateMaterial() {
    constexpr int kShader = 50001;
    // Whoever asks for the material has to destroy it, as RecreateMaterial and the destructor do.
    return engine::Create<engine::Material>(core::Ask<resource::ShaderRegistry>().GetShader(kShader).Get());
}

// ---- All of them ----

MergedBackground::MergedBackground(int width, int height, std::shared_ptr<MergedQuadFactory> factory)
    : bounds_{Vector3{static_cast<float>(width), static_cast<float>(height), 0} * 0.5f,
              Vector3{static_cast<float>(width), static_cast<float>(height), 0} * 0.5f},
      factory_(factory ? std::move(factory) : std::make_shared<MergedQuadFactory>()),
      node_(engine::Create<engine::Node>("MergedBackground")),
      mesh_(engine::Create<engine::Mesh>()) {
    // The renderer must be there before RecreateMaterial looks for it. Grow comes last and passes
    // this object to the factory while it is still being constructed.
    mesh_->MarkDynamic();
    node_->AddComponent<engine::MeshFilter>()->SetSharedMesh(mesh_);
    node_->AddComponent<engine::MeshRenderer>();
    RecreateMaterial();
    Grow();
}

MergedBackground::~MergedBackground() {
    engine::DestroyImmediate(node_);
    engine::DestroyImmediate(mesh_);
    engine::DestroyImmediate(material_);
}

void MergedBackground::SetTexture(engine::Texture* texture) {
    texture_ = texture;
    material_->SetMainTexture(texture);
}

void MergedBackground::RecreateMaterial() {
    // The old material is destroyed after the renderer has got the new one, so the renderer
    // doesn't hold a dead one in between.
    const engine::Handle<engine::Material> before = std::exchange(material_, factory_->CreateMaterial());
    material_->SetMainTexture(texture_.Get());
    node_->GetComponent<engine::MeshRenderer>()->SetSharedMaterial(material_);
    engine::DestroyImmediate(before);
}

/// To twice as many.
void MergedBackground::Grow() {
    constexpr std::size_t kFirst = 256;
    // 256 at first, then 512, 1024 and so on. Quads are held by pointer, so references from
    // AddQuad survive this.
    const std::size_t count = std::max(kFirst, 2 * quads_.size());
    vertices_.resize(4 * count);
    uvs_.resize(4 * count);
    alphas_.resize(4 * count, {1, 0});
    for (int i = static_cast<int>(quads_.size()); std::cmp_less(i, count); ++i) {
        quads_.push_back(factory_->CreateQuad(i, *this));
        free_.push_back(i);
    }
    std::vector<int> triangles;
    for (std::size_t i = 0; i < count; ++i)
        for (int corner : kQuadTriangles) triangles.push_back(static_cast<int>(4 * i) + corner);
    // Vertices go before the triangles, which point into them.
    mesh_->SetVertices(vertices_);
    mesh_->SetNormals(std::vector(vertices_.size(), Vector3{0, 0, -1}));
    mesh_->SetTriangles(triangles);
    UploadMesh();
}

MergedQuad& MergedBackground::AddQuad(const Rect& part) {
    if (free_.empty()) Grow();
    // The index that has been free longest comes first. A reference kept after Destroy will in
    // time mean somebody else's picture.
    MergedQuad& quad = *quads_[static_cast<std::size_t>(free_.front())];
    free_.pop_front();
    quad.Setup(part);
    return quad;
}

void MergedBackground::DestroyObject(int quad) {
    // An index out of range throws, a negative one too, as the cast makes it huge.
    MergedQuad& gone = *quads_.at(static_cast<std::size_t>(quad));
    // Otherwise a second call would queue the index twice, and two callers would share one quad.
    if (!gone.Enable()) return;
    gone.Clear();
    free_.push_back(quad);
}

void MergedBackground::Clear() {
    // Quads that are free already are passed over by DestroyObject.
    for (const auto& quad : quads_) quad->Destroy();
}

void MergedBackground::UploadMesh() {
    mesh_->SetVertices(vertices_);
    mesh_->SetUV(0, std::span<const Vector2>(uvs_));
    mesh_->SetUV(1, std::span<const Vector2>(alphas_));
    // The whole map's area, whatever the quads cover, so moving them doesn't change it.
    mesh_->bounds = bounds_;
}

}  // namespace scene
