/*
 * Sends out a ring of objects from one point of a figure and lets each wander by itself. Begin
 * works out the shared origin and scale, CreateUnit builds each object and hands its unit a
 * Flight, and OnUpdate steps the units until all have finished. A unit calculates in a plane of
 * two coordinates; its constructor and Place decide whether these are x and z or, for the 2D kind,
 * x and y.
 */
#include "element/attach/RandomFlyTrack.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/math/MathEx.h"
#include "element/data/RecordStream.h"
#include "engine/log/Log.h"

namespace element {

using engine::kPi;
using engine::Vector2;
using engine::Vector3;
using object::DisplayObject;
using object::MoveObjectWrapper;

void RandomFlyTrackData::Transfer(RecordStream& stream) {
    AttachBoneTrackData::Transfer(stream);
    stream(FIELDS(Speed, UnitCount, WanderRadius, SpareValue));
}

// ---- One of them ----

RandomFlyUnit::RandomFlyUnit(OwnedObject object, Vector3 start)
    : RandomFlyUnit(std::move(object), Vector2{start.x, start.z}) {}
RandomFly2DUnit::RandomFly2DUnit(OwnedObject object, Vector3 start)
    : RandomFlyUnit(std::move(object), Vector2{start.x, start.y}) {}

void RandomFlyUnit::SetData(const Flight& flight) {
    flight_ = flight;
    // Degrees come in and radians are kept: a yaw of 90 becomes about 1.57.
    heading_ = flight.yaw * engine::kDegToRad;
}

void RandomFlyUnit::Update(float step) {
    if (isFinished_) return;
    elapsed_ += step;
    if (elapsed_ > flight_.lifetime) return Destory();
    const float firstTurn = 2 / flight_.speed;
    // The first turn comes once the unit has had time to fly 2 units, at speed 15 after about 0.13
    // seconds. Later ones wait a fifth of the remaining span: with a span of 4, about 0.77 seconds
    // each.
    if (elapsed_ - lastTurn_ >= (hasTurned_ ? (flight_.span - firstTurn) / 5 : firstTurn)) {
        // The exchange yields the old flag, so the first turn draws from the wider range and later
        // ones from half of it.
        Turn(std::exchange(hasTurned_, true) ? 2 * kPi : 4 * kPi);
        lastTurn_ = elapsed_;
    }
    heading_ += turnRate_ * step;
    position_ += Vector2{std::cos(heading_), std::sin(heading_)} * (flight_.speed * step);
    if (object_) Place(*object_.Get(), position_);
}

void RandomFlyUnit::Turn(float range) {
    const Vector2 home = origin_ - position_;
    // The distance is checked only when a turn is due, so a unit can fly beyond the leash in
    // between. It then heads straight for its origin until the next turn.
    if (std::hypot(home.x, home.y) > flight_.leash) {
        turnRate_ = 0;
        heading_ = std::atan2(home.y, home.x);
        return;
    }
    turnRate_ = core::MathEx::RandomRange(-range, range);
    // Slow rates are pushed outwards by half a turn a second, keeping their sign: 1 becomes about
    // 4.14 and -1 about -4.14. Only an exact 0 still flies straight.
    if (turnRate_ != 0 && std::abs(turnRate_) <= kPi) turnRate_ += std::copysign(kPi, turnRate_);
}

void RandomFlyUnit::Place(MoveObjectWrapper& object, Vector2 position) const {
    // The direction is given the new position before the object is moved there; after the move
    // this would be the object's own place.
    object.SetDirection({position.x, 0, position.y});
    object.SetPosXZ(position.x, position.y);
}
void RandomFly2DUnit::Place(MoveObjectWrapper& object, Vector2 position) const {
    object.SetDirection({position.x, position.y, 0});
    object.SetPosXY(position.x, position.y);
}

// ---- All of them ----

bool RandomFlyTrack::Begin() {
    const auto& record = Record<RandomFlyTrackData>();
    const std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    if (!figure) return false;
    Vector3 origin, scale = engine::kOne;
    GetPosition(TrackFigure(), record.OnSource, record.AttachPoint, origin);
    origin += TurnedOffset(*figure);
    if (record.ScaleWithObject || Param().ScaleWithObject) scale = figure->GetRootNode()->GetScale();
    ApplyParamScale(scale);
    hasBegun_ = true;
    // A count of 0 skips the loop, and with it the division by count; the next OnUpdate then finds
    // no unit alive and returns false.
    const std::uint32_t count = std::min(record.UnitCount, kMostUnits);
    for (std::uint32_t i = 0; i < count; ++i) {
        // The yaws divide the circle evenly: four units start at 0, 90, 180 and 270 degrees.
        if (CreateUnit(origin, scale, 360.0f / static_cast<float>(count) * static_cast<float>(i))) continue;
        engine::Log::Error("creat heilongbo effect failed");
        Finish();
        return false;
    }
    return true;
}

bool RandomFlyTrack::CreateUnit(Vector3 origin, Vector3 scale, float yaw) {
    const auto& record = Record<RandomFlyTrackData>();
    const auto objects = object::DisplayObjectManager::Instance;
    const std::shared_ptr<render::DisplayInfo> info =
        objects ? objects->BuildResourceInfo(record.ResId,
                                             {.world = Param().WorldType, .position = origin, .direction = yaw})
                : nullptr;
    if (!info) return false;
    info->m_scale = scale;
    info->m_uROVMask = Param().ObjectFlags;
    OwnedObject object(info);
    if (!object) return false;
    object->SetUpdateScale(GetSpeed());
    object->SetActive(IsVisible());
    units_.push_back(MakeUnit(std::move(object), origin));
    // Speed and leash grow with the scale's x: at scale 2, a speed of 15 and a radius of 7 become
    // 30 and 14. The span comes from the record, while the lifetime is the track's own Duration.
    units_.back()->SetData({.yaw = yaw,
                            .lifetime = Duration(),
                            .span = record.duration(),
                            .speed = record.Speed * scale.x,
                            .leash = record.WanderRadius * scale.x});
    return true;
}

bool RandomFlyTrack::OnUpdate(float step) {
    // Before Begin has got as far as making units, an empty list doesn't count as the end.
    bool isAnyAlive = !hasBegun_;
    for (const Unit& unit : units_) {
        // The flag is read before the step, so a unit that finishes now still counts as alive and
        // the track ends one update later.
        isAnyAlive |= !unit->IsFinished();
        unit->Update(step);
    }
    return isAnyAlive;
}

void RandomFlyTrack::RefreshVisible() {
    for (const Unit& unit : units_) unit->SetActive(IsVisible());
}

void RandomFlyTrack::OnDestroy(bool restore) {
    units_.clear();
    hasBegun_ = false;
    ObjectTrack::OnDestroy(restore);
}

RandomFlyTrack::Unit RandomFlyTrack::MakeUnit(OwnedObject object, Vector3 start) const {
    return std::make_unique<RandomFlyUnit>(std::move(object), start);
}
RandomFlyTrack::Unit RandomFly2DTrack::MakeUnit(OwnedObject object, Vector3 start) const {
    return std::make_unique<RandomFly2DUnit>(std::move(object), start);
}

Vector3 RandomFlyTrack::TurnedOffset(const DisplayObject&) const {
    return RotateByYaw(Record<RandomFlyTrackData>().AttachOffset, GetTrackYaw());
}
Vector3 RandomFly2DTrack::TurnedOffset(const DisplayObject& figure) const {
    return engine::Quaternion::Euler({0, 0, -figure.GetDirection()}) * Record<RandomFlyTrackData>().AttachOffset;
}

}  // namespace element
