#pragma once

#include "ui/triggers/PlayOnEvent.h"

namespace engine {
class Animation;
class Animator;
}  // namespace engine

namespace ui {

class ActiveAnimation;

/// Plays an animation when something happens to its node, or when it is told to.
class UIPlayAnimation : public PlayOnEvent {
    ENGINE_TYPE(UIPlayAnimation);

public:
    /// The one whose end is being told.
    static inline engine::Handle<UIPlayAnimation> current;

    /// One of the two. The first one below the node for none.
    engine::Handle<engine::Animation> target;
    engine::Handle<engine::Animator> animator;
    std::string clipName;
    bool loopEnable = false;
    bool resetOnPlay = false;     ///< from the start each time
    bool clearSelection = false;  ///< the node is no longer selected once it plays
    EnableCondition ifDisabledOnPlay = EnableCondition::eDoNothing;
    DisableCondition disableWhenFinished = DisableCondition::eDoNotDisable;

    /// `onlyIfDifferent`: not where it went that way the last time.
    void Play(bool forward, bool onlyIfDifferent);
    void PlayForward() { Play(true, true); }
    void PlayReverse() { Play(false, true); }
    /// Shows a moment: 0 is the start, 1 the end.
    void Sample(float normalizedTime);
    bool dualState() const { return trigger == AnimationTrigger::eOnHover || trigger == AnimationTrigger::eOnPress; }

    // The messages. The second and third mouse buttons press and click nothing.
    void OnHover(bool isOver) override;
    void OnPress(bool isPressed);
    void OnClick();
    void OnDoubleClick();
    void OnSelect(bool isSelected);
    void OnDragOver();
    void OnDragOut();
    void OnDrop(engine::Handle<Node> dropped);

    void Awake() override;
    void Start() override;

protected:
    void OnToggled(bool isOn) override { Play(isOn, dualState()); }

private:
    void FindTarget();
    void OnFinished(int id);
    bool dragHighlight_ = false;  ///< that of the button beside it
};

}  // namespace ui
