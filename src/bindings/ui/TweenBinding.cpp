/*
 * Registers the script classes that control tweens: a general one for UITweener, one each for
 * position, rotation, scale, alpha, colour and height, and one for progress callbacks. Apart from
 * Begin and SetOnUpdate, the functions pass straight to the component named by findId and index.
 * Begin goes through BeginTween instead, and its argument names are handed to
 * script::NameArguments under the function's full path. BindTweens runs the eight binding
 * functions, one per class.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "script/binder/ScriptManual.h"
#include "ui/tween/TweenCallback.h"
#include "ui/tween/Tweens.h"

namespace bindings {

namespace {

/// A callback below 1 ends the reports.
void SetOnUpdate(int findId, int index, int callback) {
    ui::TweenCallback::UpdateProgressVo& report = Component<ui::TweenCallback>::At(findId, index).luaOnUpdate;
    // A callback of zero or less is stored as 0. With callback 42 and index 3 the report holds 42
    // and 3; a later call with -1 makes the id 0 and leaves the 3 in intValue.
    report.callbackId = std::max(callback, 0);
    if (callback > 0) report.intValue = index;
}

void BindTweener(script::Binder& binder) {
    using ui::UITweener;
    using Tweener = Component<UITweener>;
    auto c = binder.cls<Tweener>("luaBridge.UIBridge.UITweenerBridge");
    c.ctor();
    // Field takes the getter's name first and the setter's second. Scripts call these very names,
    // and they follow no one pattern across the classes: delaySet here, SetMethod below.
    Tweener::Field<&UITweener::delay>(c, "delay", "delaySet");
    Tweener::Field<&UITweener::duration>(c, "duration", "durationSet");
    Tweener::Field<&UITweener::tweenGroup>(c, "tweenGroup", "tweenGroupSet");
    // The style gets a setter alone; scripts cannot read it back through this class.
    c.fn("tweenStyleSet", Tweener::Set<&UITweener::style>);
    c.fn("ResetToBeginning", Tweener::Call<&UITweener::ResetToBeginning>);
    // The trailing true is the default for Play's last argument, so a call with just the two ids
    // passes true.
    c.fn("Play", Tweener::Call<&UITweener::Play>, true);
    c.fn("PlayForward", Tweener::Call<&UITweener::PlayForward>);
    c.fn("PlayReverse", Tweener::Call<&UITweener::PlayReverse>);
    // Adding and removing must name the same member: a handler put into onFinished can be dropped
    // only from there.
    c.fn("AddEventHandler", Tweener::AddHandler<&UITweener::onFinished>);
    c.fn("RemoveEventHandler", Tweener::DropHandler<&UITweener::onFinished>);
    c.fn("SetStartToCurrentValue", Tweener::Call<&UITweener::SetStartToCurrentValue>);
    c.fn("SetEndToCurrentValue", Tweener::Call<&UITweener::SetEndToCurrentValue>);
    Tweener::Field<&UITweener::method>(c, "GetMethod", "SetMethod");
}

void BindTweenPosition(script::Binder& binder) {
    using ui::TweenPosition;
    using Position = Component<TweenPosition>;
    auto c = binder.cls<Position>("luaBridge.UIBridge.TweenPositionBridge");
    c.ctor();
    Position::Field<&TweenPosition::from>(c, "GetFrom", "SetFrom");
    Position::Field<&TweenPosition::to>(c, "GetTo", "SetTo");
    Position::Field<&TweenPosition::worldSpace>(c, "GetWorldSpace", "SetWorldSpace");
    // GetPosition and GetValue are two names for one accessor, and so are their setters, so both
    // pairs should change together.
    c.fn("GetPosition", Position::Call<&TweenPosition::value>)
        .fn("SetPosition", Position::Call<&TweenPosition::SetValue>);
    c.fn("GetValue", Position::Call<&TweenPosition::value>).fn("SetValue", Position::Call<&TweenPosition::SetValue>);
    c.fn("awake", Position::Call<&TweenPosition::Awake>);
    c.fn("SetStartToCurrentValue", Position::Call<&TweenPosition::SetStartToCurrentValue>);
    c.fn("SetEndToCurrentValue", Position::Call<&TweenPosition::SetEndToCurrentValue>);
    // Loose lets the two vectors arrive as separate numbers, which the names below spell out: ten
    // in all, three for each end.
    c.fn("Begin", Loose<&BeginTween<TweenPosition>>);
    // The path must be the class name above plus the function name, so renaming the class means
    // changing this string too.
    script::NameArguments("luaBridge.UIBridge.TweenPositionBridge.Begin",
                          "window part seconds fromX fromY fromZ toX toY toZ delay");
}

// Rotation exposes no current value, just the two ends and Begin.
void BindTweenRotation(script::Binder& binder) {
    using ui::TweenRotation;
    using Rotation = Component<TweenRotation>;
    auto c = binder.cls<Rotation>("luaBridge.UIBridge.TweenRotationBridge", script::kNilIsFalse);
    c.ctor();
    Rotation::Field<&TweenRotation::from>(c, "GetFrom", "SetFrom");
    Rotation::Field<&TweenRotation::to>(c, "GetTo", "SetTo");
    c.fn("Begin", Loose<&BeginTween<TweenRotation>>);
    script::NameArguments("luaBridge.UIBridge.TweenRotationBridge.Begin",
                          "window part seconds fromX fromY fromZ toX toY toZ delay");
}

void BindTweenScale(script::Binder& binder) {
    using ui::TweenScale;
    using Scale = Component<TweenScale>;
    auto c = binder.cls<Scale>("luaBridge.UIBridge.TweenScaleBridge", script::kNilIsFalse);
    c.ctor();
    Scale::Field<&TweenScale::from>(c, "GetFrom", "SetFrom");
    Scale::Field<&TweenScale::to>(c, "GetTo", "SetTo");
    // Scripts see updateTable under other names here than in BindTweenHeight, where State is left
    // off.
    Scale::Field<&TweenScale::updateTable>(c, "GetUpdateTableState", "SetUpdateTableState");
    c.fn("GetValue", Scale::Call<&TweenScale::value>).fn("SetValue", Scale::Call<&TweenScale::SetValue>);
    c.fn("SetTweenFactor", Scale::Call<&TweenScale::SetTweenFactor>);
    c.fn("GetScale", Scale::Call<&TweenScale::value>).fn("SetScale", Scale::Call<&TweenScale::SetValue>);
    c.fn("SetStartToCurrentValue", Scale::Call<&TweenScale::SetStartToCurrentValue>);
    c.fn("SetEndToCurrentValue", Scale::Call<&TweenScale::SetEndToCurrentValue>);
    c.fn("Begin", Loose<&BeginTween<TweenScale>>);
    script::NameArguments("luaBridge.UIBridge.TweenScaleBridge.Begin",
                          "window part seconds fromX fromY fromZ toX toY toZ delay");
}

void BindTweenAlpha(script::Binder& binder) {
    using ui::TweenAlpha;
    using Alpha = Component<TweenAlpha>;
    auto c = binder.cls<Alpha>("luaBridge.UIBridge.TweenAlphaBridge");
    c.ctor();
    Alpha::Field<&TweenAlpha::from>(c, "GetFrom", "SetFrom");
    Alpha::Field<&TweenAlpha::to>(c, "GetTo", "SetTo");
    // As with position, two pairs of names lead to the same accessor and setter.
    c.fn("GetAlpha", Alpha::Call<&TweenAlpha::value>).fn("SetAlpha", Alpha::Call<&TweenAlpha::SetValue>);
    c.fn("GetValue", Alpha::Call<&TweenAlpha::value>).fn("SetValue", Alpha::Call<&TweenAlpha::SetValue>);
    c.fn("SetStartToCurrentValue", Alpha::Call<&TweenAlpha::SetStartToCurrentValue>);
    c.fn("SetEndToCurrentValue", Alpha::Call<&TweenAlpha::SetEndToCurrentValue>);
    c.fn("Begin", Loose<&BeginTween<TweenAlpha>>);
    // Six names, as each end of an alpha tween is one number, against three for a position.
    script::NameArguments("luaBridge.UIBridge.TweenAlphaBridge.Begin", "window part seconds from to delay");
}

void BindTweenColor(script::Binder& binder) {
    using ui::TweenColor;
    using Tint = Component<TweenColor>;
    auto c = binder.cls<Tint>("luaBridge.UIBridge.TweenColorBridge", script::kNilIsFalse);
    c.ctor();
    Tint::Field<&TweenColor::from>(c, "GetColorFrom", "SetColorFrom");
    Tint::Field<&TweenColor::to>(c, "GetColorTo", "SetColorTo");
    c.fn("GetSelfColor", Tint::Call<&TweenColor::value>).fn("SetSelfColor", Tint::Call<&TweenColor::SetValue>);
    c.fn("GetValue", Tint::Call<&TweenColor::value>).fn("SetValue", Tint::Call<&TweenColor::SetValue>);
    c.fn("SetStartToCurrentValue", Tint::Call<&TweenColor::SetStartToCurrentValue>);
    c.fn("SetEndToCurrentValue", Tint::Call<&TweenColor::SetEndToCurrentValue>);
    c.fn("Begin", Loose<&BeginTween<TweenColor>>);
    // A colour counts as one argument, so the names match those of alpha and not the three per end
    // used for position, rotation and scale.
    script::NameArguments("luaBridge.UIBridge.TweenColorBridge.Begin", "window part seconds from to delay");
}

void BindTweenHeight(script::Binder& binder) {
    using ui::TweenHeight;
    using Height = Component<TweenHeight>;
    // Height has no Begin here, so scripts set from and to on the tween component found by the two
    // ids.
    auto c = binder.cls<Height>("luaBridge.UIBridge.TweenHeightBridge");
    c.ctor();
    Height::Field<&TweenHeight::from>(c, "GetFrom", "SetFrom");
    Height::Field<&TweenHeight::to>(c, "GetTo", "SetTo");
    Height::Field<&TweenHeight::updateTable>(c, "GetUpdateTable", "SetUpdateTable");
    c.fn("GetValue", Height::Call<&TweenHeight::value>).fn("SetValue", Height::Call<&TweenHeight::SetValue>);
    c.fn("SetStartToCurrentValue", Height::Call<&TweenHeight::SetStartToCurrentValue>);
    c.fn("SetEndToCurrentValue", Height::Call<&TweenHeight::SetEndToCurrentValue>);
}

void BindTweenCallback(script::Binder& binder) {
    using ui::TweenCallback;
    using Progress = Component<TweenCallback>;
    auto c = binder.cls<Progress>("luaBridge.UIBridge.TweenCallbackBridge");
    c.ctor();
    c.fn("SetOnUpdate", &SetOnUpdate);
}

}  // namespace

void BindTweens(script::Binder& binder) {
    // Deducing the list's type needs all eight functions to take a Binder& and return nothing.
    for (auto bind : {BindTweener, BindTweenPosition, BindTweenRotation, BindTweenScale, BindTweenAlpha, BindTweenColor,
                      BindTweenHeight, BindTweenCallback})
        bind(binder);
}

}  // namespace bindings
