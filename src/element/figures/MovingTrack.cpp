/*
 * Runs a subclass's Start, Move and PutToEnd on the figure that TrackFigure gives, or on its
 * walker where MovesMount says so. Begin keeps in isMoving_ whether Start had something to do;
 * without it neither a step nor the end touches the figure. The figure is looked up anew in each
 * step, so the track ends once it is gone.
 */
#include "element/figures/MovingTrack.h"

#include <utility>

#include "core/math/MathEx.h"

namespace element {

using core::MathEx::SignedAngleXY, core::MathEx::SignedAngleXZ;
using object::DisplayObject;

std::shared_ptr<DisplayObject> MovingTrack::Mover(std::shared_ptr<DisplayObject> figure) const {
    return figure && MovesMount() ? figure->GetWalker() : figure;
}

bool MovingTrack::Begin() {
    const std::shared_ptr<DisplayObject> figure = Mover(TrackFigure().GetReady());
    return isMoving_ = figure && Start(figure);
}

bool MovingTrack::OnUpdate(float step) {
    const std::shared_ptr<DisplayObject> figure = isMoving_ ? Mover(TrackFigure().GetReady()) : nullptr;
    return figure && Move(*figure, step);
}

void MovingTrack::OnDestroy(bool restore) {
    // The flag is cleared at once, so a second call doesn't put the figure to its end again.
    const std::shared_ptr<DisplayObject> figure =
        std::exchange(isMoving_, false) ? Mover(TrackFigure().Get()) : nullptr;
    if (figure && restore) PutToEnd(*figure);
}

void MovingTrack::TurnTo(DisplayObject& figure, engine::Vector3 point, bool isFlat) {
    engine::Vector3 place;
    figure.GetPosValue(place);
    // Two equal places have no direction between them.
    if (point.x == place.x && (isFlat ? point.y == place.y : point.z == place.z)) return;
    figure.SetDirection((isFlat ? SignedAngleXY(point, place) : SignedAngleXZ(point, place)) * engine::kRadToDeg);
}

}  // namespace element
