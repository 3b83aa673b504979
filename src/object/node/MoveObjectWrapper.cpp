/*
 * Walks, turns and scales an element over several frames, and hangs its node on others. The
 * starting methods write start, goal and time into a Motion that is made on demand, and set a bit
 * in its running mask. FrameUpdate calls Step, which advances each part whose bit is set and
 * writes the result through SetPos, SetRotate or SetScale. A finished part clears its bit before
 * it calls its callback, so the callback can start the next motion. Callbacks may also release the
 * element, which deletes the Motion, so nothing may touch it after them.
 */
#include "object/node/MoveObjectWrapper.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "core/questions/SceneProxy.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"

namespace object {

using core::FrameworkLog;
using core::GameConfig;
using engine::Vector3;

ENGINE_DEFINE(MoveObjectWrapper, ObjectWrapper, "Tessark.ObjectSystem.CoreObject.MoveObjectWrapper") {}

namespace {

// Speeds are raised to these, because TimeFor divides by them.
constexpr float kSlowest = 0.1f, kSlowestPath = 0.01f;

float TimeFor(Vector3 from, Vector3 to, float speed) {
    return engine::Distance(from, to) / speed;
}

}  // namespace

MoveObjectWrapper::MoveObjectWrapper(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                                     DisplayCreateCallback onCreated)
    : ObjectWrapper(id, std::move(info), kind, std::move(onCreated)) {}

MoveObjectWrapper::~MoveObjectWrapper() {
    // Often the second call, after an explicit Destroy, so everything in Destroy has to bear being
    // repeated.
    MoveObjectWrapper::Destroy();
}

// ---- Its life ----

bool MoveObjectWrapper::FrameUpdate(float time, float deltaTime) {
    if (!ObjectWrapper::FrameUpdate(time, deltaTime)) return false;
    if (motion_ && motion_->running && IsInited() && GetNode()) Step(deltaTime);
    // Asked after Step, since a callback may have released or destroyed the element.
    return !IsReleased() && !IsDestroyed();
}

bool MoveObjectWrapper::Release() {
    // The callbacks go with the motion, so whoever uses the element next has to set their own.
    motion_.reset();
    parent_ = {};
    return ObjectWrapper::Release();
}

void MoveObjectWrapper::Destroy() {
    if (motion_) motion_->running = 0;
    ObjectWrapper::Destroy();
}

void MoveObjectWrapper::OnBound() {
    ObjectWrapper::OnBound();
    if (!collectsParts_) return;
    parts_ = std::make_unique<SceneObjectUtil::PartNodes>();
    SceneObjectUtil::CollectAttachPoints(*GetNode(), *parts_);
}

// ---- Motion ----

MoveObjectWrapper::Motion& MoveObjectWrapper::Begin(unsigned motion) {
    if (!motion_) motion_ = std::make_unique<Motion>();
    // Adds to what is running already. With 0 nothing starts, and the caller just gets the Motion.
    motion_->running |= motion;
    // A sleeping element gets no frames, so the motion would stand still.
    Wake();
    return *motion_;
}

void MoveObjectWrapper::SetMoveCallbacks(MoveCallback onMoveEnd, MoveTimerCallback onScaleEnd,
                                         RotateEndCallback onRotateEnd) {
    Motion& motion = Begin(0);
    motion.onMoveEnd = std::move(onMoveEnd);
    motion.onScaleEnd = std::move(onScaleEnd);
    motion.onRotateEnd = std::move(onRotateEnd);
}

/// Each part looks anew at what is running, because callbacks of the one before start and stop things.
void MoveObjectWrapper::Step(float seconds) {
    // motion_ is checked each time too, because a callback may have released the element.
    auto runs = [this](unsigned motion) { return motion_ && (motion_->running & motion) && IsInited(); };
    if (runs(kTurn)) StepTurn(seconds);
    if (runs(kScale)) StepScale(seconds);
    if (runs(kMove)) StepMove(seconds);
    // Comes after the turn, so a turn that a new piece begins here makes its first step in the
    // next frame.
    if (runs(kPath)) StepPath(seconds);
}

void MoveObjectWrapper::ClearMoveState(unsigned motions) {
    if (motion_) motion_->running &= ~motions;
}

const MoveObjectWrapper::Path& MoveObjectWrapper::GetMovePath() const {
    // Gives callers a valid reference even when there is no motion.
    static const Path none;
    return motion_ ? motion_->path : none;
}

// ---- Walking ----

Vector3 MoveObjectWrapper::OnGround(Vector3 place) const {
    // Drops the height, z in a flat world and y otherwise, so that distances and times count along
    // the ground only.
    return isFlat_ ? Vector3{place.x, place.y, 0} : Vector3{place.x, 0, place.z};
}
float MoveObjectWrapper::DirectionOf(Vector3 way) const {
    // In degrees. A way along +x gives 90, or -90 in a flat world; along +z, or +y in a flat one,
    // it gives 0.
    return (isFlat_ ? std::atan2(-way.x, way.y) : std::atan2(way.x, way.z)) * engine::kRadToDeg;
}

bool MoveObjectWrapper::MoveTo(float x, float z, float speed) {
    if (motion_ && motion_->running & kMove) {
        if (GameConfig::UseDebug()) engine::Log::Error("object is moving，stop it ");
        return false;
    }
    Motion& motion = Begin(kMove);
    motion.speed = std::max(speed, kSlowest);
    motion.from = OnGround(GetInfo()->m_pos);
    // The second number is passed twice because OnGround keeps just one of them: (3, 5) becomes
    // (3, 5, 0) in a flat world and (3, 0, 5) otherwise.
    motion.to = OnGround({x, z, z});
    motion.walk = {0, TimeFor(motion.from, motion.to, motion.speed)};
    return true;
}

void MoveObjectWrapper::StepMove(float seconds) {
    Motion& motion = *motion_;
    motion.walk.elapsed += seconds;
    const bool isOver = motion.walk.IsOver();
    WalkTo(engine::Lerp(motion.from, motion.to, motion.walk.Part()));
    if (!isOver) return;
    // Cleared before the callback, or a MoveTo in it would be refused.
    ClearMoveState(kMove);
    TellMoveEnd();
}

void MoveObjectWrapper::WalkTo(Vector3 place) {
    // The places between start and goal have no height. A flat world keeps the element's own z;
    // otherwise the scene is asked for the height at each step.
    if (isFlat_)
        place.z = GetInfo()->m_pos.z;
    else
        place.y = core::Ask<core::SceneProxy>().GetHeight(GetWorldType(), place.x, place.z);
    SetPos(place);
}

void MoveObjectWrapper::TellMoveEnd() {
    // Copies, because the callback may set other callbacks or release the element while it runs.
    const MoveCallback callback = motion_->onMoveEnd;
    const std::shared_ptr<render::DisplayInfo> info = GetInfo();
    engine::Guard("what follows a walk", [&] { callback(info->m_pos, info->m_nUserValue, info->m_userObject); });
}

void MoveObjectWrapper::Go(const Path& path, float speed, float turnTime) {
    if (path.empty()) {
        if (GameConfig::UseDevelop()) FrameworkLog::Warning("path count is empty! ");
        return;
    }
    // The way begins where the element is now, so Go with B and C from A gives A, B, C.
    Path way{GetInfo()->m_pos};
    way.insert(way.end(), path.begin(), path.end());  // which may be what is left of the old one
    Motion& motion = Begin(kPath);
    // A walk and a path share start, goal and clock, so only one may run.
    ClearMoveState(kMove);
    motion.path = std::move(way);
    motion.isOnPiece = false;
    motion.walk = {};
    motion.turnTime = turnTime;
    motion.speed = std::max(speed, kSlowestPath);
}

// From A, B, C the first piece leads from A to B and leaves B, C; the second leaves C alone. A
// single point has no further piece, so the path ends there. The end is therefore told one frame
// after arriving, and a frame finishes one piece at most, however long it is.
void MoveObjectWrapper::StepPath(float seconds) {
    Motion& motion = *motion_;
    if (!motion.isOnPiece) {
        if (motion.path.size() < 2) {
            motion.path.clear();
            ClearMoveState(kPath);
            return TellMoveEnd();
        }
        StartPiece();
    }
    motion.walk.elapsed += seconds;
    WalkTo(engine::Lerp(motion.from, motion.to, motion.walk.Part()));
    if (!motion.walk.IsOver()) return;
    // The time that is left over belongs to the next piece, which begins with the next frame.
    motion.isOnPiece = false;
    // A piece of 1 second that ends at 1.1 gives 0.1 to the next.
    motion.walk.elapsed -= motion.walk.duration;
}

void MoveObjectWrapper::StartPiece() {
    Motion& motion = *motion_;
    motion.from = OnGround(motion.path[0]);
    motion.to = OnGround(motion.path[1]);
    // Just the duration is set; elapsed may hold time left over from the piece before.
    motion.walk.duration = TimeFor(motion.from, motion.to, motion.speed);
    // From here on the first point of the path is the goal of this piece, which WalkOn relies on.
    motion.path.erase(motion.path.begin());
    motion.isOnPiece = true;
    RotateToPos(motion.to, motion.turnTime);
}

void MoveObjectWrapper::SetMoveSpeed(float speed) {
    Motion& motion = Begin(0);
    speed = std::max(speed, kSlowest);
    // Duration and elapsed time shrink or grow alike, so the element doesn't jump. Going from
    // speed 2 to 4, 3 of 10 seconds become 1.5 of 5, still 30 percent.
    const float stretch = motion.speed / speed;
    motion.walk.duration *= stretch;
    motion.walk.elapsed *= stretch;
    motion.speed = speed;
}

// Stops without calling onMoveEnd.
void MoveObjectWrapper::StopMove() {
    if (!motion_) return;
    motion_->path.clear();
    motion_->isOnPiece = false;
    ClearMoveState(kMove | kPath);
}

// Plans the rest of the way anew from where the element is now, for example after it took over
// another's way.
void MoveObjectWrapper::WalkOn() {
    if (!IsMoving()) return;
    Motion& motion = *motion_;
    if (motion.running & kPath) {
        // Between two pieces the first point is the one just reached, so it is dropped. During a
        // piece it is the goal and has to stay.
        if (!motion.isOnPiece && !motion.path.empty()) motion.path.erase(motion.path.begin());
        return Go(motion.path, motion.speed, motion.turnTime);
    }
    motion.from = OnGround(GetInfo()->m_pos);
    motion.walk = {0, TimeFor(motion.from, motion.to, motion.speed)};
}

void MoveObjectWrapper::TakeWayFrom(MoveObjectWrapper& other) {
    if (!other.IsMoving()) return;
    const Motion& way = *other.motion_;
    // The other's callbacks, start and clock are not taken: WalkOn sets the start and the clock
    // for this element's own place.
    Motion& motion = Begin(way.running & (kMove | kPath));
    motion.to = way.to;
    motion.path = way.path;
    motion.isOnPiece = way.isOnPiece;
    motion.speed = way.speed;
    motion.turnTime = way.turnTime;
    other.StopMove();
    WalkOn();
}

// ---- Turning and scaling ----

void MoveObjectWrapper::RotateTo(float direction, float time) {
    float& current = GetInfo()->m_euler.y;
    // Changes the stored angle itself, to one between -180 and 180.
    current = std::remainder(current, 360.0f);
    // The shorter way round: from 350 to 10 the stored angle becomes -10 and the turn is 20, not
    // -340.
    const float turn = std::remainder(direction - current, 360.0f);
    // Written as a negation so that an angle that is not a number ends here too. No turn starts
    // then, and onRotateEnd isn't called.
    if (!(std::abs(turn) >= 1e-5f)) return;
    Motion& motion = Begin(kTurn);
    motion.turn = {0, time};
    motion.turnFrom = current;
    motion.turnTo = current + turn;
}

void MoveObjectWrapper::RotateToPos(Vector3 point, float time) {
    constexpr float kSamePlace = 0.001f;
    const Vector3 way = OnGround(point - GetInfo()->m_pos);
    // OnGround has set y or z to 0, so their sum is the other ground axis. A point this close
    // gives no usable direction.
    if (std::abs(way.x) < kSamePlace && std::abs(way.y + way.z) < kSamePlace) return;
    RotateTo(DirectionOf(way), time);
}

void MoveObjectWrapper::RotateByDir(Vector3 direction, float time) {
    constexpr float kWithoutDirection = 90;
    const bool hasDirection = !(OnGround(direction) == Vector3());
    // Without a direction on the ground it turns to a fixed 90 degrees.
    RotateTo(hasDirection ? DirectionOf(direction) : kWithoutDirection, time);
}

void MoveObjectWrapper::StepTurn(float seconds) {
    Motion& motion = *motion_;
    motion.turn.elapsed += seconds;
    SetRotate(engine::Lerp(motion.turnFrom, motion.turnTo, motion.turn.Part()));
    if (!motion.turn.IsOver()) return;
    ClearMoveState(kTurn);
    const RotateEndCallback callback = motion.onRotateEnd;
    engine::Guard("what follows a turn", [&] { callback(GetRotate()); });
}

void MoveObjectWrapper::ScaleTo(float scale, float time) {
    Motion& motion = Begin(kScale);
    motion.scale = {0, time};
    // Starts from the present size, so a new call during a change goes on smoothly. The goal is
    // the same on all axes.
    motion.scaleFrom = GetScale();
    motion.scaleTo = engine::kOne * scale;
}

void MoveObjectWrapper::StepScale(float seconds) {
    Motion& motion = *motion_;
    motion.scale.elapsed += seconds;
    SetScale(engine::Lerp(motion.scaleFrom, motion.scaleTo, motion.scale.Part()));
    if (!motion.scale.IsOver()) return;
    ClearMoveState(kScale);
    const MoveTimerCallback callback = motion.onScaleEnd;
    engine::Guard("what follows a change of size", [&] { callback(); });
}

void MoveObjectWrapper::StopRotateAndScale() {
    if (!motion_) return;
    // With the path empty, the next StepPath finds no further piece, clears kPath and calls
    // onMoveEnd. A walk begun by MoveTo goes on.
    motion_->path.clear();  // a walk ends where it is, and tells so
    motion_->isOnPiece = false;
    ClearMoveState(kTurn | kScale);
}

// ---- Hanging on others ----

void MoveObjectWrapper::SetParent(engine::Node* parent) {
    engine::Node* node = GetNode();
    // Without a node there is nothing to hang up, but a null parent still passes, to forget the
    // one remembered.
    if (parent && !node) return;
    // Hanging a node below its own child would make a ring.
    if (parent && parent->GetTransform().IsChildOf(node->GetTransform()))
        return engine::Log::Error(parent->name + "不能把自己挂到kq自己上面--资源名字" +
                                  GetInfo()->m_strResName.value_or(""));
    parent_ = parent;
    // An inactive element only remembers its parent, and ApplyActive hangs it there later. Taking
    // it off is done at once.
    if (node && (IsActive() || !parent))
        node->GetTransform().SetParent(parent ? &parent->GetTransform() : nullptr, false);
}

void MoveObjectWrapper::ApplyActive() {
    ObjectWrapper::ApplyActive();
    if (IsActive() && parent_ && GetNode()) GetNode()->GetTransform().SetParent(&parent_->GetTransform(), false);
}

}  // namespace object
