/*
 * Keeps a value, tells callbacks when its step changes, and shows it by the foreground and the
 * thumb. `value_` holds the exact number and `Value()` the step it falls on; drawing goes by the
 * latter. `Start` takes over old settings, lets subclasses hook in, then tells and draws; values
 * set before that are only kept. Later changes tell first and draw after, since a callback may
 * destroy the bar. A new widget only marks the bar, and the next `Update` draws it.
 */
#include "ui/bars/UIProgressBar.h"

#include <algorithm>
#include <cmath>

#include "core/math/MathEx.h"
#include "engine/objects/Kinds.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "ui/event/UITools.h"
#include "ui/sprite/UIBasicSprite.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIWidget.h"

namespace ui {

using engine::Vector2;
using engine::Vector3;

ENGINE_DEFINE(UIProgressBar, UIWidgetContainer, "Tessark.CommonSystem.UICommon.Interaction.UIProgressBar") {
    type.Stored("thumb", &UIProgressBar::thumb)
        .Stored("mBG", &UIProgressBar::background_)
        .Stored("mFG", &UIProgressBar::foreground_)
        .Stored("mValue", &UIProgressBar::value_)
        .Stored("mFill", &UIProgressBar::fill_)
        .Stored("numberOfSteps", &UIProgressBar::numberOfSteps)
        .Stored("onChange", &UIProgressBar::onChange)
        .Method("OnPan", &UIProgressBar::OnPan)
        .Method("ForceUpdate", &UIProgressBar::ForceUpdate);
}

std::optional<float> CurrentBar::Progress() const {
    const UIProgressBar* bar = UIProgressBar::current.Get();
    return bar ? std::optional(bar->Value()) : std::nullopt;
}

// ---- Life ----

void UIProgressBar::Awake() {
    constexpr int kMostSteps = 21;
    value_ = engine::Clamp01(value_);
    numberOfSteps = std::clamp(numberOfSteps, 0, kMostSteps);
}

void UIProgressBar::Start() {
    // A second call does nothing, so listeners are registered once. The upgrade comes before the
    // other steps because it may replace the foreground, the value and the direction that they
    // read.
    if (std::exchange(hasStarted_, true)) return;
    UpgradeLegacySettings();
    if (background_) background_->autoResizeBoxCollider = true;
    AfterStart();
    // While some bar is telling of its change, this one draws without telling, as `current` has
    // room for one. After a callback that destroyed this bar, no member may be touched.
    if (!current && !TellOfChange()) return;
    ForceUpdate();
}

void UIProgressBar::Update() {
    if (isDirty_) ForceUpdate();
}

bool UIProgressBar::TellOfChange() {
    const engine::Handle<UIProgressBar> self(this);
    current = self;
    EventDelegate::ExecuteAll(onChange);
    current = nullptr;
    return static_cast<bool>(self);
}

// ---- The value ----

float UIProgressBar::Value() const {
    if (numberOfSteps < 2) return value_;
    // The steps lie evenly from 0 to 1, both ends included. With 5 of them, 0.3 gives 1.2 of 4,
    // which rounds to 1, so the result is 0.25.
    const float last = static_cast<float>(numberOfSteps - 1);
    return static_cast<float>(UIMath::RoundToEven(value_ * last)) / last;
}

void UIProgressBar::Set(float value, bool notify) {
    constexpr float kSmallestChange = 0.00001f;
    value = engine::Clamp01(value);
    if (value == value_) return;
    const float before = Value();
    // The exact value is kept even where the step stays: with 5 steps, 0.3 and 0.35 both show 0.25
    // and nobody is told, but the next pan starts from 0.35.
    value_ = value;
    if (!hasStarted_ || std::abs(Value() - before) < kSmallestChange) return;
    if (notify && UITools::GetActive(this) && EventDelegate::IsValid(onChange) && !TellOfChange()) return;
    ForceUpdate();
}

void UIProgressBar::SetValueForce(float value, bool notify) {
    value_ = value;
    if (!hasStarted_) return;
    if (notify && UITools::GetActive(this) && EventDelegate::IsValid(onChange) && !TellOfChange()) return;
    ForceUpdate();
}

// ---- Its look ----

UIWidget* UIProgressBar::foregroundWidget() const {
    return foreground_.Get();
}
UIWidget* UIProgressBar::backgroundWidget() const {
    return background_.Get();
}

void UIProgressBar::SetForegroundWidget(UIWidget* widget) {
    if (foreground_ == widget) return;
    foreground_ = widget;
    isDirty_ = true;
}

void UIProgressBar::SetBackgroundWidget(UIWidget* widget) {
    if (background_ == widget) return;
    background_ = widget;
    isDirty_ = true;
}

void UIProgressBar::SetFillDirection(ProgressFillDirection direction) {
    if (fill_ == direction) return;
    fill_ = direction;
    if (hasStarted_) ForceUpdate();
}

bool UIProgressBar::isInverted() const {
    return fill_ == ProgressFillDirection::eRightToLeft || fill_ == ProgressFillDirection::eTopToBottom;
}

float UIProgressBar::alpha() const {
    return foreground_ ? foreground_->GetAlpha() : background_ ? background_->GetAlpha() : 1;
}

void UIProgressBar::SetAlpha(float alpha) {
    UIWidget* onThumb = thumb ? thumb->GetNode().GetComponent<UIWidget>() : nullptr;
    for (UIWidget* widget : {foreground_.Get(), background_.Get(), onThumb}) {
        if (!widget) continue;
        widget->SetAlpha(alpha);
        if (engine::Component* collider = FindCollider(&widget->GetNode()))
            collider->SetEnabled(widget->GetAlpha() > UIRect::kLeastAlpha);
    }
}

void UIProgressBar::ForceUpdate() {
    isDirty_ = false;
    if (foreground_) DrawForeground(*foreground_);
    const UIWidget* along = foreground_ ? foreground_.Get() : background_.Get();
    if (!thumb || !along) return;

    FourPoints corners = along->GetLocalCorners();
    const engine::Vector4 border = along->GetBorder();
    const float left = corners[0].x + border.x, right = corners[2].x - border.z;
    const float bottom = corners[0].y + border.y, top = corners[2].y - border.w;
    const float middleX = (left + right) / 2, middleY = (bottom + top) / 2;
    const Vector3 from = isHorizontal() ? Vector3{left, middleY, 0} : Vector3{middleX, bottom, 0};
    const Vector3 to = isHorizontal() ? Vector3{right, middleY, 0} : Vector3{middleX, top, 0};
    // The thumb runs from the left or lower edge to the right or upper one, inside the borders.
    // With edges at 10 and 210, a value of 0.25 puts it at 60, or at 160 when inverted.
    const float value = isInverted() ? 1 - Value() : Value();
    PlaceThumb(along->GetTransform().TransformPoint(core::MathEx::LerpVector3(from, to, value)));
}

void UIProgressBar::DrawForeground(UIWidget& widget) const {
    const float value = Value();
    auto* sprite = dynamic_cast<UIBasicSprite*>(&widget);
    if (sprite && sprite->spriteType() == SpriteType::eFilled) {
        // Only horizontal and vertical fills follow the bar's direction; the later kinds keep the
        // sprite's own.
        if (sprite->fillDirection() <= FillDirection::eVertical) {
            sprite->SetFillDirection(isHorizontal() ? FillDirection::eHorizontal : FillDirection::eVertical);
            sprite->SetInvert(isInverted());
        }
        return sprite->SetFillAmount(value);
    }
    // The region is a part of the widget, as left, bottom, right and top. A value of 0.25 shows 0
    // to 0.25, or 0.75 to 1 when inverted.
    const float from = isInverted() ? 1 - value : 0, to = isInverted() ? 1 : value;
    widget.SetDrawRegion(isHorizontal() ? engine::Vector4{from, 0, to, 1} : engine::Vector4{0, from, 1, to});
    widget.SetEnabled(value >= 0.001f);
}

void UIProgressBar::PlaceThumb(Vector3 position) {
    if (!thumb) return;
    const engine::Transform* above = thumb->Parent();
    if (!above) {
        if (engine::Distance(thumb->Position(), position) > 0.00001f) thumb->SetPosition(position);
        return;
    }
    // Under a parent the thumb snaps to whole units of the parent's space, at depth 0. Halves go
    // to the even neighbour, so 12.5 becomes 12. Tiny differences don't move it.
    const Vector3 local = above->InverseTransformPoint(position);
    const Vector3 place{static_cast<float>(UIMath::RoundToEven(local.x)),
                        static_cast<float>(UIMath::RoundToEven(local.y)), 0};
    if (engine::Distance(thumb->LocalPosition(), place) > 0.001f) thumb->SetLocalPosition(place);
}

// ---- Fingers ----

engine::Camera* UIProgressBar::cachedCamera() {
    if (!camera_) camera_ = UITools::FindCameraForLayer(GetNode().layer);
    return camera_.Get();
}

float UIProgressBar::ScreenPointToValue(Vector2 screenPoint) {
    const engine::Transform& transform = GetTransform();
    // The plane lies through the bar's position and turns with it, so that a tilted bar is also
    // read where the finger's ray meets it.
    const engine::Plane plane(transform.Rotation() * Vector3{0, 0, -1}, transform.Position());
    const engine::Camera* camera = cachedCamera();
    if (!camera) return Value();
    const engine::Ray ray = camera->ScreenPointToRay({screenPoint.x, screenPoint.y, 0});
    float distance = 0;
    if (!plane.Raycast(ray, distance)) return Value();
    const Vector3 local = transform.InverseTransformPoint(ray.GetPoint(distance));
    return LocalPointToValue({local.x, local.y});
}

float UIProgressBar::LocalPointToValue(Vector2 point) const {
    if (!foreground_) return Value();
    const FourPoints corners = foreground_->GetLocalCorners();
    const Vector3 size = corners[2] - corners[0];
    const float length = isHorizontal() ? size.x : size.y;
    if (length == 0) return Value();
    // With corners at -100 and 100, a point at -50 gives 50 / 200, so 0.25, or 0.75 when inverted.
    // Points beyond the ends leave 0 to 1, and `Set` clamps them.
    const float value = (isHorizontal() ? point.x - corners[0].x : point.y - corners[0].y) / length;
    return isInverted() ? 1 - value : value;
}

void UIProgressBar::OnPan(Vector2 delta) {
    if (!IsEnabled()) return;
    const float way = isHorizontal() ? delta.x : delta.y;
    // Adds to the exact value and not to the step; otherwise small pushes would round back each
    // time and never reach the next step.
    Set(value_ + (isInverted() ? -way : way), true);
}

void UIProgressBar::CallonDragFinished() {
    dragFinished_.Call(*this, "onDragFinished", TakeUserID(s_DicProgressFiniish, GetNode()));
}

}  // namespace ui
