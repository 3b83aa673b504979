/*
 * Keeps the state of check boxes and of groups where one choice excludes the rest, and carries it
 * to marks, animations and listeners. A click goes through SetValue, which guards the rule of the
 * group, to Set, where a change switches the others off, moves the mark, tells the listeners and
 * plays the animation, in that order. Before Start a state is just stored as the first one; Start
 * then carries it out like a change. Enabled toggles share one static list, through which a group
 * finds its members. Listeners may destroy toggles, so handles are checked again after they ran.
 */
#include "ui/controls/UIToggle.h"

#include "engine/objects/Kinds.h"
#include "ui/event/UITools.h"
#include "ui/input/EventCalls.h"
#include "ui/input/UICamera.h"
#include "ui/sprite/UISprite.h"
#include "ui/tween/ActiveAnimation.h"
#include "ui/tween/Tweens.h"

namespace ui {

// ---- Toggle ----

ENGINE_DEFINE(UIToggle, UIWidgetContainer, "Tessark.CommonSystem.UICommon.Interaction.UIToggle") {
    type.Stored("group", &UIToggle::group)
        .Stored("activeSprite", &UIToggle::activeSprite)
        .Stored("invertSpriteState", &UIToggle::invertSpriteState)
        .Stored("activeAnimation", &UIToggle::activeAnimation)
        .Stored("animator", &UIToggle::animator)
        .Stored("tween", &UIToggle::tween)
        .Stored("startsActive", &UIToggle::startsActive)
        .Stored("instantTween", &UIToggle::instantTween)
        .Stored("optionCanBeNone", &UIToggle::optionCanBeNone)
        .Stored("onChange", &UIToggle::onChange)
        .Stored("checkSprite", &UIToggle::checkSprite)
        .Stored("checkAnimation", &UIToggle::checkAnimation)
        .Stored("evenReceiver", &UIToggle::evenReceiver)
        .Stored("functionName", &UIToggle::functionName)
        .Stored("startsChecked", &UIToggle::startsChecked)
        .Method("OnClick", &UIToggle::OnClick);
}

UIToggle* UIToggle::GetActiveToggle(int group) {
    for (const auto& toggle : s_list)
        if (toggle && toggle->group == group && toggle->isActive_) return toggle.Get();
    return nullptr;
}

void UIToggle::OnEnable() {
    s_list.emplace_back(this);
}

void UIToggle::OnDisable() {
    std::erase(s_list, engine::Handle<UIToggle>(this));
}

void UIToggle::Start() {
    if (std::exchange(started_, true)) return;
    // The older field can only turn startsActive on, never off, and is cleared once it has been
    // read.
    if (std::exchange(startsChecked, false)) startsActive = true;
    // Starting from the opposite makes Set see a change, so that mark, listeners and animation get
    // the first state too. With startsActive true, isActive_ is false here and Set(true) counts as
    // new.
    isActive_ = !startsActive;
    const Scoped instant(instantTween, true);
    Set(startsActive, true);
}

// Without a collider this is false, and OnClick then does nothing.
bool UIToggle::isColliderEnabled() const {
    const engine::Component* collider = FindCollider(&GetNode());
    return collider && collider->IsEnabled();
}

void UIToggle::SetValue(bool value) {
    if (started_) {
        // In group 3 without optionCanBeNone, SetValue(false) on the toggle that is on changes
        // nothing. Set(false) passes this rule by.
        if (value || group == 0 || optionCanBeNone) Set(value, true);
        return;
    }
    // Until the start the choice only waits here: neither the validator nor the listeners of this
    // toggle are asked, but value() gives it already.
    startsActive = value;
    if (value && group != 0) SwitchOthersOff();
}

void UIToggle::OnClick() {
    if (IsEnabled() && isColliderEnabled() && UICamera::currentTouchID != -2) SetValue(!value());
}

// ---- A change ----

void UIToggle::Set(bool state, bool notify) {
    if (validator && !validator(state)) return;
    if (!started_) {
        // Both are set because value() reads startsActive until the start. The mark jumps without
        // a fade, and the listeners hear of the state from Start.
        startsActive = isActive_ = state;
        if (activeSprite) activeSprite->SetAlpha(state != invertSpriteState ? 1 : 0);
        if (group != 0 && state) SwitchOthersOff();
        return;
    }
    // Switching others off and telling of the change both run listeners, which may destroy this
    // toggle. The handle is null then, and no member may be touched any more.
    const engine::Handle<UIToggle> self = this;
    const bool isNew = isActive_ != state;
    if (group != 0 && state) SwitchOthersOff();  // also where it is on: one that hasn't started may be, too
    if (!self || !isNew) return;
    isActive_ = state;
    ShowMark();
    // Inside the listener of another toggle `current` is set, so this one changes silently; its
    // mark and animation follow all the same.
    if (notify && !current) Tell();
    if (self) PlayChange();
}

void UIToggle::SwitchOthersOff() {
    SwitchHiddenOff();
    // Whoever hears of it may enable and disable toggles: then all are asked again.
    for (std::size_t i = 0, count = s_list.size(); i < s_list.size();) {
        // A copy of the handle, since the listeners that Set calls may change s_list and move its
        // elements.
        const engine::Handle<UIToggle> other = s_list[i];
        // Until its own start it leaves those alone that have started: that switches them off.
        if (other && other.Get() != this && other->group == group && (started_ || !other->started_))
            other->Set(false, true);
        if (s_list.size() == count) {
            ++i;
        } else {
            // Starting over doesn't tell anyone twice: a started toggle that is off already leaves
            // Set before its listeners are called.
            count = s_list.size();
            i = 0;
        }
    }
}

/// The list has none of a closed window. They lie below the first node above that has any of the group.
void UIToggle::SwitchHiddenOff() {
    // Collected before the first Set, because listeners may change the nodes that are walked here.
    // In an open window the parent is active, so the loop ends at once and nothing is collected.
    std::vector<engine::Handle<UIToggle>> others;
    for (const engine::Transform* above = GetTransform().Parent();
         others.empty() && above && !above->GetNode().ActiveInHierarchy(); above = above->Parent())
        for (UIToggle* other : above->GetNode().GetComponentsInChildren<UIToggle>(true))
            if (other != this && other->group == group) others.emplace_back(other);
    for (const auto& other : others)
        if (other) other->Set(false, true);
}

bool UIToggle::IsInstant() const {
    return instantTween || !UITools::GetActive(this);
}

void UIToggle::ShowMark() {
    if (!activeSprite) return;
    constexpr float kFadeSeconds = 0.15f;
    // A mark that isn't inverted has alpha 1 while on and 0 while off; invertSpriteState swaps the
    // two.
    const float alpha = isActive_ != invertSpriteState ? 1 : 0;
    if (!IsInstant()) {
        fade_ = TweenAlpha::Begin(activeSprite->GetNode(), kFadeSeconds, alpha);
        return;
    }
    if (fade_) fade_->SetEnabled(false);  // where its window was closed, it would go on with the former choice
    activeSprite->SetAlpha(alpha);
}

void UIToggle::Tell() {
    const Scoped<engine::Handle<UIToggle>> telling(current, this);
    if (EventDelegate::IsValid(onChange))
        EventDelegate::ExecuteAll(onChange);
    else if (evenReceiver && !functionName.empty())
        evenReceiver->SendMessage(functionName, isActive_);
}

void UIToggle::PlayChange() {
    const PlayDirection direction = isActive_ ? PlayDirection::eForward : PlayDirection::eReverse;
    const ActiveAnimation::Options options{.ifDisabled = EnableCondition::eIgnoreDisabledState};
    ActiveAnimation* active = nullptr;
    if (animator)
        active = ActiveAnimation::Play(*animator, "", direction, options);
    else if (activeAnimation)
        active = ActiveAnimation::Play(*activeAnimation, "", direction, options);
    else if (tween)
        PlayTweens(IsInstant());
    // PlayTweens has already taken tweens to their end; the two kinds of animation are taken there
    // here.
    if (active && IsInstant()) active->Finish();
}

void UIToggle::PlayTweens(bool instantly) {
    auto play = [&](UITweener& played) {
        played.Play(isActive_);
        // Forward play ends at factor 1 and reverse play at 0, so this jumps to where the tween
        // would have arrived.
        if (instantly) played.SetTweenFactor(isActive_ ? 1 : 0);
    };
    // Tween group 0 means this one tween alone. With any other number, all tweens of that number
    // from its node downwards play.
    if (tween->tweenGroup == 0) return play(*tween);
    const int playedGroup = tween->tweenGroup;
    for (UITweener* other : tween->GetNode().GetComponentsInChildren<UITweener>(true))
        if (other->tweenGroup == playedGroup) play(*other);
}

// ---- What follows a toggle ----

ENGINE_DEFINE(UIToggledComponents, StreamDataBehaviour,
              "Tessark.CommonSystem.UICommon.Interaction.UIToggledComponents") {
    type.Stored("activate", &UIToggledComponents::activate)
        .Stored("deactivate", &UIToggledComponents::deactivate)
        .Stored("activateIdsTsk", &UIToggledComponents::activateIdsTsk)
        .Stored("deactivateIdsTsk", &UIToggledComponents::deactivateIdsTsk)
        .Stored("target", &UIToggledComponents::target)
        .Stored("inverse", &UIToggledComponents::inverse);
}

void UIToggledComponents::Awake() {
    if (target) {
        // The lists win over the older field: it moves into one of them only where both are empty,
        // and is dropped otherwise.
        if (activate.empty() && deactivate.empty())
            (inverse ? deactivate : activate).push_back(target);
        else
            target = nullptr;
    }
    if (auto* toggle = GetNode().GetComponent<UIToggle>())
        EventDelegate::AddCallback(toggle->onChange, {this, &UIToggledComponents::Toggle},
                                   TakeUserID(s_Dictoggle, GetNode()));
}

void UIToggledComponents::Toggle(int /*id*/) {
    // The state comes from the toggle that is telling at the moment, so a call from outside such a
    // round has no effect.
    if (!IsEnabled() || !UIToggle::current) return;
    const bool isOn = UIToggle::current->value();
    // Loops over copies, as enabling a component may run code that changes the lists. A component
    // in both lists ends as `deactivate` says, which comes last.
    for (const auto& component : std::vector(activate))
        if (component) component->SetEnabled(isOn);
    for (const auto& component : std::vector(deactivate))
        if (component) component->SetEnabled(!isOn);
}

}  // namespace ui
