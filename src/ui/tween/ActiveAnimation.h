#pragma once

#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "ui/base/UIEnums.h"
#include "ui/event/EventDelegate.h"

namespace ui {

/// Plays clips or an animator's state forwards or backwards, and tells when it is done. Its clock is the interface's,
/// so it plays while the game stands still.
///
///     ActiveAnimation* opening = ActiveAnimation::Play(*doors, "open", PlayDirection::eForward);
///
/// It stands beside the component that it plays, and switches that off, since it moves it by hand.
class ActiveAnimation : public StreamDataBehaviour {
    ENGINE_TYPE(ActiveAnimation);

public:
    /// The one whose end is being told.
    static inline engine::Handle<ActiveAnimation> current;

    EventDelegates onFinished;  ///< emptied by each Play
    engine::Handle<engine::Node> evenReceiver;
    std::string callWhenFinished;  ///< a message to `evenReceiver`, of older templates

    struct Options {
        EnableCondition ifDisabled = EnableCondition::eDoNothing;
        DisableCondition whenFinished = DisableCondition::eDoNotDisable;
        bool loopEnable = false;  ///< a state that loops plays for ever
    };
    /// Without a name: the clip or state that plays, or the first one. Null where the node isn't active, unless
    /// `ifDisabled` says otherwise.
    static ActiveAnimation* Play(engine::Animation& animation, const std::string& clipName, PlayDirection direction,
                                 Options options);
    static ActiveAnimation* Play(engine::Animator& animator, const std::string& clipName, PlayDirection direction,
                                 Options options);
    static ActiveAnimation* Play(engine::Animation& animation, const std::string& clipName, PlayDirection direction) {
        return Play(animation, clipName, direction, Options());
    }
    static ActiveAnimation* Play(engine::Animation& animation, PlayDirection direction) {
        return Play(animation, "", direction, Options());
    }

    bool isPlaying();
    /// Of an animator's state, 0 to 1.
    float playbackTime();
    /// To the end of the way that it plays.
    void Finish() { JumpTo(lastDirection_ != PlayDirection::eReverse); }
    void Reset() { JumpTo(lastDirection_ == PlayDirection::eReverse); }

    void Start() override;
    void Update() override;

private:
    static bool Enable(engine::Node& node, EnableCondition condition);
    static ActiveAnimation& Prepare(engine::Node& node, const Options& options);
    void PlayClip(const std::string& clipName, PlayDirection direction);
    void PlayAnimation(const std::string& clipName);
    void PlayAnimator(const std::string& clipName, PlayDirection direction);
    void JumpTo(bool end);
    bool AdvanceAnimation(float seconds);
    void End();

    engine::Handle<engine::Animation> animation_;
    engine::Handle<engine::Animator> animator_;
    PlayDirection lastDirection_ = PlayDirection::eToggle;
    DisableCondition disableDirection_ = DisableCondition::eDoNotDisable;
    bool notify_ = false, loopEnable_ = false;
    std::string clip_;
};

}  // namespace ui
