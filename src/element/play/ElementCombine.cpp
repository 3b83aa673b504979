/*
 * Plays the tracks of one element record in steps. Advance creates the players if that hasn't
 * happened yet, updates those still running, and returns true once the combine is over; a loop
 * starts its next round instead. Tracks report hits through OnTrackCollide and ask about the
 * tracks they are linked to. Since a track or callback may destroy the combine in the middle of a
 * step, the loops check isDestroyed_ as they go.
 */
#include "element/play/ElementCombine.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "core/log/FrameworkLog.h"
#include "element/play/ElementTrackFactory.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"

namespace element {

using core::FrameworkLog;

// IsEndless() reads data_, so the class must declare data_ before longest_. With a MaxPlayTime of
// 5 and a MaxTime of 3 the limit is 3; an endless combine has none.
ElementCombine::ElementCombine(std::uint32_t id, std::shared_ptr<ElementCombineParam> param,
                               std::shared_ptr<const ElementData> data)
    : id_(id),
      param_(std::move(param)),
      data_(std::move(data)),
      source_(param_->SourceId),
      target_(param_->TargetId),
      longest_(IsEndless() ? std::numeric_limits<float>::infinity() : std::min(data_->MaxPlayTime, param_->MaxTime)) {}

void ElementCombine::CreateTrackPlayers() {
    // Set before any work, so that a call from within PrepareTrack doesn't create the players
    // twice.
    if (std::exchange(hasTracks_, true)) return;
    if (IsForever() && !IsEndless()) engine::Log::Error("ElementData Can not forever playing!!" + GetName());
    static const auto noKeys = std::make_shared<const TrackFrameKeys>();
    tracks_.reserve(data_->Tracks.size());
    for (std::size_t i = 0; i < data_->Tracks.size(); ++i) {
        if (!data_->Tracks[i]->Enabled) continue;
        const bool hasKeys = i < data_->FrameKeys.size() && data_->FrameKeys[i];
        if (auto track = ElementTrackFactory::CreateTrackPlayer(
                {data_->Tracks[i], hasKeys ? data_->FrameKeys[i] : noKeys, param_, this}))
            tracks_.push_back(std::move(track));
    }
    // A second pass, because a track may look for a linked one while it is prepared, and that one
    // must exist by then.
    for (std::size_t i = 0; i < tracks_.size() && !isDestroyed_; ++i)
        if (!engine::Guard("the start of a track", [&] { tracks_[i]->PrepareTrack(); })) tracks_[i]->Finish();
}

bool ElementCombine::IsEndless() const {
    return IsForever() ? std::ranges::any_of(data_->Tracks, [](const auto& track) { return track->CanPlayForever(); })
                       : IsLoop();
}

bool ElementCombine::Advance(float step) {
    if (!hasTracks_) CreateTrackPlayers();
    for (const auto& track : tracks_) {
        if (isDestroyed_) return true;
        if (track->IsFinished()) continue;
        bool goesOn = false;
        if (!engine::Guard("a track", [&] { goesOn = track->UpdateTrack(step); })) track->Finish();
        // Also reached when the update failed, as goesOn is still false then. Tracks already
        // finished when their turn comes are skipped above and not counted.
        if (!goesOn) ++finished_;
    }
    playTime_ += step;
    return isDestroyed_ || (IsOver() && EndRound());
}

bool ElementCombine::IsOver() const {
    // Without any players both counts are 0, so the combine is over at once. If one of three
    // tracks was finished from outside, finished_ stops at 2: a loop then ends its round by the
    // check below, others go on until longest_.
    if (playTime_ >= longest_ || finished_ == tracks_.size()) return true;
    // Some may have ended in other ways. A round in which nobody did anything isn't followed by another one.
    return finished_ > 0 && IsLoop() && std::ranges::all_of(tracks_, &ElementTrack::IsFinished);
}

bool ElementCombine::EndIfIdle() {
    const auto isIdle = [](const auto& track) { return track->IsFinished() || track->IsStranded(); };
    // Only endless combines are ended here; the others have longest_ to stop them.
    if (isDestroyed_ || !std::ranges::all_of(tracks_, isIdle) || !IsEndless()) return isDestroyed_;
    // What has played comes again as soon as those are over that wait in vain.
    const bool hasNextRound = IsLoop() && !IsForever() && !std::ranges::all_of(tracks_, &ElementTrack::IsFinished);
    if (hasNextRound && std::ranges::any_of(tracks_, &ElementTrack::HasPlayed)) return false;
    if (!IsLoop()) param_->PlayEndCallback(*param_);
    return true;
}

bool ElementCombine::EndRound() {
    if (!IsLoop() || data_->Tracks.empty()) {
        if (!IsLoop()) param_->PlayEndCallback(*param_);
        return true;
    }
    // Both are reset before the restarts; an old finished_ would end the new round too early.
    playTime_ = 0;
    finished_ = 0;
    for (std::size_t i = 0; i < tracks_.size() && !isDestroyed_; ++i)
        if (!engine::Guard("a track's next round", [&] { tracks_[i]->Restart(); })) tracks_[i]->Finish();
    return isDestroyed_;
}

void ElementCombine::Destroy(bool restore) {
    // The flag comes first, so a Destroy called from a track's Stop does nothing. The players stay
    // in tracks_, which keeps loops further up the stack valid.
    if (std::exchange(isDestroyed_, true)) return;
    for (const auto& track : tracks_) engine::Guard("the end of a track", [&] { track->Stop(restore); });
}

void ElementCombine::SetVisible(bool visible) {
    if (std::exchange(isVisible_, visible) == visible) return;
    for (const auto& track : tracks_) track->SetVisible(visible);
}

// ---- For its tracks ----

bool ElementCombine::OnTrackCollide(int trackIndex, ElementTrackType kind, TrackHitKind hit) {
    const OnElementHit& callback =
        hit == TrackHitKind::eCollideTarObj ? param_->BeAttackedCallback : param_->HitCallback;
    // Without a callback the hit counts as accepted. Where the callback returns false, the tracks
    // linked to this one are finished, as what they wait for won't come.
    if (isDestroyed_ || !callback || callback(id_, *param_, trackIndex, kind)) return true;
    const bool canBeAwaited = trackIndex != -1 && !IsForever();
    for (const auto& track : tracks_)
        if (canBeAwaited && track->GetRecord().LinkTrackIndex == trackIndex) track->Finish();
    return false;
}

ElementTrack* ElementCombine::FindTrack(int trackIndex) const {
    // Searched by the record's TrackIndex, not by position: disabled tracks have no player, so the
    // positions in tracks_ can differ from those in the data.
    const auto track = std::ranges::find(tracks_, trackIndex, [](const auto& t) { return t->GetRecord().TrackIndex; });
    if (track != tracks_.end()) return track->get();
    FrameworkLog::Warning("element Index is Invalild + " + std::to_string(trackIndex));
    return nullptr;
}

bool ElementCombine::IsLinkedTrackFinished(int trackIndex) const {
    const ElementTrack* track = FindTrack(trackIndex);
    // A missing track counts as finished, or whoever is linked to it would wait for good.
    return !track || track->IsFinished();
}
bool ElementCombine::IsLinkedTrackStarted(int trackIndex) const {
    ElementTrack* track = FindTrack(trackIndex);
    // A finished track counts as started, even if it was ended before its start.
    return !track || track->IsFinished() || track->CheckStart();
}

}  // namespace element
