#pragma once

#include <concepts>
#include <memory>

#include "core/parallel/ConditionWatcher.h"
#include "object/node/MoveObjectWrapper.h"

namespace object {

/// What a display object can have beside its model. The number is the feature's slot.
enum class FeatureType : int {
    eFT_EquitManager = 0,
    eFT_Attach = 1,
    eFT_Colorful = 2,
    eFT_AnimationEvent = 3,
    eFT_FindPath = 4,
    eFT_Distortion = 5,
    eFT_Outline = 6,
    eFT_Gray = 7,
    eFT_Physics = 8,
    eFT_XRay = 9,
    eFT_AferImage = 10,
    eFT_EquitFlash = 11,
    eFT_Shadow = 12,
    eFT_RT = 13,
    eFT_Warp = 14,
    eFT_View = 15,
    eFT_VP = 16,
    eFT_Max = 17,
};

/// One optional behaviour of a display object, which owns it and drives it in this order:
///
///     Init          once, also for a feature that is made on request
///     OnCreated     the model is there; again after each change of the model
///     Update        each frame
///     OnDisplayChanged, SetHandle    another model comes: the feature stays and binds itself to the new node
///     Deactivate    the object was deleted
///     Destroy
///
/// What the object itself asks of a feature stands in FeatureSlots.h: derive from the slot's class there, and register
/// the feature with the folder's types:
///
///     class GrayFeature : public GraySlot { ... };
///     RegisterFeature<GrayFeature>();
///
/// The node can be none at any time, for instance between two models. Main thread only.
class ObjectFeature : public core::TrackedObject {
    ENGINE_TYPE(ObjectFeature);

public:
    /// What every feature is made with, and what `SetHandle` renews.
    struct Owner {
        DisplayObject* object = nullptr;
        std::shared_ptr<MoveObjectWrapper> handle{};
        std::shared_ptr<ModelResInfo> model{};
        /// The object is shown once all conditions in it hold.
        std::shared_ptr<core::ConditionWatcher> watcher{};
    };
    explicit ObjectFeature(Owner owner) : owner_(std::move(owner)) {}

    virtual bool Init() { return true; }
    virtual void OnCreated() {}
    virtual void Update(float /*time*/, float /*deltaTime*/) {}
    virtual void OnDisplayChanged(int /*displayId*/) {}
    virtual void SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model);
    virtual void SetShow(bool /*show*/) {}
    virtual void Deactivate() {}
    void Destroy() override { owner_ = {}; }
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

    /// The model's node is there. Effects can end theirs.
    bool IsInited() const { return owner_.handle && owner_.handle->IsInited() && owner_.handle->GetNode(); }
    DisplayObject* displayObject() const { return owner_.object; }

    bool Important = false;  ///< its object is never hidden by the limit of shown objects

protected:
    const std::shared_ptr<MoveObjectWrapper>& Handle() const { return owner_.handle; }
    const std::shared_ptr<ModelResInfo>& Model() const { return owner_.model; }
    const std::shared_ptr<core::ConditionWatcher>& Watcher() const { return owner_.watcher; }

private:
    Owner owner_;
};

using FeatureMaker = std::unique_ptr<ObjectFeature> (*)(ObjectFeature::Owner owner);
void RegisterFeature(FeatureType slot, FeatureMaker make);
template <std::derived_from<ObjectFeature> Feature>
void RegisterFeature() {
    RegisterFeature(Feature::kSlot, [](ObjectFeature::Owner owner) -> std::unique_ptr<ObjectFeature> {
        return std::make_unique<Feature>(std::move(owner));
    });
}
/// None where nobody has registered one.
std::unique_ptr<ObjectFeature> MakeFeature(FeatureType slot, ObjectFeature::Owner owner);

}  // namespace object
