#pragma once

#include "ui/triggers/PlayOnEvent.h"

namespace ui {

class UITweener;

/// Plays tweens when something happens to its node: those of one group, on one node or on all below it too.
///
///     play->tweenTarget = window;
///     play->Play(true);           // and Play(false) back again
class UIPlayTween : public PlayOnEvent {
    ENGINE_TYPE(UIPlayTween);

public:
    UIPlayTween() { trigger = AnimationTrigger::eOnClick; }

    /// The one whose end is being told.
    static inline engine::Handle<UIPlayTween> current;

    engine::Handle<Node> tweenTarget;  ///< the own node for none
    int tweenGroup = 0;
    bool resetOnPlay = false;      ///< from the start each time
    bool resetIfDisabled = false;  ///< the same for tweens that don't run
    EnableCondition ifDisabledOnPlay = EnableCondition::eDoNothing;
    /// Switches the target off once all have run in that direction.
    DisableCondition disableWhenFinished = DisableCondition::eDoNotDisable;
    bool includeChildren = false;

    void Play(bool forward);
    /// Some of the tweens that it started still run.
    bool IsPlaying() const;

    // The messages.
    void OnHover(bool isOver) override;
    void OnPress(bool isPressed);
    void OnClick();
    void OnDoubleClick();
    void OnSelect(bool isSelected);
    void OnDragOver();
    void OnDragOut();

    void Start() override;
    void Update() override;

protected:
    void OnToggled(bool isOn) override { Play(isOn); }

private:
    void OnFinished(int id);
    void StartTween(UITweener& tween, bool forward);
    void DisableFinished();

    std::vector<engine::Handle<UITweener>> tweens_;
    int active_ = 0;             ///< tweens that still run
    int direction_ = 1;          ///< in which they were started, 1 or -1
    bool watchesHover_ = false;  ///< the pointer went on to something below the node
};

}  // namespace ui
