#pragma once

#include <vector>

#include "element/play/ObjectTrack.h"

namespace element {

class RandomFlyTrackData : public AttachBoneTrackData {
public:
    float Speed = 15;  ///< units a second
    std::uint32_t UnitCount = 4;
    float WanderRadius = 7;  ///< farther out they turn back
    float SpareValue = 0;

    void Transfer(RecordStream& stream) override;
};

/// One that wanders over the ground on its own: it turns at random, and heads back where it has strayed too far.
class RandomFlyUnit {
public:
    RandomFlyUnit(OwnedObject object, engine::Vector3 start);
    virtual ~RandomFlyUnit() = default;

    /// It lives for `lifetime` seconds, and changes its mind five times in `span` seconds.
    struct Flight {
        float yaw = 0;  ///< degrees from the x axis
        float lifetime = 4, span = 4;
        float speed = 0, leash = 4;
    };
    void SetData(const Flight& flight);
    void Update(float step);
    void Destory() { object_.Reset(), isFinished_ = true; }
    bool IsFinished() const { return isFinished_; }
    void SetActive(bool active) {
        if (object_) object_->SetActive(active);
    }

protected:
    RandomFlyUnit(OwnedObject object, engine::Vector2 start)
        : object_(std::move(object)), origin_(start), position_(start) {}
    virtual void Place(object::MoveObjectWrapper& object, engine::Vector2 position) const;

private:
    void Turn(float range);

    OwnedObject object_;
    engine::Vector2 origin_, position_;
    Flight flight_;
    float elapsed_ = 0, lastTurn_ = 0;
    float heading_ = 0, turnRate_ = 0;  ///< radians, also a second
    bool hasTurned_ = false, isFinished_ = false;
};

/// Over the screen.
class RandomFly2DUnit : public RandomFlyUnit {
public:
    RandomFly2DUnit(OwnedObject object, engine::Vector3 start);

protected:
    void Place(object::MoveObjectWrapper& object, engine::Vector2 position) const override;
};

/// A ring of things that leave a mount point of their figure, and wander.
class RandomFlyTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;
    static constexpr std::uint32_t kMostUnits = 64;

protected:
    bool Begin() override;
    bool OnUpdate(float step) override;
    void RefreshVisible() override;
    void OnDestroy(bool restore) override;

    using Unit = std::unique_ptr<RandomFlyUnit>;
    virtual Unit MakeUnit(OwnedObject object, engine::Vector3 start) const;
    /// The record's offset, as the figure stands.
    virtual engine::Vector3 TurnedOffset(const object::DisplayObject& figure) const;

private:
    bool CreateUnit(engine::Vector3 origin, engine::Vector3 scale, float yaw);

    std::vector<Unit> units_;
    bool hasBegun_ = false;
};

class RandomFly2DTrack : public RandomFlyTrack {
public:
    using RandomFlyTrack::RandomFlyTrack;

protected:
    Unit MakeUnit(OwnedObject object, engine::Vector3 start) const override;
    engine::Vector3 TurnedOffset(const object::DisplayObject& figure) const override;
};

}  // namespace element
