#pragma once

#include <memory>
#include <vector>

#include "object/info/DisplayObjectManager.h"
#include "object/node/ObjectWrapper.h"

namespace object {

using MoveTimerCallback = engine::Delegate<void()>;
using RotateEndCallback = engine::Delegate<void(float direction)>;

/// An element that walks, turns, and hangs on others.
///
/// Moves, paths and turns run beside each other and end with a callback, which may start the next one. Figures walk on
/// the ground. A released element stands still and calls nobody. Main thread only.
class MoveObjectWrapper : public ObjectWrapper {
    ENGINE_TYPE(MoveObjectWrapper);

public:
    using Path = std::vector<engine::Vector3>;

    MoveObjectWrapper(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                      DisplayCreateCallback onCreated);
    ~MoveObjectWrapper() override;

    /// In the place of earlier ones.
    void SetMoveCallbacks(MoveCallback onMoveEnd, MoveTimerCallback onScaleEnd = {},
                          RotateEndCallback onRotateEnd = {});
    void ClearMoveCallbacks() { SetMoveCallbacks({}); }

    // ---- Walking. Speeds are units a second, times seconds. ----

    /// Straight to a point. False while it walks so already. Flat ones take x and y.
    bool MoveTo(float x, float z, float speed);
    bool IsFlat() const { return isFlat_; }
    /// From point to point, turning towards each in `turnTime`. In the place of all that it did.
    void Go(const Path& path, float speed, float turnTime);
    /// The part of the way that it has gone stays the same.
    void SetMoveSpeed(float speed);
    /// Without a callback.
    void StopMove();
    /// It was put elsewhere: from there it goes on to where it was going.
    void WalkOn();
    /// Goes on to where the other one was going, which stops.
    void TakeWayFrom(MoveObjectWrapper& other);
    /// What it was doing, and whom it tells, for the element that takes its place.
    auto TakeMotion() { return std::move(motion_); }
    void SetMotion(auto motion) {
        motion_ = std::move(motion);
        Wake();
    }
    /// What is left of the path, from the start of the present piece.
    const Path& GetMovePath() const;
    bool IsMoving() const { return motion_ && (motion_->running & (kMove | kPath)) != 0; }

    // ---- Turning the short way, in degrees ----

    virtual void RotateTo(float direction, float time);
    void RotateToPos(engine::Vector3 point, float time);
    void RotateByDir(engine::Vector3 direction, float time);
    /// To one scale for all axes.
    void ScaleTo(float scale, float time);
    void StopRotateAndScale();

    enum Motions : unsigned { kMove = 2, kScale = 4, kTurn = 8, kPath = 32 };
    void ClearMoveState(unsigned motions);

    // ---- Hanging on others ----

    /// Keeps its place as seen from the parent. Null frees it.
    void SetParent(engine::Node* parent);
    bool HasParent() const { return parent_.WasSet(); }
    /// From now on its animations begin where those of the other one are.
    virtual void MarkAttachedTo(std::weak_ptr<MoveObjectWrapper> /*owner*/) {}

    // ---- Animations, where it has any. Seconds. ----

    virtual void SampleAnimation(float /*time*/) {}
    virtual float GetAnimationTime() const { return 0; }
    virtual void SetAnimationTime(float /*time*/) {}
    virtual float GetAnimationNormalizedTime() const { return 0; }

    bool FrameUpdate(float time, float deltaTime) override;
    bool IsIdle() const override { return ObjectWrapper::IsIdle() && !(motion_ && motion_->running); }
    bool Release() override;
    void Destroy() override;

protected:
    void OnBound() override;
    void ApplyActive() override;
    /// Its model has mount points.
    bool collectsParts_ = false;
    /// It moves over the screen, and its direction counts from the upper edge against the clock.
    bool isFlat_ = false;
    float DirectionOf(engine::Vector3 way) const;

private:
    /// Something that takes a time.
    struct Course {
        float elapsed = 0, duration = 0;
        float Part() const { return duration > 0 ? engine::Clamp01(elapsed / duration) : 1; }
        bool IsOver() const { return !(elapsed < duration); }
    };
    struct Motion {
        unsigned running = 0;
        Course walk, turn, scale;
        engine::Vector3 from, to;  ///< of the walk, on the ground
        float speed = 6, turnTime = 6;
        float turnFrom = 0, turnTo = 0;
        engine::Vector3 scaleFrom, scaleTo;
        Path path;
        bool isOnPiece = false;  ///< of the path
        MoveCallback onMoveEnd;
        MoveTimerCallback onScaleEnd;
        RotateEndCallback onRotateEnd;
    };
    Motion& Begin(unsigned motion);
    engine::Vector3 OnGround(engine::Vector3 place) const;
    void Step(float seconds);
    void StepTurn(float seconds);
    void StepScale(float seconds);
    void StepMove(float seconds);
    void StepPath(float seconds);
    void StartPiece();
    void WalkTo(engine::Vector3 place);
    void TellMoveEnd();

    std::unique_ptr<Motion> motion_;  ///< only those that ever moved have one
    engine::Handle<engine::Node> parent_;
};

}  // namespace object
