#pragma once

#include <memory>

#include "core/objects/QelmarBehaviour.h"
#include "engine/objects/Delegate.h"
#include "engine/render/MeshRenderer.h"
#include "engine/skeletal/Skeleton.h"

namespace resource {

struct SkeletalSettings {
    std::string json, atlasText;  ///< the figure and its pictures, as engine::SkeletonData describes them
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

/// Shows a flat figure that bones move. It brings its own mesh and renderer.
class SkeletalAnimation : public core::QelmarBehaviour {
    ENGINE_TYPE(SkeletalAnimation);

public:
    SkeletalSettings settings;
    engine::Handle<engine::Material> material;
    /// Runs each frame when the figure was drawn anew.
    engine::Delegate<void(engine::MeshRenderer&)> onUpdated;

    /// Motions play on it. Made from the settings at the first call; null where they can't be read, which is
    /// logged once.
    engine::Skeleton* GetSkeleton();

    void LateUpdate() override;
    void OnDisable() override;

protected:
    void OnDismantle() override;

private:
    void Make();

    std::unique_ptr<engine::Skeleton> skeleton_;
    engine::Handle<engine::Mesh> mesh_;
    engine::Handle<engine::MeshRenderer> renderer_;
    bool tried_ = false;
};

/// Stands beside a SkeletalAnimation whose bones and nodes below follow each other.
class SkeletalRig : public core::QelmarBehaviour {
    ENGINE_TYPE(SkeletalRig);
};

class SkeletalRigBone : public core::QelmarBehaviour {
    ENGINE_TYPE(SkeletalRigBone);

public:
    /// The node follows the bone, or the bone the node.
    enum Mode { eFollow = 0, eOverride = 1 };
    std::string boneName;
    int mode = eFollow;
    bool position = false, rotation = false, scale = false, zPosition = false;  ///< what follows
    engine::Handle<SkeletalRig> rig;                                            ///< of its node or the nearest ancestor

    void Update() override;
    void LateUpdate() override;

private:
    void TakePose(SkeletalAnimation& figure, int bone);

    bool hasPose_ = false;  ///< a node that leads its bone begins where that is
};

}  // namespace resource
