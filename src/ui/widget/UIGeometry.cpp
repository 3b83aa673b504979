/*
 * Appends one widget's vertices, moved by the matrix that was last set, to buffers shared with
 * other widgets. The lists there run parallel, entry by entry, which holds as long as the widget
 * filled its own lists to one length.
 */
#include "ui/widget/UIGeometry.h"

namespace ui {

using engine::Vector3;
using engine::Vector4;

void UIGeometry::Clear() {
    verts.clear();
    uvs.clear();
    colors.clear();
    extraUVs.clear();
}

namespace {

template <class T>
void Append(std::vector<T>& to, const std::vector<T>& from) {
    to.insert(to.end(), from.begin(), from.end());
}

}  // namespace

void UIGeometry::AppendMoved(std::vector<Vector3>& to) const {
    std::size_t first = to.size();
    to.resize(first + verts.size());
    const engine::Matrix4x4 toPanel = toPanel_;  // the loop writes numbers, too
    // Columns lie one after the other, so m[12] to m[14] are the shift. The bottom row is left
    // out: the matrix has to be affine.
    const float* m = toPanel.m;
    Vector3* moved = to.data() + first;
    for (Vector3 p : verts)
        *moved++ = {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
                    m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
}

void UIGeometry::AppendToBuffers(const UIBuffers& buffers) const {
    // Has to come before AppendMoved, while buffers.verts still has its old length. With 8
    // vertices there and 4 new ones, uv2 is padded to 8 and ends at 12.
    if (buffers.uv2) {
        // Only some pictures fill the second channel. The others' vertices keep their places in it.
        buffers.uv2->resize(buffers.verts.size());
        Append(*buffers.uv2, extraUVs);
        buffers.uv2->resize(buffers.verts.size() + verts.size());
    }
    AppendMoved(buffers.verts);
    Append(buffers.uvs, uvs);
    Append(buffers.cols, colors);
    // The vertices are in by now, so resizing fills just the new places, all with one normal.
    if (buffers.norms) buffers.norms->resize(buffers.verts.size(), toPanel_.MultiplyVector({0, 0, -1}).Normalized());
    if (buffers.tans) {
        Vector3 tangent = toPanel_.MultiplyVector({1, 0, 0}).Normalized();
        buffers.tans->resize(buffers.verts.size(), Vector4{tangent.x, tangent.y, tangent.z, -1});
    }
}

void UIGeometry::AppendToBuffersWithUVOffset(const UIBuffers& buffers, Vector4 offset) const {
    AppendMoved(buffers.verts);
    for (engine::Vector2 uv : uvs) buffers.uvs.push_back({uv.x + offset.x, uv.y + offset.y});
    Append(buffers.cols, colors);
}

}  // namespace ui
