#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "object/motion/AnimEventData.h"
#include "object/motion/AnimationEvents.h"

namespace object {

class AnimObjectWrapper;

/// Leads a model through its tree of events: plays the clips of one, and goes on to what follows when they have played
/// out or another event comes.
///
/// The model owns it and gives it two steps a frame. Events that come before the trees are loaded wait. Callbacks may
/// pass events and end the model.
class AnimationEventPlayer : public std::enable_shared_from_this<AnimationEventPlayer> {
public:
    AnimationEventPlayer(AnimObjectWrapper& owner, int treeId);
    /// Kept for whoever asks; players don't.
    static void SetSharedRate(float rate) { s_sharedRate = rate; }
    static float SharedRate() { return s_sharedRate; }
    /// The model ends or has another player now.
    void Leave() { owner_ = nullptr; }

    /// From the root of the state. `force` interrupts also what can't be interrupted. False where it stays.
    bool Restart(bool force);
    void Reset();
    /// Plays it with the next late step, unless what plays now can't be interrupted by it.
    void PassEvent(const AnimEventData& event);
    void Tick(float deltaTime);
    void ApplyPendingEvent();
    void SetTree(int treeId);
    void SetState(int state);
    /// In place of a state's own clips, those of an event.
    void SetRootAnimClip(int eventId);
    /// Plays what another model plays, from here on by itself.
    void Follow(const AnimationEventPlayer& other);
    /// Shows or hides the model after a time.
    void SetVisibleTimer(float seconds, bool visible);

    int TreeId() const { return treeId_; }
    /// Null before the first event.
    const AnimEventLeaf* GetLeaf() const { return leaf_; }
    /// An event was passed and begins in this frame.
    bool IsPlaying() const { return isPending_; }
    bool IsLocked() const { return leaf_ && IsLocked(*leaf_, elapsed_); }
    float GetElapsed() const { return elapsed_; }
    int GetCurrentClip() const { return currentClip_; }
    /// 0 to 1; 2 for what doesn't end.
    float GetAnimationProcess() const;

private:
    static inline float s_sharedRate = 0.9f;

    struct Next {
        const AnimEventLeaf* leaf = nullptr;  ///< null: the event is ignored
        bool beginsAnew = false;              ///< it is the present one, and plays from its beginning
    };
    struct Playing {
        bool force = true, startRatio = false, play = true;
    };
    bool IsLocked(const AnimEventLeaf& leaf, float elapsed) const;
    Next FindNext(int state, float elapsed, int eventId) const;
    void Accept(const AnimEventData& event);
    void SetLeaf(const AnimEventLeaf* leaf);
    bool GoToStateRoot();
    void SwitchState(int state);
    void ApplyStateRootClip();
    void PlayLeafClips(const std::vector<int>& instead, Playing how);
    void PlayListClip();
    void GoOn();
    void QueueRootClips(const AnimEventLeaf* next);
    void TellDone();

    AnimObjectWrapper* owner_;
    int treeId_;
    std::shared_ptr<const AnimTree> tree_;
    const AnimEventLeaf *leaf_ = nullptr, *previous_ = nullptr;  ///< of the tree
    int state_ = 0;
    std::vector<int> rootClips_;

    // The event that came last.
    int requestedState_ = 0, eventId_ = 0, priority_ = 0;
    bool isPending_ = false, beginsAnew_ = false;
    AnimEventFields event_;

    // The clips that play.
    std::vector<int> clips_;
    std::size_t clipIndex_ = 0;
    int currentClip_ = 0;
    Playing how_;
    float elapsed_ = 0, totalLength_ = 1, clipRemaining_ = 0, fadeTime_ = 0.2f;
    bool isNextQueued_ = false;

    float visibleTimer_ = std::numeric_limits<float>::infinity();
    bool timerVisible_ = false;
};

}  // namespace object
