/*
 * Runs the clock of one track and calls the steps of its kind when they are due. The constructor
 * works out start, end and hit from the record, and UpdateTrack then checks for lost figures, the
 * end, the start and the hit before Tick lets the kind act. Every way out leads through End, which
 * works once a round. Hits and ends call back into the caller, who may stop the track meanwhile,
 * so isFinished_ and combine_ are asked again afterwards.
 */
#include "element/play/ElementTrack.h"

#include <algorithm>
#include <utility>

#include "core/config/ElementConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/log/FrameworkLog.h"
#include "element/play/ElementCombine.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"

namespace element {

using core::ElementConfig;
using core::FrameworkLog;
using engine::Vector3;

namespace {

float TimeOfFrames(int frames) {
    return ElementConfig::s_fElementFrameTime * static_cast<float>(frames);
}

}  // namespace

// The order of the members matters: the figures come from combine_, and duration_ from the two
// times before the body shifts them.
ElementTrack::ElementTrack(Setup setup)
    : record_(std::move(setup.record)),
      keys_(std::move(setup.keys)),
      param_(std::move(setup.param)),
      combine_(setup.combine),
      source_(combine_->Source()),
      target_(combine_->Target()),
      speed_(record_->UseCombineSpeed ? param_->Speed : 1),
      isMuted_(param_->Limited && HasTrait(record_->Kind, kMutes) &&
               !(record_->IsEndless() && (combine_->IsForever() || combine_->IsLoop()))),
      startTime_(record_->StartTime),
      endTime_(combine_->IsForever() && record_->CanPlayForever() ? ElementDataConst::kEndlessTime : record_->EndTime),
      duration_(endTime_ - startTime_) {
    const float delay = param_->DelayByFrames ? TimeOfFrames(record_->GetStartDelayFrames()) : 0;
    // With a start of 1, an end of 3 and a cut of 0.4 it runs from 0.6 to 2.6, while wantedEnd_
    // stays 3. A start can't fall below 0.
    startTime_ = startedAt_ = std::max(startTime_ + delay - param_->BlankTimeCut, 0.0f);
    wantedEnd_ = endTime_ + delay;
    endTime_ = wantedEnd_ - param_->BlankTimeCut;
    const bool isFree = record_->LinkTrackIndex == -1;
    // Tracks linked by eLinkEnd keep 0 here, so they have no timed hit.
    if (isFree || record_->LinkType == TrackLinkType::eLinkStart) hitTime_ = TimeOfFrames(record_->HitFrame);
    if (!isFree) wantedEnd_ = duration_;  // its hit counts from its start too
    if (isFree && isMuted_ && !combine_->IsForever() && !combine_->IsLoop()) {
        // One frame beyond the hit, so that the shortened track doesn't end before it.
        const float hit = HasTrait(record_->Kind, kHitsLate) ? 0 : hitTime_ + TimeOfFrames(1);
        endTime_ = std::min(endTime_, std::max(startTime_ + ElementDataConst::kLimitedTime, hit));
    }
}

// ---- Its life ----

void ElementTrack::PrepareTrack() {
    if (isFinished_) return;  // called off before it was its turn
    // The cut has eaten the whole track, as with an end of 0.3 and a cut of 0.4. Its hit is still
    // told before it ends.
    if (param_->BlankTimeCut != 0 && endTime_ <= 0) {
        FrameworkLog::Warning("减少空白kq关键帧时间异常，轨迹时长:" + engine::ToText(record_->EndTime) +
                              " < 减少空kq间帧时间:" + engine::ToText(param_->BlankTimeCut) + " " +
                              std::to_string(param_->ElementId));
        TellDueHit();
        return Finish();
    }
    wasCaptured_ = param_->CaptureOnPrepare && CaptureAtPrepare();
    if (!Prepare()) Finish();
}

void ElementTrack::Restart() {
    Finish();
    if (!combine_) return;  // its caller has just ended the element
    isStarted_ = hasBegun_ = isFinished_ = hasHitTarget_ = hasHitInTime_ = hasReported_ = false;
    time_ = 0;
    PrepareTrack();
}

bool ElementTrack::UpdateTrack(float step) {
    step *= GetSpeed();
    time_ += step;
    // The end is checked before the start, and only for started tracks: one that lasts from 1 to
    // 1.2 still starts when a long step takes it from 0.9 to 1.5. A lost figure ends the track
    // without its timed hit.
    if (!HasLostFigure() && !CheckEnd()) {
        if (!CheckStart()) return true;
        CheckHitTime();
        if (!isFinished_ && Tick(step) && !isFinished_) return true;
    }
    Finish();
    return false;
}

bool ElementTrack::Tick(float step) {
    if (isMuted_ || !hasBegun_) {
        hasBegun_ = isMuted_ || Begin();
        if (isFinished_) return false;
        // Stranded means that a figure was named but is gone; handle 0 names nobody.
        isStranded_ = (isMuted_ || !hasBegun_) && TrackFigure().Handle() != 0 && !TrackFigure().Peek();
        if (isMuted_) return true;
        // What its first step is worth.
        if (time_ > endTime_)
            step += time_ - endTime_;
        else if (time_ == startTime_)
            step = 0;
    }
    OnFrameKeys(time_, step);
    return OnUpdate(step);
}

void ElementTrack::Stop(bool restore) {
    // First, because the last hit still needs combine_.
    End(restore);
    combine_ = nullptr;
}

void ElementTrack::End(bool restore) {
    // Set before anything else, so that callbacks which end the track again return at once.
    if (std::exchange(isFinished_, true)) return;
    // A callback may let go of the last other holder. This also means that a shared_ptr must own
    // the track.
    const std::shared_ptr<ElementTrack> self = shared_from_this();
    engine::Guard("the end of a track", [&] { OnDestroy(restore); });
    watchesSource_ = watchesTarget_ = false;
    time_ = 0;
    // An endless track that ends before it arrives tells its target hit now; the flag keeps one
    // that has arrived from telling it twice.
    if (record_->IsEndless()) Hit(TrackHitKind::eCollideTarObj, hasHitTarget_);
    param_->TrackEndCallback(record_->TrackIndex, *param_, record_->Kind);
}

void ElementTrack::CheckHitTime() {
    if (hitTime_ > 0 && hitTime_ <= time_ && !HasTrait(record_->Kind, kHitsLate))
        Hit(TrackHitKind::eCollideConfigTime, hasHitInTime_);
}

void ElementTrack::TellDueHit() {
    // Measured against wantedEnd_: a hit at 2.8 is told even if a cut has moved the end from 3 to
    // 2.6.
    if (hitTime_ > 0 && hitTime_ < wantedEnd_ && !HasTrait(record_->Kind, kHitsLate))
        Hit(TrackHitKind::eCollideConfigTime, hasHitInTime_);
}

void ElementTrack::Hit(TrackHitKind kind, bool& isDone) {
    if (!std::exchange(isDone, true) && combine_) combine_->OnTrackCollide(record_->TrackIndex, record_->Kind, kind);
}

// ---- Its time ----

bool ElementTrack::CheckStart() {
    // Tracks that wait for one another would ask for ever.
    if (isStarted_ || isCheckingStart_) return isStarted_;
    isCheckingStart_ = true;
    isStarted_ = record_->LinkTrackIndex == -1 ? time_ >= startTime_ : FollowsLink();
    isCheckingStart_ = false;
    return isStarted_;
}

// With eLinkEnd it begins once the other track has started, and keeps its own end. With eLinkStart
// it waits until the other has finished, and its times move: if that is at 1.5, a duration of 2
// ends at 3.5.
bool ElementTrack::FollowsLink() {
    if (!combine_) return false;
    if (record_->LinkType == TrackLinkType::eLinkEnd) {
        if (!combine_->IsLinkedTrackStarted(record_->LinkTrackIndex)) return false;
    } else {
        if (record_->LinkType != TrackLinkType::eLinkStart) return false;
        if (!combine_->IsLinkedTrackFinished(record_->LinkTrackIndex)) return false;
        // Equal to time_, which makes Tick count the first step as 0.
        startTime_ = time_;
        endTime_ = wantedEnd_ = time_ + duration_;
        // Without the check, -1 would give a time just before now, which can be above 0 and count
        // as a hit.
        if (record_->HitFrame != -1) hitTime_ = time_ + TimeOfFrames(record_->HitFrame);
    }
    startedAt_ = time_;
    if (isMuted_ && record_->IsEndless()) endTime_ = std::min(endTime_, time_ + ElementDataConst::kLimitedTime);
    return true;
}

bool ElementTrack::CheckEnd() {
    // EndAfter counts from the actual start: begun at 1 with a limit of 2, it ends at 3 even if
    // endTime_ is 5.
    if (!isStarted_ || time_ < std::min(endTime_, startedAt_ + longest_)) return false;
    TellDueHit();
    isStarted_ = false;
    return true;
}

// ---- What it shows ----

void ElementTrack::SetVisible(bool visible) {
    isVisible_ = visible;
    // This can come before Begin, when the kind has made nothing yet.
    if (!isFinished_) RefreshVisible();
}

bool ElementTrack::Watch(bool source) {
    const bool isThere = (source ? source_ : target_).Peek() != nullptr;
    (source ? watchesSource_ : watchesTarget_) = isThere;
    return isThere;
}
bool ElementTrack::HasLostFigure() const {
    // Only figures that were there when Watch was called can be lost. End clears both flags, so
    // Prepare has to watch anew in each round.
    return (watchesSource_ && !source_.Peek()) || (watchesTarget_ && !target_.Peek());
}

void ElementTrack::ReportOnce(const char* text) {
    if (!std::exchange(hasReported_, true)) engine::Log::Error(text + std::to_string(param_->ElementId));
}

void ElementTrack::ApplyParamScale(Vector3& size) const {
    const Vector3 factors{param_->Scale * param_->ScaleX, param_->Scale, param_->Scale * param_->ScaleZ};
    // ScaleAdd comes after the factors and isn't multiplied: a size of 1 with Scale 2, ScaleX 1.5
    // and ScaleAdd 0.5 is 3.5 wide and 2.5 high.
    size = engine::Scale(size, factors) + engine::kOne * param_->ScaleAdd;
}

Vector3 ElementTrack::RotateByYaw(Vector3 offset, float yaw, bool mirror) {
    if (offset == Vector3()) return offset;
    offset = engine::Quaternion::AngleAxis(yaw, engine::kUp) * offset;
    if (mirror) core::ScreenConfig::RemoveViewScale(offset);
    return offset;
}

}  // namespace element
