/*
 * Keeps a registry from track kinds to functions that make and copy them, and transfers the
 * tracks' fields. Kinds must be registered before tracks are created, cloned or read. TransferAny
 * reads a kind's number, creates the matching record and lets its virtual Transfer read the rest;
 * for writing it clones the track first. Each Transfer begins with its base's fields, so their
 * order is part of the format.
 */
#include "element/data/TrackData.h"

#include <algorithm>
#include <cassert>
#include <map>

#include "element/data/RecordStream.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace element {
namespace {

std::map<ElementTrackType, TrackData::Class> s_classes;

}  // namespace

void TrackData::Register(ElementTrackType kind, Class type) {
    // Registering a kind again replaces its earlier functions.
    s_classes[kind] = type;
}

std::shared_ptr<TrackData> TrackData::Create(ElementTrackType kind) {
    const auto type = s_classes.find(kind);
    if (type == s_classes.end()) return nullptr;
    std::shared_ptr<TrackData> track = type->second.make();
    // Set here for all kinds, because traits such as IsEndless go by it, even while the fields are
    // being read.
    track->Kind = kind;
    return track;
}

// The copy function is chosen by this track's kind and relies on the target being of the same one;
// at throws if the kind isn't registered.
void TrackData::CopyTo(TrackData& target) const {
    assert(target.Kind == Kind);
    s_classes.at(Kind).copy(*this, target);
}

std::shared_ptr<TrackData> TrackData::Clone() const {
    std::shared_ptr<TrackData> copy = Create(Kind);
    CopyTo(*copy);
    return copy;
}

void TrackData::Transfer(RecordStream& stream) {
    stream(FIELDS(StartTime, EndTime));
    // Adjusted after the transfer: an endless kind gets 99999 whatever was read, and other end
    // times are cut to that, so 120000 becomes 99999 as well.
    if (IsEndless()) EndTime = ElementDataConst::kEndlessTime;
    EndTime = std::min(EndTime, ElementDataConst::kEndlessTime);
    stream(FIELDS(OnSource, LinkTrackIndex, TrackIndex));
    stream.Enum(FIELDS(LinkType), &ToLinkType);
    stream(FIELDS(HitFrame, Enabled, AuxFlag));
    // Data before version 29 has no ValueOnSource, so it follows OnSource. This must stand before
    // the next line, which overwrites it where the field exists.
    if (stream.IsRead()) ValueOnSource = OnSource;
    stream.Since(29, FIELDS(ValueOnSource));
    stream.Since(31, FIELDS(UseCombineSpeed));
}

void TrackData::TransferAny(RecordStream& stream, std::shared_ptr<const TrackData>& track) {
    stream.Marker("FLAG_LOCUS");
    // The track may be empty for reading, but not for writing, where it is cloned.
    int number = track ? static_cast<int>(track->Kind) : 0;
    stream(FIELDS(number));
    // Only copies are written, since a record that plays never changes.
    const std::shared_ptr<TrackData> record =
        stream.IsRead() ? Create(ElementTrackTypeNames::ToKind(number)) : track->Clone();
    // Nothing stored tells how long a track is, so an unknown one can't be skipped and reading
    // ends here.
    if (!record) throw engine::DataError("there are no tracks of kind " + std::to_string(number));
    record->Transfer(stream);
    track = record;
}

void ObjectTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    // Only bytes are checked, as text is written with a ResId of 0 anyway. The record is still
    // written after the error.
    if (!stream.IsRead() && !stream.IsText() && ResId == 0 && !ResName.empty())
        engine::Log::Error("元素数据，在打包的时候没有自动校正id!" + ResName);
    // The text names its resources, whose numbers can change.
    const int id = ResId;
    if (stream.IsText() && !stream.IsRead()) ResId = 0;
    stream(FIELDS(ResId));
    // Puts the number back, so that writing text leaves the record as it was.
    if (!stream.IsRead()) ResId = id;
    stream(FIELDS(ResName, ScaleWithObject));
    stream.Since(30, FIELDS(AllowResReplace));
}

void AttachBoneTrackData::Transfer(RecordStream& stream) {
    ObjectTrackData::Transfer(stream);
    stream(FIELDS(AttachOffset, ScaleByModel));
    stream.Enum(FIELDS(AttachPoint), &core::ModelPartUtil::ToPartType);
    stream(FIELDS(AttachFlag, AttachMode, AttachOption));
    // Only version 26 lacks these among the versions that can be read; the fields then keep their
    // defaults.
    stream.Since(27, FIELDS(AttachFlag2, GrowScale, UseGrowScale));
}

void AnimationTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(ActionId, SecondActionId, AnimSpeedScale));
    // Before version 37 the value stays at its default of 0.
    stream.Since(37, FIELDS(EventEndFrame));
}

void AttachOffsetRecordA::Transfer(RecordStream& stream) {
    AttachBoneTrackData::Transfer(stream);
    stream(FIELDS(Offset));
}
void AttachOffsetRecordB::Transfer(RecordStream& stream) {
    AttachOffsetRecordA::Transfer(stream);
    stream.Enum(FIELDS(Bone), &core::ModelPartUtil::ToPartType);
}

}  // namespace element
