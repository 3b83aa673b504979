/*
 * Ties the type numbers of stored components to the constructors that build them, then asks for
 * the types of the three skeletal components.
 */
#include "resource/components/Types.h"

#include "core/objects/UIDataObject.h"
#include "resource/components/ParticleSystemData.h"
#include "resource/components/SceneConstructors.h"
#include "resource/components/ScriptBehaviourConstructor.h"
#include "resource/components/SkeletalConstructors.h"

namespace resource {

void RegisterComponentTypes() {
    using namespace ComponentConstructors;
    Register<AnimationConstructor>(513);
    Register<ParticleSystemConstructor>(542);
    Register<ScriptBehaviourConstructor>(560);
    Register<CameraConstructor>(562);
    Register<SkeletalAnimationConstructor>(570);
    Register<SkeletalRigConstructor>(571);
    Register<SkeletalRigBoneConstructor>(572);

    // Only the calls themselves matter here, since the types they return are dropped.
    engine::TypeOf<SkeletalAnimation>();
    engine::TypeOf<SkeletalRig>();
    engine::TypeOf<SkeletalRigBone>();
}

}  // namespace resource
