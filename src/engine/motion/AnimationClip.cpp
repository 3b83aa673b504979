#include "engine/motion/AnimationClip.h"

#include <algorithm>

#include "engine/base/Kinds.h"
#include "engine/motion/Pose.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_DEFINE(AnimationClip, Object, "AnimationClip") {
    type.Member("frameRate", &AnimationClip::frameRate)
        .Member("wrapMode", &AnimationClip::wrapMode)
        .Method("Length", &AnimationClip::Length);
}

void AnimationClip::SetCurve(std::string_view path, const Type* type, std::string_view property, Curve curve) {
    if (!type) return;
    auto same = [&](const Track& t) { return t.type == type && t.path == path && t.property == property; };
    auto track = std::find_if(tracks_.begin(), tracks_.end(), same);
    if (track == tracks_.end())
        tracks_.push_back({std::string(path), type, std::string(property), std::move(curve)});
    else
        track->curve = std::move(curve);
    length_ = 0;
    for (const Track& each : tracks_)
        if (!each.curve.Keys().empty()) length_ = std::max(length_, each.curve.Keys().back().time);
    ++version_;
}

void AnimationClip::SetCurve(std::string_view path, std::string_view typeName, std::string_view property, Curve curve) {
    const Type* type = Type::FindLoosely(typeName);
    if (!type) type = Type::FindLoosely(typeName.substr(typeName.rfind('.') + 1));
    if (property == "m_IsActive") type = &TypeOf<Node>();
    SetCurve(path, type, property, std::move(curve));
}

void AnimationClip::ClearCurves() {
    tracks_.clear();
    length_ = 0;
    ++version_;
}

void AnimationClip::SampleOn(Node& node, float time) const {
    Pose pose;
    pose.Add(node, *this, time, 1);
    pose.Apply();
}

}  // namespace engine
