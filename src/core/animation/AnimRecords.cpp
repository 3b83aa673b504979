/*
 * Carries animation records to and from a flat stream. A component holds states, a state holds
 * clips, a clip holds curves and a curve holds keys, and each level calls the next; a list is a
 * count followed by its items. Nothing in the stream names a field, so the order of calls is the
 * format: every Read and its Write must change together. Clips and components start with a version
 * number, but only the clip's changes what is read.
 */
#include "core/animation/AnimRecords.h"

#include "core/stream/QelmarStream.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Transform.h"

namespace core {

AnimTargetKind ToTargetKind(const engine::Type& type) {
    if (type.Is(engine::TypeOf<engine::Transform>())) return AnimTargetKind::eTransform;
    return type.Is(engine::TypeOf<engine::Material>()) ? AnimTargetKind::eMaterial : AnimTargetKind::eNone;
}
namespace {

using engine::Keyframe;
using engine::MotionWrap;

/// A count that is too high ends in the stream's own error, before much memory is taken.
template <class Record>
void ReadRecords(QelmarStream& stream, std::vector<Record>& records) {
    // Without this, reading into a used record would append to its old list. A count of zero or
    // less leaves the list empty.
    records.clear();
    for (int left = stream.ReadInt(); left > 0; --left) records.emplace_back().Read(stream);
}

template <class Record>
void WriteRecords(QelmarStream& stream, const std::vector<Record>& records) {
    stream.WriteInt(static_cast<int>(records.size()));
    for (const Record& record : records) record.Write(stream);
}

std::vector<Keyframe> ReadKeys(QelmarStream& stream) {
    std::vector<Keyframe> keys;
    // Braced initialisers are evaluated from left to right, so the numbers are taken from the
    // stream in just this order. The arguments of an ordinary function call would give no such
    // promise.
    for (int left = stream.ReadInt(); left > 0; --left)
        keys.push_back({.time = stream.ReadFloat(),
                        .value = stream.ReadFloat(),
                        .inTangent = stream.ReadFloat(),
                        .outTangent = stream.ReadFloat(),
                        .inWeight = stream.ReadFloat(),
                        .outWeight = stream.ReadFloat(),
                        .weightedMode = stream.ReadInt()});
    return keys;
}

void WriteKeys(QelmarStream& stream, const std::vector<Keyframe>& keys) {
    stream.WriteInt(static_cast<int>(keys.size()));
    for (const Keyframe& key : keys) {
        // Six floats and then the mode, as ReadKeys takes them.
        for (float number : {key.time, key.value, key.inTangent, key.outTangent, key.inWeight, key.outWeight})
            stream.WriteFloat(number);
        stream.WriteInt(key.weightedMode);
    }
}

MotionWrap ReadWrap(QelmarStream& stream) {
    // A plain cast without a check of the range, unlike the one for AnimTargetKind.
    return AnimEnumConvert::FromInt<MotionWrap>(stream.ReadInt());
}
void WriteWrap(QelmarStream& stream, MotionWrap mode) {
    stream.WriteInt(AnimEnumConvert::ToInt(mode));
}

}  // namespace

void AnimCurveData::Read(QelmarStream& stream) {
    path = stream.ReadString();
    typeName = stream.ReadString();
    // Numbers other than 1 and 2 become eNone, so a stored 7 would be written back as 0.
    targetKind = AnimEnumConvert::FromInt<AnimTargetKind>(stream.ReadInt());
    propertyName = stream.ReadString();
    stream.ReadInt();  // an axis; the name of the property says it
    postWrapMode = ReadWrap(stream);
    preWrapMode = ReadWrap(stream);
    keys = ReadKeys(stream);
    // The flag doesn't decide whether the second list is there. Its count follows in either case,
    // and is 0 for an empty list.
    hasSecondKeys = stream.ReadBool();
    secondKeys = ReadKeys(stream);
}

void AnimCurveData::Write(QelmarStream& stream) const {
    stream.WriteString(path);
    stream.WriteString(typeName);
    stream.WriteInt(AnimEnumConvert::ToInt(targetKind));
    stream.WriteString(propertyName);
    // Fills the place of the axis, which Read takes and drops. Leaving it out would shift all that
    // follows.
    stream.WriteInt(0);
    WriteWrap(stream, postWrapMode);
    WriteWrap(stream, preWrapMode);
    WriteKeys(stream, keys);
    stream.WriteBool(hasSecondKeys);
    WriteKeys(stream, secondKeys);
}

void AnimClipData::Read(QelmarStream& stream) {
    const int version = stream.ReadInt();
    // Dropped, but it has to be read to reach the name. Write puts an empty string here.
    stream.ReadString();
    name = stream.ReadString();
    frameRate = stream.ReadFloat();
    legacy = stream.ReadBool();
    wrapMode = ReadWrap(stream);
    ReadRecords(stream, curves);
    // The order of the test matters: for version 1 the right side isn't run, so no flag is taken
    // from the stream. Reading one there would eat into whatever comes next, such as the following
    // clip of a state.
    loop = version > 1 && stream.ReadBool();
}

void AnimClipData::Write(QelmarStream& stream) const {
    // The present version whatever was read, since the loop flag is always written below. A clip
    // of version 1 thus comes out as version 2 with loop false.
    stream.WriteInt(ClipFormatVersion);
    stream.WriteString("");
    stream.WriteString(name);
    stream.WriteFloat(frameRate);
    stream.WriteBool(legacy);
    WriteWrap(stream, wrapMode);
    WriteRecords(stream, curves);
    stream.WriteBool(loop);
}

void AnimStateData::Read(QelmarStream& stream) {
    name = stream.ReadString();
    enabled = stream.ReadBool();
    layer = stream.ReadInt();
    normalizedSpeed = stream.ReadFloat();
    normalizedTime = stream.ReadFloat();
    speed = stream.ReadFloat();
    extra = stream.ReadFloat();
    weight = stream.ReadFloat();
    blendMode = stream.ReadInt();
    wrapMode = ReadWrap(stream);
    ReadRecords(stream, clips);
}

void AnimStateData::Write(QelmarStream& stream) const {
    stream.WriteString(name);
    stream.WriteBool(enabled);
    stream.WriteInt(layer);
    // The same order as the five single reads in Read.
    for (float number : {normalizedSpeed, normalizedTime, speed, extra, weight}) stream.WriteFloat(number);
    stream.WriteInt(blendMode);
    WriteWrap(stream, wrapMode);
    WriteRecords(stream, clips);
}

void AnimComponentData::Read(QelmarStream& stream) {
    // The version is passed over: the layout below is read the same way for any number.
    stream.ReadInt();
    stream.ReadString();
    name = stream.ReadString();
    defaultClipName = stream.ReadString();
    animatePhysics = stream.ReadBool();
    cullingType = stream.ReadInt();
    playAutomatically = stream.ReadBool();
    wrapMode = ReadWrap(stream);
    ReadRecords(stream, states);
}

void AnimComponentData::Write(QelmarStream& stream) const {
    stream.WriteInt(FormatVersion);
    stream.WriteString("");
    stream.WriteString(name);
    stream.WriteString(defaultClipName);
    stream.WriteBool(animatePhysics);
    stream.WriteInt(cullingType);
    stream.WriteBool(playAutomatically);
    WriteWrap(stream, wrapMode);
    WriteRecords(stream, states);
}

}  // namespace core
