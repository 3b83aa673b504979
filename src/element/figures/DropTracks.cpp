/*
 * Moves an item of the caller's, either drawn to a mount point or thrown to a fixed landing place.
 * Begin settles the start and the values that hold for the flight, then OnUpdate places the item
 * until it returns false. The drawn item goes on from its last place towards a target that is
 * looked up at each step. The thrown one is placed from the time elapsed since its launch, so the
 * size of the steps doesn't bend its curve. Only the throw has an end position to set in
 * OnDestroy.
 */
#include "element/figures/DropTracks.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/math/MathEx.h"
#include "core/questions/SceneProxy.h"
#include "element/data/RecordStream.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace element {

using core::MathEx::RandomRange;
using engine::Vector3;
using object::DisplayObject;
using object::MoveObjectWrapper;

namespace {
constexpr const char* kNoItem = "elementlocation uninput dropDisplayObjectHandle，can not play drop";
}

// ---- Drawn to somebody ----

void DropFlyTrackData::Transfer(RecordStream& stream) {
    AttachBoneTrackData::Transfer(stream);
    stream(FIELDS(InitialSpeed, Acceleration, FaceDirection, OffsetMin, OffsetMax));
}

bool DropFlyTrack::Begin() {
    const auto& record = Record<DropFlyTrackData>();
    // Only a handle of 0 is reported; an item that has a handle but isn't found ends Begin
    // silently.
    if (item_.Handle() == 0) ReportOnce(kNoItem);
    const std::shared_ptr<DisplayObject> item = item_.Get();
    if (!item) return false;
    item->GetPosValue(place_);
    speed_ = record.InitialSpeed;
    if (!miss_)
        miss_ = {RandomRange(record.OffsetMin.x, record.OffsetMax.x),
                 RandomRange(record.OffsetMin.y, record.OffsetMax.y),
                 RandomRange(record.OffsetMin.z, record.OffsetMax.z)};
    return true;
}

bool DropFlyTrack::OnUpdate(float step) {
    const auto& record = Record<DropFlyTrackData>();
    const std::shared_ptr<DisplayObject> item = item_.Get();
    Vector3 target;
    if (!item || !GetPosition(TrackFigure(), record.OnSource, record.AttachPoint, target)) return false;
    // Begin has filled miss_ before it returns true, which this relies on.
    target += *miss_;
    speed_ += record.Acceleration * step;
    place_ = StepTowards(place_, target, speed_, step);
    item->SetPosXYZ(place_);
    if (record.FaceDirection) item->RotateTo(target, 0);
    // kArrived is held against the squared distance, not the distance.
    return core::MathEx::SqrDistance(place_, target) > ElementDataConst::kArrived;
}

// ---- Thrown to the ground ----

void DropItemTrackData::Transfer(RecordStream& stream) {
    AttachBoneTrackData::Transfer(stream);
    stream(FIELDS(FlightTime, UpSpeed, ScatterMin, ScatterMax, SpinTurns, SpinChild, SpinDistance, SpareFlag,
                  MinLaunchHeight, MaxLaunchHeight));
}

bool DropItemTrack::FindLaunch() {
    const auto& record = Record<DropItemTrackData>();
    return GetPosition(TrackFigure(), record.OnSource, record.AttachPoint, launch_);
}

bool DropItemTrack::Begin() {
    const auto& record = Record<DropItemTrackData>();
    if (item_.Handle() == 0) ReportOnce(kNoItem);
    const std::shared_ptr<DisplayObject> item = item_.GetReady();
    // A launch point captured at Prepare is kept, though the figure may have moved since;
    // otherwise it is looked up now.
    if (!item || (!WasCaptured() && !FindLaunch())) return false;
    const float ground = core::Ask<core::SceneProxy>().GetHeight(Param().WorldType, launch_.x, launch_.z);
    // Over ground at 5, with limits of 1 and 3, the item starts between 6 and 8. The ground is
    // that under the mount point, before the scatter.
    launch_.y = core::MathEx::Clamp(launch_.y, ground + record.MinLaunchHeight, ground + record.MaxLaunchHeight);
    if (const float distance = RandomRange(record.ScatterMin, record.ScatterMax); distance != 0) {
        const float angle = RandomRange(-std::numbers::pi_v<float>, std::numbers::pi_v<float>);
        launch_ += Vector3{std::sin(angle), 0, std::cos(angle)} * distance;
    }
    landing_ = Param().DropPos;
    // Needs launch_ and landing_ in their final form, since speed, fall and spin are all worked
    // out from the way between them.
    PlanWay(*item->GetRootNode());
    return true;
}

void DropItemTrack::PlanWay(const MoveObjectWrapper& item) {
    const auto& record = Record<DropItemTrackData>();
    constexpr float kShortestFlight = 0.01f, kShortestSpin = 0.01f;
    // Keeps the divisions below from zero. A duration above 0 also tells OnUpdate and OnDestroy
    // that a flight is planned.
    duration_ = std::max(record.FlightTime, kShortestFlight);
    elapsed_ = 0;
    const Vector3 way = landing_ - launch_;
    speed_ = {way.x / duration_, record.UpSpeed, way.z / duration_};
    // Solves UpSpeed * t + fall * t * t / 2 = way.y for the end of the flight. With 2 seconds, an
    // UpSpeed of 2 and a drop of 4, the fall is (-4 - 4) * 2 / 4 = -4, and 4 - 8 gives the -4
    // wanted.
    fall_ = engine::kUp * ((way.y - record.UpSpeed * duration_) * 2 / (duration_ * duration_));

    float spins = 1;
    if (record.SpinDistance >= kShortestSpin)
        spins = std::trunc(std::max(Vector3{way.x, 0, way.z}.Magnitude() / record.SpinDistance, 1.0f));
    spin_ = record.SpinTurns * (spins * 360 / duration_);
    const engine::Transform& place = item.GetNode()->GetTransform();
    child_ = record.SpinChild ? place.Child(0) : nullptr;

    const std::vector<engine::Renderer*> seen = item.GetNode()->GetComponentsInChildren<engine::Renderer>(true);
    middle_ = seen.empty() ? Vector3() : seen.front()->GetBounds().center - place.Position();
    pivot_ = place.InverseTransformPoint(place.Position() + middle_);
}

void DropItemTrack::Turn(MoveObjectWrapper& item, Vector3 angles) const {
    if (child_)
        child_->SetEulerAngles(angles);
    else
        item.SetEuler(angles);
}

bool DropItemTrack::OnUpdate(float step) {
    const std::shared_ptr<DisplayObject> item = item_.GetReady();
    if (!item || duration_ == 0) return false;
    elapsed_ += step;
    const Vector3 angles = spin_ * elapsed_;
    // Has to come before the pivot is transformed below, which must see the new rotation.
    Turn(*item->GetRootNode(), {std::fmod(angles.x, 360.0f), std::fmod(angles.y, 360.0f), std::fmod(angles.z, 360.0f)});
    const engine::Transform& place = item->GetRootNode()->GetNode()->GetTransform();
    const Vector3 turned = place.TransformPoint(pivot_) - place.Position();
    // The last two terms shift the item so that its middle, not its origin, follows the curve.
    // Where only the child turns, the item's own rotation stays, and they cancel out.
    item->SetPosXYZ(launch_ + (speed_ + fall_ * (elapsed_ / 2)) * elapsed_ + middle_ - turned);
    // A flight of 6 seconds ends at 5.94; OnDestroy covers the rest by putting the item on
    // landing_.
    return elapsed_ / duration_ < 0.99f;
}

void DropItemTrack::OnDestroy(bool restore) {
    const std::shared_ptr<DisplayObject> item = restore && duration_ > 0 ? item_.GetReady() : nullptr;
    if (item) {
        item->SetPosXYZ(landing_);
        Turn(*item->GetRootNode(), {0, -135, 0});
    }
    // Marks the flight as over, so that a second call doesn't put the item down again.
    duration_ = 0;
    ObjectTrack::OnDestroy(restore);
}

}  // namespace element
