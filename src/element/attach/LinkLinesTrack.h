#pragma once

#include "element/flight/FlyTrack.h"

namespace render {
class LinkLinesBehaviour;
}

namespace element {

class LinkObjectTrackData : public BoneLinkTrackData {
public:
    void Transfer(RecordStream& stream) override;
};
class LightningBoltTrackData : public LinkObjectTrackData {};

/// Keeps an effect stretched between two ends, for the track's time. The effect brings a component that draws it.
class LinkLinesTrack : public FlyTrack {
public:
    using FlyTrack::FlyTrack;

protected:
    using Lines = engine::Handle<render::LinkLinesBehaviour>;
    /// None, with an error in the log, for an effect without.
    virtual Lines FindLines() = 0;

    void OnObjectCreated() override;
    bool Fly(float step) override;

private:
    Lines lines_;
};

/// A rope, a chain, a beam.
class LinkObjectTrack : public LinkLinesTrack {
public:
    using LinkLinesTrack::LinkLinesTrack;

protected:
    Lines FindLines() override;
};

class LightningBoltTrack : public LinkLinesTrack {
public:
    using LinkLinesTrack::LinkLinesTrack;

protected:
    Lines FindLines() override;
};

}  // namespace element
