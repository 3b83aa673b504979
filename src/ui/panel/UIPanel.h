#pragma once

#include "engine/graphics/Texture.h"
#include "ui/panel/PanelSight.h"
#include "ui/widget/PanelBase.h"

namespace ui {

class UIBlankWidget;

/// Draws the widgets below it, in few draw calls, and cuts off what lies outside its rectangle if it is told to.
///
/// Once a frame, after everything that moves, all panels look at their widgets. A panel where nothing changed does
/// nothing else, and neither does one that scrolls, until a widget appears or leaves. A widget with another colour has
/// its colours written anew, one that moved or changed is written over what it was. Where it takes more vertices or
/// fewer, its draw call is filled again. One that no longer fits its draw call has the panel's draw calls built anew,
/// and the picture stays the same.
///
/// Panels are drawn by ascending depth. Within a panel widgets go by theirs.
class UIPanel : public PanelBase {
    ENGINE_TYPE(UIPanel);

public:
    // ---- Settings ----

    bool showInPanelTool = true;
    bool generateNormals = false;
    bool generateUV2 = false;
    /// Off, all widgets count as visible while the panel's scroll view is dragged.
    bool cullWhileDragging = true;
    /// Widgets outside its rectangle are drawn all the same.
    bool alwaysOnScreen = false;
    /// Without clipping: what the camera shows is counted from the panel's place.
    bool anchorOffset = false;
    /// Soft edges aren't part of the room that lists keep to.
    bool softBorderPadding = true;
    /// The nodes of its draw calls lie in the world where the panel does. Off, they take its local place.
    bool updateDCTransform = true;
    ShadowMode shadowMode = ShadowMode::eNone;
    RenderQueueMode renderQueue = RenderQueueMode::eAutomatic;
    int startingRenderQueue = 3000;

    GeometryUpdatedHandler onGeometryUpdated;
    PanelMovedHandler onClipMove;
    CreateMaterialHandler onCreateMaterial;
    DrawCallCreated onCreateDrawCall;

    /// Draw calls stand in sorting groups of their own, by their render queues.
    static inline bool s_bUseExSortingModel = false;

    // ---- All panels ----

    /// Those that are enabled, by depth.
    static const std::vector<UIPanel*>& list() { return s_list; }
    /// The nearest one above or on the node. Null where there is none and none is to be made.
    static UIPanel* Find(engine::Transform& transform, bool createIfMissing = false, int layer = -1);
    static int nextUnusedDepth();
    /// The step that all panels make together at the end of each LateUpdate.
    static void UpdateAll();
    /// Makes it now, with this panel's draw calls built anew.
    void Refresh();

    // ---- Order ----

    int depth() const override { return depth_; }
    void SetDepth(int depth, bool sortNow = true);
    int sortingOrder() const { return sortingOrder_; }
    void SetSortingOrder(int order);

    // ---- Alpha ----

    float GetAlpha() const override { return alpha_; }
    void SetAlpha(float alpha) override;
    float CalculateFinalAlpha(int frame) override;
    void Invalidate(bool includeChildren) override;
    void Fade() override;

    // ---- Widgets and draw calls ----

    /// In the order of drawing.
    const std::vector<UIWidget*>& widgets();
    const std::vector<engine::Handle<UIDrawCall>>& drawCalls() const { return drawCalls_; }
    void AddWidget(UIWidget& widget) override;
    void RemoveWidget(UIWidget& widget) override;
    void RefillDrawCallOf(const UIWidget& widget) override;
    void ChangeRenderCallback(const UIWidget& widget, const RenderCallback& before) override;
    void SortWidgets();
    void RebuildAllDrawCalls() { mRebuild = true; }
    /// Has all draw calls filled again.
    void SetDirty();

    /// All draw calls are built anew with the panel's next step.
    bool mRebuild = false;
    /// What clipped draw calls keep: centre, half width and half height.
    engine::Vector4 drawCallClipRange{0, 0, 1, 1};

    // ---- Clipping ----

    ClipMode clipping() const override { return clipping_; }
    void SetClipping(ClipMode mode);
    bool hasClipping() const { return clipping_ == ClipMode::eTextureMask || clipping_ == ClipMode::eSoftClip; }
    /// Of this panel and those above, how many cut off.
    int clipCount() const;
    bool hasCumulativeClipping() const { return clipCount() != 0; }
    bool clipsChildren() const { return hasCumulativeClipping(); }
    UIPanel* parentPanel() const { return parentPanel_.Get(); }

    /// Centre and size in the panel's space, without the offset.
    engine::Vector4 baseClipRegion() const { return clipRange_; }
    void SetBaseClipRegion(engine::Vector4 region);
    /// Moves the region, for content that scrolls the other way.
    engine::Vector2 clipOffset() const { return clipOffset_; }
    void SetClipOffset(engine::Vector2 offset);
    /// With the offset. Without clipping: the screen around the panel.
    engine::Vector4 finalClipRegion() const;
    engine::Vector2 clipSoftness() const { return clipSoftness_; }
    void SetClipSoftness(engine::Vector2 softness);
    engine::Texture* clipTexture() const { return clipTexture_.Get(); }
    void SetClipTexture(engine::Texture* texture);

    engine::Vector2 GetViewSize() const;
    float width() const { return GetViewSize().x; }
    float height() const { return GetViewSize().y; }

    /// Whether something of the four points may show in this panel's rectangle.
    bool IsVisible(const FourPoints& worldPoints);
    bool IsVisibleWorldPos(engine::Vector3 worldPoint);
    /// Whether this panel and those above leave something of the widget.
    bool IsWidgetVisible(const UIWidget& widget);
    bool LeavesSomethingOf(const UIWidget& widget) override;
    /// Whether this panel's clipping or alpha can change how the widget shows.
    bool Affects(const UIWidget* widget) const;

    /// By how much content with these bounds has to move to lie in the rectangle.
    virtual engine::Vector3 CalculateConstrainOffset(engine::Vector2 min, engine::Vector2 max) const;
    /// Moves the target so that the widgets below it lie in the rectangle, at once or by a spring. False where they
    /// do already.
    bool ConstrainTargetToBounds(engine::Transform& target, bool immediate);
    bool ConstrainTargetToBounds(engine::Transform& target, engine::Bounds& bounds, bool immediate);

    // ---- As a rectangle ----

    /// Drawn by a camera without perspective.
    bool usedForUI() const;
    bool halfPixelOffset() const { return false; }
    bool GetCanBeAnchored() const override { return clipping_ != ClipMode::eNone; }
    FourPoints GetLocalCorners() const override;
    FourPoints GetWorldCorners() const override;
    FourPoints GetSides(engine::Transform* relativeTo) const override;
    void SetRect(float x, float y, float width, float height) override;
    void ParentHasChanged() override;
    const engine::Matrix4x4& worldToLocal();
    const engine::Matrix4x4& SpaceOf(const engine::Transform* node) override;

    void OnEnable() override;
    void OnDisable() override;

protected:
    void OnInitRect() override;
    void ApplyAnchors() override;

private:
    friend class PanelSight;
    /// All that its draw calls follow.
    struct Shown {
        engine::Vector3 position, scale = engine::kOne;
        engine::Quaternion rotation;
        engine::Vector4 region;
        engine::Vector2 screen;
        engine::Texture* clipTexture = nullptr;
        int order = -1, queue = -1;
        RenderQueueMode mode = RenderQueueMode::eAutomatic;
        ShadowMode shadows = ShadowMode::eNone;
        ClipMode clipping = ClipMode::eNone;
        bool alwaysOnScreen = false, inWorld = true, isFlat = false;
        friend bool operator==(const Shown&, const Shown&) = default;
    };
    /// Something among its widgets that is drawn by others.
    struct Effect {
        engine::Handle<UIBlankWidget> widget;
        int slot;
    };
    void SetRawDepth(int depth) { SetDepth(depth); }
    static void SortList();
    void UpdateSelf(int frame);
    /// What holds after each step.
    void Validate() const;
    void UpdateMatrix();
    void UpdateLayers();
    void DropLostTextures();

    void UpdateWidgets(int frame);
    bool UpdateWidget(UIWidget& widget, int frame, bool testAll, bool alphaChanged);
    void Redraw(UIWidget& widget, bool onlyMoved = false);

    void BuildDrawCalls();
    bool RefillDrawCall(UIDrawCall& drawCall);
    UIDrawCall* FindDrawCall(UIWidget& widget);
    bool IsEffectBetween(const UIDrawCall& drawCall, const UIWidget& widget) const;
    void ReleaseDrawCalls();
    void CleanList();

    void PlaceDrawCalls(int index);
    void FindPlace(Shown& shown) const;
    void InvalidateClipping();

    static inline std::vector<UIPanel*> s_list;
    static inline int s_step = 0;
    static inline bool s_updates = false;

    float alpha_ = 1;
    int depth_ = 0;
    int sortingOrder_ = 0;
    ClipMode clipping_ = ClipMode::eNone;
    engine::Vector4 clipRange_{0, 0, 300, 200};  ///< centre and size
    engine::Vector2 clipSoftness_{4, 4};
    engine::Vector2 clipOffset_;
    engine::Handle<engine::Texture> clipTexture_;

    std::vector<UIWidget*> widgets_;  ///< null where one left since the last step
    std::vector<engine::Handle<UIDrawCall>> drawCalls_;
    std::vector<int> slots_;  ///< of the draw calls, in one order with the effects
    std::vector<Effect> effects_;
    int slotCount_ = 0;
    engine::Handle<UIPanel> parentPanel_;
    engine::Matrix4x4 worldToLocal_;
    /// The node that was asked for last. It is good while the panel looks at its widgets: most of them lie side by
    /// side.
    const engine::Transform* lastAbove_ = nullptr;
    engine::Matrix4x4 lastSpace_;
    engine::Vector2 min_, max_;  ///< its rectangle
    PanelSight sight_{*this};
    unsigned movesSeen_ = 0;
    Shown shown_;
    float lastAlpha_ = -1;
    int matrixFrame_ = -1, alphaFrame_ = -1, layer_ = -1;
    bool resized_ = false, moved_ = false, forced_ = false, contentChanged_ = false;
    bool needsSort_ = false, hasGaps_ = false, isRebuilt_ = false, looks_ = false;
    bool isCalm_ = false;     ///< nothing below it moved since its last step
    bool hasStrays_ = false;  ///< a widget got another parent without a word, and doesn't lie below it
};

}  // namespace ui
