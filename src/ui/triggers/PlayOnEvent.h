#pragma once

#include "engine/scene/Node.h"
#include "ui/base/UIEnums.h"
#include "ui/event/EventDelegate.h"
#include "ui/input/EventCalls.h"

namespace ui {

/// The base of what plays something when its node is hovered, pressed, clicked or selected, or when the UIToggle beside
/// it changes.
class PlayOnEvent : public StreamDataBehaviour {
public:
    using Node = engine::Node;

    AnimationTrigger trigger = AnimationTrigger::eNonAuto;
    PlayDirection playDirection = PlayDirection::eForward;
    EventDelegates onFinished;
    engine::Handle<Node> evenReceiver;
    std::string callWhenFinished;  ///< a message to `evenReceiver`, of older templates

    virtual void OnHover(bool isOver) = 0;

    void Awake() override;
    void OnEnable() override;
    void Start() override { started_ = true; }
    void OnDisable() override;

protected:
    /// The trigger is for either state, or for this one.
    bool Wants(AnimationTrigger either, AnimationTrigger on, AnimationTrigger off, bool state) const {
        return IsEnabled() && (trigger == either || trigger == (state ? on : off));
    }
    virtual void OnToggled(bool isOn) = 0;
    /// Unless another one is telling.
    template <class T>
    void TellFinished(engine::Handle<T>& current, T* self) {
        if (current) return;
        const Scoped<engine::Handle<T>> telling(current, self);
        EventDelegate::ExecuteAll(onFinished);
        if (evenReceiver && !callWhenFinished.empty()) evenReceiver->SendMessage(callWhenFinished);
    }

    bool started_ = false, activated_ = false;

private:
    void OnToggle(int id);
};

}  // namespace ui
