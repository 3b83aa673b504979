/*
 * Fits nodes to the visible part of the interface or holds their place and scale against their
 * parents. The sizes come from the UIRoot above the node, or the first one listed, together with
 * the aspect of the screen's usable area. The two screen fitters share VisibleSize and refresh at
 * the start, then in each frame only if told to. The others correct their node frame by frame.
 */
#include "ui/layout/AutoLayout.h"

#include <cmath>

#include "platform/phone/ScreenAdapter.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/event/UITools.h"
#include "ui/sprite/UISprite.h"
#include "ui/widget/UIRoot.h"

namespace ui {
namespace {

using engine::Vector2;
using engine::Vector3;

UIRoot* FindRoot(const engine::Node& node) {
    if (UIRoot* above = node.GetComponentInParent<UIRoot>(true)) return above;
    return UIRoot::list().empty() ? nullptr : UIRoot::list().front();
}

engine::Transform* FindRootTransform(const engine::Node& node) {
    const UIRoot* root = FindRoot(node);
    return root ? &root->GetTransform() : nullptr;
}

/// Width by height of the part without notches; 1 before it is known.
float ScreenAspect() {
    const engine::Rect area = platform::ScreenAdapter::Get();
    // An area without a whole unit in either direction counts as not yet known, which also keeps
    // the division from zero.
    const int width = static_cast<int>(area.width), height = static_cast<int>(area.height);
    return width > 0 && height > 0 ? static_cast<float>(width) / static_cast<float>(height) : 1;
}

/// What the screen shows of the interface.
Vector2 VisibleSize(const UIRoot& root, float aspect) {
    const float width = static_cast<float>(root.manualWidth), height = static_cast<float>(root.manualHeight);
    // One side is fixed and the other follows the screen: 1280 by 720 at an aspect of 2 shows 1280
    // by 640 with fitWidth, else 1440 by 720.
    return root.fitWidth ? Vector2{width, width / aspect} : Vector2{aspect * height, height};
}

// Rounds up, so that a fraction leaves no gap at the screen's edge.
int Up(float value) {
    return static_cast<int>(std::ceil(value));
}

}  // namespace

// ---- The screen's touches ----

ENGINE_DEFINE(AutoBoxCollider, StreamDataBehaviour, "CCore.UI.AutoBoxCollider") {
    type.Stored("isThrough", &AutoBoxCollider::isThrough)
        .Stored("isAwakeAdjust", &AutoBoxCollider::isAwakeAdjust)
        .Stored("isUpdateAdjust", &AutoBoxCollider::isUpdateAdjust)
        .Stored("background", &AutoBoxCollider::background)
        .Method("Refresh", &AutoBoxCollider::Refresh);
}

render::BoxCollider2DQuick& AutoBoxCollider::Collider() {
    return *GetNode().GetOrAddComponent<render::BoxCollider2DQuick>();
}

void AutoBoxCollider::SetIsThrough(bool through) {
    isThrough = through;
    Collider().isThrough = through;
}

void AutoBoxCollider::SetMaskVisible(bool show) {
    if (background) background->SetSpriteName(show ? "comm_sp_0099" : "comm_sp_empty");
}

void AutoBoxCollider::Awake() {
    // Hands the stored flag to the collider, which is added here if the node has none.
    SetIsThrough(isThrough);
    SetMaskVisible(false);
    if (isAwakeAdjust) Refresh();
}

void AutoBoxCollider::Update() {
    if (isUpdateAdjust) Refresh();
}

void AutoBoxCollider::Refresh() {
    const UIRoot* root = FindRoot(GetNode());
    const Vector2 size = root ? VisibleSize(*root, ScreenAspect()) : Vector2{};
    const Vector3 position = GetTransform().Position(), scale = GetTransform().LossyScale();
    // Spares the collider when called in each frame with nothing moved.
    if (position == fittedPosition_ && size == fittedSize_) return;
    render::BoxCollider2DQuick& collider = Collider();
    // Undoes the node's own place, so the box stays around the world's origin wherever the node
    // is. The offset is in the node's units: at x = 2 with a scale of 0.01 it is -200.
    if (scale.x != 0 && scale.y != 0) collider.offset = {-position.x / scale.x, -position.y / scale.y};
    if (root) collider.size = size;
    fittedPosition_ = position;
    fittedSize_ = size;
}

// ---- The screen's background ----

ENGINE_DEFINE(AutoFullScreenBG, StreamDataBehaviour, "CCore.UI.AutoFullScreenBG") {
    type.Stored("isAwakeAdjust", &AutoFullScreenBG::isAwakeAdjust)
        .Stored("isUpdateAdjust", &AutoFullScreenBG::isUpdateAdjust)
        .Stored("isForceFullScreen", &AutoFullScreenBG::isForceFullScreen)
        .Stored("isNeedExtendBg", &AutoFullScreenBG::isNeedExtendBg)
        .Stored("extendSize", &AutoFullScreenBG::extendSize)
        .Method("Refresh", &AutoFullScreenBG::Refresh);
}

void AutoFullScreenBG::Awake() {
    widget_ = GetNode().GetOrAddComponent<UIWidget>();
    // Taken before the first fit, since Refresh works from these sizes; working from the current
    // ones would make each call add to the last.
    originalW_ = widget_->width();
    originalH_ = widget_->height();
    if (isAwakeAdjust) Refresh();
}

void AutoFullScreenBG::Update() {
    if (isUpdateAdjust) Refresh();
}

void AutoFullScreenBG::Refresh() {
    const UIRoot* root = FindRoot(GetNode());
    if (!root || !widget_) return;
    const float aspect = ScreenAspect();
    const float rootWidth = static_cast<float>(root->manualWidth), rootHeight = static_cast<float>(root->manualHeight);
    int width = originalW_, height = originalH_;
    if (isForceFullScreen) {
        const Vector2 size = VisibleSize(*root, aspect);
        width = Up(size.x);
        height = Up(size.y);
    } else if (root->fitWidth) {
        // The original height grows or shrinks as the visible height does against the root's.
        height = Up(rootWidth / aspect / rootHeight * static_cast<float>(originalH_));
    } else {
        // At an aspect of 2 and a root of 1280 by 720 the factor is 1.125, so a width of 1280
        // becomes 1440.
        width = Up(aspect * rootHeight / rootWidth * static_cast<float>(originalW_));
    }
    if (isNeedExtendBg) {
        // Added once to the whole width, not at each side.
        width += Up(extendSize.x);
        height += Up(extendSize.y);
    }
    widget_->SetWidth(width);
    widget_->SetHeight(height);
    GetTransform().SetPosition({});
}

// ---- Places and sizes that stay ----

ENGINE_DEFINE(AutoUpdatePosition, StreamDataBehaviour, "CCore.UI.AutoUpdatePosition") {
    type.Stored("isWorld", &AutoUpdatePosition::isWorld)
        .Stored("isFixedPos", &AutoUpdatePosition::isFixedPos)
        .Stored("target", &AutoUpdatePosition::target);
}

void AutoUpdatePosition::Awake() {
    uiRoot_ = FindRootTransform(GetNode());
    lastPos_ = GetTransform().Position();
}

void AutoUpdatePosition::SetIsFixedPos(bool fixed) {
    isFixedPos = fixed;
    // The node stays where it is now, rather than jumping back to where it was in Awake.
    lastPos_ = GetTransform().Position();
}

void AutoUpdatePosition::Update() {
    engine::Transform& own = GetTransform();
    // Following goes before staying: while isWorld is on, isFixedPos has no effect, even without a
    // target.
    if (isWorld) {
        if (target && own.Parent() && uiRoot_ == own.Parent()) own.SetPosition(target->Position());
    } else if (isFixedPos && own.Position() != lastPos_) {
        own.SetPosition(lastPos_);
    }
}

ENGINE_DEFINE(AutoUpdateScale, StreamDataBehaviour, "CCore.UI.AutoUpdateScale") {
    type.Stored("isWorld", &AutoUpdateScale::isWorld).Stored("fixScale", &AutoUpdateScale::fixScale);
}

void AutoUpdateScale::Awake() {
    uiRoot_ = FindRootTransform(GetNode());
    // Taken once, so a root that is scaled later doesn't change the size that is kept.
    if (uiRoot_) rootScale_ = uiRoot_->LossyScale();
}

void AutoUpdateScale::LateUpdate() {
    constexpr float kLeast = 1e-6f;
    engine::Transform& own = GetTransform();
    const engine::Transform* above = own.Parent();
    auto apply = [&](Vector3 scale) {
        if (own.LocalScale() != scale) own.SetLocalScale(scale);
    };
    // Nothing between the root and the node can change the scale here, so the local one is enough.
    if (!isWorld || !above || uiRoot_ == above) return apply(fixScale);
    if (uiRoot_) {
        const float scale = above->LossyScale().x;
        // Cancels the parents by their x alone: with the root at 0.01 and the parent at 0.02, the
        // node gets half of fixScale. A parent shrunk to almost nothing leaves the last scale, as
        // the quotient would explode.
        if (std::abs(scale) >= kLeast && rootScale_.x != 0) apply(fixScale * (rootScale_.x / scale));
        return;
    }
    // Without a root only the direct parent is undone, each axis by itself: a parent of (2, 4, 1)
    // turns (1, 1, 1) into (0.5, 0.25, 1).
    const Vector3 scale = above->LocalScale();
    if (std::abs(scale.x) < kLeast || scale.y == 0 || scale.z == 0) return;
    apply({fixScale.x / scale.x, fixScale.y / scale.y, fixScale.z / scale.z});
}

ENGINE_DEFINE(UIBindPosition, engine::Component, "CCore.UI.UIBindPosition") {
    type.Stored("bindGO", &UIBindPosition::bindGO).Stored("target", &UIBindPosition::target);
}

void UIBindPosition::Update() {
    if (target && bindGO) bindGO->GetTransform().SetPosition(target->GetTransform().Position());
}

}  // namespace ui
