#pragma once

#include <cmath>
#include <memory>

#include "core/math/MathEx.h"
#include "element/data/FrameKeys.h"
#include "element/data/TrackData.h"
#include "element/play/ElementCombineParam.h"
#include "element/play/Figure.h"

namespace element {

class ElementCombine;

/// Plays one track of one element. The combine owns it and drives it in this order:
///
///     Prepare        when the combine is made, and before each further round of an element that loops. All that the
///                    last round has left in the track starts afresh here. False ends the track
///     Begin          in the first step at or after the track's start, and in each further one until it answers true
///     OnFrameKeys    in each step from then on, also while Begin still answers false
///     OnUpdate       right after it. False ends the track
///     OnDestroy      once a round, whatever has happened in it: takes back what the track has made
///
/// A track ends when its time is over, when OnUpdate answers false, when a figure that it watches is deleted, when it
/// calls Finish, or with its combine. Tracks that are kEndless have no time of their own: they end when they have
/// arrived. Scripts are told of hits and ends by the base, and may delete figures, this combine and others meanwhile:
/// after Finish a track returns at once.
///
/// Derive a class for each kind, and register it with its record in the folder's Types.cpp:
///
///     class HideTrack : public ElementTrack {
///         using ElementTrack::ElementTrack;
///         bool Prepare() override { return WatchTrackObject(); }
///         bool Begin() override;                      // if (const auto figure = TrackFigure().GetReady()) ...
///         void OnDestroy(bool restore) override;
///     };
///     RegisterTrack<HideTrack, HideTrackData>(ElementTrackType::eHide);
///
/// Those that show something of their own derive from ObjectTrack. What is true for every track of a kind stands in
/// TrackTraits, not in classes.
///
/// **Figures** can end at any time, and their handles then belong to others: ask TrackFigure and OtherFigure anew in
/// each step. **What others keep** of a track, such as a callback in an attach info, holds it strongly: give them
/// Self(this), and ask IsFinished when they call. Main thread only.
class ElementTrack : public std::enable_shared_from_this<ElementTrack> {
public:
    struct Setup {
        std::shared_ptr<const TrackData> record{};
        std::shared_ptr<const TrackFrameKeys> keys{};  ///< without any where the element has none for it
        std::shared_ptr<ElementCombineParam> param{};
        ElementCombine* combine = nullptr;
    };
    explicit ElementTrack(Setup setup);
    virtual ~ElementTrack() = default;

    // ---- For its combine ----

    void PrepareTrack();
    /// False in the step in which it ends.
    bool UpdateTrack(float step);
    /// Ends it as if its time were over.
    void Finish() { End(true); }
    /// Ends it for good. `restore` puts figures back to how they were, or to where they were to go.
    void Stop(bool restore);
    /// A new round.
    void Restart();
    /// True from the start for a track that has nothing to show.
    virtual bool IsFinished() const { return isFinished_; }
    /// It waits for its figure, or shows nothing anyway, and the figure is gone.
    bool IsStranded() const { return isStranded_; }
    /// In this round. Also true when it is over.
    bool HasPlayed() const { return hasBegun_ && !isStranded_; }
    /// Its time has come, or that of the track that it waits for.
    bool CheckStart();
    void SetVisible(bool visible);
    const TrackData& GetRecord() const { return *record_; }

protected:
    // ---- What a kind does ----

    virtual bool Prepare() { return true; }
    virtual bool Begin() = 0;
    /// Seconds of the track's own time since the last step.
    virtual bool OnUpdate(float /*step*/) { return true; }
    /// `time` counts from the beginning of the round.
    virtual void OnFrameKeys(float /*time*/, float /*step*/) {}
    /// `restore` is false where a script has deleted the combine and wants all figures left as they are: then only what
    /// the track has made itself goes. Overrides end with their base's.
    virtual void OnDestroy(bool /*restore*/) {}
    /// After a change of IsVisible, while it runs.
    virtual void RefreshVisible() {}
    /// Before Prepare, where the caller wants things to start from where the figures are at that moment. True when the
    /// track knows all that it needs; WasCaptured says so later.
    virtual bool CaptureAtPrepare() { return false; }

    // ---- What it knows ----

    /// The class that is registered with the track.
    template <class Data = TrackData>
    const Data& Record() const {
        return static_cast<const Data&>(*record_);
    }
    ElementCombineParam& Param() const { return *param_; }
    const TrackFrameKeys& Keys() const { return *keys_; }
    bool IsVisible() const { return isVisible_; }
    bool WasCaptured() const { return wasCaptured_; }
    /// Seconds since the beginning of the round, and from the track's start to its end.
    float LocalTime() const { return time_; }
    float StartTime() const { return startedAt_; }
    float Duration() const { return duration_; }
    /// It ends so long after its start, if its time isn't over before.
    void EndAfter(float seconds) { longest_ = seconds; }
    /// Of what it shows.
    float GetSpeed() const { return speed_; }

    // ---- Figures ----

    /// The one that it acts on: the caster where the record says OnSource, else the target. The other one is the other.
    const Figure& TrackFigure() const { return Record().OnSource ? source_ : target_; }
    const Figure& OtherFigure() const { return Record().OnSource ? target_ : source_; }
    /// Directions in degrees, as the caller gave them. The record's ValueOnSource chooses.
    float GetTrackYaw() const { return Record().ValueOnSource ? param_->SourceYaw : param_->TargetYaw; }
    float GetOtherYaw() const { return Record().ValueOnSource ? param_->TargetYaw : param_->SourceYaw; }

    /// For Prepare: from now on the track ends with the figure. False where there is none.
    bool WatchTrackObject() { return Watch(Record().OnSource); }
    bool WatchOtherObject() { return Watch(!Record().OnSource); }
    bool WatchObjects(bool track, bool other) {
        return (!track || WatchTrackObject()) && (!other || WatchOtherObject());
    }

    // ---- Places ----

    /// With the caller's scale.
    void ApplyParamScale(engine::Vector3& size) const;
    /// Turned about the vertical axis. `mirror`: as the camera of a flat game sees it.
    static engine::Vector3 RotateByYaw(engine::Vector3 offset, float yaw, bool mirror = true);
    /// One step of all that flies, is pushed or charges: at least kShortestStep and at most kLongestStep, and not past
    /// the target.
    static engine::Vector3 StepTowards(engine::Vector3 position, engine::Vector3 target, float speed, float seconds);

    template <class Track>
    static std::shared_ptr<Track> Self(Track* track) {
        return std::static_pointer_cast<Track>(track->shared_from_this());
    }
    /// In the log, once a round, with the element's id.
    void ReportOnce(const char* text);

private:
    void End(bool restore);
    bool FollowsLink();
    bool CheckEnd();
    void CheckHitTime();
    /// When its time is over: a long frame has the hit too, and a caller who shortens the track waits for it.
    void TellDueHit();
    bool Watch(bool source);
    bool HasLostFigure() const;
    bool Tick(float step);
    void Hit(TrackHitKind kind, bool& isDone);

    std::shared_ptr<const TrackData> record_;
    std::shared_ptr<const TrackFrameKeys> keys_;
    std::shared_ptr<ElementCombineParam> param_;
    ElementCombine* combine_;  ///< null once the track was stopped
    Figure source_, target_;

    const float speed_;
    const bool isMuted_;  ///< it shows nothing
    float startTime_, endTime_, duration_;
    float startedAt_;    ///< not its startTime_ where it begins with another track
    float wantedEnd_;    ///< before anybody has shortened it
    float hitTime_ = 0;  ///< never comes where it isn't above 0
    float longest_ = ElementDataConst::kEndlessTime;
    float time_ = 0;
    bool isStarted_ = false, hasBegun_ = false, isFinished_ = false;
    bool hasHitTarget_ = false, hasHitInTime_ = false, wasCaptured_ = false, hasReported_ = false;
    bool isStranded_ = false;
    bool isVisible_ = true, isCheckingStart_ = false;
    bool watchesSource_ = false, watchesTarget_ = false;
};

inline engine::Vector3 ElementTrack::StepTowards(engine::Vector3 position, engine::Vector3 target, float speed,
                                                 float seconds) {
    const float length =
        core::MathEx::Clamp(speed * seconds, ElementDataConst::kShortestStep, ElementDataConst::kLongestStep);
    const engine::Vector3 way = target - position;
    const float squared = way.SqrMagnitude();  // dividing by it needn't wait for the root
    return length * length < squared ? position + way * (length / squared * std::sqrt(squared)) : target;
}

}  // namespace element
