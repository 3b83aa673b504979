#pragma once

#include <memory>
#include <string>
#include <vector>

#include "element/data/ElementData.h"
#include "element/play/ElementTrack.h"

namespace element {

/// One element that plays: its record, what its caller wants, and a track of its own for each record that is enabled.
///
///     const auto combine = std::make_shared<ElementCombine>(id, param, data);
///     combine->CreateTrackPlayers();
///     while (!combine->Advance(step)) NextFrame();
///     combine->Destroy(true);
///
/// It is over when all tracks have ended in their steps, or when its time is. An element that loops starts over
/// instead, and one that plays forever has no time; both end when they are deleted. A combine that is over and not
/// destroyed says so again in each step, and tells its caller again.
///
/// Callbacks may destroy it at any time, also while it advances: whoever calls it holds it. Main thread only.
class ElementCombine {
public:
    ElementCombine(std::uint32_t id, std::shared_ptr<ElementCombineParam> param,
                   std::shared_ptr<const ElementData> data);
    ElementCombine(const ElementCombine&) = delete;
    ~ElementCombine() { Destroy(false); }

    /// Once. Tracks take note of their figures here.
    void CreateTrackPlayers();
    /// True when it is over.
    bool Advance(float step);
    /// For one that nobody else ends: true, as at its end, where it has no time and nothing more can happen in it.
    bool EndIfIdle();
    /// Ends all tracks. `restore` puts figures back to how they were. Hits that come from here aren't told.
    void Destroy(bool restore);

    void SetVisible(bool visible);
    bool IsVisible() const { return isVisible_; }

    std::uint32_t GetId() const { return id_; }
    const std::shared_ptr<ElementCombineParam>& GetParam() const { return param_; }
    const std::string& GetName() const { return data_->Name; }
    int GetGroupId() const { return data_->GroupId; }
    bool IsLoop() const { return data_->Loop; }
    bool IsForever() const { return data_->PlayForever; }

    // ---- For its tracks ----

    const Figure& Source() const { return source_; }
    const Figure& Target() const { return target_; }
    /// Tells the caller. False where that calls off the tracks that wait for this one.
    bool OnTrackCollide(int trackIndex, ElementTrackType kind, TrackHitKind hit);
    /// A track that doesn't exist holds nobody up.
    bool IsLinkedTrackFinished(int trackIndex) const;
    bool IsLinkedTrackStarted(int trackIndex) const;

private:
    bool IsEndless() const;
    bool IsOver() const;
    bool EndRound();
    ElementTrack* FindTrack(int trackIndex) const;

    std::uint32_t id_;
    std::shared_ptr<ElementCombineParam> param_;
    std::shared_ptr<const ElementData> data_;
    Figure source_, target_;
    const float longest_;  ///< seconds that a round may take

    std::vector<std::shared_ptr<ElementTrack>> tracks_;
    bool hasTracks_ = false, isVisible_ = true, isDestroyed_ = false;
    std::size_t finished_ = 0;  ///< tracks that have ended in their steps in this round
    float playTime_ = 0;
};

}  // namespace element
