/*
 * Draws pictures, letters and shadows as batches of quads, each batch with one node, mesh and
 * material. A derived constructor makes its mesh and hands it to Build, which must have run before
 * a sorting order is set. Callers fill the lists, and Show uploads them to the material as vector
 * arrays. The lists go up at full length, so each kind blanks the quads it doesn't use. Pictures
 * and letters then move to the player's figure, while the shadows' node takes on only the height
 * of the ground.
 */
#include "object/quads/CombineRenderer.h"

#include <utility>

#include "core/questions/SceneProxy.h"
#include "engine/graphics/Texture.h"
#include "engine/render/MeshRenderer.h"
#include "object/display/DisplayObject.h"
#include "object/info/ObjectConfig.h"
#include "object/model/SceneObjectUtil.h"
#include "resource/questions/ShaderRegistry.h"

namespace object {

using core::CombineType;
using engine::Vector4;

namespace {

// Keys for ShaderRegistry::GetShader, passed on by Build.
enum ShaderNumber {
    eBlobs = 42,
    eTintedPanes = 43,
    ePanes = 45,
    eLetters = 46,
    eSplitTintedPanes = 47,
    eSplitPanes = 48
};

const engine::PropertyId& PlacesId() {
    static const engine::PropertyId id("_PosOffset");
    return id;
}
const engine::PropertyId& ColorsId() {
    static const engine::PropertyId id("_Color");
    return id;
}

/// Quads on the ground, each with its number in y.
class BottomShadowQuad : public render::ScreenCombineQuad {
public:
    explicit BottomShadowQuad(int count)
        : ScreenCombineQuad(count, "BottomShadow",
                            {.corners = {{{-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {0.5f, 0, -0.5f}, {-0.5f, 0, -0.5f}}},
                             .next = {0, 1, 0},
                             .triangles = {0, 1, 2, 0, 2, 3},
                             .onlyPlaces = true}) {}
};

}  // namespace

// ---- What all have ----

CombineRenderer::CombineRenderer(const std::string& nodeName) : node_(engine::Create<engine::Node>(nodeName)) {}

// The node goes first, because its components still refer to the material and the mesh. mesh_ is
// freed after this body.
CombineRenderer::~CombineRenderer() {
    engine::DestroyImmediate(node_);
    engine::DestroyImmediate(material_);
}

void CombineRenderer::Build(std::unique_ptr<render::MeshWrapper> mesh, int shaderId,
                            engine::Handle<engine::Texture> texture) {
    mesh_ = std::move(mesh);
    material_ = engine::Create<engine::Material>(core::Ask<resource::ShaderRegistry>().GetShader(shaderId).Get());
    material_->SetMainTexture(texture);
    node_->AddComponent<engine::MeshFilter>()->SetSharedMesh(mesh_->Mesh());
    node_->AddComponent<engine::MeshRenderer>()->SetMaterial(material_);
    SceneObjectUtil::EnsureOption(*node_);
}

void CombineRenderer::SetVisible(bool visible) {
    if (node_) node_->SetActive(visible);
}

// Reads the MeshRenderer that Build adds, so it has to come after Build.
void CombineRenderer::SetSortingOrder(int order) {
    if (node_) node_->GetComponent<engine::MeshRenderer>()->sortingOrder = order;
}

// Leaves the node where it was while there is no player or the player has no figure yet.
void CombineRenderer::FollowPlayer() {
    const DisplayObjectManager* objects = DisplayObjectManager::Instance;
    const std::uint32_t player = objects ? objects->GetVIPObject() : 0;
    if (player == 0 || !node_) return;
    const auto figure = objects->GetDisplayObject(player);
    if (!figure) return;
    node_->GetTransform().SetPosition(figure->GetMapPlace());
}

// ---- Pictures ----

UICombineSprite::UICombineSprite(CombineType type, const engine::Material& look)
    : CombineRenderer(type == CombineType::eCT_ImageTrans ? "ScreenCombineTransSprite" : "ScreenCombineUnTransSprite"),
      isColored_(type == CombineType::eCT_ImageTrans) {
    engine::Texture* alpha = look.GetTexture("_MainTex_Alpha");
    engine::Texture* texture = look.MainTexture();
    auto mesh = std::make_unique<render::ScreenCombineQuad>(isColored_ ? 80 : 120, GetNode()->name);
    // Only borrowed: Build takes the mesh over, and the base class keeps it as long as this object
    // lives.
    mesh_ = mesh.get();
    // Two choices give four shaders: eCT_ImageTrans with a split alpha texture gets
    // eSplitTintedPanes, without one eTintedPanes; the solid kind gets eSplitPanes or ePanes.
    Build(std::move(mesh), isColored_ ? (alpha ? eSplitTintedPanes : eTintedPanes) : (alpha ? eSplitPanes : ePanes),
          texture);
    if (alpha) Material()->SetTexture("_MainTex_Alpha", alpha);
    // This is set on the texture itself, so whatever else draws with it is filtered the same way.
    if (texture) texture->filterMode = engine::FilterMode::Point;
}

// Doesn't check for room. Ask IsFull first, as CombineSheets::Next does.
void UICombineSprite::Add(Vector4 place, Vector4 uv, Vector4 color) {
    mesh_->SetPosOffset(count_, place);
    mesh_->SetUVOffset(count_, uv);
    mesh_->SetColor(count_, color);
    ++count_;
}

void UICombineSprite::Show() {
    // Blanks what the last Show drew beyond today's count. After 5 quads and now 3, quads 3 and 4
    // get an empty place; without this they would stay on the screen.
    for (int quad = count_; quad < shown_; ++quad) mesh_->SetPosOffset(quad, {});
    shown_ = count_;
    if (!Material()) return;
    static const engine::PropertyId kPieces("_UVOffset");
    Material()->SetVectorArray(PlacesId(), mesh_->GetPosOffsets());
    Material()->SetVectorArray(kPieces, mesh_->GetUVOffsets());
    // Add stores colours for solid pictures too, but only the tinted shaders are given them.
    if (isColored_) Material()->SetVectorArray(ColorsId(), mesh_->GetColors());
    FollowPlayer();
}

// ---- Letters ----

UICombineWord::UICombineWord(engine::Texture& texture) : CombineRenderer("UICombineWord") {
    // Each letter takes four entries in the corner list, so 48 letters make 192.
    Build(std::make_unique<render::ScreenCombineWord>(kLetters * 4, "ScreenCombineWord"), eLetters, &texture);
    texture.filterMode = engine::FilterMode::Point;
    SetSortingOrder(s_nextOrder++);
}

void UICombineWord::Add(const Corners& corners, Vector4 color) {
    corners_.insert(corners_.end(), corners.begin(), corners.end());
    colors_.push_back(color);
}

void UICombineWord::Clear() {
    corners_.clear();
    colors_.clear();
}

// Pads both lists to full length, which blanks the unused letters: with 3 letters, 12 corners
// become 192 and 3 colours become 48. IsFull is true afterwards, so Clear must come before the
// next Add.
void UICombineWord::Show() {
    corners_.resize(kLetters * 4);
    colors_.resize(kLetters);
    if (!Material()) return;
    static const engine::PropertyId kCorners("_PosUV");
    Material()->SetVectorArray(kCorners, corners_);
    Material()->SetVectorArray(ColorsId(), colors_);
    FollowPlayer();
}

// ---- Shadows ----

BottomShadowObject::BottomShadowObject(engine::Handle<engine::Texture> texture)
    : CombineRenderer("BottomShadowObject") {
    auto mesh = std::make_unique<BottomShadowQuad>(kShadows);
    mesh_ = mesh.get();
    Build(std::move(mesh), eBlobs, texture);
}

void BottomShadowObject::Show(std::span<CombineRecord* const> shadows) {
    const auto& scene = core::Ask<core::SceneProxy>();
    const bool hasHeight = scene.HasSceneHeight();
    SetVisible(hasHeight || ObjectConfig::s_bBottomShadowAlways);
    if (!GetNode() || !Material()) return;
    // Goes through all 100 quads each time, so a shadow that is gone is blanked without any count
    // being kept. Records past the hundredth are not drawn.
    for (int i = 0; i < kShadows; ++i)
        mesh_->SetPosOffset(i, i < std::ssize(shadows) ? shadows[static_cast<std::size_t>(i)]->rect : Vector4());
    Material()->SetVectorArray(PlacesId(), mesh_->GetPosOffsets());
    // One height serves all shadows, taken at the origin of the true world; without scene heights
    // the configured one is used.
    const float height = hasHeight ? scene.GetHeight(core::WorldType::eTrueWorld, 0, 0) : ObjectConfig::s_fShadowHeight;
    GetNode()->GetTransform().SetPosition({0, height, 0});
}

}  // namespace object
