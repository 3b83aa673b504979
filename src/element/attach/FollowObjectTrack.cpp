/*
 * Keeps an object at a part of a figure by working out its place anew on each update. PlaceBeside
 * serves Begin and OnUpdate alike; OnUpdate adds the offset that Show has settled, so a random
 * offset stays the same while the object moves. A figure that isn't ready makes Begin fail, but
 * later EndOnLost decides whether the track ends.
 */
#include "element/attach/FollowObjectTrack.h"

#include "core/questions/SceneProxy.h"
#include "element/data/RecordStream.h"

namespace element {

using engine::Vector3;
using object::DisplayObject;

void FollowObjectTrackData::Transfer(RecordStream& stream) {
    AttachPosTrackData::Transfer(stream);
    stream.Enum(FIELDS(AttachPoint), &core::ModelPartUtil::ToPartType);
    stream(FIELDS(EndOnLost));
    stream.Since(39, FIELDS(StickToGround));
}

namespace {

/// It plays one of the animations that end its life.
bool IsFalling(const DisplayObject& figure) {
    const int animation = figure.GetCurAnimId();
    return animation == 10 || animation == 39;
}

}  // namespace

bool FollowObjectTrack::Prepare() {
    return AttachPosTrack::Prepare() && (!Record<FollowObjectTrackData>().EndOnLost || WatchTrackObject());
}

bool FollowObjectTrack::Begin() {
    const std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    return figure && Show(PlaceBeside(*figure), false);
}

bool FollowObjectTrack::OnUpdate(float) {
    const auto& record = Record<FollowObjectTrackData>();
    // Until the object is ready there is nothing to move, but the track must go on.
    if (!Object().IsReady()) return true;
    const std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    if (!figure) return !record.EndOnLost;
    if (record.EndOnLost && IsFalling(*figure)) return false;
    Object()->SetVisible(figure->IsDisplayReallyShow(false));
    Object()->SetPos(PlaceBeside(*figure) + Offset());
    // Without UseYaw the object is turned towards the other figure's place, as long as that figure
    // is ready.
    const std::shared_ptr<DisplayObject> other = record.UseYaw ? nullptr : OtherFigure().GetReady();
    if (other) Object()->SetDirection(other->GetMapPlace());
    return true;
}

Vector3 FollowObjectTrack::PlaceBeside(const DisplayObject& figure) {
    const auto& record = Record<FollowObjectTrackData>();
    Vector3 place;
    GetPosition(TrackFigure(), record.OnSource, record.AttachPoint, place);
    if (!record.StickToGround) return place;
    constexpr core::WorldType world = core::WorldType::eTrueWorld;
    // Only the height is replaced; x and z stay those of the attach point. Outside the true world
    // the figure's own height stands in for the ground.
    place.y = Param().WorldType == world ? core::Ask<core::SceneProxy>().GetHeight(world, place.x, place.z)
                                         : figure.GetMapPlace().y;
    return place;
}

}  // namespace element
