#include <algorithm>
#include <cassert>

#include "engine/objects/Guard.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "ui/base/UIConfig.h"
#include "ui/base/UIQuestions.h"
#include "ui/panel/UIDrawCall.h"
#include "ui/panel/UIMergerDrawCall.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIView.h"
#include "ui/widget/UIWidget.h"

// What all panels do once a frame: look at their widgets, bring draw calls up to date, and put these in order. What
// needn't be done is known by flags:
//
// clang-format off
// flag                      set by                                    cleared by                    without it
// widget  mChanged          setters of its look, texts                UpdateGeometry                its geometry stays
//         recolored_        SetColor, Fade                            UpdateColors, UpdateGeometry  its colours stay
//         moved_            its size and pivot, joining a panel       UpdateGeometry                its place isn't worked out
// draw call  isDirty        widgets that come, go, or take more room  RefillDrawCall                its mesh stays
//         hasMoved_         widgets written over what they were       RefreshBounds                 its bounds stay
// panel   mRebuild          a widget that fits no draw call           BuildDrawCalls                draw calls stay as they are
//         resized_          clipping and alpha, also of those above   UpdateWidgets                 nobody asks whether widgets show
//         moved_            its transform                             PlaceDrawCalls                draw calls stay where they are
//         needsSort_, hasGaps_  AddWidget, RemoveWidget               CleanList                     the list is in order
//         contentChanged_   the same                                  UpdateSelf                    scroll bars stay
//         isRebuilt_        BuildDrawCalls                            PlaceDrawCalls                draw calls have their places
//         isCalm_           each look at the widgets                  a callback that moves one     (with it) no transform is asked
// clang-format on

namespace ui {

using engine::Handle;
using engine::Matrix4x4;
using engine::Transform;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

namespace {

constexpr int kFirstQueue = 3000;

}  // namespace

void UIPanel::UpdateAll() {
    if (s_updates) return;  // one of the callbacks asks for it
    struct Running {
        Running() { s_updates = true; }
        ~Running() { s_updates = false; }
    } running;
    int frame = engine::Time::FrameCount();
    // They may come and go meanwhile.
    static std::vector<Handle<UIPanel>> panels;
    panels.assign(s_list.begin(), s_list.end());
    for (const Handle<UIPanel>& panel : panels)
        if (panel && panel->IsActiveAndEnabled())
            engine::Guard(*panel, "UpdateSelf", [&] { panel->UpdateSelf(frame); });

    int queue = kFirstQueue;
    for (std::size_t i = 0; i < s_list.size(); ++i) {
        UIPanel& panel = *s_list[i];
        if (panel.renderQueue == RenderQueueMode::eAutomatic) panel.startingRenderQueue = queue;
        panel.PlaceDrawCalls(static_cast<int>(i));
        int used = panel.renderQueue == RenderQueueMode::eExplicit ? 1 : panel.slotCount_;
        if (panel.slotCount_ > 0) queue = std::max(queue, panel.startingRenderQueue + used);
    }
}

void UIPanel::Refresh() {
    mRebuild = true;
    UpdateAll();
}

void UIPanel::UpdateSelf(int frame) {
    moved_ = GetTransform().HasChanged();
    if (moved_) {
        GetTransform().ClearChanged();
        matrixFrame_ = -1;
    }
    UpdateMatrix();
    UpdateLayers();
    DropLostTextures();
    UpdateWidgets(frame);
    if (!IsActiveAndEnabled()) return;  // a callback ended it
    for (std::size_t i = 0; !mRebuild && i < drawCalls_.size(); ++i) {
        UIDrawCall* drawCall = drawCalls_[i].Get();
        if (drawCall && !drawCall->isDirty) drawCall->RefreshBounds();
        if (drawCall && (!drawCall->isDirty || RefillDrawCall(*drawCall))) continue;
        UIDrawCall::Destroy(drawCall);
        drawCalls_.erase(drawCalls_.begin() + static_cast<std::ptrdiff_t>(i));
        slots_.erase(slots_.begin() + static_cast<std::ptrdiff_t>(i--));
    }
    if (mRebuild) BuildDrawCalls();
#ifndef NDEBUG
    Validate();
#endif
    if (std::exchange(contentChanged_, false))
        if (PanelScroll* scroll = PanelScroll::Find(*this)) scroll->UpdateScrollbars(true);
}

void UIPanel::Validate() const {
    assert(slots_.size() == drawCalls_.size());
    for (std::size_t i = 0; i < widgets_.size(); ++i) {
        [[maybe_unused]] const UIWidget* widget = widgets_[i];
        assert(widget || hasGaps_);
        assert(!widget || widget->panelIndex == static_cast<int>(i));
        assert(!widget || !widget->drawCall || std::ranges::find(drawCalls_, widget->drawCall) != drawCalls_.end());
    }
    for (std::size_t i = 1; i < drawCalls_.size(); ++i)
        assert(!drawCalls_[i] || !drawCalls_[i - 1] || drawCalls_[i - 1]->depthEnd <= drawCalls_[i]->depthStart);
}

void UIPanel::UpdateLayers() {
    int layer = GetNode().layer;
    if (layer == layer_) return;
    layer_ = layer;
    for (UIWidget* widget : widgets_)
        if (widget && widget->parent() == this) widget->GetNode().layer = layer;
    ResetAnchors();
    for (const Handle<UIDrawCall>& drawCall : drawCalls_)
        if (drawCall) drawCall->GetNode().layer = layer;
}

void UIPanel::DropLostTextures() {
    for (const Handle<UIDrawCall>& drawCall : drawCalls_) {
        if (!drawCall || !drawCall->ForgetLostTextures()) continue;
        for (UIWidget* widget : widgets_)
            if (widget && widget->drawCall == drawCall) widget->mChanged = true;
    }
}

// ---- Widgets ----

const Matrix4x4& UIPanel::SpaceOf(const Transform* node) {
    static const Matrix4x4 kOwn;
    if (node == &GetTransform()) return kOwn;
    if (!node) {
        hasStrays_ = true;
        return worldToLocal();
    }
    if (node != lastAbove_ || !looks_) {
        lastSpace_ =
            SpaceOf(node->Parent()) * Matrix4x4::TRS(node->LocalPosition(), node->LocalRotation(), node->LocalScale());
        lastAbove_ = node;
    }
    return lastSpace_;
}

void UIPanel::UpdateWidgets(int frame) {
    bool forced = false;
    if (!cullWhileDragging)
        if (const PanelScroll* scroll = PanelScroll::Find(*this)) forced = scroll->IsDragging();
    const bool wasForced = std::exchange(forced_, forced);

    bool alphaChanged = CalculateFinalAlpha(frame) != lastAlpha_;
    bool appears = std::exchange(lastAlpha_, finalAlpha) <= kLeastAlpha && finalAlpha > kLeastAlpha;
    if (appears) Invalidate(true);  // from above to below: those of low depth may lie below others
    if (alphaChanged)
        for (UIWidget* widget : widgets_)
            if (widget) widget->alphaFrame_ = -1;
    sight_.BeginStep();
    const bool sightMoved = std::exchange(resized_, false) || (moved_ && !alwaysOnScreen);
    const bool testAll = alphaChanged || forced_ != wasForced || (sightMoved && !forced_ && !sight_.ShowsTheSame());
    if (testAll) sight_.BeginLook(!forced_);

    // Callbacks add widgets at the end, and leave gaps where they remove some.
    bool changed = false;
    const Transform& own = GetTransform();
    isCalm_ = std::exchange(movesSeen_, own.MovesBelow()) == own.MovesBelow() && !hasStrays_;
    looks_ = true;
    lastAbove_ = nullptr;
    for (std::size_t i = 0, count = widgets_.size(); i < std::min(count, widgets_.size()); ++i) {
        UIWidget* widget = widgets_[i];
        if (!widget) continue;
        if (widget->IsStanding(isCalm_)) {
            if (!testAll) continue;
            const bool onlySightMoved = !alphaChanged && !forced_;
            if (onlySightMoved && sight_.Shows(*widget) == widget->visibleByPanel_) continue;
        }
        bool isSound = engine::Guard(*widget, "UpdateGeometry",
                                     [&] { changed |= UpdateWidget(*widget, frame, testAll, alphaChanged); });
        if (!isSound) widget->geometry.Clear();
        isCalm_ &= own.MovesBelow() == movesSeen_;  // a callback may move others
    }
    looks_ = false;
    if (changed && onGeometryUpdated) onGeometryUpdated();
}

/// True when its geometry changed.
bool UIPanel::UpdateWidget(UIWidget& widget, int frame, bool testAll, bool alphaChanged) {
    bool isStanding = widget.IsStanding(isCalm_);
    bool changed = !isStanding && widget.UpdateTransform(frame);
    if (!changed) isStanding = widget.IsStanding(isCalm_);  // only the panel moved
    if (changed || testAll) {
        bool byPanel = forced_ || sight_.Shows(widget);
        bool sameAlpha = !widget.mChanged && !widget.recolored_ && !alphaChanged && !forced_;
        bool byAlpha =
            sameAlpha ? widget.visibleByAlpha_ : forced_ || widget.CalculateCumulativeAlpha(frame) > kLeastAlpha;
        if (byAlpha != widget.visibleByAlpha_) {
            widget.UpdateVisibility(byAlpha, byPanel);
        } else if (byPanel != widget.visibleByPanel_) {
            widget.visibleByPanel_ = byPanel;  // what it shows is still good
            Redraw(widget);
        }
    }
    if (isStanding && !alphaChanged && !widget.mChanged) return false;
    if (widget.UpdateColors(frame)) {
        if (UIDrawCall* drawCall = widget.drawCall.Get())
            drawCall->Recolor(widget);
        else if (widget.isVisible())
            Redraw(widget);
        return true;
    }
    if (!widget.UpdateGeometry(frame)) return false;
    Redraw(widget, widget.onlyMoved_);
    return true;
}

void UIPanel::Redraw(UIWidget& widget, bool onlyMoved) {
    if (mRebuild || widget.panel.Get() != this) return;
    if (UIDrawCall* drawCall = widget.drawCall.Get())
        drawCall->isDirty |= !drawCall->Rewrite(widget, onlyMoved);
    else
        FindDrawCall(widget);
}

// ---- Draw calls ----

void UIPanel::ReleaseDrawCalls() {
    for (UIWidget* widget : widgets_)
        if (widget) widget->drawCall = nullptr;
    for (const Handle<UIDrawCall>& drawCall : drawCalls_) UIDrawCall::Destroy(drawCall.Get());
    drawCalls_.clear();
    slots_.clear();
    effects_.clear();
    slotCount_ = 0;
}

namespace {

UIDrawCall::Look LookOf(UIWidget& widget, const CreateMaterialHandler& createMaterial) {
    UIDrawCall::Look look{widget.material(), widget.mainTexture(), widget.alphaTexture(), widget.shader()};
    if (createMaterial) look.material = createMaterial(&widget, look.material);
    return look;
}

UIDrawCall* CreateDrawCall(UIPanel& panel, UIWidget& widget, const UIDrawCall::Look& look) {
    return UIConfig::s_bUIMerger ? UIMergerDrawCall::Create(panel, widget, look)
                                 : UIDrawCall::Create(panel, widget, look);
}

}  // namespace

void UIPanel::BuildDrawCalls() {
    mRebuild = false;
    isRebuilt_ = true;
    ReleaseDrawCalls();
    CleanList();
    UIDrawCall::ClearBuffers();

    UIDrawCall* open = nullptr;
    int count = 0;
    auto close = [&] {
        if (!open) return;
        drawCalls_.push_back(open);
        slots_.push_back(slotCount_++);
        std::exchange(open, nullptr)->UpdateGeometry(std::exchange(count, 0));
    };
    for (std::size_t i = 0; i < widgets_.size(); ++i) {
        UIWidget* widget = widgets_[i];
        if (!widget) continue;
        if (widget->GetType().Is(engine::TypeOf<UIBlankWidget>())) {
            close();
            effects_.push_back({static_cast<UIBlankWidget*>(widget), slotCount_++});
            continue;
        }
        if (!widget->isVisible() || !widget->hasVertices()) continue;
        UIDrawCall::Look look = LookOf(*widget, onCreateMaterial);
        if (!look.material && !look.shader && !look.texture) continue;
        if (open && (open->isRectRender != widget->isRectRender || !open->TryAppendWidget(*widget, look))) close();
        if (!open) open = CreateDrawCall(*this, *widget, look);
        if (!open) continue;
        open->depthStart = std::min(open->depthStart, widget->depth());
        open->depthEnd = std::max(open->depthEnd, widget->depth());
        if (widget->onRender_) open->AddRenderCallback(widget->onRender());
        widget->drawCall = open;
        ++count;
    }
    close();
    if (!IsActiveAndEnabled()) ReleaseDrawCalls();  // a callback ended the panel
}

/// False where nothing is left to draw.
bool UIPanel::RefillDrawCall(UIDrawCall& drawCall) {
    drawCall.isDirty = false;
    CleanList();
    drawCall.ClearRenderCallbacks();
    UIDrawCall::ClearBuffers();
    int count = 0;
    auto first = std::partition_point(widgets_.begin(), widgets_.end(),
                                      [&](UIWidget* widget) { return widget->depth() < drawCall.depthStart; });
    for (auto at = first; at != widgets_.end() && (*at)->depth() <= drawCall.depthEnd; ++at) {
        UIWidget& widget = **at;
        if (widget.drawCall.Get() != &drawCall) continue;
        if (widget.isVisible() && widget.hasVertices()) {
            drawCall.WriteWidgetGeometry(widget);
            if (widget.onRender_) drawCall.AddRenderCallback(widget.onRender());
            ++count;
        } else {
            drawCall.ReleaseWidget(widget);
            widget.drawCall = nullptr;
        }
    }
    if (UIDrawCall::verts.empty()) {
        // Broken widgets may still be in it. They get another one when they are mended.
        for (UIWidget* widget : widgets_)
            if (widget->drawCall.Get() == &drawCall) widget->drawCall = nullptr;
        return false;
    }
    if (UIDrawCall::verts.size() >= UIDrawCall::MaxVertexCount)
        mRebuild = true;  // its widgets have grown and need more than one
    else
        drawCall.UpdateGeometry(count);
    return true;
}

bool UIPanel::IsEffectBetween(const UIDrawCall& drawCall, const UIWidget& widget) const {
    int low = std::min(drawCall.depthStart, widget.depth()), high = std::max(drawCall.depthEnd, widget.depth());
    return std::any_of(effects_.begin(), effects_.end(), [&](const Effect& effect) {
        return effect.widget && effect.widget->depth() >= low && effect.widget->depth() <= high;
    });
}

/// Puts a widget that shows again into the draw call that covers its depth. Null where it has to wait for new ones.
UIDrawCall* UIPanel::FindDrawCall(UIWidget& widget) {
    for (std::size_t i = 0; i < drawCalls_.size(); ++i) {
        UIDrawCall* drawCall = drawCalls_[i].Get();
        if (!drawCall ||
            (i + 1 < drawCalls_.size() && drawCalls_[i + 1] && widget.depth() >= drawCalls_[i + 1]->depthStart))
            continue;
        if (i > 0 && drawCalls_[i - 1] && widget.depth() <= drawCalls_[i - 1]->depthEnd) break;
        if (IsEffectBetween(*drawCall, widget)) break;
        if (!drawCall->IsCompatible(widget)) break;
        if (!widget.isVisible()) return nullptr;
        if (drawCall->SupportMergerState() && !drawCall->TryAttachWidget(widget, LookOf(widget, onCreateMaterial)))
            break;
        drawCall->depthStart = std::min(drawCall->depthStart, widget.depth());
        drawCall->depthEnd = std::max(drawCall->depthEnd, widget.depth());
        widget.drawCall = drawCall;
        widget.firstVertex = -1;  // what stands at its former place is another widget's
        drawCall->isDirty |= widget.hasVertices();
        return drawCall;
    }
    mRebuild = true;
    return nullptr;
}

// ---- Place and order ----

namespace {

/// Half a pixel, where the middle of the screen lies between two.
Vector2 OddSizeOffset(const engine::Camera& camera, const UIRoot* root) {
    Vector2 screen = UITools::GetScreenSize();
    if (root) screen = screen * root->GetPixelSizeAdjustment(static_cast<int>(screen.y));
    float unit = (root ? root->pixelSizeAdjustment() : 1) / screen.y / camera.orthographicSize;
    return {static_cast<int>(screen.x + 0.5f) & 1 ? -unit : 0, static_cast<int>(screen.y + 0.5f) & 1 ? unit : 0};
}

}  // namespace

void UIPanel::FindPlace(Shown& shown) const {
    const Transform& transform = GetTransform();
    Vector3 place = transform.LocalPosition();
    const Transform* above = updateDCTransform ? transform.Parent() : nullptr;
    if (shown.isFlat) {
        if (clipping_ != ClipMode::eNone) place = {std::nearbyint(place.x), std::nearbyint(place.y), place.z};
        Vector2 odd = OddSizeOffset(*anchorCamera(), root());
        shown.position = (above ? above->TransformPoint(place) : place) + Vector3{odd.x, odd.y, 0};
    } else {
        shown.position = updateDCTransform ? transform.Position() : place;
    }
    shown.rotation = updateDCTransform ? transform.Rotation() : transform.LocalRotation();
    shown.scale = updateDCTransform ? transform.LossyScale() : transform.LocalScale();
}

void UIPanel::PlaceDrawCalls(int index) {
    Shown now = shown_;
    now.region = finalClipRegion();
    now.screen = UITools::GetScreenSize();
    now.clipTexture = clipTexture_.Get();
    now.order = sortingOrder_ != 0 ? sortingOrder_ : index;
    now.queue = startingRenderQueue;
    now.mode = renderQueue;
    now.shadows = shadowMode;
    now.clipping = clipping_;
    now.alwaysOnScreen = alwaysOnScreen;
    now.inWorld = updateDCTransform;
    now.isFlat = usedForUI();
    if (!moved_ && !isRebuilt_ && now == shown_) return;
    moved_ = isRebuilt_ = false;
    FindPlace(now);
    shown_ = now;

    Vector4 clip = clipping_ == ClipMode::eNone
                       ? Vector4()
                       : Vector4{now.region.x, now.region.y, now.region.z / 2, now.region.w / 2};
    if (clip.z == 0) clip.z = now.screen.x / 2;
    if (clip.w == 0) clip.w = now.screen.y / 2;
    drawCallClipRange = clip;

    auto queueOf = [&](int slot) { return now.mode == RenderQueueMode::eExplicit ? now.queue : now.queue + slot; };
    for (const Effect& effect : effects_) {
        const int queue = queueOf(effect.slot);
        // Where draw calls have groups of their own, these go by their queues.
        if (effect.widget) effect.widget->SetSortingOrder(s_bUseExSortingModel ? queue : now.order, queue);
    }
    for (std::size_t i = 0; i < drawCalls_.size(); ++i) {
        UIDrawCall* drawCall = drawCalls_[i].Get();
        if (!drawCall) continue;
        Transform& transform = drawCall->GetTransform();
        transform.SetLocalPosition(now.position);
        transform.SetLocalRotation(now.rotation);
        transform.SetLocalScale(now.scale);
        drawCall->SetRenderQueue(queueOf(slots_[i]));
        drawCall->SetSortingOrder(now.order);
        drawCall->SetSortingPlace(slots_[i]);
        drawCall->SetShadowMode(now.shadows);
        drawCall->alwaysOnScreen = now.alwaysOnScreen && !hasClipping();
        drawCall->clipTexture = now.clipTexture;
    }
}

}  // namespace ui
