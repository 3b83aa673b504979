/*
 * Turns stored animation records into engine objects. ReadClip reads a record and hands it to
 * BuildClip, which makes one engine curve for each stored one through BuildCurve. BuildAnimation
 * fills an existing component and builds its clips the same way. It doesn't use BuildState, which
 * makes a state on its own and attaches no clip to it.
 */
#include "core/animation/AnimationClipBuilder.h"

#include "engine/motion/Animation.h"
#include "engine/scene/Node.h"

namespace core {

using engine::AnimationClip;
using engine::AnimationState;

engine::Curve AnimationClipBuilder::BuildCurve(const AnimCurveData& data) {
    engine::Curve curve(data.keys);
    curve.postWrapMode = data.postWrapMode;
    curve.preWrapMode = data.preWrapMode;
    return curve;
}

AnimationClip* AnimationClipBuilder::BuildClip(const AnimClipData& data) {
    AnimationClip* clip = engine::Create<AnimationClip>();
    clip->legacy = data.legacy;
    clip->frameRate = data.frameRate;
    // The loop flag wins over the stored mode. Clips of version 1 have it false and so keep their
    // own mode.
    clip->wrapMode = data.loop ? engine::MotionWrap::Loop : data.wrapMode;
    clip->name = data.name;
    for (const AnimCurveData& curve : data.curves)
        clip->SetCurve(curve.path, curve.typeName, curve.propertyName, BuildCurve(curve));
    return clip;
}

AnimationClip* AnimationClipBuilder::ReadClip(QelmarStream& stream) {
    AnimClipData data;
    // Reading comes first, so broken data throws before an engine clip is made.
    data.Read(stream);
    return BuildClip(data);
}

std::shared_ptr<AnimationState> AnimationClipBuilder::BuildState(const AnimStateData& data) {
    auto state = std::make_shared<AnimationState>();
    state->blendMode = data.blendMode;
    state->enabled = data.enabled;
    state->layer = data.layer;
    state->weight = data.weight;
    state->speed = data.speed;
    state->wrapMode = data.wrapMode;
    state->name = data.name;
    return state;
}

void AnimationClipBuilder::BuildAnimation(engine::Animation& component, const AnimComponentData& data) {
    component.animatePhysics = data.animatePhysics;
    component.cullingType = data.cullingType;
    component.GetNode().name = data.name;
    component.playAutomatically = data.playAutomatically;
    component.wrapMode = data.wrapMode;
    for (const AnimStateData& state : data.states) {
        // Also guards the access to clips[0] below.
        if (state.clips.empty()) continue;
        AnimationClip* clip = BuildClip(state.clips[0]);
        component.AddClip(*clip);
        // Where several clips bear the default name, the last one stays. Where none does, the
        // component's clip is left as it was.
        if (clip->name == data.defaultClipName) component.clip = clip;
    }
}

}  // namespace core
