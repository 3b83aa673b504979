/*
 * Plays a skeleton as a mesh and ties nodes to its bones. SkeletalAnimation builds its skeleton,
 * mesh and renderer on the first GetSkeleton call with settings, then advances and redraws them in
 * LateUpdate. A SkeletalRigBone finds the figure through its rig: in override mode its Update
 * moves the bone to the node, in follow mode its LateUpdate moves the node to the bone. Bone
 * positions are in the skeleton's own units, so skeletonScale is applied on the way to the node
 * and divided out on the way back.
 */
#include "resource/components/SkeletalAnimation.h"

#include <utility>

#include "engine/objects/Guard.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace engine {

// Lets the settings be a stored field. They hold only texts, numbers and flags, so a plain
// assignment copies them and the clone map isn't needed.
template <>
struct KindFor<resource::SkeletalSettings> {
    static void Copy(const Kind&, void* to, const void* from, const CloneMap&) {
        detail::AssignValue<resource::SkeletalSettings>(to, from);
    }
    static constexpr Kind kind{Kind::Code::Other, sizeof(resource::SkeletalSettings), Copy};
};

}  // namespace engine

namespace resource {

ENGINE_DEFINE(SkeletalAnimation, core::QelmarBehaviour, "SkeletalAnimation") {
    // The skeleton, the mesh and tried_ aren't stored, so a clone builds its own from the copied
    // settings.
    type.Stored("settings", &SkeletalAnimation::settings).Stored("material", &SkeletalAnimation::material);
}
ENGINE_DEFINE(SkeletalRig, core::QelmarBehaviour, "SkeletalRig") {}
ENGINE_DEFINE(SkeletalRigBone, core::QelmarBehaviour, "SkeletalRigBone") {
    type.Stored("boneName", &SkeletalRigBone::boneName)
        .Stored("mode", &SkeletalRigBone::mode)
        .Stored("position", &SkeletalRigBone::position)
        .Stored("rotation", &SkeletalRigBone::rotation)
        .Stored("scale", &SkeletalRigBone::scale)
        .Stored("zPosition", &SkeletalRigBone::zPosition)
        .Stored("rig", &SkeletalRigBone::rig);
}

engine::Skeleton* SkeletalAnimation::GetSkeleton() {
    // Empty settings don't count as a try, so they may be filled in later. tried_ is set before
    // Make, or settings that fail to load would be read and logged again on every call.
    if (!tried_ && !settings.json.empty()) {
        tried_ = true;
        engine::Guard(*this, "GetSkeleton", [this] { Make(); });
    }
    return skeleton_.get();
}

// The data is read first, so if that throws, skeleton_ stays null and the node gets no mesh or
// renderer.
void SkeletalAnimation::Make() {
    skeleton_ = std::make_unique<engine::Skeleton>(engine::SkeletonData::Read(settings.json, settings.atlasText));
    skeleton_->defaultMix = settings.defaultMix;
    if (!settings.initialSkinName.empty()) skeleton_->skin = settings.initialSkinName;
    skeleton_->flipX = settings.initialFlipX;
    skeleton_->flipY = settings.initialFlipY;
    mesh_ = engine::Create<engine::Mesh>();
    mesh_->MarkDynamic();
    GetNode().GetOrAddComponent<engine::MeshFilter>()->SetMesh(mesh_);
    renderer_ = GetNode().GetOrAddComponent<engine::MeshRenderer>();
    renderer_->SetSharedMaterial(material);
    renderer_->sortingOrder = _nOrder;
}

// The time must advance before the mesh is written, and onUpdated comes last so that its listeners
// meet the new mesh. A frame of 0.02 seconds with a timeScale of 2 advances the motion by 0.04.
void SkeletalAnimation::LateUpdate() {
    if (!GetSkeleton() || !renderer_) return;
    skeleton_->Update(engine::Time::DeltaTime() * settings.timeScale);
    skeleton_->WriteMesh(*mesh_, settings.skeletonScale, static_cast<float>(settings.zSpacing));
    onUpdated(*renderer_);
}

void SkeletalAnimation::OnDisable() {
    if (skeleton_ && settings.clearStateOnDisable) skeleton_->ClearTracks();
}

void SkeletalAnimation::OnDismantle() {
    QelmarBehaviour::OnDismantle();
    // Make created this mesh for this component alone, so it is destroyed along with it.
    if (mesh_) engine::Destroy(mesh_.Get());
}

namespace {

/// Null without a figure that has the bone.
SkeletalAnimation* FindFigure(const SkeletalRigBone& follower, int& bone) {
    // A missing rig, figure or skeleton and an unknown bone name all end in null, and the caller
    // then leaves the node and the bone alone. GetSkeleton may build the skeleton here, before the
    // figure's first LateUpdate.
    SkeletalAnimation* figure = follower.rig ? follower.rig->GetNode().GetComponent<SkeletalAnimation>() : nullptr;
    if (!figure || !figure->GetSkeleton()) return nullptr;
    bone = figure->GetSkeleton()->Data().FindBone(follower.boneName);
    return bone < 0 ? nullptr : figure;
}

}  // namespace

void SkeletalRigBone::Update() {
    int bone = 0;
    SkeletalAnimation* figure = mode == eOverride ? FindFigure(*this, bone) : nullptr;
    if (!figure) return;
    // Happens once, at the first update that finds the bone. Without it the bone would jump to
    // wherever the node happened to stand.
    if (!std::exchange(hasPose_, true)) TakePose(*figure, bone);
    if (!position && !rotation) return;
    const engine::Vector3 place = figure->GetTransform().InverseTransformPoint(GetTransform().Position());
    const float size = figure->settings.skeletonScale;
    const engine::Skeleton::Placement& own = figure->GetSkeleton()->BonePlacement(bone);
    // With a scale of 0.01, a node at x 0.5 in the figure's space puts the bone at 50. Whichever
    // of position and angle the node doesn't lead is passed back as the bone has it.
    figure->GetSkeleton()->OverrideBone(bone, position ? engine::Vector2{place.x / size, place.y / size} : own.position,
                                        rotation ? GetTransform().LocalEulerAngles().z : own.Angle());
}

void SkeletalRigBone::TakePose(SkeletalAnimation& figure, int bone) {
    const engine::Skeleton::Placement& own = figure.GetSkeleton()->BonePlacement(bone);
    if (rotation) GetTransform().SetLocalRotation(engine::Quaternion::Euler({0, 0, own.Angle()}));
    if (position) {
        const engine::Vector2 place = own.position * figure.settings.skeletonScale;
        GetTransform().SetPosition(figure.GetTransform().TransformPoint({place.x, place.y, 0}));
    }
    // The lengths of the bone's two axes are its scale: an x axis of (0, 2) gives 2, whatever its
    // direction.
    GetTransform().SetLocalScale({own.x.Magnitude(), own.y.Magnitude(), 0});
}

void SkeletalRigBone::LateUpdate() {
    int bone = 0;
    SkeletalAnimation* figure = mode == eFollow ? FindFigure(*this, bone) : nullptr;
    if (!figure) return;
    const engine::Skeleton::Placement& placement = figure->GetSkeleton()->BonePlacement(bone);
    if (position) {
        const engine::Vector2 place = placement.position * figure->settings.skeletonScale;
        // With zPosition the node goes into the figure's plane; otherwise it keeps its own depth,
        // measured in the figure's space so that a turned figure doesn't change it.
        const float depth = zPosition ? 0 : figure->GetTransform().InverseTransformPoint(GetTransform().Position()).z;
        GetTransform().SetPosition(figure->GetTransform().TransformPoint({place.x, place.y, depth}));
    }
    // The bone's angle is relative to the figure, so the figure's rotation has to be applied in
    // front of it.
    if (rotation)
        GetTransform().SetRotation(figure->GetTransform().Rotation() *
                                   engine::Quaternion::Euler({0, 0, placement.Angle()}));
    if (scale) GetTransform().SetLocalScale({placement.x.Magnitude(), placement.y.Magnitude(), 1});
}

}  // namespace resource
