#pragma once

#include "ui/widget/PanelBase.h"
#include "ui/widget/UIGeometry.h"
#include "ui/widget/WidgetState.h"

namespace engine {
class Material;
class Shader;
class Texture;
struct Bounds;
}  // namespace engine

namespace ui {

/// Something that shows in a panel: a picture, a text, or nothing but a place to touch.
///
/// A widget has a size in pixels around its pivot. It belongs to the nearest panel above, which asks it for its
/// geometry and draws it together with others. A widget of one's own fills that geometry:
///
///     void Lamp::BuildGeometry(UIGeometry& geometry) {
///         FourPoints corners = GetLocalCorners();
///         ... four vertices, texture coordinates and colours; alpha is `finalAlpha`
///     }
///
/// and calls MarkAsChanged, or sets `mChanged`, when it shall be asked again. It is asked only then, and when its
/// colour or alpha changes. One that overrides Recolor as well is spared that.
class UIWidget : public UIRect {
    ENGINE_TYPE(UIWidget);

    // What the panel reads of all its widgets each frame lies together.
    engine::Transform* transform_ = nullptr;
    bool moved_ = false, recolored_ = false;
    bool turned_ = false, visibleByAlpha_ = true, visibleByPanel_ = true, inFront_ = true;

protected:
    engine::Color color_ = engine::kWhite;
    bool isGray_ = false;
    Pivot pivot_ = Pivot::eCenter;
    int width_ = 100, height_ = 100;
    int depth_ = 0;
    engine::Handle<engine::Material> material_;
    engine::Vector4 drawRegion_{0, 0, 1, 1};

public:
    UIWidget();
    ~UIWidget() override;

    // ---- Plain settings. All others have setters below. ----

    int nMatId = -1;
    /// It counts when the bounds of what is above are worked out.
    bool needCalculateBound = true;
    /// Nothing is drawn, but fingers find it.
    bool isBlankWidgeNode = false;
    bool autoResizeBoxCollider = false;
    bool hideIfOffScreen = false;
    AspectRatioSource keepAspectRatio = AspectRatioSource::eFree;
    float aspectRatio = 1;  ///< width by height
    /// Off, the geometry stays as its owner wrote it.
    bool fillGeometry = true;
    bool isForceRayHit = false;

    /// Widgets share a draw call only with those of the same kinds: the first reads a second texture channel, the
    /// second has four vertices to a quad, not six.
    bool isUVScrollWidget = false, isRectRender = true;

    /// It moved within its panel.
    RareCallback<DimensionsChanged> onChange;
    RareCallback<PostFillCallback> onPostFill;
    RareCallback<HitCheckCallback> hitCheck;

    // ---- What the panel keeps here ----

    engine::Handle<PanelBase> panel;
    engine::Handle<UIDrawCall> drawCall;  ///< none while it isn't drawn
    int panelIndex = -1;                  ///< in the panel's list
    int mMergerIndex = -1;                ///< the place of its texture in a merged draw call
    int firstVertex = -1;                 ///< in the draw call, where its geometry starts; -1 where it was left out
    unsigned vertexCount = 0;             ///< there
    UIGeometry geometry;

    // ---- Size ----

    int width() const { return width_; }
    int height() const { return height_; }
    /// Where anchors hold a side, the other one moves, or both.
    void SetWidth(int width);
    void SetHeight(int height);
    void SetDimensions(int width, int height);
    virtual int GetMinWidth() const { return 2; }
    virtual int GetMinHeight() const { return 2; }
    /// Of the picture, in its pixels: left, bottom, right, top.
    virtual engine::Vector4 GetBorder() const { return {}; }
    virtual void SetBorder(engine::Vector4 /*border*/) {}

    Pivot pivot() const { return pivot_; }
    /// Keeps the widget where it shows.
    void SetPivot(Pivot pivot);
    /// Keeps the node where it is.
    void SetRawPivot(Pivot pivot);
    /// From 0 to 1, counted from the lower left.
    engine::Vector2 pivotOffset() const;
    /// Always 1 and 1: the size counts pixels.
    engine::Vector2 relativeSize() const { return {1, 1}; }

    // ---- Look ----

    const engine::Color& color() const { return color_; }
    void SetColor(engine::Color color);
    float GetAlpha() const override { return color_.a; }
    void SetAlpha(float alpha) override;
    bool grayState() const { return isGray_; }
    void SetGrayState(bool gray);
    engine::Color AwakeColor() const { return transform_ ? awakeColor_ : color_; }

    float CalculateFinalAlpha(int frame) override;
    float CalculateCumulativeAlpha(int frame);

    virtual engine::Material* material() const;
    virtual void SetMaterial(engine::Material* material);
    virtual engine::Texture* mainTexture() const;
    virtual void SetMainTexture(engine::Texture* /*texture*/) {}
    virtual engine::Texture* alphaTexture() const { return nullptr; }
    virtual void SetAlphaTexture(engine::Texture* /*texture*/) {}
    virtual engine::Shader* shader() const;
    virtual void SetShader(engine::Shader* /*shader*/) {}

    /// Whether it may share a draw call with widgets of other textures.
    virtual bool CanMerge() const { return mainTexture() != nullptr; }
    /// Its texture is that of a font, which holds shapes only.
    virtual bool ShowsGlyphs() const { return false; }

    RenderCallback onRender() const { return onRender_.Get(); }
    void SetOnRender(RenderCallback callback);

    /// The part that is drawn: left, bottom, right and top, from 0 to 1.
    engine::Vector4 drawRegion() const { return drawRegion_; }
    void SetDrawRegion(engine::Vector4 region);

    // ---- Whether it shows ----

    virtual bool isVisible() const;
    virtual bool hasVertices() const { return geometry.hasVertices(); }
    int GetVertexCount() const { return static_cast<int>(geometry.verts.size()); }
    /// True when either differs from before.
    bool UpdateVisibility(bool visibleByAlpha, bool visibleByPanel);
    bool IsVisibleByPanel() const { return visibleByPanel_; }
    void Invalidate(bool includeChildren) override;
    void Fade() override;

    // ---- Order and panel ----

    /// Within the panel; higher ones lie in front.
    int depth() const { return depth_; }
    void SetDepth(int depth);
    /// Across panels: the panel's depth times 10,000 and the own one.
    int raycastDepth();
    /// Below 0 when `a` is drawn first. Equal depths go by material, so that few draw calls are needed.
    static int CompareByDepth(const UIWidget& a, const UIWidget& b);
    static int CompareByPanelThenDepth(const UIWidget& a, const UIWidget& b);

    bool HasPanel() const { return static_cast<bool>(panel); }
    /// A top panel is made where there is none.
    void FindAndJoinPanel();
    void RemoveFromPanel();
    /// Takes over the panel's layer.
    void CheckLayer();
    void ParentHasChanged() override;

    /// Has the geometry built anew with the panel's next step.
    virtual void MarkAsChanged();
    bool SetDirty();

    // ---- Where it lies ----

    FourPoints GetLocalCorners() const override;
    FourPoints GetWorldCorners() const override;
    FourPoints GetSides(engine::Transform* relativeTo) const override;
    virtual engine::Vector2 GetLocalSize() const;
    engine::Vector3 localCenter() const;
    engine::Vector3 worldCenter() const;
    /// What is drawn of it, in its own space: left, bottom, right, top.
    virtual engine::Vector4 GetDrawingDimensions() const;
    engine::Bounds ComputeBounds(engine::Transform* relativeTo = nullptr) const;
    void SetRect(float x, float y, float width, float height) override;
    /// Whole pixels for its place and none for its scale.
    virtual void MakePixelPerfect();
    /// Turns the node's scale into the widget's size.
    virtual void AdoptScaleAsSize();

    bool hasBoxCollider() const;
    void ResizeCollider();

    // ---- For the panel, each frame: true when it moved or changed, and when its geometry did ----

    bool UpdateTransform(int frame);
    bool UpdateGeometry(int frame);
    void AppendToBuffers(const UIBuffers& buffers) {
        NotePlace(buffers);
        geometry.AppendToBuffers(buffers);
    }
    void AppendToBuffersWithUVOffset(const UIBuffers& buffers, engine::Vector4 offset) {
        NotePlace(buffers);
        geometry.AppendToBuffersWithUVOffset(buffers, offset);
    }

    // ---- Widgets over the world, whose size follows what they belong to ----

    /// What the size depends on: the scale of the interface's root, and the sizes of its camera. `radius` raises the
    /// widget.
    void SetScaleContext(float rootScale, float uiCameraSize, float trueCameraSize, float radius);
    /// May come before the start; does nothing for a widget without states.
    virtual void ApplySizeState(float absoluteSize);
    void AddWidgetState(const WidgetState& state);
    void RemoveWidgetState(const WidgetState& state);
    void ClearWidgetStates();

    void Awake() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnApplicationPause(bool paused) override;

protected:
    /// For classes that work it out, and take care of all else. False where it is the same.
    bool TakeSize(int width, int height) {
        if (width == width_ && height == height_) return false;
        width_ = width;
        height_ = height;
        return moved_ = true;
    }
    /// Adds the widget's quads to the empty geometry. Calls RaisePostFill at its end.
    virtual void BuildGeometry(UIGeometry& /*geometry*/) {}
    /// Writes the geometry's colours again, where those alone changed. False where it has to be built anew.
    virtual bool Recolor(std::vector<engine::Color>& /*colors*/) { return false; }
    void RaisePostFill(int first);
    virtual void OnDepthChanged() {}

    void OnInitRect() override;
    void OnStartRect() override;
    void OnFrameUpdate() override;
    void ApplyAnchors() override;

    /// Widgets without call this in their constructor to follow size states.
    void UseWidgetStates();
    virtual void ApplyWidgetState(const WidgetState& /*state*/) {}
    float GetStateScaleFactor() const;
    float GetWorldPixelScale() const;
    float StateRadius() const;

private:
    friend class UIPanel;
    friend class PanelSight;
    struct SizeStates;

    /// Nothing about it differs from the last step. Its place isn't looked at where nothing in the panel moved.
    bool IsStanding(bool panelIsCalm) const {
        return !mChanged && !moved_ && !recolored_ && (panelIsCalm || !transform_->HasChanged());
    }
    void NotePlace(const UIBuffers& buffers) {
        firstVertex = static_cast<int>(buffers.verts.size());
        vertexCount = static_cast<unsigned>(geometry.verts.size());
    }
    /// As stored, whatever holds the sides.
    void SetRawWidth(int width) { SetDimensions(width, height_); }
    void SetRawHeight(int height) { SetDimensions(width_, height); }
    void FindVisibility();
    void RefreshFinalAlpha(int frame);
    /// True where its colour or alpha was all that changed, and its geometry has them now.
    bool UpdateColors(int frame);
    engine::Matrix4x4 WidgetToPanel() const;
    /// Works out where it lies in the panel. True where that changed.
    bool FindPlace();

    RareCallback<RenderCallback> onRender_;
    std::unique_ptr<SizeStates> sizes_;
    engine::Color awakeColor_ = engine::kWhite;
    engine::Vector3 lowerLeft_, upperRight_;  ///< in the panel's space
    float lastAlpha_ = 0;
    int alphaFrame_ = -1;
    bool onlyMoved_ = false;  ///< with the last step that changed something
};

/// Draws nothing, but keeps a place in the panel's order for something else, such as an effect below a sorting group
/// on the same node.
class UIBlankWidget : public UIWidget {
    ENGINE_TYPE(UIBlankWidget);

public:
    bool isVisible() const override;
    bool hasVertices() const override { return true; }
    /// Where the sorting group on the node lies among draw calls. Does nothing without one.
    void SetSortingOrder(int order, int renderQueue = 0);

protected:
    void OnInitRect() override;
};

}  // namespace ui
