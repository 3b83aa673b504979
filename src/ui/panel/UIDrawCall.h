#pragma once

#include <limits>

#include "engine/graphics/PropertySheet.h"
#include "engine/graphics/Texture.h"
#include "engine/render/MeshRenderer.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UICallbacks.h"
#include "ui/base/UIEnums.h"
#include "ui/draw/MaterialPools.h"
#include "ui/widget/UIGeometry.h"

namespace engine {
class SortingGroup;
}

namespace ui {

/// Widgets of one panel that are drawn at once: one mesh with one material, on a node of its own.
///
/// Panels make draw calls, fill the shared buffers, call UpdateGeometry, and end them with Destroy, which keeps them
/// for the next. The material is the draw call's own, so that clipping and alpha of its panel can be written to it
/// before each drawing.
class UIDrawCall : public StreamDataBehaviour {
    ENGINE_TYPE(UIDrawCall);

public:
    /// What a draw call is made for.
    struct Look {
        engine::Material* material = nullptr;
        engine::Texture *texture = nullptr, *alphaTexture = nullptr;
        engine::Shader* shader = nullptr;
    };
    /// With the first widget in it. Null, and logged, for one that has too many vertices or broken ones.
    static UIDrawCall* Create(UIPanel& panel, UIWidget& widget, const Look& look);
    static void Destroy(UIDrawCall* drawCall);
    /// The number of those that the panel made.
    static int Count(const UIPanel& panel);
    static const std::vector<engine::Handle<UIDrawCall>>& activeList() { return s_active; }
    static const std::vector<engine::Handle<UIDrawCall>>& inactiveList() { return s_inactive; }
    /// Ends them all. The last panel does it.
    static void ReleaseAllDrawCalls();

    /// One with so many vertices isn't drawn.
    static constexpr int MaxVertexCount = 65000;
    /// See there.
    static constexpr auto& ClipRange = UIDrawCallMaterialPool::ClipRange;
    static constexpr auto& ClipArgs = UIDrawCallMaterialPool::ClipArgs;

    /// What the next UpdateGeometry takes. One draw call is filled at a time, so all share the lists.
    static inline std::vector<engine::Vector3> verts, norms;
    static inline std::vector<engine::Vector2> uvs;
    static inline std::vector<engine::Vector4> tans, uv2;
    static inline std::vector<engine::Color> cols;
    static void ClearBuffers();

    // ---- Kept by the panel ----

    engine::Handle<UIPanel> manager;  ///< which made it
    engine::Handle<UIPanel> panel;    ///< whose clipping and alpha count
    int widgetCount = 0;
    int depthStart = std::numeric_limits<int>::max(), depthEnd = std::numeric_limits<int>::lowest();
    bool isDirty = false;      ///< to be filled again
    bool isRectRender = true;  ///< four vertices to a quad, not six to two of them
    bool mIsUVScroll = false;  ///< its widgets use a second texture channel
    bool alwaysOnScreen = false;
    engine::Handle<engine::Texture> clipTexture;
    /// Called once when it can be drawn. A draw call with one isn't kept for others.
    DrawCallCreated onCreateDrawCall;

    // ---- Look ----

    engine::Material* baseMaterial() const { return material_.Get(); }
    void SetBaseMaterial(engine::Material* material);
    engine::Texture* mainTexture() const { return texture_.Get(); }
    void SetMainTexture(engine::Texture* texture);
    engine::Texture* alphaTexture() const { return alphaTexture_.Get(); }
    void SetAlphaTexture(engine::Texture* texture);
    engine::Shader* shader() const { return shader_.Get(); }
    void SetShader(engine::Shader* shader);
    /// Forces it onto the textures.
    void SetFilterMode(engine::FilterMode mode);
    /// What is really drawn; none before the first geometry.
    engine::Material* dynamicMaterial() const { return drawn_.Get(); }

    int renderQueue() const { return renderQueue_; }
    void SetRenderQueue(int queue);
    int finalRenderQueue() const;
    int sortingOrder() const { return sortingOrder_; }
    void SetSortingOrder(int order);
    /// Decides where order and queue are equal.
    void SetSortingPlace(int place);
    ShadowMode shadowMode() const { return shadowMode_; }
    void SetShadowMode(ShadowMode mode);
    engine::SortingGroup& EnableSortingGroup();
    void DisableSortingGroup();

    int triangles() const { return triangles_; }
    bool isClipped() const { return clipCount_ != 0; }

    void AddRenderCallback(const RenderCallback& callback);
    /// Without one: all.
    void RemoveRenderCallback(const RenderCallback& callback);
    void ClearRenderCallbacks() { renderCallbacks_.clear(); }

    // ---- What merged draw calls do in their own way ----

    /// Whether a changed widget may stay in it.
    virtual bool IsCompatible(const UIWidget& widget) const;
    /// True for one that takes widgets of several textures.
    virtual bool SupportMergerState() const { return false; }
    /// While panels are rebuilt: takes the next widget with its geometry, or refuses it.
    virtual bool TryAppendWidget(UIWidget& widget, const Look& look);
    /// Takes a widget whose geometry follows with the next refill, or refuses it.
    virtual bool TryAttachWidget(UIWidget& /*widget*/, const Look& /*look*/) { return true; }
    virtual bool ReleaseWidget(UIWidget& /*widget*/) { return true; }
    /// Adds it to the buffers. One that is broken is logged and left out.
    virtual void WriteWidgetGeometry(UIWidget& widget);
    /// True where a texture was destroyed since the last call. Its widgets have to be built anew, or show plain white.
    virtual bool ForgetLostTextures();
    /// For one that is in it and got other colours, but nothing else.
    void Recolor(const UIWidget& widget);
    /// Writes a changed widget over what it was. False where that takes more, or less, and all have to be filled again.
    bool Rewrite(UIWidget& widget, bool onlyMoved);
    /// After all of them.
    void RefreshBounds();

    /// Hands the buffers to the mesh and empties them.
    virtual void UpdateGeometry(int widgetCount);

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

protected:
    /// A spare draw call of exactly that class, or a new one.
    static UIDrawCall* Acquire(const engine::Type& type, std::string name, UIPanel& panel, const Look& look);
    /// Whether it can be drawn at all. What is wrong with it is logged.
    static bool IsSound(const UIWidget& widget);

    virtual void ApplyPropertyBlock();
    /// Makes what is drawn with, for the clipping of the panel as it is now.
    virtual engine::Material* CreateMaterial();
    /// False where no pool takes it back; the caller then destroys it.
    virtual bool ReturnMaterial(engine::Material& material);
    /// Its textures. ApplyPropertyBlock writes it anew and then shows it.
    engine::MaterialPropertyBlock block_;
    void ShowPropertyBlock();

private:
    void RefreshMaterial();
    void DropMaterial();
    void BeforeDraw();
    void WriteClipping();
    void WriteClipRegion(int index, const UIPanel& clipping);
    void FillMesh();
    UIBuffers Buffers() const;

    static inline std::vector<engine::Handle<UIDrawCall>> s_active, s_inactive;

    engine::Handle<engine::Material> material_, drawn_;
    engine::Handle<engine::Texture> texture_, alphaTexture_;
    engine::Handle<engine::Shader> shader_;
    engine::Handle<engine::Mesh> mesh_;
    engine::Handle<engine::MeshFilter> filter_;
    engine::Handle<engine::MeshRenderer> renderer_;
    engine::Handle<engine::SortingGroup> group_;
    std::vector<RenderCallback> renderCallbacks_;
    std::string shaderBaseName_;
    float writtenAlpha_ = -1;
    int clipCount_ = 0, renderQueue_ = 3000, sortingOrder_ = 0, sortingPlace_ = 0, triangles_ = 0;
    ShadowMode shadowMode_ = ShadowMode::eNone;
    engine::FilterMode filterMode_ = engine::FilterMode::Point;
    bool masked_ = false, materialDirty_ = true, creationPending_ = true, forcesFilter_ = false, warned_ = false,
         filledUV2_ = false, hasMoved_ = false;
};

}  // namespace ui
