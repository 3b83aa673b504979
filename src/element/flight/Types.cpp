/*
 * Ties each kind of flight track to the class that plays it and the class that holds its record.
 */
#include "element/flight/Types.h"

#include "element/flight/BasicFlyTrack.h"
#include "element/flight/LinearFly3DTrack.h"
#include "element/flight/SpecialFlyTrack.h"
#include "element/flight/SplineFlyTrack.h"
#include "element/play/ElementTrackFactory.h"

void element::RegisterFlightTracks() {
    using enum ElementTrackType;
    RegisterTrack<BasicFlyTrack, BasicFlyTrackData>(eFly);
    RegisterTrack<FlyVarySpeedTrack, FlyVarySpeedTrackData>(eFlyVarySpeed);
    // A track reads its record as the type it expects, as SplineFlyTrack does with
    // SplineFlyTrackData, so both classes of a pair must fit together.
    RegisterTrack<SplineFlyTrack, SplineFlyTrackData>(eSplineFly);
    RegisterTrack<SplineFly3DTrack, SplineFly3DTrackData>(eSplineFly3D);
    RegisterTrack<LinearFly3DTrack, LinearFly3DTrackData>(eLinerFly3D);
    RegisterTrack<ThroughFlyTrack, ThroughFlyTrackData>(eThroughFly);
    RegisterTrack<SpecialFlyTrack, SpecialFlyTrackData>(eSpecialFly);
}
