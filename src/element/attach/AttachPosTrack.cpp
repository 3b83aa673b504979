/*
 * Shows an object at a place from the caller's parameters. Prepare sets the end time and, in one
 * game type, a listener for later positions; Begin goes through Show, which settles the offset and
 * creates the object. OnDestroy takes the listener off before the base class cleans up.
 */
#include "element/attach/AttachPosTrack.h"

#include "core/config/GameConfig.h"
#include "core/math/MathEx.h"
#include "element/data/RecordStream.h"

namespace element {

using core::MathEx::RandomRange;
using engine::Vector3;

void AttachPosTrackData::Transfer(RecordStream& stream) {
    ObjectTrackData::Transfer(stream);
    stream(FIELDS(PosOffset, PosExtraFlag));
    stream.Since(38, FIELDS(UseYaw));
    stream(FIELDS(UseRandomOffset, RandomMin, RandomMax));
}

bool AttachPosTrack::Prepare() {
    // The caller counts tracks from 0.
    const auto time = Param().AttachTrackTimes.find(Record().TrackIndex - 1);
    if (time != Param().AttachTrackTimes.end() && time->second > 0) EndAfter(time->second);
    if (core::GameConfig::GameType() == core::eRoundGame2D)
        listener_ = Param()._SetPostition.Add({Self(this), &AttachPosTrack::OnSetPosition});
    return true;
}

bool AttachPosTrack::Show(Vector3 place, bool withFrameKeys) {
    const auto& record = Record<AttachPosTrackData>();
    const Vector3 from = record.RandomMin, to = record.RandomMax;
    offset_ = record.PosOffset;
    // Each axis is drawn on its own and added to PosOffset: with PosOffset.x at 1 and a range of
    // -2 to 2, x lies between -1 and 3.
    if (record.UseRandomOffset)
        offset_ += Vector3{RandomRange(from.x, to.x), RandomRange(from.y, to.y), RandomRange(from.z, to.z)};
    return CreateObject({.resId = Param().GetResId(record),
                         .position = place,
                         .offset = offset_,
                         .withObjectScale = record.ScaleWithObject || Param().ScaleWithObject,
                         .useYaw = record.UseYaw,
                         .withFrameKeys = withFrameKeys});
}

void AttachPosTrack::OnSetPosition(Vector3 position) {
    if (Object()) Object()->SetPos(position);
}

void AttachPosTrack::OnDestroy(bool restore) {
    // The exchange leaves 0 behind, so a repeated call doesn't pass the same id again.
    Param()._SetPostition.Remove(std::exchange(listener_, 0));
    ObjectTrack::OnDestroy(restore);
}

}  // namespace element
