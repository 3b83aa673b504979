#pragma once

#include "core/proxy/QelmarBehaviour.h"
#include "resource/components/EffectConstructors.h"

namespace resource {

struct SkeletalSettings {
    std::string json, atlasText;  ///< the skeleton, and its pictures
    float skeletonScale = 0.01f, defaultMix = 0;
    bool loop = false;
    float timeScale = 1;
    std::string initialSkinName;
    bool initialFlipX = false, initialFlipY = false;
    std::vector<std::string> separatorSlotNames;
    int zSpacing = 0;
    bool useClipping = false, immutableTriangles = false, pmaVertexColors = false, clearStateOnDisable = false,
         tintBlack = false, singleSubmesh = false, addNormals = false, calculateTangents = false, logErrors = false,
         disableRenderingOnOverride = false;
};

/// A picture that bones move. It keeps what a runtime for such animations needs.
class SkeletalAnimation : public core::QelmarBehaviour {
    ENGINE_TYPE(SkeletalAnimation);

public:
    SkeletalSettings settings;
    engine::Handle<engine::Material> material;
};

/// Lets nodes follow the bones of a SkeletalAnimation, or move them.
class SkeletalRig : public core::QelmarBehaviour {
    ENGINE_TYPE(SkeletalRig);
};
class SkeletalRigBone : public core::QelmarBehaviour {
    ENGINE_TYPE(SkeletalRigBone);

public:
    enum Mode { eFollow = 0, eOverride = 1 };
    std::string boneName;
    int mode = eFollow;
    bool position = false, rotation = false, scale = false, zPosition = false;
    engine::Handle<SkeletalRig> rig;  ///< of its node or the nearest ancestor
};

class SkeletalAnimationConstructor : public ComponentConstructor {
    ENGINE_TYPE(SkeletalAnimationConstructor);

public:
    SkeletalSettings settings;
    int order = 0;
    int materialId = -1;

    bool BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) override;
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    void Destroy() override { materials_.Destroy(); }

protected:
    bool CustomData(core::QelmarStream& stream) override;

private:
    RelatedMaterials materials_;
};

class SkeletalRigConstructor : public ComponentConstructor {
    ENGINE_TYPE(SkeletalRigConstructor);

public:
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
};

class SkeletalRigBoneConstructor : public ComponentConstructor {
    ENGINE_TYPE(SkeletalRigBoneConstructor);

public:
    std::string boneName;
    int mode = SkeletalRigBone::eFollow;
    bool position = false, rotation = false, scale = false, zPosition = false;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;

protected:
    bool CustomData(core::QelmarStream& stream) override;
};

}  // namespace resource
