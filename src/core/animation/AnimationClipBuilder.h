#pragma once

#include <memory>

#include "core/animation/AnimRecords.h"
#include "engine/motion/AnimationState.h"

namespace engine {
class Animation;
}

namespace core {

/// Makes the engine's animations of stored ones. Main thread only.
namespace AnimationClipBuilder {

engine::Curve BuildCurve(const AnimCurveData& data);
/// The caller owns the clip.
engine::AnimationClip* BuildClip(const AnimClipData& data);
engine::AnimationClip* ReadClip(QelmarStream& stream);
std::shared_ptr<engine::AnimationState> BuildState(const AnimStateData& data);
/// Adds the first clip of each state that has one. The record's name goes to the node.
void BuildAnimation(engine::Animation& component, const AnimComponentData& data);

}  // namespace AnimationClipBuilder
}  // namespace core
