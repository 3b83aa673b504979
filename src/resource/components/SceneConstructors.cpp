/*
 * Stores cameras and animations of templates and builds their components. CustomData moves the
 * fields in a fixed order that is the stored layout, and Instantiate then copies them into a new
 * component on the node. The animation's clips are built at that point and stay with the
 * constructor, which ends them in Destroy.
 */
#include "resource/components/SceneConstructors.h"

#include "core/animation/AnimationClipBuilder.h"
#include "engine/motion/Animation.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "resource/stored/Transfer.h"

namespace resource {
namespace {

using core::QelmarStream;
using engine::Component;

/// Texts, numbers and lists without content.
constexpr std::size_t kSmallestClip = 16;

}  // namespace

ENGINE_DEFINE(CameraConstructor, ComponentConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.CameraConstructor") {}
ENGINE_DEFINE(AnimationConstructor, ComponentConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.AnimationConstructor") {}

bool CameraConstructor::CustomData(QelmarStream& stream) {
    // Keeps a place in the layout: a value read into it is dropped, and 1 is written.
    float unused = 1;
    Transfer(stream, enabled, cameraType, unused, farClipPlane, nearClipPlane, allowHDR, allowMSAA, clearFlags);
    // The background is in the stream for a solid colour alone, so clearFlags must be read before
    // it.
    if (clearFlags == static_cast<int>(engine::ClearFlags::SolidColor)) Transfer(stream, background);
    Transfer(stream, depth, orthographic, size, pixelRect, rect, cullingMask);
    return true;
}

Component* CameraConstructor::Instantiate(engine::Node& node, core::CameraLayer, InstantiateContext&) {
    auto* camera = node.AddComponent<engine::Camera>();
    camera->SetEnabled(enabled);
    camera->cameraType = cameraType;
    camera->farClipPlane = farClipPlane;
    camera->nearClipPlane = nearClipPlane;
    camera->allowHDR = allowHDR;
    camera->allowMSAA = allowMSAA;
    camera->clearFlags = static_cast<engine::ClearFlags>(clearFlags);
    if (camera->clearFlags == engine::ClearFlags::SolidColor) camera->background = background;
    camera->depth = depth;
    // One stored size serves both projections: 60 becomes the field of view, or the orthographic
    // size if the flag is set.
    camera->orthographic = orthographic;
    (orthographic ? camera->orthographicSize : camera->fieldOfView) = size;
    camera->rect = rect;  // it decides, whatever the pixels say
    camera->cullingMask = cullingMask;
    return camera;
}

bool AnimationConstructor::CustomData(QelmarStream& stream) {
    int unusedNumber = 0;
    bool unusedFlag = false;
    float unusedFraction = 0;
    Transfer(stream, unusedNumber, unusedFlag, unusedFraction, cullingMode);
    TransferList(stream, clips, kSmallestClip, [&](core::AnimClipData& clip) { Transfer(stream, clip); });
    return true;
}

Component* AnimationConstructor::Instantiate(engine::Node& node, core::CameraLayer, InstantiateContext&) {
    auto* animation = node.AddComponent<engine::Animation>();
    animation->playAutomatically = true;
    // Any mode other than 0 counts as 1.
    animation->cullingType = cullingMode == 0 ? 0 : 1;
    for (core::AnimClipData& data : clips) {
        data.legacy = true;
        engine::AnimationClip* clip = core::AnimationClipBuilder::BuildClip(data);
        // Remembered because Destroy has to end the clips; those of repeated calls add up here.
        made_.push_back(clip);
        animation->AddClip(*clip);
        // The first clip becomes the default one; an empty list sets none.
        if (!animation->clip) animation->clip = clip;
    }
    return animation;
}

void AnimationConstructor::Destroy() {
    for (engine::AnyHandle clip : made_) engine::DestroyImmediate(clip);
    // Emptied so that a second call doesn't end the same clips again.
    made_.clear();
}

}  // namespace resource
