/*
 * Passes the stored numbers of tracks that show nothing through the record stream.
 */
#include "element/looks/SilentTracks.h"

#include "element/data/RecordStream.h"

namespace element {

void SlowMotionTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    for (float& value : Values) stream("Values", value);
}

void FootPrintTrackData::Transfer(RecordStream& stream) {
    ObjectTrackData::Transfer(stream);
    // The stream has the twelve floats first and then the two counts.
    for (float& value : Values) stream("Values", value);
    for (int& value : Counts) stream("Counts", value);
}

}  // namespace element
