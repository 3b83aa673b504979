/*
 * Gives a sprite its texture part, colour and size, either through the material or by rewriting
 * mesh data. SpriteMesh_n sets scale, offset and colour on the material; SpriteMesh_o,
 * SpriteMesh_s and MeshSize keep the original mesh values and work out new ones from them, so that
 * changes don't pile up. The init methods fetch the material or mesh, and until then the updates
 * write nothing. Values last written are remembered, which saves work when nothing changed.
 * SpriteMeshRender_o stores the originals of many sprites in shared lists, from which SpriteMesh_o
 * can fetch its own by index.
 */
#include "render/effectparts/SpriteMesh.h"

#include <algorithm>
#include <cmath>

#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"

namespace render {

using engine::Color;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

ENGINE_DEFINE(SpriteMesh_n, BaseEffect, "ZR.EffectMake.SpriteMesh_n") {
    type.Stored("m_RectEnable", &SpriteMesh_n::m_RectEnable)
        .Stored("m_Color", &SpriteMesh_n::m_Color)
        .Stored("m_UvScale", &SpriteMesh_n::m_UvScale)
        .Stored("m_UvOffset", &SpriteMesh_n::m_UvOffset)
        .Stored("m_Mat", &SpriteMesh_n::m_Mat)
        .Stored("m_MainTexName", &SpriteMesh_n::m_MainTexName)
        .Stored("m_ColorName", &SpriteMesh_n::m_ColorName)
        .Member("V_RectEnable", &SpriteMesh_n::m_RectEnable)
        .Member("V_Color", &SpriteMesh_n::V_Color, &SpriteMesh_n::SetV_Color)
        .Member("V_UvScale", &SpriteMesh_n::V_UvScale, &SpriteMesh_n::SetV_UvScale)
        .Member("V_UvOffset", &SpriteMesh_n::V_UvOffset, &SpriteMesh_n::SetV_UvOffset)
        .Member("V_UvRect", &SpriteMesh_n::V_UvRect, &SpriteMesh_n::SetV_UvRect);
}
ENGINE_DEFINE(SpriteMeshRender_o::SpriteMeshData_o, engine::Record, "ZR.EffectMake.SpriteMeshData_o") {
    type.Stored("v_vVertex", &SpriteMeshData_o::v_vVertex)
        .Stored("v_vUv", &SpriteMeshData_o::v_vUv)
        .Stored("v_vColor", &SpriteMeshData_o::v_vColor);
}
ENGINE_DEFINE(SpriteMeshRender_o, engine::Component, "ZR.EffectMake.SpriteMeshRender_o") {
    type.Stored("v_VertexPoint", &SpriteMeshRender_o::v_VertexPoint)
        .Stored("v_UvPoint", &SpriteMeshRender_o::v_UvPoint)
        .Stored("v_ColorPoint", &SpriteMeshRender_o::v_ColorPoint)
        .Stored("v_MeshDataList", &SpriteMeshRender_o::v_MeshDataList);
}
ENGINE_DEFINE(SpriteMesh_o, BaseEffect, "ZR.EffectMake.SpriteMesh_o") {
    type.Stored("v_SizeEnable", &SpriteMesh_o::v_SizeEnable)
        .Stored("v_Size", &SpriteMesh_o::v_Size)
        .Stored("v_ColorEnable", &SpriteMesh_o::v_ColorEnable)
        .Stored("v_Color", &SpriteMesh_o::v_Color)
        .Stored("v_UvRectEnable", &SpriteMesh_o::v_UvRectEnable)
        .Stored("v_UvOffsetEnable", &SpriteMesh_o::v_UvOffsetEnable)
        .Stored("v_UvOffset", &SpriteMesh_o::v_UvOffset)
        .Stored("v_UvRect", &SpriteMesh_o::v_UvRect)
        .Stored("v_bDataIndex", &SpriteMesh_o::v_bDataIndex)
        .Stored("v_MeshRender", &SpriteMesh_o::v_MeshRender)
        .Stored("m_vVertex", &SpriteMesh_o::m_vVertex)
        .Stored("m_vUv", &SpriteMesh_o::m_vUv)
        .Stored("m_vColor", &SpriteMesh_o::m_vColor)
        .Member("V_Size", &SpriteMesh_o::V_Size, &SpriteMesh_o::SetV_Size)
        .Member("V_Color", &SpriteMesh_o::V_Color, &SpriteMesh_o::SetV_Color)
        .Member("V_UvOffset", &SpriteMesh_o::V_UvOffset, &SpriteMesh_o::SetV_UvOffset)
        .Member("V_UvRect", &SpriteMesh_o::v_UvRect)
        .Method("F_SetEnable", &SpriteMesh_o::F_SetEnable)
        .Method("F_RecordMesh", &SpriteMesh_o::F_RecordMesh);
}
ENGINE_DEFINE(SpriteMesh_s, BaseEffect, "ZR.EffectMake.SpriteMesh_s") {
    type.Stored("m_RectEnable", &SpriteMesh_s::m_RectEnable)
        .Stored("m_Color", &SpriteMesh_s::m_Color)
        .Stored("m_UvOffset", &SpriteMesh_s::m_UvOffset)
        .Stored("m_MeshFilter", &SpriteMesh_s::m_MeshFilter)
        .Member("V_RectEnable", &SpriteMesh_s::m_RectEnable)
        .Member("V_Color", &SpriteMesh_s::V_Color, &SpriteMesh_s::SetV_Color)
        .Member("V_UvOffset", &SpriteMesh_s::V_UvOffset, &SpriteMesh_s::SetV_UvOffset)
        .Member("V_UvRect", &SpriteMesh_s::V_UvRect, &SpriteMesh_s::SetV_UvRect)
        .Member("V_MeshFilter", &SpriteMesh_s::m_MeshFilter);
}
ENGINE_DEFINE(MeshSize, engine::Component, "ZR.EffectMake.MeshSize") {
    type.Stored("v_Size", &MeshSize::v_Size)
        .Stored("m_vVertex", &MeshSize::m_vVertex)
        .Member("V_Size", &MeshSize::V_Size, &MeshSize::SetV_Size)
        .Method("UpdateSize", &MeshSize::UpdateSize)
        .Method("F_InitMesh", &MeshSize::F_InitMesh)
        .Method("F_RecordMesh", &MeshSize::F_RecordMesh);
}

// Climbs to the root and puts the names together on the way back, as in "root/arm/flash". Messages
// use it to tell nodes of the same name apart.
std::string GetObjectPath(const engine::Node& node) {
    const engine::Transform* parent = node.GetTransform().Parent();
    return parent ? GetObjectPath(parent->GetNode()) + "/" + node.name : node.name;
}

// ---- By the material ----

void SpriteMesh_n::F_InitSprite() {
    // A material already stored in m_Mat stays in use where the node has none of its own; the
    // error comes only when both are missing.
    if (engine::Material* own = FindOwnMaterial()) m_Mat = own;
    if (!m_Mat) engine::Log::Error("物体：" + GetObjectPath(GetNode()) + "找不到材质");
}

// Scale and Offset split MapUv into the two values a material takes: uv * Scale() + Offset()
// equals MapUv of the same uv. A part 0.25 wide with a scale of 2 gives 0.5.
Vector2 SpriteMesh_n::Scale() const {
    return m_RectEnable ? Vector2{part_.z * m_UvScale.x, part_.w * m_UvScale.y} : m_UvScale;
}
Vector2 SpriteMesh_n::Offset() const {
    // Mapping the zero point gives the part's lower left corner, scaled and moved: a part starting
    // at 0.5 with scale 2 and offset 0.1 gives 1.1.
    return m_RectEnable ? MapUv({}, part_, {m_UvScale.x, m_UvScale.y, m_UvOffset.x, m_UvOffset.y}) : m_UvOffset;
}

void SpriteMesh_n::UpdateUvRect(Vector4 part) {
    // Without a material it leaves before part_ is set, so the same part still counts as new once
    // there is one. The colour, scale and offset updates below keep to the same order.
    if (part == part_ || !m_Mat) return;
    part_ = part;
    if (!m_RectEnable) return;
    m_Mat->SetTextureScale(m_MainTexName, Scale());
    m_Mat->SetTextureOffset(m_MainTexName, Offset());
}

void SpriteMesh_n::UpdateColor() {
    if (m_Color == oldColor_ || !m_Mat) return;
    oldColor_ = m_Color;
    m_Mat->SetColor(m_ColorName, m_Color);
}

void SpriteMesh_n::UpdateUvScale() {
    if (m_UvScale == oldScale_ || !m_Mat) return;
    oldScale_ = m_UvScale;
    m_Mat->SetTextureScale(m_MainTexName, Scale());
}

void SpriteMesh_n::UpdateUvOffset() {
    if (m_UvOffset == oldOffset_ || !m_Mat) return;
    oldOffset_ = m_UvOffset;
    m_Mat->SetTextureOffset(m_MainTexName, Offset());
}

// ---- By the mesh ----

SpriteSource::SpriteSource(const engine::Mesh& mesh)
    : m_vVertex(mesh.Vertices()), m_vUv(mesh.UV()), m_vColor(mesh.Colors()) {
    // Tinting multiplies, so a mesh without colours needs white ones, one for each vertex, to take
    // on the tint exactly.
    if (m_vColor.empty()) m_vColor.assign(m_vVertex.size(), engine::kWhite);
}

void SpriteSource::WriteVertices(engine::Mesh& mesh, Vector3 size) const {
    // Works on a copy: size 2 and later size 3 must give three times the original, not six times.
    std::vector<Vector3> scaled = m_vVertex;
    for (Vector3& vertex : scaled) vertex = Scale(vertex, size);
    mesh.SetVertices(scaled);
    // The old bounds no longer fit the moved vertices, and culling goes by them.
    mesh.RecalculateBounds();
}

void SpriteSource::WriteUvs(engine::Mesh& mesh, Vector4 part, Vector4 scaleOffset) const {
    if (m_vUv.empty()) return;
    std::vector<Vector2> mapped = m_vUv;
    for (Vector2& uv : mapped) uv = MapUv(uv, part, scaleOffset);
    mesh.SetUV(0, mapped);
}

void SpriteSource::WriteColors(engine::Mesh& mesh, Color color) const {
    if (m_vColor.empty()) return;
    std::vector<Color> tinted = m_vColor;
    // Multiplies rather than replaces, so differences between the vertices survive: an original
    // alpha of 0.5 under a tint of 0.5 becomes 0.25.
    for (Color& each : tinted) each = each * color;
    mesh.SetColors(tinted);
}

void SpriteMesh_o::F_SetEnable(bool size, bool color, bool uvRect, bool uvOffset) {
    // Only sets the switches; the mesh changes with the next update of each value.
    v_SizeEnable = size;
    v_ColorEnable = color;
    v_UvRectEnable = uvRect;
    v_UvOffsetEnable = uvOffset;
}

void SpriteMesh_o::Forget() {
    // Puts the originals back into the mesh, as neutral size, part and colour leave them
    // unchanged. Without recorded vertices there is nothing to put back.
    if (mesh_ && !m_vVertex.empty()) {
        WriteVertices(*mesh_, engine::kOne);
        WriteUvs(*mesh_, FramePlayer::kWhole, {1, 1, 0, 0});
        WriteColors(*mesh_, engine::kWhite);
    }
    // Clears what was last written, so that the following F_InitMesh doesn't take the old values
    // for still being in the mesh and skip them.
    oldSize_ = {};
    oldColor_ = {};
    oldUvRect_ = oldUvOffset_ = {};
}

void SpriteMesh_o::F_InitMesh() {
    // Originals come from the shared lists if this sprite was added to them, else from what it
    // already holds, else from the node's mesh. This has to happen before the updates below, which
    // read the originals and overwrite mesh_.
    if (v_bDataIndex >= 0 && v_MeshRender)
        static_cast<SpriteSource&>(*this) = v_MeshRender->F_GetMesh(v_bDataIndex);
    else if (m_vVertex.empty())
        F_RecordMesh();
    if (auto* filter = GetNode().GetComponent<engine::MeshFilter>()) mesh_ = filter->GetMesh();
    UpdateSize();
    UpdateUv();
    UpdateColor();
}

void SpriteMesh_o::F_RecordMesh() {
    const auto* filter = GetNode().GetComponent<engine::MeshFilter>();
    // Without a mesh to read, the originals held so far stay.
    if (filter && filter->SharedMesh()) static_cast<SpriteSource&>(*this) = SpriteSource(*filter->SharedMesh());
}

void SpriteMesh_o::TakeSource(const SpriteMesh_o& other) {
    // Copies only the SpriteSource part, that is vertices, texture coordinates and colours. The
    // other sprite's size, tint and switches are not taken over.
    static_cast<SpriteSource&>(*this) = other;
    oldSize_ = {};
    oldColor_ = {};
    // Enough for the offset as well, since UpdateUv writes both as soon as one of them differs.
    oldUvRect_ = {};
}

void SpriteMesh_o::F_AddToRender(SpriteMeshRender_o* render) {
    if (!render) return;
    // The index means something only together with the render it came from, so both are set here.
    // F_InitMesh and F_GetUvBounds read them as a pair.
    v_bDataIndex = render->F_AddMesh(*this);
    v_MeshRender = render;
}

void SpriteMesh_o::UpdateSize() {
    // With no vertices yet, oldSize_ stays untouched, so the size is still written by a call after
    // they have arrived.
    if (!v_SizeEnable || v_Size == oldSize_ || !mesh_ || m_vVertex.empty()) return;
    oldSize_ = v_Size;
    WriteVertices(*mesh_, v_Size);
}

void SpriteMesh_o::UpdateColor() {
    if (!v_ColorEnable || v_Color == oldColor_ || !mesh_) return;
    oldColor_ = v_Color;
    WriteColors(*mesh_, v_Color);
}

void SpriteMesh_o::UpdateUv() {
    if (!(v_UvRectEnable || v_UvOffsetEnable) || !mesh_) return;
    if (v_UvRect == oldUvRect_ && v_UvOffset == oldUvOffset_) return;
    oldUvRect_ = v_UvRect;
    oldUvOffset_ = v_UvOffset;
    // Both go in one pass, because each write starts from the originals: writing the rectangle
    // alone would lose the offset.
    WriteUvs(*mesh_, v_UvRect, v_UvOffset);
}

Vector4 SpriteMesh_o::F_GetUvBounds() {
    // Measures the shared originals, not the mesh, so the sprite must have been added to a render
    // first. The two messages tell apart a sprite that never was and one whose render is gone or
    // holds no texture coordinates.
    const char* missing = v_bDataIndex < 0                                   ? "优化之后才能获得Uv大小:"
                          : !v_MeshRender || v_MeshRender->v_UvPoint.empty() ? "vUvPoint为空不能获得Uv大小:"
                                                                             : nullptr;
    if (missing) {
        engine::Log::Error(missing + GetObjectPath(GetNode()));
        return {};
    }
    std::vector<Vector4> points;
    for (Vector2 uv : v_MeshRender->F_GetMesh(v_bDataIndex).m_vUv) {
        // A neutral scale and offset: the result is the area within the texture before v_UvOffset
        // moves it.
        const Vector2 place = MapUv(uv, v_UvRect, {1, 1, 0, 0});
        // Each point goes in as a part of no size, so BoundsOf yields the rectangle around the
        // points. Corners 0, 0 and 1, 1 in the part 0.25, 0.5, 0.25, 0.25 give back that same
        // part.
        points.push_back({place.x, place.y, 0, 0});
    }
    return BoundsOf(points);
}

void MeshSize::F_RecordMesh() {
    const auto* filter = GetNode().GetComponent<engine::MeshFilter>();
    if (filter && filter->SharedMesh()) m_vVertex = filter->SharedMesh()->Vertices();
}

void MeshSize::F_InitMesh() {
    // Doesn't record anything: UpdateSize needs the vertices that F_RecordMesh took or that were
    // stored with the component.
    if (auto* filter = GetNode().GetComponent<engine::MeshFilter>()) mesh_ = filter->GetMesh();
    UpdateSize();
}

void MeshSize::UpdateSize() {
    if (v_Size == oldSize_ || !mesh_) return;
    oldSize_ = v_Size;
    if (m_vVertex.empty()) return;
    // Borrowed only for its WriteVertices, which touches neither texture coordinates nor colours,
    // so these may stay empty.
    SpriteSource original;
    original.m_vVertex = m_vVertex;
    original.WriteVertices(*mesh_, v_Size);
}

// ---- Originals in one place ----

namespace {

bool IsNear(float a, float b) {
    // Applies to each component alone. 0.5 and 0.5005 count as one value, 0.5 and 0.502 as two;
    // for a texture coordinate that is about half a pixel in 512.
    return std::abs(a - b) <= 0.001f;
}
bool IsNear(Vector3 a, Vector3 b) {
    return IsNear(a.x, b.x) && IsNear(a.y, b.y) && IsNear(a.z, b.z);
}
bool IsNear(Vector2 a, Vector2 b) {
    return IsNear(a.x, b.x) && IsNear(a.y, b.y);
}
bool IsNear(Color a, Color b) {
    return IsNear(a.r, b.r) && IsNear(a.g, b.g) && IsNear(a.b, b.b) && IsNear(a.a, b.a);
}

/// The places of the values in the list, where missing ones are added.
template <class T>
std::vector<int> FindPlaces(std::vector<T>& pool, const std::vector<T>& values) {
    std::vector<int> places;
    for (const T& value : values) {
        auto found = std::ranges::find_if(pool, [&](const T& each) { return IsNear(each, value); });
        // Taken before push_back, which may move the list and make `found` invalid. For a missing
        // value this is the old length, just where it is then added: with a pool of a, b the
        // values b, c give 1, 2.
        places.push_back(static_cast<int>(found - pool.begin()));
        if (found == pool.end()) pool.push_back(value);
    }
    return places;
}

// A place outside the list gives an empty value instead of being left out, so the result keeps one
// value for each place and the vertex order holds.
template <class T>
std::vector<T> TakeFrom(const std::vector<T>& pool, const std::vector<int>& places) {
    std::vector<T> values;
    for (int place : places)
        values.push_back(place >= 0 && place < std::ssize(pool) ? pool[static_cast<std::size_t>(place)] : T{});
    return values;
}

}  // namespace

int SpriteMeshRender_o::F_AddMesh(const SpriteSource& source) {
    auto data = std::make_shared<SpriteMeshData_o>();
    data->v_vVertex = FindPlaces(v_VertexPoint, source.m_vVertex);
    data->v_vUv = FindPlaces(v_UvPoint, source.m_vUv);
    data->v_vColor = FindPlaces(v_ColorPoint, source.m_vColor);
    // A mesh that uses the same places as an earlier one shares its entry, so adding it twice
    // gives the same index. New entries go to the end, which keeps the indices handed out before
    // valid.
    auto found = std::ranges::find_if(v_MeshDataList, [&](const auto& each) { return each && *each == *data; });
    const auto index = static_cast<int>(found - v_MeshDataList.begin());
    if (found == v_MeshDataList.end()) v_MeshDataList.push_back(std::move(data));
    return index;
}

// Undoes F_AddMesh, apart from values that were merged with a near one and come back as that one.
// An index out of range or an empty entry gives a source without any values.
SpriteSource SpriteMeshRender_o::F_GetMesh(int index) const {
    SpriteSource source;
    if (index < 0 || index >= std::ssize(v_MeshDataList)) return source;
    if (const auto& data = v_MeshDataList[static_cast<std::size_t>(index)]) {
        source.m_vVertex = TakeFrom(v_VertexPoint, data->v_vVertex);
        source.m_vUv = TakeFrom(v_UvPoint, data->v_vUv);
        source.m_vColor = TakeFrom(v_ColorPoint, data->v_vColor);
    }
    return source;
}

// ---- By another node's mesh ----

void SpriteMesh_s::F_InitMesh() {
    // As a scale, 0 would shrink all texture coordinates to one point.
    if (m_UvOffset.x == 0) m_UvOffset.x = 1;
    if (m_UvOffset.y == 0) m_UvOffset.y = 1;
    if (auto* filter = GetNode().GetComponent<engine::MeshFilter>()) mesh_ = filter->GetMesh();
    // Reads from the other node's mesh but writes to this node's own. Values go over by vertex
    // number, so the two meshes need matching vertices. A source already held is kept, even if
    // m_MeshFilter changes.
    if (source_.m_vVertex.empty() && m_MeshFilter && m_MeshFilter->SharedMesh())
        source_ = SpriteSource(*m_MeshFilter->SharedMesh());
    renderer_ = GetNode().GetComponent<engine::MeshRenderer>();
    // Stays off until F_UpdateMesh decides; the updates below fill the mesh meanwhile.
    if (renderer_) renderer_->SetEnabled(false);
    isFirstFrame_ = true;
    UpdateColor();
    UpdateUv();
}

void SpriteMesh_s::UpdateUv() {
    // Writes without comparing, unlike SpriteMesh_o, as F_UpdateMesh makes the comparison.
    // F_InitMesh can thus force a write; UpdateColor works the same way.
    oldUvOffset_ = m_UvOffset;
    if (mesh_) source_.WriteUvs(*mesh_, m_RectEnable ? part_ : FramePlayer::kWhole, m_UvOffset);
}

void SpriteMesh_s::UpdateColor() {
    oldColor_ = m_Color;
    if (mesh_) source_.WriteColors(*mesh_, m_Color);
}

void SpriteMesh_s::F_UpdateMesh() {
    if (m_Color != oldColor_) UpdateColor();
    if (m_UvOffset != oldUvOffset_) UpdateUv();
    // The first call after F_InitMesh only clears the flag, so the mesh shows from the second one
    // at the earliest. From then on each call decides anew: an alpha of 0.01 turns the renderer
    // off, 0.02 lets it show if the object does.
    if (!std::exchange(isFirstFrame_, false) && renderer_) renderer_->SetEnabled(isObjectShown_ && m_Color.a >= 0.02f);
}

}  // namespace render
