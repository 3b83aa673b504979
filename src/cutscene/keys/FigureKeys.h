#pragma once

#include "cutscene/keys/KeyCallBack.h"
#include "engine/objects/Value.h"

namespace cutscene {

/// Plays the animations of a role, and has it ride on another figure, which then follows it.
///
/// The ride of a role's first key is left out: one rides from the second key on.
class AnimKeyCallBack : public KeyCallBack {
public:
    using KeyCallBack::KeyCallBack;
    ~AnimKeyCallBack() override { Dismount(); }

    void KeyEnter(const CutSceneKeyBase& key) override;
    void KeyUpdate(float time, float factor) override;
    /// The role's figure is there: what the current key asks for begins now.
    void OnItemResLoaded();

private:
    void UpdateRide();
    void Ride();
    void OnRideCreated(object::DisplayObject& ride, int, const engine::Value&);
    /// To where the role is.
    void Follow(const std::weak_ptr<object::DisplayObject>& ride) const;
    void PlayRideAnim();
    void Dismount();
    static void Delete(std::weak_ptr<object::DisplayObject>& figure);

    const CutSceneAnimKey* key_ = nullptr;
    int lastAnimation_ = 0;

    int rideDisplayId_ = 0, rideAnimation_ = 0;      ///< 0 while it doesn't ride
    std::weak_ptr<object::DisplayObject> ride_;      ///< may still be on its way
    std::weak_ptr<object::DisplayObject> lastRide_;  ///< stays until then
};

/// Has a role put on and take off clothes and things, once, when the key is reached.
class EquipKeyCallBack : public KeyCallBack {
public:
    using KeyCallBack::KeyCallBack;
    void KeyEnter(const CutSceneKeyBase& key) override;

private:
    void Run(object::DisplayObject& figure, const CutSceneEquipKeyData& action) const;
};

}  // namespace cutscene
