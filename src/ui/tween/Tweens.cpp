/*
 * Applies a tween's factor to one property of a node: alpha, colour, size, place, rotation, scale
 * or a whole transform. Most types here supply value() and SetValue(), and ValueTween does the
 * blending between `from` and `to`; those that need rounding, a curve, a slerp or a table override
 * OnUpdate. A Begin reads the present value as the start, so settings that change what value()
 * reads must be made before it. The alpha and colour tweens look up what they change once and then
 * keep it.
 */
#include "ui/tween/Tweens.h"

#include "core/math/MathEx.h"
#include "core/service/Provided.h"
#include "engine/render/Light.h"
#include "engine/render/SpriteRenderer.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIWidget.h"

namespace ui {
namespace {

using engine::Color;
using engine::Quaternion;
using engine::Transform;
using engine::Vector3;

// Takes member pointers, so one helper serves tweens of every value type and keeps the two stored
// names alike.
void Describe(auto& type, auto from, auto to) {
    type.Stored("from", from).Stored("to", to);
}

/// Of a node without anything of the interface.
engine::Handle<engine::Material> MaterialOf(const engine::Node& node) {
    engine::Renderer* renderer = node.GetComponent<engine::Renderer>();
    return renderer ? renderer->GetMaterial() : nullptr;
}

}  // namespace

// Answers false to each request, which makes a tween that asks it clear its `updateTable` and ask
// no more.
Tables& Tables::Nobody() {
    static struct : Tables {
        bool Reposition(const engine::Node&) override { return false; }
    } nobody;
    return nobody;
}

// ---- Alpha ----

ENGINE_DEFINE(TweenAlpha, UITweener, "Tessark.CommonSystem.UICommon.Tweening.TweenAlpha") {
    Describe(type, &TweenAlpha::from, &TweenAlpha::to);
}

// Runs its search once and keeps at most one handle. `found_` is set before the search, so a miss
// is remembered too, and a component added afterwards isn't noticed. The children come last, so
// that something on the node itself is preferred.
void TweenAlpha::Find() const {
    if (found_) return;
    found_ = true;
    const Node& node = GetNode();
    if ((rect_ = node.GetComponent<UIRect>())) return;
    if ((sprite_ = node.GetComponent<engine::SpriteRenderer>())) return;
    if ((material_ = MaterialOf(node))) return;
    rect_ = node.GetComponentInChildren<UIRect>();
}

float TweenAlpha::value() const {
    Find();
    return rect_ ? rect_->GetAlpha() : sprite_ ? sprite_->color.a : material_ ? material_->MainColor().a : 1;
}

void TweenAlpha::SetValue(float alpha) {
    Find();
    if (rect_) {
        rect_->SetAlpha(alpha);
    } else if (sprite_) {
        sprite_->color.a = alpha;
    } else if (material_) {
        // The colour is read, changed and written back whole, so that red, green and blue stay as
        // they are.
        Color color = material_->MainColor();
        color.a = alpha;
        material_->SetMainColor(color);
    }
}

// ---- Colour ----

ENGINE_DEFINE(TweenColor, UITweener, "Tessark.CommonSystem.UICommon.Tweening.TweenColor") {
    Describe(type, &TweenColor::from, &TweenColor::to);
}

// Like TweenAlpha::Find, but it wants a widget rather than any rectangle, and tries a light before
// it turns to the children. At most one of the four handles is set, so the order in which value()
// and SetValue() ask them makes no difference.
void TweenColor::Find() const {
    if (found_) return;
    found_ = true;
    const Node& node = GetNode();
    if ((widget_ = node.GetComponent<UIWidget>())) return;
    if ((sprite_ = node.GetComponent<engine::SpriteRenderer>())) return;
    if ((material_ = MaterialOf(node))) return;
    if ((light_ = node.GetComponent<engine::Light>())) return;
    widget_ = node.GetComponentInChildren<UIWidget>();
}

Color TweenColor::value() const {
    Find();
    return widget_     ? widget_->color()
           : material_ ? material_->MainColor()
           : sprite_   ? sprite_->color
           : light_    ? light_->color
                       : engine::kBlack;
}

void TweenColor::SetValue(Color color) {
    Find();
    if (widget_) {
        widget_->SetColor(color);
    } else if (material_) {
        material_->SetMainColor(color);
    } else if (sprite_) {
        sprite_->color = color;
    } else if (light_) {
        light_->color = color;
    }
}

// ---- Size ----

ENGINE_DEFINE(TweenWidth, UITweener, "Tessark.CommonSystem.UICommon.Tweening.TweenWidth") {
    Describe(type, &TweenWidth::from, &TweenWidth::to);
    type.Stored("updateTable", &TweenWidth::updateTable);
}
ENGINE_DEFINE(TweenHeight, UITweener, "Tessark.CommonSystem.UICommon.Tweening.TweenHeight") {
    Describe(type, &TweenHeight::from, &TweenHeight::to);
    type.Stored("updateTable", &TweenHeight::updateTable);
}

// Despite its name it looks the widget up on each call, so a widget added or replaced during the
// tween is found.
UIWidget* TweenSize::cachedWidget() const {
    return GetNode().GetComponent<UIWidget>();
}

void TweenSize::OnUpdate(float factor, bool /*isFinished*/) {
    // Rounds instead of cutting off, and takes halves to the even number: from 100 to 103 at
    // factor 0.5 gives 101.5 and so 102, and from 100 to 105 gives 102.5 and also 102.
    SetValue(UIMath::RoundToEven(engine::Lerp(static_cast<float>(from), static_cast<float>(to), factor)));
    // The answer is stored back: where no table lies above, the flag clears itself and later steps
    // skip the search.
    if (updateTable) updateTable = core::Ask<Tables>().Reposition(GetNode());
}

TweenWidth* TweenWidth::Begin(UIWidget& widget, float duration, int width) {
    return BeginTo<TweenWidth>(widget.GetNode(), duration, width);
}
int TweenWidth::value() const {
    const UIWidget* widget = cachedWidget();
    return widget ? widget->width() : 0;
}
void TweenWidth::SetValue(int width) {
    if (UIWidget* widget = cachedWidget()) widget->SetWidth(width);
}

TweenHeight* TweenHeight::Begin(UIWidget& widget, float duration, int height) {
    return BeginTo<TweenHeight>(widget.GetNode(), duration, height);
}
int TweenHeight::value() const {
    const UIWidget* widget = cachedWidget();
    return widget ? widget->height() : 0;
}
void TweenHeight::SetValue(int height) {
    if (UIWidget* widget = cachedWidget()) widget->SetHeight(height);
}

// ---- Place ----

ENGINE_DEFINE(TweenPosition, UITweener, "Tessark.CommonSystem.UICommon.Tweening.TweenPosition") {
    Describe(type, &TweenPosition::from, &TweenPosition::to);
    type.Stored("worldSpace", &TweenPosition::worldSpace);
}
ENGINE_DEFINE(TweenBezier, UITweener, "UIExtend.Tween.TweenBezier") {
    Describe(type, &TweenBezier::from, &TweenBezier::to);
    type.Stored("controlPoint", &TweenBezier::controlPoint).Stored("worldSpace", &TweenBezier::worldSpace);
}

Vector3 TweenPlace::value() const {
    return worldSpace ? GetTransform().Position() : GetTransform().LocalPosition();
}

// World space sets the transform directly, whether the rectangle is anchored or not. In local
// space an anchored rectangle is moved through its anchors instead, since they determine where it
// lies.
void TweenPlace::SetValue(Vector3 position) {
    if (worldSpace) return GetTransform().SetPosition(position);
    UIRect* rect = GetNode().GetComponent<UIRect>();
    if (!rect || !rect->isAnchored()) return GetTransform().SetLocalPosition(position);
    // The way is measured from where the node is now, not from the last value asked for, so what
    // rounding left over is part of the next step's way. Only x and y are passed on; z stays.
    const Vector3 way = position - GetTransform().LocalPosition();
    UIMath::MoveRectBy(*rect, way.x, way.y);
}

TweenPosition* TweenPosition::StartTween(Node& object, float duration, Vector3 position, bool worldSpace) {
    auto* tween = UITweener::Begin<TweenPosition>(object, duration);
    if (!tween) return nullptr;
    // Must come before PlayTo, which reads the start through value() in the space that this flag
    // names.
    tween->worldSpace = worldSpace;
    tween->PlayTo(position);
    return tween;
}

// A quadratic Bézier curve, whose three weights add up to 1. With `from` and `to` at height 0 and
// `controlPoint` at 100, the middle has 2 * 0.5 * 0.5 * 100 = 50: the curve is drawn towards the
// control point without reaching it.
void TweenBezier::OnUpdate(float factor, bool /*isFinished*/) {
    const float rest = 1 - factor;
    SetValue(from * (rest * rest) + controlPoint * (2 * factor * rest) + to * (factor * factor));
}

// ---- Rotation and scale ----

ENGINE_DEFINE(TweenRotation, UITweener, "Tessark.CommonSystem.UICommon.Tweening.TweenRotation") {
    Describe(type, &TweenRotation::from, &TweenRotation::to);
    type.Stored("quaternionLerp", &TweenRotation::quaternionLerp);
}

Vector3 TweenRotation::value() const {
    return GetTransform().LocalEulerAngles();
}
void TweenRotation::SetValue(Vector3 degrees) {
    GetTransform().SetLocalEulerAngles(degrees);
}

// Without `quaternionLerp` each angle is blended as a plain number, so 350 to 10 degrees about one
// axis turns back through 180. With it the same pair turns 20 degrees through 0, and SetValue is
// passed by.
void TweenRotation::OnUpdate(float factor, bool isFinished) {
    if (!quaternionLerp) return ValueTween::OnUpdate(factor, isFinished);
    GetTransform().SetLocalRotation(Quaternion::Slerp(Quaternion::Euler(from), Quaternion::Euler(to), factor));
}

ENGINE_DEFINE(TweenScale, UITweener, "Tessark.CommonSystem.UICommon.Tweening.TweenScale") {
    Describe(type, &TweenScale::from, &TweenScale::to);
    type.Stored("updateTable", &TweenScale::updateTable);
}

Vector3 TweenScale::value() const {
    return GetTransform().LocalScale();
}
void TweenScale::SetValue(Vector3 scale) {
    GetTransform().SetLocalScale(scale);
}

void TweenScale::OnUpdate(float factor, bool isFinished) {
    // The scale is set first, so that the table lays out the new size and not that of the step
    // before.
    ValueTween::OnUpdate(factor, isFinished);
    if (updateTable) updateTable = core::Ask<Tables>().Reposition(GetNode());
}

// ---- All of it ----

ENGINE_DEFINE(TweenTransform, UITweener, "Tessark.CommonSystem.UICommon.Tweening.TweenTransform") {
    Describe(type, &TweenTransform::from, &TweenTransform::to);
    type.Stored("parentWhenFinished", &TweenTransform::parentWhenFinished);
}

TweenTransform* TweenTransform::Begin(Node& object, float duration, Transform* from, Transform* to) {
    auto* tween = UITweener::Begin<TweenTransform>(object, duration);
    if (!tween) return nullptr;
    tween->from = from;
    tween->to = to;
    // A tween used again must forget its old start. This and both ends are set before
    // FinishWithoutDuration, which may apply the end at once.
    tween->hasStart_ = false;
    tween->FinishWithoutDuration();
    return tween;
}

// Position and rotation are blended in world space, scale in local space. Both ends are read anew
// at each step, so the node follows them if they move. Without `to` nothing happens.
void TweenTransform::OnUpdate(float factor, bool isFinished) {
    if (!to) return;
    Transform& own = GetTransform();
    // The start is kept from the first step, since the node's own transform changes with each one
    // and blending from it would add up. Only Begin clears it, so playing the same tween again
    // without Begin uses the same start.
    if (!hasStart_) {
        hasStart_ = true;
        startPosition_ = own.Position();
        startRotation_ = own.Rotation();
        startScale_ = own.LocalScale();
    }
    const Vector3 position = from ? from->Position() : startPosition_;
    const Vector3 scale = from ? from->LocalScale() : startScale_;
    const Quaternion rotation = from ? from->Rotation() : startRotation_;
    own.SetPosition(position * (1 - factor) + to->Position() * factor);
    own.SetLocalScale(scale * (1 - factor) + to->LocalScale() * factor);
    own.SetRotation(Quaternion::Slerp(rotation, to->Rotation(), factor));
    // Comes after the last placing, so the node already lies at `to` when it changes its parent.
    if (parentWhenFinished && isFinished) own.SetParent(to.Get());
}

}  // namespace ui
