#pragma once

#include <array>

#include "element/play/ElementTrack.h"

/// Tracks that take their time, hit and are waited for, and show nothing. Their records keep what files have of them.
namespace element {

class SilentTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

private:
    bool Begin() override { return true; }
};
using SlowMotionTrack = SilentTrack;
using SceneLightTrack = SilentTrack;
using HeadTitleTrack = SilentTrack;
using FootPrintTrack = SilentTrack;

class SlowMotionTrackData : public TrackData {
public:
    std::array<float, 3> Values{};
    void Transfer(RecordStream& stream) override;
};
class SceneLightTrackData : public ObjectTrackData {};
class HeadTitleTrackData : public ObjectTrackData {};
class FootPrintTrackData : public ObjectTrackData {
public:
    std::array<float, 12> Values{0, 1, 0, 1, 0, 2, 0.5f, 0.5f, 1, 0.5f, 0.1f, 1};
    std::array<int, 2> Counts{3, 3};
    void Transfer(RecordStream& stream) override;
};

}  // namespace element
