/*
 * Carries an element through a stream, with the same code for reading and writing, and picks out
 * the timing of its main animation. Version checks guard the fields that came later, so their
 * order must stay as it is.
 */
#include "element/data/ElementData.h"

#include <algorithm>

#include "element/data/RecordStream.h"

namespace element {

void ElementSettings::Transfer(RecordStream& stream) {
    // Writing a text caps the value in the object itself, not just in the output.
    if (!stream.IsRead() && stream.IsText()) MinBlankTime = std::min(MinBlankTime, ElementDataConst::kPlayTime);
    stream(FIELDS(RequiresTarget, RequiresSource, ExtraFlag1, ExtraFlag2));
    stream.Since(37, FIELDS(MinBlankTime));
}

void ElementData::Transfer(RecordStream& stream) {
    stream.Marker("FLAG_COMBINE");
    stream(FIELDS(Id, Name, Description, MaxPlayTime));
    // Texts have always been read so.
    if (stream.IsRead() && stream.IsText()) MaxPlayTime = ElementData().MaxPlayTime;
    stream(FIELDS(PlayForever, GroupId, Loop));
    stream.Since(32, FIELDS(CasterDependent));
    if (stream.Version() == 33) stream.Unused(0);
    stream.Since(34, FIELDS(Settings));
    constexpr std::size_t kTrackBytes = 34, kKeysBytes = 3;
    stream.List(Tracks, kTrackBytes, [&](auto& track) { TrackData::TransferAny(stream, track); });
    TrackFrameKeys record;
    stream.List(FrameKeys, kKeysBytes, [&](std::shared_ptr<const TrackFrameKeys>& keys) {
        if (keys) record = *keys;
        record.Transfer(stream);
        // The exchange empties the shared record, so the next entry doesn't start with these keys.
        // An entry without keys gets no new object.
        if (record.HasKeys()) keys = std::make_shared<TrackFrameKeys>(std::exchange(record, {}));
    });
}

bool ElementAnimationInfo::Fill(const ElementData& element) {
    // The search runs from the end, so the last of several animation tracks counts.
    const auto last = std::find_if(element.Tracks.rbegin(), element.Tracks.rend(),
                                   [](const auto& track) { return track->Kind == ElementTrackType::eAniamtion; });
    if (last == element.Tracks.rend()) return false;
    const auto& track = static_cast<const AnimationTrackData&>(**last);
    // A HitFrame of 15 gives an AttackTime of 0.5 seconds.
    constexpr float kFramesPerSecond = 30;
    *this = {.StartTime = track.StartTime,
             .AttackTime = static_cast<float>(track.HitFrame) / kFramesPerSecond,
             .ActionId = track.ActionId,
             .SecondActionId = track.SecondActionId};
    return true;
}

}  // namespace element
