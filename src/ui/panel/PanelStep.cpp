#include <algorithm>
#include <limits>

#include "engine/objects/Guard.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "ui/base/UIConfig.h"
#include "ui/base/UIQuestions.h"
#include "ui/draw/UIDrawCall.h"
#include "ui/draw/UIMergerDrawCall.h"
#include "ui/panel/UIPanel.h"
#include "ui/panel/UIRoot.h"
#include "ui/widget/UIView.h"
#include "ui/widget/UIWidget.h"

/// What all panels do once a frame: look at their widgets, bring draw calls up to date, and put these in order.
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
        if (drawCall && (!drawCall->isDirty || RefillDrawCall(*drawCall))) continue;
        UIDrawCall::Destroy(drawCall);
        drawCalls_.erase(drawCalls_.begin() + static_cast<std::ptrdiff_t>(i));
        slots_.erase(slots_.begin() + static_cast<std::ptrdiff_t>(i--));
    }
    if (mRebuild) BuildDrawCalls();
    if (std::exchange(contentChanged_, false))
        if (PanelScroll* scroll = PanelScroll::Find(*this)) scroll->UpdateScrollbars(true);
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
    std::optional<Sight> sight;
    const bool sightMoved = std::exchange(resized_, false) || (moved_ && !alwaysOnScreen);
    const bool testAll = alphaChanged || forced_ != wasForced || (sightMoved && !SeesTheSame(sight));
    if (testAll) leeway_ = {.isKnown = !forced_};

    // Callbacks add widgets at the end, and leave gaps where they remove some.
    bool changed = false;
    const Transform& own = GetTransform();
    isCalm_ = std::exchange(movesSeen_, own.MovesBelow()) == own.MovesBelow() && !hasStrays_;
    looks_ = true;
    lastAbove_ = nullptr;
    auto look = [&](bool atAll, bool fades) {
        for (std::size_t i = 0, count = widgets_.size(); i < std::min(count, widgets_.size()); ++i) {
            UIWidget* widget = widgets_[i];
            if (!widget) continue;
            if (widget->IsStanding(isCalm_)) {
                if (!atAll) continue;
                const bool onlySightMoved = !fades && !forced_;
                if (onlySightMoved && IsSeen(*widget, sight) == widget->visibleByPanel_) continue;
            }
            bool isSound = engine::Guard(*widget, "UpdateGeometry",
                                         [&] { changed |= UpdateWidget(*widget, frame, atAll, fades, sight); });
            if (!isSound) widget->geometry.Clear();
            isCalm_ &= own.MovesBelow() == movesSeen_;  // a callback may move others
        }
    };
    look(testAll, alphaChanged);
    if (std::exchange(fades_, false)) look(false, false);  // what lies below a widget may come before it
    looks_ = false;
    if (changed && onGeometryUpdated) onGeometryUpdated();
}

/// True when its geometry changed.
bool UIPanel::UpdateWidget(UIWidget& widget, int frame, bool testAll, bool alphaChanged, std::optional<Sight>& sight) {
    // A clip writes colours directly, and what lies below the widget fades too.
    if (widget.mColor.a != widget.lastOwnAlpha_) {
        widget.Fade();
        fades_ = true;
    }
    bool isStanding = widget.IsStanding(isCalm_);
    bool changed = !isStanding && widget.UpdateTransform(frame);
    if (!changed) isStanding = widget.IsStanding(isCalm_);  // only the panel moved
    if (changed || testAll) {
        bool byPanel = forced_ || IsSeen(widget, sight);
        bool sameAlpha = isStanding && !alphaChanged && !forced_;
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
    Redraw(widget);
    return true;
}

void UIPanel::Redraw(UIWidget& widget) {
    if (mRebuild || widget.panel.Get() != this) return;
    if (UIDrawCall* drawCall = widget.drawCall.Get())
        drawCall->isDirty = true;
    else
        FindDrawCall(widget);
}

UIPanel::Sides UIPanel::SidesOf(Vector3 corner, Vector3 opposite) {
    return {std::max(corner.x, opposite.x), std::max(corner.y, opposite.y), -std::min(corner.x, opposite.x),
            -std::min(corner.y, opposite.y)};
}

UIPanel::Sight UIPanel::FindSight() {
    constexpr float kNone = std::numeric_limits<float>::lowest();
    Sight sight{{kNone, kNone, kNone, kNone}, true};
    for (UIPanel* panel = this; panel; panel = panel->parentPanel()) {
        if (!panel->hasClipping()) continue;
        panel->UpdateMatrix();
        Vector3 low{panel->min_.x, panel->min_.y, 0}, high{panel->max_.x, panel->max_.y, 0};
        if (panel != this) {
            Matrix4x4 matrix = worldToLocal_ * panel->GetTransform().LocalToWorldMatrix();
            sight.isExact &= std::abs(matrix.m[1]) + std::abs(matrix.m[4]) < 0.0001f * std::abs(matrix.m[0]);
            low = matrix.MultiplyPoint3x4(low);
            high = matrix.MultiplyPoint3x4(high);
        }
        const Sides sides = SidesOf(low, high);
        for (std::size_t i = 0; i < sides.size(); ++i)
            sight.limits[i] = std::max(sight.limits[i], -sides[(i + 2) % 4]);  // its left is where the right begins
    }
    return sight;
}

bool UIPanel::IsSeen(const UIWidget& widget, std::optional<Sight>& sight) {
    if (!sight) sight = FindSight();
    if (alwaysOnScreen || widget.hideIfOffScreen || widget.turned_ || !sight->isExact) {
        leeway_.isKnown = false;
        return alwaysOnScreen || IsWidgetVisible(widget);
    }
    const Sides reach = SidesOf(widget.lowerLeft_, widget.upperRight_);
    bool isSeen = true;
    for (std::size_t i = 0; i < reach.size(); ++i) {
        const bool reaches = reach[i] >= sight->limits[i];
        leeway_.above[i] = std::max(leeway_.above[i], reaches ? -Leeway::kAny : reach[i]);
        leeway_.upTo[i] = std::min(leeway_.upTo[i], reaches ? reach[i] : Leeway::kAny);
        isSeen &= reaches;
    }
    return isSeen;
}

bool UIPanel::SeesTheSame(std::optional<Sight>& sight) {
    if (forced_) return true;
    if (!leeway_.isKnown) return false;
    sight = FindSight();
    bool isSame = sight->isExact;
    for (std::size_t i = 0; i < sight->limits.size(); ++i)
        isSame &= sight->limits[i] > leeway_.above[i] && sight->limits[i] <= leeway_.upTo[i];
    return isSame;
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
        if (mClipping != ClipMode::eNone) place = {std::nearbyint(place.x), std::nearbyint(place.y), place.z};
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
    now.clipTexture = mClipTexture.Get();
    now.order = mSortingOrder != 0 ? mSortingOrder : index;
    now.queue = startingRenderQueue;
    now.mode = renderQueue;
    now.shadows = shadowMode;
    now.clipping = mClipping;
    now.alwaysOnScreen = alwaysOnScreen;
    now.inWorld = updateDCTransform;
    now.isFlat = usedForUI();
    if (!moved_ && !isRebuilt_ && now == shown_) return;
    moved_ = isRebuilt_ = false;
    FindPlace(now);
    shown_ = now;

    Vector4 clip = mClipping == ClipMode::eNone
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
