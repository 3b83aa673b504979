/*
 * Declares animations, animation groups, sounds and their events to scripts. A script names a
 * component by two numbers, findId and index, and the hand-written functions look it up anew on
 * each call. Plain fields and methods go through the Component templates; wrappers exist where a
 * call needs its own error message, reaches through to the animator or has to build a data object
 * first.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/log/Log.h"
#include "engine/motion/Animator.h"
#include "ui/controls/UIToggle.h"
#include "ui/field/UIInput.h"
#include "ui/triggers/UIPlayAnimation.h"
#include "ui/triggers/UIPlaySound.h"
#include "ui/triggers/UIPlayTween.h"
#include "ui/tween/UIAnimationGroup.h"

namespace bindings {

namespace {

// Looks the component up by its base type, so that an entry of another type can be told from a
// missing one. The type check must come before the static_cast, which checks nothing itself. Both
// failures are logged, with different endings, and leave everything unchanged.
void SetResetOnPlay(int findId, int index, bool on) {
    engine::Component* bound = Component<engine::Component>::Find(findId, index, kQuietWithoutComponent);
    if (bound && bound->GetType().Is(engine::TypeOf<ui::UIPlayAnimation>())) {
        static_cast<ui::UIPlayAnimation*>(bound)->resetOnPlay = on;
        return;
    }
    engine::Log::Error("FatherId：" + std::to_string(findId) + ";ComponentId：" + std::to_string(index) +
                       (bound ? "对应的物体为不为空，但是转为UIPlayAnimation失败" : "对应的物体为空"));
}

// Serves both StopAnim, which passes 0, and ResumeAnim, which passes the script's own speed. The
// speed before a stop isn't kept here, so the script has to know what to resume with.
void SetAnimatorSpeed(int findId, int index, float speed) {
    Component<ui::UIPlayAnimation>::At(findId, index).animator->speed = speed;
}

// Starts the named state on the given layer at the given time, so a script can jump to a point of
// an animation as well as start it.
void SetAnimatorProgress(int findId, int index, const std::string& state, int layer, float time) {
    Component<ui::UIPlayAnimation>::At(findId, index).animator->Play(state, layer, time);
}

void SetScaleData(int findId, int index, const std::string& animation, const std::string& clip, const std::string& path,
                  const std::string& property, float from, float to, float timeScale, float speedScale, bool isFixTime,
                  bool isFixSpeed) {
    // A missing group ends the call without any change, before a data object is made.
    ui::MyUIAnimationGroup* group = Component<ui::MyUIAnimationGroup>::Find(findId, index, kQuietWithoutComponent);
    if (!group) return;
    // Each call makes a fresh object, so a later call with other numbers can't change data that
    // the group got earlier. Shared ownership lets the group keep it after this function returns.
    const auto data = std::make_shared<ui::MyUIAnimationItemScaleData>();
    data->valFrom = from;
    data->valTo = to;
    data->timeScale = timeScale;
    data->speedScale = speedScale;
    data->isFixTime = isFixTime;
    data->isFixSpeed = isFixSpeed;
    group->SetUIAnimScaleData(animation, clip, path, property, data);
}

void BindPlayAnimation(script::Binder& binder) {
    using ui::UIPlayAnimation;
    using PlayAnimation = Component<UIPlayAnimation>;
    auto c = binder.cls<PlayAnimation>("luaBridge.UIBridge.UIPlayAnimationBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("SetClipName", PlayAnimation::Set<&UIPlayAnimation::clipName>)
        .fn("GetClipName", PlayAnimation::GetText<&UIPlayAnimation::clipName>);
    // The setter is the function above with its own log message, while the getter reads the field
    // through the template.
    c.fn("SetResetOnPlay", &SetResetOnPlay).fn("GetResetOnPlay", PlayAnimation::Get<&UIPlayAnimation::resetOnPlay>);
    PlayAnimation::Field<&UIPlayAnimation::clearSelection>(c, "GetClearSelection", "SetClearSelection");
    c.fn("AddEventHandler", PlayAnimation::AddHandler<&UIPlayAnimation::onFinished>);
    c.fn("RemoveEventHandler", PlayAnimation::DropHandler<&UIPlayAnimation::onFinished>);
    c.fn("Play", PlayAnimation::Call<&UIPlayAnimation::Play>, true);
    c.fn("Sample", PlayAnimation::Call<&UIPlayAnimation::Sample>);
    c.fn("PlayForward", PlayAnimation::Call<&UIPlayAnimation::PlayForward>);
    c.fn("PlayReverse", PlayAnimation::Call<&UIPlayAnimation::PlayReverse>);
    // Takes no speed from the script; a stop is the speed 0 on the same animator that ResumeAnim
    // sets.
    c.fn("StopAnim", [](int findId, int index) { SetAnimatorSpeed(findId, index, 0); });
    c.fn("ResumeAnim", &SetAnimatorSpeed);
    c.fn("SetAnimProgress", &SetAnimatorProgress);
    c.fn("SetLoopEnable", PlayAnimation::Set<&UIPlayAnimation::loopEnable>);
}

void BindAnimationGroup(script::Binder& binder) {
    using ui::MyUIAnimationGroup;
    using AnimationGroup = Component<MyUIAnimationGroup>;
    auto c = binder.cls<AnimationGroup>("luaBridge.UIBridge.MyUIAnimationGroupBridge");
    c.ctor();
    c.fn("SetUIAnimScaleData", &SetScaleData, false, false);
    c.fn("PlayUIAnim", AnimationGroup::Call<&MyUIAnimationGroup::PlayUIAnim, kQuietWithoutComponent>);
    // Compares addresses, so two script values are equal exactly when they stand for the same
    // object; two groups with the same settings stay different.
    c.fn("__eq", [](const engine::Object* a, const engine::Object* b) { return a == b; });
}

void BindPlaySound(script::Binder& binder) {
    using ui::UIPlaySound;
    using PlaySound = Component<UIPlaySound>;
    auto c = binder.cls<PlaySound>("luaBridge.UIBridge.UIPlaySoundBridge");
    c.ctor();
    PlaySound::Field<&UIPlaySound::volume>(c, "volume", "volumeSet");
    PlaySound::Field<&UIPlaySound::pitch>(c, "pitch", "pitchSet");
    c.fn("OnHover", PlaySound::Call<&UIPlaySound::OnHover>);
    c.fn("OnPress", PlaySound::Call<&UIPlaySound::OnPress>);
    c.fn("OnClick", PlaySound::Call<&UIPlaySound::OnClick>);
    c.fn("OnSelect", PlaySound::Call<&UIPlaySound::OnSelect>);
    c.fn("Play", PlaySound::Call<&UIPlaySound::Play>);
}

/// The same events again, with callbacks of their own.
void BindEventDelegates(script::Binder& binder) {
    // This empty type makes Component<UIPlayAnimation, EventDelegates> another instantiation than
    // the Component<UIPlayAnimation> used above, with statics of its own. A handler added through
    // this bridge should therefore be removed through this bridge too, not through
    // UIPlayAnimationBridge.
    struct EventDelegates {};
    using Animation = Component<ui::UIPlayAnimation, EventDelegates>;
    using Toggle = Component<ui::UIToggle, EventDelegates>;
    using Input = Component<ui::UIInput, EventDelegates>;
    // One script class covers three component types, which is why the function names say which
    // event they mean: finished for animations, change for toggles, input change for inputs.
    auto c = binder.cls<EventDelegates>("luaBridge.UIBridge.EventDelegateBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("AddEventToFinishedHandler", Animation::AddHandler<&ui::UIPlayAnimation::onFinished>);
    c.fn("RemoveEventFromFinishedHandler", Animation::DropHandler<&ui::UIPlayAnimation::onFinished>);
    c.fn("AddEventToChangeHandler", Toggle::AddHandler<&ui::UIToggle::onChange>);
    c.fn("RemoveEventFromChangeHandler", Toggle::DropHandler<&ui::UIToggle::onChange>);
    c.fn("AddEventInputChangeHandler", Input::AddHandler<&ui::UIInput::onChange>);
    c.fn("RemoveEventInputChangeHandler", Input::DropHandler<&ui::UIInput::onChange>);
}

}  // namespace

void BindAnimations(script::Binder& binder) {
    // The braced list works only while all four functions have the same signature. They are local
    // to this file, so one that isn't listed here is never called.
    for (auto bind : {BindPlayAnimation, BindAnimationGroup, BindPlaySound, BindEventDelegates}) bind(binder);
}

}  // namespace bindings
