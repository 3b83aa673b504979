#pragma once

#include "object/features/ObjectFeature.h"

namespace object {

/// Lets rays find the object, and puts it on the ground: once when its model is there, and whenever `PosDirty` says so.
/// Flat objects have no ground.
class PickFeature : public ObjectFeature {
    ENGINE_TYPE(PickFeature);

public:
    static constexpr FeatureType kSlot = FeatureType::eFT_Physics;
    using ObjectFeature::ObjectFeature;

    /// None where the ray misses it.
    std::shared_ptr<PickResultItem> PickByRay(const engine::Ray& ray) const;
    bool IsPickable() const { return Handle() && Handle()->IsRayPick(); }
    void SetPickable(bool pickable);
    /// Rays hit the box of its model.
    void SetPickFlag(bool on);

    /// What whoever picks it gets; of several objects the heaviest is picked.
    engine::Value PickResultObj() const {
        return Handle() ? Handle()->GetPickResult()->PickResultObj : engine::Value();
    }
    void SetPickResultObj(engine::Value object);
    int PickWeight() const { return Handle() ? Handle()->GetPickResult()->PickWeight : 0; }
    void SetPickWeight(int weight);

    /// It has to find the ground again. An object that hangs on another doesn't.
    bool PosDirty() const { return posDirty_; }
    void SetPosDirty(bool dirty);
    void SetNeedAutoCloseHeight(bool need) { followsGround_ = need; }
    /// What stands on the ground stays on it; what has another height keeps that.
    void SetPosXZ(float x, float z);
    /// It was put above the ground or below it.
    bool HasOwnHeight() const { return !posDirty_ && !Handle()->HasParent() && !IsOnGround(); }

    void Update(float time, float deltaTime) override;
    void SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

private:
    float Ground() const;
    bool IsOnGround() const;

    bool posDirty_ = true, followsGround_ = true;
};

/// Has the object's options refreshed once its model is there.
class OptionNotifyFeature : public ObjectFeature {
public:
    static constexpr FeatureType kSlot = FeatureType::eFT_RT;
    using ObjectFeature::ObjectFeature;

    void MarkPending() { isPending_ |= !IsInited(); }
    void OnCreated() override;

private:
    bool isPending_ = false;
};

}  // namespace object
