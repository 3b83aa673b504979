#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/Animation.h"
#include "object/motion/AnimationEventPlayer.h"
#include "object/motion/Concomitants.h"
#include "object/node/MoveObjectWrapper.h"

namespace object {

/// An element that plays animations, by the numbers of the table of animations.
///
/// Clips are resources of their own, which it loads when they are first wanted: until then it goes on with what it
/// plays, and the latest wish wins. With a tree of events, an AnimationEventPlayer chooses what it plays. Times are
/// seconds. Main thread only.
class AnimObjectWrapper : public MoveObjectWrapper {
    ENGINE_TYPE(AnimObjectWrapper);

public:
    AnimObjectWrapper(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                      DisplayCreateCallback onCreated);
    ~AnimObjectWrapper() override;

    // ---- Playing ----

    /// Does nothing for the animation that it plays or waits for, unless `force` begins it anew. 0 is none.
    void PlayAnimation(int animation, float fade, bool force, float startTime);
    /// One after another.
    void PlayAnimationQueue(const std::vector<int>& animations, float fade, bool force);
    /// What it plays when nobody has asked for anything. At first "stand".
    void SetDefaultAnimation(int animation);
    int GetDefaultAnimId() const { return defaultAnimation_; }
    int GetRequestedAnimation() const { return requested_; }
    int GetPlayedAnimId() const { return played_; }
    bool IsPlayingAnim(int animation) const { return animation != 0 && played_ == animation; }
    /// What was asked for plays.
    bool IsStarted() const { return isStarted_; }
    /// It never will: the model has no such clip, or the clip no good file.
    bool LacksRequested() const;
    /// Back to the default, and to the beginning of the events.
    void ResetToDefault();
    void StopAnimation();

    /// The speed of everything, and of one animation.
    void SetAnimationRate(float rate);
    void SetClipRate(int animation, float rate);
    /// Of what it plays now.
    float GetRate() const { return rate_ * GetClipRate(played_); }
    float GetClipRate(int animation) const;

    // ---- Moments: the model stands still as it is then ----

    void SampleAnimation(float time) override;
    /// 0 to 1. A clip that isn't there yet is loaded first.
    void SampleCurrent(float part) { SampleAnim(requested_, part); }
    void SampleAnim(int animation, float part);
    float GetAnimationTime() const override { return GetClipTime(played_); }
    void SetAnimationTime(float time) override;
    float GetAnimationNormalizedTime() const override;
    float GetClipTime(int animation) const;

    /// 10,000 and more for one that goes on for ever; -1 for one that the model doesn't have.
    virtual float GetClipLength(int animation) const;
    float GetRawClipLength(int animation) const;
    /// 0 where the model has none.
    int GetClipResId(int animation) const;
    /// 0 not asked for, 1 on its way, 2 there.
    int GetClipStatus(int animation) const;
    /// Null before the model is there, and for one without animations.
    engine::Animation* GetAnimation() const { return animation_.Get(); }
    virtual bool HasAnimation() const { return static_cast<bool>(animation_); }
    virtual bool HasState(int animation) const { return StateOf(animation) != nullptr; }
    /// Off, a model that no camera sees doesn't move.
    void SetAlwaysAnimated(bool always);

    // ---- Events ----

    virtual void SetUseAnimationEventTree(bool use, int treeId);
    /// 0 without a tree.
    int GetAnimEventTreeId() const;
    /// The part of the tree that events count for, such as "mounted".
    void SetEventState(int state) { eventState_ = state; }
    int GetEventState() const { return eventState_; }
    void SetEventsEnabled(bool on);
    void PassEvent(std::shared_ptr<AnimEventData> event) override;
    void PassEventWithTree(int treeId, std::shared_ptr<AnimEventData> event);
    void ReSetEvent();
    void SetRootAnimClip(int eventId);
    /// Null without a tree.
    AnimationEventPlayer* GetPlayer() const { return player_.get(); }
    float GetAnimationProcess() const { return player_ ? player_->GetAnimationProcess() : 0; }
    /// Begins what the other one plays, at the same moment, where it has that animation.
    void SyncWith(const AnimObjectWrapper& owner);
    void MarkAttachedTo(std::weak_ptr<MoveObjectWrapper> owner) override;

    bool FrameUpdate(float time, float deltaTime) override;
    bool LateFrameUpdate(float time, float deltaTime) override;
    bool IsIdle() const override;
    bool Release() override;
    void Reuse(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, DisplayCreateCallback onCreated) override;
    void Destroy() override;

protected:
    using State = std::shared_ptr<engine::AnimationState>;
    /// Starts it on the engine's component, and says so with OnClipStarted.
    virtual void PlayClip(int animation, float fade, float startTime) = 0;
    virtual void PlayClipQueue(const std::vector<int>& animations, float fade) = 0;
    /// What goes along with a clip begins now.
    void OnClipStarted(int animation);

    /// False while it isn't there. Then its resource is on its way, if the model has one.
    virtual bool EnsureClip(int animation);
    /// GetRate has changed.
    virtual void ApplySpeeds();
    State StateOf(int animation) const;
    void OnBound() override;
    void ApplyInfo() override;
    void OnLoadDone() override;

private:
    void OnClipLoaded();
    /// Players aren't told that a model lacks a clip.
    void ReportMissing(int animation) const;
    void StartRequested(float fade);
    void StartQueue();
    bool SampleNow(int animation, float part);
    void ResetPlaying();

    engine::Handle<engine::Animation> animation_;
    std::map<int, resource::ResourceRef> clips_;  ///< by animation
    std::map<int, float> clipRates_;              ///< those that aren't 1
    float rate_ = 1;

    int defaultAnimation_ = 1;
    int requested_ = 0, played_ = 0;
    std::vector<int> queue_;  ///< what was asked for last, if it was a queue
    bool isStarted_ = false;
    float fade_ = 0.2f, startTime_ = 0, lastDelta_ = 0;
    float samplePart_ = -1;  ///< it shall stand still there once its clip has come

    std::shared_ptr<AnimationEventPlayer> player_;
    int eventState_ = 0, rootAnimClip_ = 0;
    bool eventsEnabled_ = true;
    std::unique_ptr<ConcomitantEvent> accompanying_;  ///< what goes along with the clip that plays

    std::weak_ptr<MoveObjectWrapper> syncSource_;
    int syncCount_ = 0;
};

}  // namespace object
