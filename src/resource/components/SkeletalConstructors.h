/*
 * Declares the stored forms of a skeletal figure, its rig and its rig bones. Their public fields
 * are filled by CustomData and copied to a component by Instantiate, so one constructor can serve
 * many nodes.
 */
#pragma once

#include "resource/components/RelatedMaterials.h"
#include "resource/components/SkeletalAnimation.h"

namespace resource {

class SkeletalAnimationConstructor : public ComponentConstructor {
    ENGINE_TYPE(SkeletalAnimationConstructor);

public:
    SkeletalSettings settings;
    int order = 0;
    // By default no material is named.
    int materialId = -1;

    bool BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) override;
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    // Passes the call to materials_, which Instantiate took its material from.
    void Destroy() override { materials_.Destroy(); }

protected:
    bool CustomData(core::QelmarStream& stream) override;

private:
    RelatedMaterials materials_;
};

// Has no data of its own; the component's presence is what bones look for.
class SkeletalRigConstructor : public ComponentConstructor {
    ENGINE_TYPE(SkeletalRigConstructor);

public:
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
};

class SkeletalRigBoneConstructor : public ComponentConstructor {
    ENGINE_TYPE(SkeletalRigBoneConstructor);

public:
    std::string boneName;
    // The same numbers as SkeletalRigBone::Mode, copied over unchanged.
    int mode = SkeletalRigBone::eFollow;
    bool position = false, rotation = false, scale = false, zPosition = false;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;

protected:
    bool CustomData(core::QelmarStream& stream) override;
};

}  // namespace resource
