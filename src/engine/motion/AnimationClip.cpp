/*
 * Stores curves and object keys by animated property and keeps the clip's length and version in
 * step with them. The setters resolve the type, reuse or add the track for that path, type and
 * property, then call Measure. Where no type is found, the clip stays unchanged. SampleOn puts one
 * moment of the clip on a node through a temporary Pose.
 */
#include "engine/motion/AnimationClip.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Pose.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_DEFINE(AnimationClip, Object, "AnimationClip") {
    type.Member("frameRate", &AnimationClip::frameRate)
        .Member("wrapMode", &AnimationClip::wrapMode)
        .Method("Length", &AnimationClip::Length);
}

namespace {

const Type* FindComponentType(std::string_view name) {
    const Type* type = Type::FindLoosely(name);
    // Without a dot, rfind gives npos and adding 1 wraps to 0, so the whole name is tried again.
    return type ? type : Type::FindLoosely(name.substr(name.rfind('.') + 1));
}

/// The track of one property, made where there is none yet.
template <class Track>
Track& TrackOf(std::vector<Track>& tracks, std::string_view path, const Type& type, std::string_view property) {
    for (Track& track : tracks)
        if (track.type == &type && track.path == path && track.property == property) return track;
    return tracks.emplace_back(Track{std::string(path), &type, std::string(property), {}});
}

}  // namespace

Handle<Object> AnimationClip::ObjectTrack::At(float time) const {
    if (keys.empty()) return {};
    auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const ObjectKey& key) { return t < key.time; });
    // `next` is the first key later than `time`, so the one before it holds: with keys at 0 and
    // 0.1, time 0.05 gives the first.
    return next == keys.begin() ? next->object : next[-1].object;
}

void AnimationClip::SetCurve(std::string_view path, const Type* type, std::string_view property, Curve curve) {
    if (!type) return;
    TrackOf(tracks_, path, *type, property).curve = std::move(curve);
    Measure();
}

void AnimationClip::SetCurve(std::string_view path, std::string_view typeName, std::string_view property, Curve curve) {
    const Type* type = property == "m_IsActive" ? &TypeOf<Node>() : FindComponentType(typeName);
    SetCurve(path, type, property, std::move(curve));
}

void AnimationClip::SetObjects(std::string_view path, std::string_view typeName, std::string_view property,
                               std::vector<ObjectKey> keys) {
    const Type* type = FindComponentType(typeName);
    if (!type) return;
    // At does a binary search, so the times must be ascending and free of NaN. Of keys at the same
    // time, the one given last wins.
    std::erase_if(keys, [](const ObjectKey& key) { return !std::isfinite(key.time); });
    std::ranges::stable_sort(keys, {}, &ObjectKey::time);
    TrackOf(objectTracks_, path, *type, property).keys = std::move(keys);
    Measure();
}

void AnimationClip::Measure() {
    length_ = 0;
    for (const Track& track : tracks_)
        if (!track.curve.Keys().empty()) length_ = std::max(length_, track.curve.Keys().back().time);
    // At 10 frames a second, a last key at 1 s makes the length 1.1 s. The lower bound of 1 keeps
    // a frame rate of 0 from dividing by zero.
    for (const ObjectTrack& track : objectTracks_)
        if (!track.keys.empty()) length_ = std::max(length_, track.keys.back().time + 1 / std::max(frameRate, 1.0f));
    ++version_;
}

void AnimationClip::ClearCurves() {
    tracks_.clear();
    objectTracks_.clear();
    Measure();
}

void AnimationClip::SampleOn(Node& node, float time) const {
    Pose pose;
    pose.Add(node, *this, time, 1);
    pose.Apply();
}

}  // namespace engine
