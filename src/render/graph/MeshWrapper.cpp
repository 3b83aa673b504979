/*
 * Builds meshes of quads, each filled once in the constructor of its kind. The constructors gather
 * corners and texture coordinates, and SetQuads makes the index list and hands all three to the
 * mesh. The combined kinds put a running number into z.
 */
#include "render/graph/MeshWrapper.h"

#include <algorithm>

namespace render {
namespace {

using engine::Vector2;
using engine::Vector3;

// Corners run from bottom left by way of bottom right and top right to top left, with y from -1 to
// 0. kWholeTexture has the same order.
constexpr std::array<Vector3, 4> kPane{{{0, -1, 0}, {1, -1, 0}, {1, 0, 0}, {0, 0, 0}}};
constexpr std::array<int, 6> kPaneTriangles{0, 1, 3, 3, 1, 2};

constexpr std::array<Vector2, 4> kWholeTexture{{{0, 0}, {1, 0}, {1, 1}, {0, 1}}};

}  // namespace

MeshWrapper::MeshWrapper(std::string label)
    : TrackedObject(label.empty() ? std::nullopt : std::optional(std::move(label))),
      mesh_(engine::Create<engine::Mesh>()) {}

void MeshWrapper::Destroy() {
    engine::DestroyImmediate(mesh_);
}

// The triangles number the corners of one quad, and each further quad adds 4: with kPaneTriangles
// the second gets 4, 5, 7, 7, 5, 6. There must be a whole number of quads, and one uv for each
// corner.
void MeshWrapper::SetQuads(std::span<const Vector3> corners, std::span<const Vector2> uvs,
                           std::array<int, 6> triangles) {
    std::vector<int> indices;
    for (int first = 0; first < std::ssize(corners); first += 4)
        for (int corner : triangles) indices.push_back(first + corner);
    mesh_->SetVertices(corners);
    mesh_->SetUV(0, uvs);
    mesh_->SetTriangles(indices);
}

ScreenCombineQuad::ScreenCombineQuad(int count, std::string label)
    : ScreenCombineQuad(count, std::move(label), {kPane, {0, 0, 1}, kPaneTriangles}) {}

ScreenCombineQuad::ScreenCombineQuad(int count, std::string label, const Shape& shape) : MeshWrapper(std::move(label)) {
    // A negative count gives empty lists and no quads, as the loop below doesn't run either.
    const auto size = static_cast<std::size_t>(std::max(count, 0));
    posOffsets_.resize(size);
    if (!shape.onlyPlaces) {
        uvOffsets_.resize(size);
        colors_.resize(size);
    }
    std::vector<Vector3> corners;
    std::vector<Vector2> uvs;
    for (int quad = 0; quad < count; ++quad) {
        for (Vector3 corner : shape.corners) corners.push_back(corner + shape.next * static_cast<float>(quad));
        uvs.insert(uvs.end(), kWholeTexture.begin(), kWholeTexture.end());
    }
    SetQuads(corners, uvs, shape.triangles);
}

ScreenCombineWord::ScreenCombineWord(int corners, std::string label) : MeshWrapper(std::move(label)) {
    std::vector<Vector3> places;
    std::vector<Vector2> uvs;
    // An incomplete letter is dropped: 10 corners give 8. Here z counts corners, not quads, so the
    // second letter has 4 to 7.
    for (int number = 0; number < corners / 4 * 4; ++number) {
        const auto corner = static_cast<std::size_t>(number % 4);
        places.push_back(kPane[corner] + Vector3{0, 0, static_cast<float>(number)});
        uvs.push_back(kWholeTexture[corner]);
    }
    SetQuads(places, uvs, kPaneTriangles);
}

ScreenQuad::ScreenQuad() {
    const Vector3 corners[] = {{0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {1, 1, 0}};
    const Vector2 uvs[] = {{0, 1}, {1, 1}, {0, 0}, {1, 0}};
    SetQuads(corners, uvs, {0, 2, 3, 0, 3, 1});
}

}  // namespace render
