/*
 * Scrolls content by moving its node and shifting the panel's clip offset the opposite way, which
 * keeps the window in place. Fingers enter through Press and Drag, the wheel through Scroll, and
 * bars through OnScrollBar. Fingers feed momentum_ and the wheel feeds scroll_; LateUpdate plays
 * both out in Glide until Settle declares rest. mayMove_ says whether LateUpdate has motion to
 * care for, areBoundsKnown_ whether the cached bounds still hold, and ignoresBars_ keeps the
 * view's own writes to the bars from moving the content again.
 */
#include "ui/scroll/UIScrollView.h"

#include <cmath>

#include "core/math/MathEx.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "ui/bars/UIScrollBar.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/input/UICamera.h"
#include "ui/panel/SpringPanel.h"
#include "ui/panel/UIPanel.h"
#include "ui/scroll/UICenterOnChild.h"
#include "ui/widget/UIMath.h"

namespace ui {

using core::MathEx::LerpClamped;
using engine::Clamp01;
using engine::Transform;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

namespace {

constexpr float kAtRest = 0.0001f;  ///< of momentum and wheel

float RoundEven(float value) {
    return static_cast<float>(UIMath::RoundToEven(value));
}

}  // namespace

ENGINE_DEFINE(UIScrollView, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIScrollView") {
    type.Stored("movement", &UIScrollView::movement)
        .Stored("dragEffect", &UIScrollView::dragEffect)
        .Stored("restrictWithinPanel", &UIScrollView::restrictWithinPanel)
        .Stored("constrainOnDrag", &UIScrollView::constrainOnDrag)
        .Stored("disableDragIfFits", &UIScrollView::disableDragIfFits)
        .Stored("smoothDragStart", &UIScrollView::smoothDragStart)
        .Stored("iOSDragEmulation", &UIScrollView::iOSDragEmulation)
        .Stored("scrollWheelFactor", &UIScrollView::scrollWheelFactor)
        .Stored("momentumAmount", &UIScrollView::momentumAmount)
        .Stored("dampenStrength", &UIScrollView::dampenStrength)
        .Stored("horizontalScrollBar", &UIScrollView::horizontalScrollBar)
        .Stored("verticalScrollBar", &UIScrollView::verticalScrollBar)
        .Stored("showScrollBars", &UIScrollView::showScrollBars)
        .Stored("customMovement", &UIScrollView::customMovement)
        .Stored("contentPivot", &UIScrollView::contentPivot)
        .Stored("scale", &UIScrollView::scale)
        .Stored("relativePositionOnReset", &UIScrollView::relativePositionOnReset)
        .Method("ResetPosition", &UIScrollView::ResetPosition)
        .Method("UpdatePosition", &UIScrollView::UpdatePosition)
        .Method("DisableSpring", &UIScrollView::DisableSpring)
        .Method("InvalidateBounds", &UIScrollView::InvalidateBounds)
        .Method("CheckScrollbars", &UIScrollView::CheckScrollbars);
}

// ---- Life ----

void UIScrollView::Awake() {
    panel_ = GetNode().GetComponent<UIPanel>();
    // IsRestricted is false for a panel without clipping, so its content would not be held at the
    // edges.
    if (panel_ && panel_->clipping() == ClipMode::eNone) panel_->SetClipping(ClipMode::eConstrainButDontClip);
    UpgradeLegacySettings();
}

void UIScrollView::UpgradeLegacySettings() {
    // Turns the older scale into a movement: (1, 0) gives horizontal, while (1, 0.5) gives custom
    // with these factors. The old value is cleared afterwards, so it can't override the movement a
    // second time.
    if (movement != ScrollMovement::eCustom && scale.SqrMagnitude() > 0.001f) {
        const Vector2 axes{scale.x, scale.y};
        movement = axes == Vector2{1, 0}   ? ScrollMovement::eHorizontal
                   : axes == Vector2{0, 1} ? ScrollMovement::eVertical
                   : axes == Vector2{1, 1} ? ScrollMovement::eUnrestricted
                                           : ScrollMovement::eCustom;
        if (movement == ScrollMovement::eCustom) customMovement = axes;
        scale = {};
    }
    if (contentPivot == Pivot::eTopLeft && relativePositionOnReset != Vector2{}) {
        // The old position counts y from the top and pivots count it from the bottom: (0.5, 0)
        // asks for the pivot at (0.5, 1).
        contentPivot = UIMath::GetPivot({relativePositionOnReset.x, 1 - relativePositionOnReset.y});
        relativePositionOnReset = {};
    }
}

void UIScrollView::OnEnable() {
    EnterScrolls();
    // At the first enabling Start checks the bars instead.
    if (!hasStarted_) return;
    areBoundsKnown_ = true;  // the content isn't awake yet: the bars go by what it was
    CheckScrollbars();
    areBoundsKnown_ = false;
}

void UIScrollView::Start() {
    hasStarted_ = true;
    CheckScrollbars();
}

void UIScrollView::OnDisable() {
    LeaveScrolls();
    // The release won't come any more. The flag lets Settle bring the content back inside later,
    // which EndPress would have done.
    wasCutShort_ |= isDragging();
    isPressed_ = false;
    pointer_.reset();
    dragId_ = kNoTouch;
}

// ---- What may move ----

UIPanel* UIScrollView::panel() const {
    return panel_.Get();
}

engine::Node* UIScrollView::pressedObject() const {
    return isPressed_ && pointer_ ? pointer_->pressedObject.Get() : nullptr;
}

bool UIScrollView::canMoveHorizontally() const {
    return movement == ScrollMovement::eHorizontal || movement == ScrollMovement::eUnrestricted ||
           (movement == ScrollMovement::eCustom && customMovement.x != 0);
}

bool UIScrollView::canMoveVertically() const {
    return movement == ScrollMovement::eVertical || movement == ScrollMovement::eUnrestricted ||
           (movement == ScrollMovement::eCustom && customMovement.y != 0);
}

Vector2 UIScrollView::SoftEdges() const {
    // Zero in the other clip modes, so callers can add the edges without asking for the mode.
    return panel_ && panel_->clipping() == ClipMode::eSoftClip ? panel_->clipSoftness() : Vector2{};
}

bool UIScrollView::shouldMoveHorizontally() {
    // The soft edges count on both sides: content of 390 with edges of 10 needs 410, and so has to
    // move in a panel of 400.
    return panel_ && UIMath::RoundToEven(bounds().Size().x + 2 * SoftEdges().x - panel_->width()) > 0;
}

bool UIScrollView::shouldMoveVertically() {
    return panel_ && UIMath::RoundToEven(bounds().Size().y + 2 * SoftEdges().y - panel_->height()) > 0;
}

bool UIScrollView::shouldMove() {
    // Content that fits may be dragged too, unless disableDragIfFits is set. Then it has to reach
    // out of the window on an axis that may move: a window 400 wide around 0 ends at 200, so
    // content up to 250 sticks out.
    if (!disableDragIfFits) return true;
    if (!panel_) panel_ = GetNode().GetComponent<UIPanel>();
    if (!panel_) return false;
    const Vector4 clip = panel_->finalClipRegion();
    const Vector2 screen = UITools::GetScreenSize();
    const Vector3 min = bounds().Min(), max = bounds().Max();
    auto reachesOut = [](float from, float to, float center, float half) {
        return from - (center - half) < -kAtRest || to - (center + half) > kAtRest;
    };
    // A clip size of 0 stands for no limit of its own, and the full screen size serves as the
    // half.
    return (canMoveHorizontally() && reachesOut(min.x, max.x, clip.x, clip.z == 0 ? screen.x : clip.z / 2)) ||
           (canMoveVertically() && reachesOut(min.y, max.y, clip.y, clip.w == 0 ? screen.y : clip.w / 2));
}

engine::Bounds UIScrollView::bounds() {
    // Measured at the first question after the flag was cleared. The box is relative to the view's
    // own transform, so scrolling leaves it valid; a change of the content doesn't, and has to
    // clear the flag.
    if (!std::exchange(areBoundsKnown_, true))
        bounds_ = UIMath::CalculateRelativeWidgetBounds(&GetTransform(), &GetTransform());
    return bounds_;
}

void UIScrollView::SetCurrentMomentum(Vector3 momentum) {
    momentum_ = momentum;
    // Without this LateUpdate would return before it plays the momentum out.
    mayMove_ = true;
}

Vector3 UIScrollView::AllowedPart(Vector3 offset) const {
    // Works on offsets in the view's own space. A custom movement scales instead of cutting: with
    // factors (1, 0.5) an offset of (10, 10) becomes (10, 5).
    switch (movement) {
        case ScrollMovement::eHorizontal:
            return {offset.x, 0, 0};
        case ScrollMovement::eVertical:
            return {0, offset.y, 0};
        case ScrollMovement::eUnrestricted:
            return {offset.x, offset.y, 0};
        case ScrollMovement::eCustom:
            return {offset.x * customMovement.x, offset.y * customMovement.y, 0};
    }
    return {};
}

Vector3 UIScrollView::ConstrainOffset() {
    const Vector3 min = bounds().Min(), max = bounds().Max();
    // The way that the content has to go to be back inside the panel, to be added to its local
    // position. It is zero without a panel.
    return panel_ ? panel_->CalculateConstrainOffset({min.x, min.y}, {max.x, max.y}) : Vector3{};
}

bool UIScrollView::IsRestricted() const {
    return restrictWithinPanel && panel_ && panel_->clipping() != ClipMode::eNone;
}

// ---- Presses and drags ----

void UIScrollView::Press(bool isPressed) {
    if (keepsPress || UICamera::currentScheme() == ControlScheme::eController) return;
    const bool isOther = pointer_ && UICamera::currentTouch && pointer_ != UICamera::currentTouch;
    // A second finger is ignored while the first one holds the content. It takes over only where
    // the first was lost without a release.
    if (isPressed_ && isOther && !IsPointerLost()) return;
    // With a smooth start the press alone is no drag yet; the first Drag call starts it and sets
    // both values.
    if (smoothDragStart && isPressed) {
        hasDragStarted_ = false;
        dragStartOffset_ = {};
    }
    // A release without an accepted press ends here, so EndPress always has a press before it.
    if (!UITools::GetActive(this) || (!isPressed && !isPressed_)) return;
    if (!isPressed) dragId_ = kNoTouch;
    // The content may have changed since it was measured, and shouldMove goes by its bounds.
    areBoundsKnown_ = false;
    // A drag comes to its end even if the content fits by now.
    mayMove_ = shouldMove() || (!isPressed && isDragging());
    // Stays false where the content may not move, and Drag then ignores the finger.
    isPressed_ = isPressed && mayMove_;
    if (mayMove_) isPressed ? BeginPress() : EndPress();
}

void UIScrollView::BeginPress() {
    pointer_ = UICamera::currentTouch;
    // A touch catches content that still glides, springs or follows the wheel.
    Halt();
    lastPosition_ = UICamera::lastWorldPosition;
    Transform& transform = GetTransform();
    // The plane goes through the touched point and lies in the view. Drag meets it with the
    // finger's rays, which keeps the content under the finger on a tilted view as well.
    plane_ = engine::Plane(transform.Rotation() * Vector3{0, 0, -1}, lastPosition_);
    if (panel_) {
        const Vector2 offset = panel_->clipOffset();
        // A glide can stop between whole units, so the clip offset and the node's place are both
        // rounded before the new drag.
        panel_->SetClipOffset({RoundEven(offset.x), RoundEven(offset.y)});
    }
    const Vector3 place = transform.LocalPosition();
    transform.SetLocalPosition({RoundEven(place.x), RoundEven(place.y), place.z});
    if (smoothDragStart) return;
    hasDragStarted_ = true;
    dragStartOffset_ = {};
    CallonDragStarted();
}

void UIScrollView::EndPress() {
    pointer_.reset();
    // The centring picks its own place to rest, so the bounds don't get a say here.
    if (centerOnChild) return centerOnChild->Recenter();
    if (hasDragStarted_) {
        if (IsRestricted())
            RestrictWithinBounds(dragEffect == DragEffect::eNone, canMoveHorizontally(), canMoveVertically());
        CallonDragFinished();
    }
    if (!mayMove_) CallonStoppedMoving();
}

bool UIScrollView::IsPointerLost() const {
    // Lost means that the touch has ended, or that the object it pressed is gone, without Press
    // being told. With no pointer there is nothing to lose.
    return pointer_ && (!pointer_->isPressing || !pointer_->pressedObject);
}

void UIScrollView::Drag() {
    const TouchPtr touch = UICamera::currentTouch;
    if (!isPressed_ || !mayMove_ || !touch || (pointer_ && pointer_ != touch)) return;
    if (UICamera::currentScheme() == ControlScheme::eController || !UITools::GetActive(this)) return;
    // Held from the first Drag to the release. The fading of the bars goes by it.
    if (dragId_ == kNoTouch) dragId_ = UICamera::currentTouchID;
    touch->clickMode = ClickNotification::eBasedOnDelta;
    if (smoothDragStart && !hasDragStarted_) {
        hasDragStarted_ = true;
        // Leaves out the way the finger went before the drag began, so the content doesn't jump:
        // pressed at 100 and first heard at 110, the drag counts from 100, and a finger at 115
        // counts as 105.
        dragStartOffset_ = touch->totalMove;
        startPosition_ = touch->pos - dragStartOffset_;
        CallonDragStarted();
    }
    const Vector2 point = touch->pos - dragStartOffset_;
    const engine::Camera* camera = UICamera::currentCamera.Get();
    // The handlers of the drag start may have ended the press, for instance by disabling the view.
    // The same holds after the moving event below.
    if (!isPressed_ || !camera) return;
    const engine::Ray ray = camera->ScreenPointToRay({point.x, point.y, 0});
    float distance = 0;
    if (!plane_.Raycast(ray, distance)) return;
    const Vector3 position = ray.GetPoint(distance);
    // Only the step since the last call moves the content, so the new point is stored in the same
    // stroke.
    const Vector3 offset = position - std::exchange(lastPosition_, position);
    CallonDragingMoving(touch->pos - startPosition_, touch->pos);
    if (isPressed_) MoveWithFinger(offset);
}

void UIScrollView::MoveWithFinger(Vector3 offset) {
    const Transform& transform = GetTransform();
    // The offset is in the world, but the allowed axes are those of the view. It is turned into
    // the view, cut there and turned back, which matters once the view is rotated.
    if (offset != Vector3{})
        offset = transform.TransformDirection(AllowedPart(transform.InverseTransformDirection(offset)));
    // Takes in 0.67 * 0.01 * momentumAmount of each step: with an amount of 35, a step of 1 adds
    // about 0.23.
    if (dragEffect == DragEffect::eNone)
        momentum_ = {};
    else
        momentum_ = engine::Lerp(momentum_, momentum_ + offset * (0.01f * momentumAmount), 0.67f);

    const bool springsBack = dragEffect == DragEffect::eMomentumAndSpring;
    // Content pulled out by more than one unit resists: 10 units of the finger move it by 2, and
    // the momentum shrinks by the same factor.
    if (iOSDragEmulation && springsBack && AllowedPart(ConstrainOffset()).Magnitude() > 1) {
        constexpr float kResistance = 0.2f;
        offset *= kResistance;
        momentum_ *= kResistance;
    }
    MoveByWorldOffset(offset);
    // Not for the spring effect, which lets content be pulled out and brings it back after the
    // release.
    if (constrainOnDrag && IsRestricted() && !springsBack)
        RestrictWithinBounds(true, canMoveHorizontally(), canMoveVertically());
}

// ---- Wheel and controller ----

void UIScrollView::Scroll(float delta) {
    if (UITools::GetActive(this)) AddScroll(delta);
}

void UIScrollView::AddScroll(float delta) {
    if (scrollWheelFactor == 0) return;
    // The wheel takes over from a running spring, which would otherwise pull against it.
    DisableSpring();
    if (!mayMove_) mayMove_ = shouldMove();
    // A turn the other way drops what is left of the old one, so the content reverses without
    // first using that up.
    if ((scroll_ < 0) != (delta < 0)) scroll_ = 0;
    scroll_ += delta * scrollWheelFactor;
}

void UIScrollView::OnPan(Vector2 delta) {
    const engine::Handle<UIProgressBar> vertical = verticalScrollBar;
    if (horizontalScrollBar) horizontalScrollBar->OnPan(delta);
    if (vertical) vertical->OnPan(delta);
    // Bars that are there take the pan themselves and move the content through their change event.
    // Without them the pan acts as a wheel; a view free on both axes takes delta.x, as horizontal
    // is asked first.
    if (horizontalScrollBar || vertical) return;
    if (movement == ScrollMovement::eVertical)
        Scroll(delta.y);
    else if (canMoveHorizontally())
        Scroll(delta.x);
    else if (canMoveVertically())
        Scroll(delta.y);
}

// ---- Each frame ----

void UIScrollView::LateUpdate() {
    if (!hasStarted_) return;
    if (isPressed_ && IsPointerLost()) Press(false);
    // Stands before the check of mayMove_, since content can shrink while the view is at rest.
    if (hasShrunk_) ReturnToContent();
    const float deltaTime = RealTime::deltaTime();
    FadeScrollbars(deltaTime);
    if (!mayMove_) return;
    if (isPressed_) {
        scroll_ = 0;
        // Only for its effect on the momentum: it fades under a resting finger, so lifting that
        // finger later flings nothing.
        UIMath::DampenVelocity(momentum_, 9, deltaTime);
    } else if (momentum_.Magnitude() > kAtRest || std::abs(scroll_) > kAtRest) {
        Glide(deltaTime);
    } else {
        Settle();
    }
}

void UIScrollView::FadeScrollbars(float deltaTime) {
    if (showScrollBars == ScrollBarVisibility::eAlways || (!horizontalScrollBar && !verticalScrollBar)) return;
    // In eWhenDragging a bar needs a drag or a noticeable glide. Otherwise it shows as long as the
    // content is too large for the window.
    const bool isWanted =
        showScrollBars != ScrollBarVisibility::eWhenDragging || dragId_ != kNoTouch || momentum_.Magnitude() > 0.01f;
    auto fade = [&](UIProgressBar* bar, bool isShown) {
        if (!bar) return;
        // A bar comes in about a sixth of a second and goes in a third.
        const float before = bar->alpha(), alpha = Clamp01(before + deltaTime * (isShown ? 6.0f : -3.0f));
        if (alpha != before) bar->SetAlpha(alpha);
    };
    fade(verticalScrollBar.Get(), isWanted && shouldMoveVertically());
    fade(horizontalScrollBar.Get(), isWanted && shouldMoveHorizontally());
}

void UIScrollView::Glide(float deltaTime) {
    // The wheel pushes the momentum bit by bit: a scroll_ of 1 takes 0.05 off on each allowed axis
    // in this frame, while scroll_ itself runs down to zero.
    momentum_ -= AllowedPart(engine::kOne * (scroll_ * 0.05f));
    scroll_ = UIMath::SpringBlend(scroll_, 0, 20, deltaTime);
    MoveByWorldOffset(UIMath::DampenVelocity(momentum_, std::max(dampenStrength, 0.0f), deltaTime));
    if (IsRestricted()) {
        if (!UITools::GetActive(centerOnChild.Get())) {
            const bool isOut = RestrictWithinBounds(false, canMoveHorizontally(), canMoveVertically());
            // A strength of 0 asks for no dampening, so the edge has to end the motion.
            if (isOut && dampenStrength <= 0) momentum_ = {};
        } else if (centerOnChild->nextPageThreshold != 0) {
            momentum_ = {};
            scroll_ = 0;
        } else {
            centerOnChild->Recenter();
        }
    }
    CallonMomentumMove();
}

void UIScrollView::Settle() {
    scroll_ = 0;
    momentum_ = {};
    auto* spring = GetNode().GetComponent<SpringPanel>();
    // mayMove_ stays set meanwhile, so this is asked again each frame until the spring is done.
    if (spring && spring->IsEnabled()) return;
    // Makes up for a drag that was ended by disabling the view. The flag is used up whether or not
    // the content was outside.
    if (std::exchange(wasCutShort_, false) && IsRestricted() && !centerOnChild &&
        RestrictWithinBounds(false, canMoveHorizontally(), canMoveVertically()))
        return;
    if (spring) {
        const float out = AllowedPart(ConstrainOffset()).Magnitude();
        const bool isThere = engine::Distance(spring->target, GetTransform().LocalPosition()) < 0.1f;
        // The spring was switched off on its way while the content is still outside, so it goes on
        // to its old target.
        if (out > 0.1f && !isThere) return spring->SetEnabled(true);
        // The content has changed since the spring got its target.
        if (out > 1 && IsRestricted() && !centerOnChild &&
            RestrictWithinBounds(false, canMoveHorizontally(), canMoveVertically()))
            return;
    }
    // From here LateUpdate does no more than the bars and shrunken content need, until something
    // sets the flag again.
    mayMove_ = false;
    CallonStoppedMoving();
}

// ---- Moving the content ----

void UIScrollView::Halt() {
    momentum_ = {};
    scroll_ = 0;
    DisableSpring();
}

void UIScrollView::DisableSpring() {
    if (auto* spring = GetNode().GetComponent<SpringPanel>()) spring->SetEnabled(false);
}

void UIScrollView::GlideTo(Vector3 place, Vector2 edges) {
    // Needs a UIPanel on this node. On a view with one free axis the place is limited so that the
    // content's ends don't come inside the window; with both axes free it is taken as it is.
    if (!panel_) panel_ = GetNode().GetComponent<UIPanel>();
    const engine::Bounds content = UIMath::CalculateWidgetBounds(&panel_->GetTransform());
    const Vector3 min = content.Min(), max = content.Max(), size = content.Size(), now = GetTransform().LocalPosition();
    const Vector4 clip = panel_->finalClipRegion();
    // From where the content's start shows, down to where its end does. Less than two units of room are none.
    auto keep = [this](float wanted, float start, float end, bool fits) {
        // Expects values that fall from start to end. Anything before the start gives the start,
        // anything past the end gives the end.
        if (std::abs(start - end) < 2) end = start;
        return (disableDragIfFits && fits) || wanted > start ? start : std::max(wanted, end);
    };
    // The place grows on the way down the list, so it is negated for keep. With content from -900
    // to 100, a window 400 high, no edges and clip.y and now.y at 0, start is -100 and end -700: a
    // wanted 900 becomes 700, and 50 becomes 100.
    if (!canMoveHorizontally()) {
        const float top = max.y - clip.w / 2 + edges.y, bottom = min.y + clip.w / 2 - edges.y, middle = clip.y + now.y;
        place = {now.x, -keep(-place.y, top - middle, bottom - middle, size.y <= panel_->height()), place.z};
    }
    // Here the place falls on the way to the right, so it goes in without a change of sign.
    if (!canMoveVertically()) {
        const float left = min.x + clip.z / 2 - edges.x, right = max.x - clip.z / 2 + edges.x, middle = clip.x + now.x;
        place = {keep(place.x, middle - left, middle - right, size.x <= panel_->width()), now.y, place.z};
    }
    SpringPanel::Begin(GetNode(), place, SpringPanel::kToItem);
}

bool UIScrollView::RestrictWithinBounds(bool instant, bool horizontal, bool vertical) {
    // Returns true if the content was outside and has been moved, or is now on its way by spring.
    // The two flags choose the axes that are corrected.
    if (!panel_) return false;
    Vector3 offset = ConstrainOffset();
    if (!horizontal) offset.x = 0;
    if (!vertical) offset.y = 0;
    // Compares the square, so up to about 0.3 units outside still count as inside.
    if (offset.SqrMagnitude() <= 0.1f) return false;
    // Only the spring effect goes back softly. With the others the content jumps, even where
    // instant is false.
    if (!instant && dragEffect == DragEffect::eMomentumAndSpring) {
        const Vector3 target = GetTransform().LocalPosition() + offset;
        SpringPanel::Begin(panel_->GetNode(), {RoundEven(target.x), RoundEven(target.y), target.z},
                           SpringPanel::kBackInside);
        return true;
    }
    MoveRelative(offset);
    // Only an axis that was corrected loses its momentum, so content at the side edge can still
    // glide up or down.
    if (std::abs(offset.x) > 0.01f) momentum_.x = 0;
    if (std::abs(offset.y) > 0.01f) momentum_.y = 0;
    scroll_ = 0;
    return true;
}

/// A list may be emptied and filled again, in one frame or piece by piece, so it has to be whole first. A script may
/// also have moved the view by then.
void UIScrollView::ReturnToContent() {
    constexpr double kPatience = 0.2;  // seconds from piece to piece
    const auto* spring = GetNode().GetComponent<SpringPanel>();
    // Waits without giving up: hasShrunk_ stays set, and the next frame asks again.
    if (isPressed_ || (spring && spring->IsEnabled()) || !GetNode().ActiveInHierarchy()) return;
    areBoundsKnown_ = false;
    const float size = bounds().Size().x + bounds().Size().y;
    // Holds the largest size seen since the wait began. Each growth by more than one unit starts
    // the 0.2 seconds anew, so a list filled every 0.1 seconds is left alone until its last piece
    // is in.
    if (size > shrunkTo_ + 1) {  // what turns or pulses in a row is no piece
        shrunkTo_ = size;
        grewAt_ = RealTime::time();
    }
    if (RealTime::time() - grewAt_ < kPatience) return;
    hasShrunk_ = false;
    shrunkTo_ = 0;
    if (!IsRestricted()) return;
    // Content may stand in the soft edges as long as nobody scrolls it. Where it is centred, it may end in the middle.
    const Vector3 out = AllowedPart(ConstrainOffset());
    const Vector2 room = centerOnChild ? Vector2{panel_->width(), panel_->height()} * 0.5f : SoftEdges();
    if (std::abs(out.x) <= room.x + 1 && std::abs(out.y) <= room.y + 1) return;
    if (centerOnChild) return centerOnChild->Recenter();
    // Goes back in one jump, and then drops the momentum and the wheel that might carry the
    // content on.
    RestrictWithinBounds(true, canMoveHorizontally(), canMoveVertically());
    Halt();
}

void UIScrollView::MoveRelative(Vector3 offset) {
    // Far down a long list a small step gets lost in the large number. The next one makes up for it, and the rectangle
    // stays where it is.
    Transform& transform = GetTransform();
    // At 10,000,000 a float moves in steps of 1. A step of 0.4 gets lost and is kept in missing_;
    // the next one makes 0.8, which moves by 1 and leaves -0.2.
    offset += missing_;
    const Vector3 before = transform.LocalPosition(), after = before + offset, way = after - before;
    missing_ = offset - way;
    transform.SetLocalPosition(after);
    // Takes the way really gone, not the one asked for, or window and content would drift apart.
    if (panel_) panel_->SetClipOffset(panel_->clipOffset() - Vector2{way.x, way.y});
    UpdateScrollbars(false);
}

void UIScrollView::MoveByWorldOffset(Vector3 offset) {
    // Turns the offset into the view's own space as a direction, so the view's position doesn't
    // enter into it.
    MoveRelative(GetTransform().WorldToLocalMatrix().MultiplyVector(offset));
}

void UIScrollView::SetDragAmount(float x, float y, bool updateScrollbars) {
    if (!panel_) panel_ = GetNode().GetComponent<UIPanel>();
    DisableSpring();
    const Vector3 min = bounds().Min(), max = bounds().Max();
    // Without any width or height there is no range to place the window in.
    if (!panel_ || min.x == max.x || min.y == max.y) return;
    Vector4 clip = panel_->finalClipRegion();
    const Vector2 half{clip.z / 2, clip.w / 2}, soft = SoftEdges();
    // Amounts run from 0 at the left to 1 at the right, and from 0 at the top to 1 at the bottom.
    // With content from -500 to 500 and a window 400 wide without soft edges, the centre goes from
    // -300 to 300, and 0.25 gives -150.
    const float centerX = LerpClamped(min.x + half.x - soft.x, max.x - half.x + soft.x, x);
    const float centerY = LerpClamped(max.y - half.y + soft.y, min.y + half.y - soft.y, y);
    if (!updateScrollbars) {
        Vector3 place = GetTransform().LocalPosition();
        // The node goes against the window: a centre that moves from 0 to -150 adds 150 to the
        // place.
        if (canMoveHorizontally()) place.x += clip.x - centerX;
        if (canMoveVertically()) place.y += clip.y - centerY;
        GetTransform().SetLocalPosition(place);
    }
    if (canMoveHorizontally()) clip.x = centerX;
    if (canMoveVertically()) clip.y = centerY;
    const Vector4 base = panel_->baseClipRegion();
    // The offset counts from the base region, so the wanted centre is taken relative to that.
    panel_->SetClipOffset({clip.x - base.x, clip.y - base.y});
    if (updateScrollbars) UpdateScrollbars(dragId_ == kNoTouch);
}

void UIScrollView::SetDragAmountAndUpdate(float x, float y) {
    SetDragAmount(x, y, false);
    UpdateScrollbars(dragId_ == kNoTouch);  // content that wraps is another one by now, so nothing moves again
}

void UIScrollView::ResetPosition() {
    if (!UITools::GetActive(this)) return;
    Halt();
    areBoundsKnown_ = false;
    const Vector2 part = UIMath::GetPivotOffset(contentPivot);
    // Pivot offsets count y from the bottom and drag amounts from the top: a pivot at (0, 1) gives
    // the amounts (0, 0).
    SetDragAmountAndUpdate(part.x, 1 - part.y);
}

// ---- Scroll bars ----

void UIScrollView::CheckScrollbars() {
    CheckScrollbar(horizontalScrollBar.Get(), shouldMoveHorizontally());
    CheckScrollbar(verticalScrollBar.Get(), shouldMoveVertically());
}

void UIScrollView::CheckScrollbar(UIProgressBar* bar, bool isNeeded) {
    if (!bar) return;
    EventDelegate::AddCallback(bar->onChange, {this, &UIScrollView::OnScrollBar},
                               TakeUserID(s_DicScroll, bar->GetNode()));
    bar->GetNode().BroadcastMessage("CacheDefaultColor");
    bar->SetAlpha(showScrollBars == ScrollBarVisibility::eAlways || isNeeded ? 1 : 0);
}

void UIScrollView::OnScrollBar(int /*id*/) {
    // Set while the view itself writes to the bars. Their change events would otherwise come back
    // here and move the content again.
    if (ignoresBars_) return;
    ignoresBars_ = true;
    SetDragAmount(horizontalScrollBar ? horizontalScrollBar->Value() : 0,
                  verticalScrollBar ? verticalScrollBar->Value() : 0, false);
    ignoresBars_ = false;
}

void UIScrollView::UpdatePosition() {
    if (ignoresBars_ || (!horizontalScrollBar && !verticalScrollBar)) return;
    ignoresBars_ = true;
    areBoundsKnown_ = false;
    const Vector2 part = UIMath::GetPivotOffset(contentPivot);
    // An axis without a bar goes to the place of the content pivot. The bars are refreshed
    // afterwards, since the content may have another size by now.
    SetDragAmount(horizontalScrollBar ? horizontalScrollBar->Value() : part.x,
                  verticalScrollBar ? verticalScrollBar->Value() : 1 - part.y, false);
    UpdateScrollbars(true);
    ignoresBars_ = false;
}

void UIScrollView::UpdateScrollbars(bool recalculateBounds) {
    if (!panel_) return;
    if (recalculateBounds) areBoundsKnown_ = false;
    if (!horizontalScrollBar && !verticalScrollBar) return;
    // Also wakes LateUpdate if the content has grown enough to move, or lets it rest if it fits.
    if (recalculateBounds) mayMove_ = shouldMove();
    const Vector3 min = bounds().Min(), max = bounds().Max();
    const Vector4 clip = panel_->finalClipRegion();
    const Vector2 soft = SoftEdges();
    auto update = [&](UIProgressBar* bar, float from, float to, float center, float size, float edge, bool inverted) {
        // Empty content leaves the bar as it is, and the divisions by its size further on never
        // meet a zero.
        if (!bar || !(to > from)) return;
        const float half = static_cast<float>(UIMath::RoundToEven(size) / 2) - edge;
        const Extent extent{
            .before = center - half - from, .after = to - (center + half), .content = to - from, .view = 2 * half};
        // Puts the former value back instead of false, as OnScrollBar and UpdatePosition may hold
        // the flag around this call.
        const bool before = std::exchange(ignoresBars_, true);
        UpdateOneScrollbar(*bar, extent, inverted);
        ignoresBars_ = before;
    };
    update(horizontalScrollBar.Get(), min.x, max.x, clip.x, clip.z, soft.x, false);
    update(verticalScrollBar.Get(), min.y, max.y, clip.y, clip.w, soft.y, true);
}

void UIScrollView::UpdateOneScrollbar(UIProgressBar& bar, const Extent& extent, bool isInverted) {
    // Content smaller than the window gives negative distances, so the sign is turned. Content of
    // 1000 around the middle of a window of 400 hides 300 on each side: both parts are 0.3, the
    // value 0.5 and the bar's size 0.4.
    const float sign = extent.content <= extent.view ? -1.0f : 1.0f;
    float before = Clamp01(sign * extent.before / extent.content),
          after = Clamp01(sign * extent.after / extent.content);
    bar.Set(BarValue(before, after, isInverted), true);
    if (extent.content <= extent.view) {
        // Divided once more, which leaves the bar almost full: content of 200 in the middle of a
        // window of 400 gives 0.5 on each side, then 0.0025, and a size of 0.995.
        before = Clamp01(before / extent.content);
        after = Clamp01(after / extent.content);
    }
    SetBarSize(bar, 1 - (before + after));
}

float UIScrollView::BarValue(float before, float after, bool isInverted) {
    const float hidden = before + after;
    // With next to nothing hidden the division has no meaning, so the bar gets a fixed end.
    if (hidden <= 0.001f) return isInverted ? 0 : 1;
    // With 100 hidden before and 300 after, the value is 0.25, or 0.75 on an inverted bar.
    return isInverted ? 1 - before / hidden : before / hidden;
}

void UIScrollView::SetBarSize(UIProgressBar& bar, float size) {
    // Other kinds of progress bar just get their value and no size.
    if (auto* scrollBar = dynamic_cast<UIScrollBar*>(&bar)) scrollBar->SetBarSize(size);
}

// ---- Events ----

void UIScrollView::CallonDragStarted() {
    dragStarted_.Call(*this, "onDragStarted", TakeUserID(s_DicDragStart, GetNode()));
}

void UIScrollView::CallonDragFinished() {
    dragFinished_.Call(*this, "onDragFinished", TakeUserID(s_DicProgressFiniish, GetNode()));
}

void UIScrollView::CallonDragingMoving(Vector2 offset, Vector2 position) {
    // Both are in the touch's screen coordinates, not in the world units that move the content.
    dragMoving_.Call(*this, "onDragingMoving", offset, position, TakeUserID(s_DicDragID, GetNode()));
}

}  // namespace ui
