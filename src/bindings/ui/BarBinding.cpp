/*
 * Declares progress bars, sliders and scroll bars of several kinds to scripts. A script names a
 * bar by findId and index; most entries pass a method or field on through Component, and a few
 * wrappers handle lists, return values and the end of a drag. For a drag, the script's callback
 * number is stored under the bar's node, and one common function is registered with the bar to
 * report the end.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "script/binder/Nilable.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/bars/MyUIIrregularSlider.h"
#include "ui/bars/MyUISlider.h"
#include "ui/bars/UIScrollBar.h"
#include "ui/bars/UISlider.h"
#include "ui/controls/MyUIScrollBar.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"

namespace bindings {

namespace {

// Adding and removing both use this constant, so they are certain to pass the same function.
constexpr auto kTellDragFinished = &script::LuaCallbackQueue::CallOnDragFinishedNotification;

/// A node has one callback, the last that was given, which scroll views share.
void RegistBarDrag(int findId, int index, int callback) {
    ui::UIProgressBar& bar = Component<ui::UIProgressBar>::At(findId, index);
    // The number is stored before the function is registered, so a drag that ends afterwards finds
    // its callback. The key is the node and not the bar, so a second bar on the same node would
    // replace it.
    bar.s_DicProgressFiniish.Set(bar.GetNode(), callback);
    bar.RegistonDragFinished(kTellDragFinished);
}

// The callback number is ignored because the node alone identifies the entry. After registering 7
// and then 9, a removal with 7 takes 9 away.
void RemoveBarDrag(int findId, int index, int /*callback*/) {
    ui::UIProgressBar& bar = Component<ui::UIProgressBar>::At(findId, index);
    bar.s_DicProgressFiniish.Remove(bar.GetNode());
    bar.RemoveonDragFinished(kTellDragFinished);
}

using StageNumbers = const std::vector<double>*;

// The lists come as pointers because a script may pass nil. Both must go through script::Need
// before they are dereferenced in the last line, and this also happens before the slider is looked
// up.
void SetStages(int findId, int index, StageNumbers ends, StageNumbers parts, double max) {
    script::Need(ends);
    script::Need(parts);
    Component<ui::MyUIIrregularSlider>::At(findId, index).SetStageNum(*ends, *parts, max);
}

// Returns the width it was given, not one read back from the slider; GetImgBaseWidth asks the
// slider itself.
int SetBaseWidth(int findId, int index, int width) {
    Component<ui::MyUISlider>::At(findId, index).SetV_ImgBaseWidth(width);
    return width;
}

void BindProgressBar(script::Binder& binder) {
    using ui::UIProgressBar;
    using ProgressBar = Component<UIProgressBar>;
    auto c = binder.cls<ProgressBar>("luaBridge.UIBridge.UIProgressBarBridge");
    c.ctor();
    ProgressBar::Field<&UIProgressBar::numberOfSteps>(c, "GetNumberOfSteps", "SetNumberOfSteps");
    c.fn("RegistonDragFinished", &RegistBarDrag);
    c.fn("RemoveonDragFinished", &RemoveBarDrag);
    // Runs the callback with the given number directly. The bar's numbers are ignored and the
    // stored callbacks aren't consulted, so this works for a callback that was never registered.
    c.fn("CallonDragFinished",
         [](int, int, int callback) { script::CsCallLuaMgr::LuaCallBackMgrCallOnDragFinishedNotification(callback); });
    c.fn("AddEventHandler", ProgressBar::AddHandler<&UIProgressBar::onChange>);
    c.fn("RemoveEventHandler", ProgressBar::RemoveHandler<&UIProgressBar::onChange>);
    // Direction, value and alpha are read and written through methods, unlike numberOfSteps, which
    // is a plain field. Turning them into Field entries would skip the bar's own code on a change.
    c.fn("GetFillDirection", ProgressBar::Call<&UIProgressBar::fillDirection>)
        .fn("SetFillDirection", ProgressBar::Call<&UIProgressBar::SetFillDirection>);
    c.fn("GetValue", ProgressBar::Call<&UIProgressBar::Value>)
        .fn("SetValue", ProgressBar::Call<&UIProgressBar::SetValue>);
    c.fn("GetAlpha", ProgressBar::Call<&UIProgressBar::alpha>)
        .fn("SetAlpha", ProgressBar::Call<&UIProgressBar::SetAlpha>);
    c.fn("Set", ProgressBar::Call<&UIProgressBar::Set>, true);
    c.fn("Start", ProgressBar::Call<&UIProgressBar::Start>);
    c.fn("Update", ProgressBar::Call<&UIProgressBar::Update>);
    c.fn("ForceUpdate", ProgressBar::Call<&UIProgressBar::ForceUpdate>);
    c.fn("OnPan", ProgressBar::Call<&UIProgressBar::OnPan>);
}

void BindSlider(script::Binder& binder) {
    using ui::UISlider;
    using Slider = Component<UISlider>;
    auto c = binder.cls<Slider>("luaBridge.UIBridge.UISliderBridge");
    c.ctor();
    c.fn("isColliderEnabled", Slider::Call<&UISlider::isColliderEnabled>);
    // The value and the inverted flag also go through the slider's methods in both directions.
    c.fn("GetSliderValue", Slider::Call<&UISlider::sliderValue>)
        .fn("SetSliderValue", Slider::Call<&UISlider::SetSliderValue>);
    c.fn("GetInverted", Slider::Call<&UISlider::inverted>).fn("SetInverted", Slider::Call<&UISlider::SetInverted>);
}

void BindScrollBar(script::Binder& binder) {
    using ui::UIScrollBar;
    using ScrollBar = Component<UIScrollBar>;
    auto c = binder.cls<ScrollBar>("luaBridge.UIBridge.UIScrollBarBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("GetScrollValue", ScrollBar::Call<&UIScrollBar::scrollValue>)
        .fn("SetScrollValue", ScrollBar::Call<&UIScrollBar::SetScrollValue>);
    // The size of the bar is separate from its scroll value; scripts set the two with different
    // calls.
    c.fn("GetBarSize", ScrollBar::Call<&UIScrollBar::barSize>)
        .fn("SetBarSize", ScrollBar::Call<&UIScrollBar::SetBarSize>);
    c.fn("ForceUpdate", ScrollBar::Call<&UIScrollBar::ForceUpdate>);
}

void BindStepBar(script::Binder& binder) {
    using ui::MyUIScrollBar;
    using StepBar = Component<MyUIScrollBar>;
    auto c = binder.cls<StepBar>("luaBridge.UIBridge.MyUIScrollBarBridge", script::kNilIsFalse);
    c.ctor();
    StepBar::Field<&MyUIScrollBar::btnStep>(c, "GetBtnStep", "SetBtnStep");
    // Scripts know ForceUpdate of this bar under another name than that of UIScrollBar above, so
    // the two can't be swapped without changing the scripts.
    c.fn("DoForceUpdate", StepBar::Call<&MyUIScrollBar::ForceUpdate>);
    c.fn("GetValue", StepBar::Call<&MyUIScrollBar::Value>).fn("SetValue", StepBar::Call<&MyUIScrollBar::SetValue>);
    // Needs a lambda because the method takes a second argument, which is fixed to true here;
    // scripts pass only the value.
    c.fn("SetValueForce",
         [](int findId, int index, float value) { StepBar::At(findId, index).SetValueForce(value, true); });
    c.fn("GetBarSize", StepBar::Call<&MyUIScrollBar::barSize>)
        .fn("SetBarSize", StepBar::Call<&MyUIScrollBar::SetBarSize>);
}

void BindValueSlider(script::Binder& binder) {
    using ui::MyUISlider;
    using ValueSlider = Component<MyUISlider>;
    auto c = binder.cls<ValueSlider>("luaBridge.UIBridge.MyUISliderBridge");
    c.ctor();
    // These four are plain fields, so a write from a script stores the number and runs no code of
    // the slider.
    ValueSlider::Field<&MyUISlider::m_Dir>(c, "GetDir", "SetDir");
    ValueSlider::Field<&MyUISlider::m_GrowTime>(c, "GetGrowTime", "SetGrowTime");
    ValueSlider::Field<&MyUISlider::isAutoClear>(c, "GetIsAutoClear", "SetIsAutoClear");
    ValueSlider::Field<&MyUISlider::m_W1>(c, "GetW1", "SetW1");
    c.fn("DoF_SetValueEx", ValueSlider::Call<&MyUISlider::F_SetValueEx>);
    c.fn("DoF_SetValue", ValueSlider::Call<&MyUISlider::F_SetValue>);
    // The setter is the wrapper above instead of the method, so that scripts get the width back.
    c.fn("GetImgBaseWidth", ValueSlider::Call<&MyUISlider::V_ImgBaseWidth>).fn("SetImgBaseWidth", &SetBaseWidth);
    c.fn("GetFillVal", ValueSlider::Call<&MyUISlider::GetFillVal>);
    // Reading takes the field directly, but writing goes through the method. Keep that difference
    // here and for the decimal digits below, since a Field entry would bypass whatever the method
    // does besides storing.
    c.fn("SetProgressType", ValueSlider::Call<&MyUISlider::SetProgressType>)
        .fn("GetProgressType", ValueSlider::Get<&MyUISlider::progressType>);
    c.fn("SetDecimalDigits", ValueSlider::Call<&MyUISlider::SetDecimalDigits>)
        .fn("GetDecimalDigits", ValueSlider::Get<&MyUISlider::decimalDigits>);
    c.fn("SetMaxVal", ValueSlider::Call<&MyUISlider::SetMaxVal>)
        .fn("GetMaxVal", ValueSlider::Call<&MyUISlider::MaxVal>);
    // The script name differs from the C++ name here: DoF_SetFullVal calls SetFull and
    // DoF_ClearInfo calls ClearInfo.
    c.fn("DoF_SetFullVal", ValueSlider::Call<&MyUISlider::SetFull>);
    c.fn("DoF_ClearInfo", ValueSlider::Call<&MyUISlider::ClearInfo>);
    c.fn("SetFgSize", ValueSlider::Call<&MyUISlider::SetFgSize>)
        .fn("GetFgSize", ValueSlider::Call<&MyUISlider::GetFgSize>);
    c.fn("SetBgSize", ValueSlider::Call<&MyUISlider::SetBgSize>)
        .fn("GetBgSize", ValueSlider::Call<&MyUISlider::GetBgSize>);
    // Not the same as DoF_ClearInfo above: the two names lead to different methods of the slider.
    c.fn("ClearData", ValueSlider::Call<&MyUISlider::ClearData>);
}

void BindStageSlider(script::Binder& binder) {
    using ui::MyUIIrregularSlider;
    using StageSlider = Component<MyUIIrregularSlider>;
    auto c = binder.cls<StageSlider>("luaBridge.UIBridge.MyUIIrregularSliderBridge");
    c.ctor();
    // Uses the wrapper because the method takes references, which a nil from a script couldn't
    // fill.
    c.fn("SetStageNum", &SetStages);
    c.fn("F_SetValueEx", StageSlider::Call<&MyUIIrregularSlider::F_SetValueEx>, 0.0);
    c.fn("F_SetValue", StageSlider::Call<&MyUIIrregularSlider::F_SetValue>, 0.0);
    // Scripts can only read the current value this way; there is no matching setter, so changes go
    // through the slider's own functions.
    c.fn("GetCurValue", StageSlider::Get<&MyUIIrregularSlider::m_CurVal>);
}

}  // namespace

void BindBars(script::Binder& binder) {
    // All six functions are local to this file, and this list is the only place that calls them.
    for (auto bind : {BindProgressBar, BindSlider, BindScrollBar, BindStepBar, BindValueSlider, BindStageSlider})
        bind(binder);
}

}  // namespace bindings
