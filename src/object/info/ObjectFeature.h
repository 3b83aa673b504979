#pragma once

#include <memory>

#include "core/parallel/ConditionWatcher.h"

namespace object {

class DisplayObject;
class ModelResInfo;
class MoveObjectWrapper;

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
/// The node can be none at any time, for instance between two models. Main thread only.
class ObjectFeature : public core::TrackedObject {
    ENGINE_TYPE(ObjectFeature);

public:
    /// What every feature is made with, and what `SetHandle` renews.
    struct Owner {
        DisplayObject* object = nullptr;
        std::shared_ptr<MoveObjectWrapper> handle;
        std::shared_ptr<ModelResInfo> model;
        /// The object is shown once all conditions in it hold.
        std::shared_ptr<core::ConditionWatcher> watcher;
    };
    explicit ObjectFeature(Owner owner) : owner_(std::move(owner)) {}

    virtual bool Init() = 0;
    virtual void OnCreated() {}
    virtual void Update(float /*time*/, float /*deltaTime*/) {}
    /// Whether it can follow; the object goes on either way.
    virtual bool OnDisplayChanged(int /*displayId*/) { return false; }
    virtual void SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model);
    virtual void SetShow(bool /*show*/) {}
    virtual void Deactivate() {}
    void Destroy() override { owner_ = {}; }
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

    void SetInfo(std::shared_ptr<core::ConditionWatcher> watcher) { owner_.watcher = std::move(watcher); }
    /// The model's node is there.
    bool IsInited() const;
    DisplayObject* displayObject() const { return owner_.object; }

    bool Important = false;  ///< its object is never hidden by the limit of shown objects

protected:
    const std::shared_ptr<MoveObjectWrapper>& Handle() const { return owner_.handle; }
    const std::shared_ptr<ModelResInfo>& Model() const { return owner_.model; }
    const std::shared_ptr<core::ConditionWatcher>& Watcher() const { return owner_.watcher; }

private:
    Owner owner_;
};

}  // namespace object
