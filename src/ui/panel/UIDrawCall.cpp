/*
 * Draws a group of widgets as one mesh with one material, and keeps spent draw calls for reuse.
 * Widgets are written into static buffers shared by all draw calls, and UpdateGeometry copies
 * these into the mesh and empties them, so only one draw call can be filled at a time. Later
 * changes to a single widget go straight into the mesh at its firstVertex while its vertex count
 * stays the same. Materials come from a pool by shader name and clipping and go back under the
 * same key. Alpha and clip ranges are brought up to date just before drawing.
 */
#include "ui/panel/UIDrawCall.h"

#include <algorithm>
#include <cmath>

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/render/SortingGroup.h"
#include "engine/scene/Node.h"
#include "ui/draw/UIDefaultAssets.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIWidget.h"

namespace ui {

using engine::Handle;
using engine::Material;
using engine::PropertyId;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

ENGINE_DEFINE(UIDrawCall, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Internal.UIDrawCall") {}

// ---- Making and ending ----

UIDrawCall* UIDrawCall::Acquire(const engine::Type& type, std::string name, UIPanel& panel, const Look& look) {
    // The search below looks into each spare, so handles whose object is gone have to leave first.
    std::erase_if(s_inactive, [](const Handle<UIDrawCall>& spare) { return !spare; });
    auto found = std::find_if(s_inactive.rbegin(), s_inactive.rend(),
                              [&](const Handle<UIDrawCall>& spare) { return &spare->GetType() == &type; });
    UIDrawCall* drawCall;
    if (found != s_inactive.rend()) {
        drawCall = found->Get();
        // The base of a reverse iterator points one past its element, hence the minus one.
        s_inactive.erase(found.base() - 1);
        drawCall->GetNode().name = std::move(name);
        drawCall->GetNode().SetActive(true);
    } else {
        drawCall = static_cast<UIDrawCall*>(engine::Create<engine::Node>(std::move(name))->AddComponent(type));
    }
    s_active.push_back(drawCall);
    // OnDisable leaves the sorting group alone, so a reused node may still have one enabled.
    drawCall->DisableSortingGroup();
    drawCall->GetNode().layer = panel.GetNode().layer;
    drawCall->SetBaseMaterial(look.material);
    drawCall->texture_ = look.texture;
    drawCall->alphaTexture_ = look.alphaTexture;
    drawCall->SetShader(look.shader);
    drawCall->manager = drawCall->panel = &panel;
    drawCall->onCreateDrawCall = panel.onCreateDrawCall;
    if (UIPanel::s_bUseExSortingModel) drawCall->EnableSortingGroup();
    return drawCall;
}

UIDrawCall* UIDrawCall::Create(UIPanel& panel, UIWidget& widget, const Look& look) {
    // Checked before Acquire, so that a broken widget takes no draw call out of the spares.
    if (!IsSound(widget)) return nullptr;
    UIDrawCall* drawCall = Acquire(engine::TypeOf<UIDrawCall>(), "UIDrawCall", panel, look);
    drawCall->isRectRender = widget.isRectRender;
    drawCall->mIsUVScroll = widget.isUVScrollWidget;
    // Acquire sets the texture fields directly and not through their setters, so the block has to
    // be filled here.
    drawCall->ApplyPropertyBlock();
    drawCall->WriteWidgetGeometry(widget);
    return drawCall;
}

void UIDrawCall::Destroy(UIDrawCall* drawCall) {
    if (!drawCall || !Handle<UIDrawCall>(drawCall)) return;
    auto place = std::find_if(s_active.begin(), s_active.end(),
                              [drawCall](const Handle<UIDrawCall>& active) { return active.Get() == drawCall; });
    // One that isn't in the active list was put aside or destroyed before. Without this return it
    // could enter the spares twice, and Acquire would hand the same one to two users.
    if (place == s_active.end()) return;
    s_active.erase(place);
    const bool isKept = !drawCall->onCreateDrawCall;  // else somebody may have changed its filter and renderer
    drawCall->GetNode().SetActive(false);
    if (!isKept) return engine::Destroy(&drawCall->GetNode());
    s_inactive.push_back(drawCall);
}

int UIDrawCall::Count(const UIPanel& panel) {
    return static_cast<int>(std::count_if(s_active.begin(), s_active.end(), [&](const Handle<UIDrawCall>& drawCall) {
        return drawCall && drawCall->manager.Get() == &panel;
    }));
}

void UIDrawCall::ReleaseAllDrawCalls() {
    // The active list is emptied before anything is destroyed, so a call to Destroy that comes in
    // meanwhile finds nothing and returns.
    std::vector<Handle<UIDrawCall>> all = std::exchange(s_active, {});
    all.insert(all.end(), s_inactive.begin(), s_inactive.end());
    s_inactive.clear();
    for (const Handle<UIDrawCall>& drawCall : all)
        if (drawCall) engine::DestroyImmediate(&drawCall->GetNode());
}

void UIDrawCall::OnEnable() {
    materialDirty_ = true;
}

// Lets go of what the last use left, so that a spare holds no textures or panel. DropMaterial
// needs shaderBaseName_, clipCount_ and masked_ as they were when the material was taken, so these
// aren't reset here. Mesh, filter and renderer stay for the next use, while creationPending_ makes
// UpdateGeometry call onCreateDrawCall again.
void UIDrawCall::OnDisable() {
    DropMaterial();
    if (mesh_) mesh_->Clear();
    if (renderer_) {
        renderer_->SetSharedMaterials({});
        renderer_->SetPropertyBlock(nullptr);
    }
    block_.Clear();
    renderCallbacks_.clear();
    material_ = nullptr;
    texture_ = alphaTexture_ = clipTexture = nullptr;
    shader_ = nullptr;
    manager = panel = nullptr;
    // An empty range: min and max with the first widget's depth, say 7, set both ends to 7.
    depthStart = std::numeric_limits<int>::max();
    depthEnd = std::numeric_limits<int>::lowest();
    widgetCount = triangles_ = 0;
    isDirty = mIsUVScroll = warned_ = false;
    isRectRender = creationPending_ = true;
}

void UIDrawCall::OnDestroy() {
    // The mesh is created in FillMesh and belongs to this draw call, so it has to end with it.
    if (mesh_) engine::DestroyImmediate(mesh_);
}

// ---- Look ----

void UIDrawCall::SetBaseMaterial(Material* material) {
    if (material == material_.Get()) return;
    material_ = material;
    materialDirty_ = true;
}

void UIDrawCall::SetShader(engine::Shader* shader) {
    if (shader == shader_.Get()) return;
    shader_ = shader;
    materialDirty_ = true;
}

// Textures travel in the property block and not in the material, so a new one doesn't need another
// material from the pool, as a new shader does.
void UIDrawCall::SetMainTexture(engine::Texture* texture) {
    if (texture == texture_.Get()) return;
    texture_ = texture;
    ApplyPropertyBlock();
}

void UIDrawCall::SetAlphaTexture(engine::Texture* texture) {
    if (texture == alphaTexture_.Get()) return;
    alphaTexture_ = texture;
    ApplyPropertyBlock();
}

bool UIDrawCall::ForgetLostTextures() {
    // WasSet tells a texture that has been destroyed from one that was never given. On true the
    // panel marks the widgets of this draw call as changed.
    if (texture_ || !texture_.WasSet()) return false;
    texture_ = nullptr;
    ApplyPropertyBlock();
    return true;
}

void UIDrawCall::SetFilterMode(engine::FilterMode mode) {
    filterMode_ = mode;
    forcesFilter_ = true;
    ApplyPropertyBlock();
}

// The block is built anew each time, so that no alpha texture stays behind from an earlier pair.
// Without a main texture the alpha texture is left out as well. A forced filter mode is written to
// the texture itself, so it also holds for others that draw with it.
void UIDrawCall::ApplyPropertyBlock() {
    static const PropertyId kMain = "_MainTex", kAlpha = "_MainTex_Alpha";
    block_.Clear();
    if (texture_) {
        block_.SetTexture(kMain, texture_);
        if (alphaTexture_) block_.SetTexture(kAlpha, alphaTexture_);
        for (engine::Texture* texture : {texture_.Get(), alphaTexture_.Get()})
            if (forcesFilter_ && texture) texture->filterMode = filterMode_;
    }
    ShowPropertyBlock();
}

void UIDrawCall::ShowPropertyBlock() {
    if (renderer_) renderer_->SetPropertyBlock(&block_);
}

void UIDrawCall::SetRenderQueue(int queue) {
    // This comes before the early return because a reused draw call remembers its last queue,
    // while its group may have been enabled only now and still needs the number.
    if (group_ && group_->IsEnabled()) group_->sortingOrder = queue;
    if (queue == renderQueue_) return;
    renderQueue_ = queue;
    if (drawn_) drawn_->SetRenderQueue(queue);
}

int UIDrawCall::finalRenderQueue() const {
    return drawn_ ? drawn_->RenderQueue() : renderQueue_;
}

// The renderer is made with the first geometry. Until then order, place and shadow mode wait in
// their fields, and UpdateGeometry hands them on.
void UIDrawCall::SetSortingOrder(int order) {
    sortingOrder_ = order;
    if (renderer_) renderer_->sortingOrder = order;
}

void UIDrawCall::SetSortingPlace(int place) {
    sortingPlace_ = place;
    if (renderer_) renderer_->sortingPlace = place;
}

void UIDrawCall::SetShadowMode(ShadowMode mode) {
    shadowMode_ = mode;
    if (!renderer_) return;
    renderer_->shadowCastingMode = mode == ShadowMode::eCastAndReceive;
    renderer_->receiveShadows = mode != ShadowMode::eNone;
}

engine::SortingGroup& UIDrawCall::EnableSortingGroup() {
    if (!group_) group_ = GetNode().GetOrAddComponent<engine::SortingGroup>();
    group_->SetEnabled(true);
    return *group_;
}

void UIDrawCall::DisableSortingGroup() {
    if (group_) group_->SetEnabled(false);
}

// Several widgets of a draw call may bring the same callback; it is kept once and so runs once per
// draw.
void UIDrawCall::AddRenderCallback(const RenderCallback& callback) {
    if (callback && std::find(renderCallbacks_.begin(), renderCallbacks_.end(), callback) == renderCallbacks_.end())
        renderCallbacks_.push_back(callback);
}

void UIDrawCall::RemoveRenderCallback(const RenderCallback& callback) {
    // An empty callback removes all of them.
    callback ? void(std::erase(renderCallbacks_, callback)) : renderCallbacks_.clear();
}

// ---- Geometry ----

void UIDrawCall::ClearBuffers() {
    verts.clear();
    norms.clear();
    uvs.clear();
    tans.clear();
    uv2.clear();
    cols.clear();
}

// Lists that aren't wanted are passed as null and so stay empty. FillMesh goes by that when it
// decides on tangents and second UVs.
UIBuffers UIDrawCall::Buffers() const {
    bool normals = panel && panel->generateNormals;
    return {verts, uvs, cols, normals ? &norms : nullptr, normals ? &tans : nullptr, mIsUVScroll ? &uv2 : nullptr};
}

/// A widget with lists that don't fit each other would take all others of its draw call along.
bool UIDrawCall::IsSound(const UIWidget& widget) {
    const UIGeometry& geometry = widget.geometry;
    std::size_t count = geometry.verts.size();
    if (count >= MaxVertexCount) {
        engine::Log::Error("Too many vertices on one panel: " + std::to_string(count) + " of " + widget.Name());
        return false;
    }
    // Rectangles take 4 vertices and others 6 for a pair of quads, as Triangles expects. So 8
    // vertices pass for the first kind but not for the second, and an empty widget passes for
    // both.
    if (geometry.uvs.size() == count && geometry.colors.size() == count && count % (widget.isRectRender ? 4 : 6) == 0)
        return true;
    engine::Log::Error("UIWidgets must fill the buffer with 4 vertices per quad. Found " + std::to_string(count) +
                       " of " + widget.Name());
    return false;
}

bool UIDrawCall::IsCompatible(const UIWidget& widget) const {
    return widget.material() == material_.Get() && widget.mainTexture() == texture_.Get() &&
           widget.shader() == shader_.Get() && widget.isRectRender == isRectRender;
}

// The sum counts what the buffers already hold, so this works only for the draw call being filled
// at the moment. On false BuildDrawCalls closes it and opens another for the widget.
bool UIDrawCall::TryAppendWidget(UIWidget& widget, const Look& look) {
    if (look.material != material_.Get() || look.texture != texture_.Get() || look.shader != shader_.Get() ||
        verts.size() + widget.geometry.verts.size() >= MaxVertexCount)
        return false;
    WriteWidgetGeometry(widget);
    return true;
}

void UIDrawCall::WriteWidgetGeometry(UIWidget& widget) {
    // A broken widget is left out and keeps -1, which stops Recolor and Rewrite from writing over
    // the vertices of others.
    widget.firstVertex = -1;
    if (IsSound(widget)) widget.AppendToBuffers(Buffers());
}

void UIDrawCall::Recolor(const UIWidget& widget) {
    // A dirty draw call is refilled or rebuilt later in the same step, and the colours get into
    // the mesh with the rest.
    if (isDirty || !mesh_ || widget.firstVertex < 0) return;
    mesh_->WriteColors(static_cast<std::size_t>(widget.firstVertex), widget.geometry.colors);
}

// Writes a widget over its own former vertices. False makes the panel mark the draw call as dirty,
// for instance when a widget grew from 4 to 8 vertices and would run into the next one.
bool UIDrawCall::Rewrite(UIWidget& widget, bool onlyMoved) {
    const int first = widget.firstVertex;
    if (isDirty || first < 0 || widget.vertexCount != widget.geometry.verts.size() || !widget.isVisible()) return false;
    if (!mesh_ || mIsUVScroll || !mesh_->Tangents().empty()) return false;  // these have more than is written here
    // The buffers stay filled after this, so whoever fills a mesh next has to clear them first, as
    // BuildDrawCalls and RefillDrawCall do.
    ClearBuffers();
    const auto at = static_cast<std::size_t>(first);
    if (onlyMoved) {
        widget.geometry.AppendMoved(verts);
    } else {
        WriteWidgetGeometry(widget);
        if (widget.firstVertex < 0) return false;  // it is broken
        // The buffers began empty, so the widget has just been given its place in them and not in
        // the mesh. One that stands at 40 gets its 40 back here.
        widget.firstVertex = first;
        mesh_->WriteUV(at, uvs);
        mesh_->WriteColors(at, cols);
    }
    mesh_->WriteVertices(at, verts);
    // The bounds wait for RefreshBounds, so many widgets that move in one step cost a single
    // calculation.
    return hasMoved_ = true;
}

void UIDrawCall::RefreshBounds() {
    if (std::exchange(hasMoved_, false)) mesh_->RecalculateBounds();
}

namespace {

/// Triangles for quads of four vertices, or for pairs of quads with six: the second one shares an edge with the first.
std::span<const int> Triangles(std::size_t vertexCount, bool isRectRender) {
    static std::vector<int> quads, pairs;
    std::vector<int>& indices = isRectRender ? quads : pairs;
    std::size_t needed = isRectRender ? vertexCount / 4 * 6 : vertexCount / 6 * 12;
    // The lists only grow and are shared, since the indices depend on nothing but position. The
    // next first vertex follows from the length: 12 indices in quads are two quads, so v is 8; in
    // pairs they are one pair, so v is 6. The span returned points into the list and holds until a
    // later call makes it grow.
    while (indices.size() < needed) {
        int v = static_cast<int>(isRectRender ? indices.size() / 6 * 4 : indices.size() / 12 * 6);
        indices.insert(indices.end(), {v + 2, v + 1, v, v, v + 3, v + 2});
        if (!isRectRender) indices.insert(indices.end(), {v + 5, v + 4, v + 1, v + 1, v + 2, v + 5});
    }
    return std::span(indices).first(needed);
}

}  // namespace

void UIDrawCall::UpdateGeometry(int count) {
    widgetCount = count;
    if (!renderer_) {
        filter_ = GetNode().GetOrAddComponent<engine::MeshFilter>();
        renderer_ = GetNode().GetOrAddComponent<engine::MeshRenderer>();
        renderer_->beforeDraw = {this, &UIDrawCall::BeforeDraw};
        SetShadowMode(shadowMode_);
        SetSortingOrder(sortingOrder_);
        SetSortingPlace(sortingPlace_);
        renderer_->SetPropertyBlock(&block_);
    }
    FillMesh();
    ClearBuffers();
    // The flag is cleared before the call, so the callback runs once per use, with the mesh
    // already filled. A material or shader that it sets is picked up by RefreshMaterial right
    // after.
    if (std::exchange(creationPending_, false) && onCreateDrawCall)
        onCreateDrawCall(this, filter_.Get(), renderer_.Get());
    RefreshMaterial();
}

void UIDrawCall::FillMesh() {
    if (!mesh_) {
        mesh_ = engine::Create<engine::Mesh>();
        mesh_->name = "UIDrawCall";
        mesh_->MarkDynamic();
        filter_->SetSharedMesh(mesh_);
    }
    engine::Mesh& mesh = *mesh_;
    std::span<const int> triangles = Triangles(verts.size(), isRectRender);
    // While isRectRender stays the same, equal length means equal indices, and the upload can be
    // left out. Two quads and one pair both have 12, which is why the mesh is cleared in OnDisable
    // before a reuse can change the kind.
    bool sameTriangles = mesh.Triangles().size() == triangles.size();
    mesh.SetVertices(verts);
    mesh.SetUV(0, uvs);
    mesh.SetColors(cols);
    // An empty list is still written once after a filled one, otherwise the old second UVs would
    // remain in the mesh. The tangents follow the same rule.
    if (!uv2.empty() || filledUV2_) mesh.SetUV(1, uv2);
    if (!tans.empty() || !mesh.Tangents().empty()) mesh.SetTangents(tans);
    filledUV2_ = !uv2.empty();
    if (sameTriangles)
        mesh.RecalculateBounds();
    else
        mesh.SetTriangles(triangles);
    triangles_ = static_cast<int>(triangles.size() / 3);
}

// ---- Material ----

namespace {

void RemoveAll(std::string& text, std::string_view part) {
    for (std::size_t at; (at = text.find(part)) != text.npos;) text.erase(at, part.size());
}

/// Without what tells the variants of one shader apart.
std::string BaseName(std::string name) {
    for (std::size_t at; (at = name.find("GUI/Text Shader")) != name.npos;) name.replace(at, 15, "Unlit/Text");
    // Turns "Hidden/Unlit/Text 2" into "Unlit/Text". The digit goes only after a space, so a name
    // ending in "Text2" keeps it.
    if (name.size() > 2 && name[name.size() - 2] == ' ' && name.back() >= '1' && name.back() <= '9')
        name.resize(name.size() - 2);
    if (name.starts_with("Hidden/")) name.erase(0, 7);
    RemoveAll(name, " (SoftClip)");
    RemoveAll(name, " (TextureClip)");
    return name;
}

}  // namespace

// A shader set on the draw call goes before the material's own, and the default steps in where
// neither is there. The pool chooses by base name and clipping, so clipCount_ and masked_ have to
// be current before this is called.
Material* UIDrawCall::CreateMaterial() {
    if (!shader_ && !(material_ && material_->GetShader())) shader_ = UIDefaultAssets::DefaultShader();
    const engine::Shader* shader = shader_ ? shader_.Get() : material_ ? material_->GetShader() : nullptr;
    shaderBaseName_ = BaseName(shader ? shader->name : "Unlit/Transparent Colored");
    Material* made = masked_      ? UIDrawCallMaterialPool::TakeTextureClipMaterial(shaderBaseName_)
                     : clipCount_ ? UIDrawCallMaterialPool::TakeClipMaterial(shaderBaseName_, clipCount_)
                                  : UIDrawCallMaterialPool::TakeMaterial(shaderBaseName_);
    if (material_) made->CopyPropertiesFrom(*material_);
    return made;
}

// Follows the same order of cases as CreateMaterial, so a material returns to where it was taken
// from.
bool UIDrawCall::ReturnMaterial(Material& material) {
    if (masked_) return UIDrawCallMaterialPool::ReturnTextureClipMaterial(&material, shaderBaseName_);
    if (clipCount_) return UIDrawCallMaterialPool::ReturnClipMaterial(&material, shaderBaseName_, clipCount_);
    return UIDrawCallMaterialPool::ReturnMaterial(&material, shaderBaseName_);
}

void UIDrawCall::DropMaterial() {
    // If the pool doesn't take the material back, it is destroyed here.
    if (drawn_ && !ReturnMaterial(*drawn_)) engine::DestroyImmediate(drawn_);
    drawn_ = nullptr;
}

void UIDrawCall::RefreshMaterial() {
    static const PropertyId kAlphaMix = "_PanelAlphaMix";
    /// From here on v marks grey vertices.
    constexpr float kGreyFrom = 10;
    if (!panel) return;
    int clipCount = panel->clipCount();
    bool masked = panel->clipping() == ClipMode::eTextureMask;
    // Set once but gone now: somebody else destroyed the material, and a new one is needed though
    // nothing here has changed.
    bool isLost = drawn_.WasSet() && !drawn_;
    if (materialDirty_ || isLost || clipCount != clipCount_ || masked != masked_) {
        // The old material has to go back before the new clipping is stored, as the old values are
        // its key in the pool.
        DropMaterial();
        clipCount_ = clipCount;
        masked_ = masked;
        drawn_ = CreateMaterial();
        materialDirty_ = false;
        // Marks the alpha as not yet written, so the new material gets it below even where the
        // panel's alpha is the same as before.
        writtenAlpha_ = -1;
        if (drawn_) drawn_->SetRenderQueue(renderQueue_);
        if (renderer_) renderer_->SetSharedMaterial(drawn_);
    }
    if (!drawn_ || panel->finalAlpha == writtenAlpha_) return;
    writtenAlpha_ = panel->finalAlpha;
    drawn_->SetVector(kAlphaMix, {writtenAlpha_, kGreyFrom, 0, 0});
}

// The renderer calls this through beforeDraw. The material comes first because the callbacks are
// given it, and the clipping comes last, so its values hold over what a callback wrote to the same
// properties.
void UIDrawCall::BeforeDraw() {
    RefreshMaterial();
    if (!renderCallbacks_.empty()) {
        std::vector<RenderCallback> callbacks = renderCallbacks_;  // they may change the list
        for (const RenderCallback& callback : callbacks) callback(drawn_ ? drawn_.Get() : material_.Get());
    }
    if (drawn_ && panel && clipCount_ > 0) WriteClipping();
}

void UIDrawCall::WriteClipping() {
    static const PropertyId kRange = ClipRange[0], kClipTexture = "_ClipTex";
    if (masked_) {
        Vector4 range = panel->drawCallClipRange;
        // An offset and a factor that take one edge to -1 and the other to 1. With the middle at
        // 100 and half a width of 50 they are -2 and 0.02, so 150 becomes 1. PlaceDrawCalls puts
        // half the screen in for a size of zero, which keeps the divisor from being 0.
        drawn_->SetVector(kRange, {-range.x / range.z, -range.y / range.w, 1 / range.z, 1 / range.w});
        drawn_->SetTexture(kClipTexture, clipTexture);
        return;
    }
    // Only panels that clip are counted, from the draw call's own upwards. If its own doesn't
    // clip, the first one above that does gets index 0.
    int index = 0;
    for (const UIPanel* clipping = panel.Get(); clipping; clipping = clipping->parentPanel())
        if (clipping->hasClipping()) WriteClipRegion(index++, *clipping);
}

void UIDrawCall::WriteClipRegion(int index, const UIPanel& clipping) {
    static const PropertyId kRanges[] = {ClipRange[0], ClipRange[1], ClipRange[2], ClipRange[3]};
    static const PropertyId kArgs[] = {ClipArgs[0], ClipArgs[1], ClipArgs[2], ClipArgs[3]};
    // There are property names for four regions; panels further up are left out.
    if (index >= 4) return;
    Vector4 range = clipping.drawCallClipRange;
    Vector2 softness = clipping.clipSoftness();
    float scale = 1, sine = 0, cosine = 1;
    if (&clipping != panel.Get()) {
        // How this draw call lies in the panel above: turned, scaled and moved.
        engine::Matrix4x4 matrix = clipping.GetTransform().WorldToLocalMatrix() * GetTransform().LocalToWorldMatrix();
        scale = Vector2{matrix.m[0], matrix.m[1]}.Magnitude();
        // Without a length the axis has no direction, and the divisions below would fail.
        if (scale == 0) return;
        cosine = matrix.m[0] / scale;
        sine = matrix.m[1] / scale;
        range.x -= matrix.m[12];
        range.y -= matrix.m[13];
        // These are the depth parts of the two axes, compared with the scale so that size doesn't
        // matter. The warning comes once per use, as OnDisable resets the flag.
        bool leans = std::abs(matrix.m[2]) + std::abs(matrix.m[6]) > 0.001f * scale;
        if (leans && !std::exchange(warned_, true))
            core::FrameworkLog::Warning("Panel can only be clipped properly if X and Y rotation is left at 0 " +
                                        panel->Name());
    }
    // Half a width of 50 around 100, seen from a draw call scaled by 2 and moved by 20, gives -1.6
    // and 0.04. Its own 65 lies at 150 in the panel above, and becomes 1, the edge.
    drawn_->SetVector(kRanges[index], {-range.x / range.z, -range.y / range.w, scale / range.z, scale / range.w});
    // Half a width of 50 with a softness of 10 gives 5. Without softness 1000 is used instead of
    // dividing by zero.
    drawn_->SetVector(kArgs[index], {softness.x > 0 ? range.z / softness.x : 1000,
                                     softness.y > 0 ? range.w / softness.y : 1000, sine, cosine});
}

}  // namespace ui
