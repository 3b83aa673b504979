/*
 * Asks the scene for a path from the figure's present place to a target and hands the points to
 * the figure's handle, which walks them. The base class searches in x and z; the flat one searches
 * in x and y and picks its search by game type, either by distance or by the figure's width.
 * Nothing is kept between calls, so each call searches anew.
 */
#include "object/features/FindPathFeature.h"

#include "core/config/GameConfig.h"
#include "core/enums/GameTypes.h"
#include "core/questions/SceneProxy.h"
#include "core/service/QualityLevel.h"
#include "engine/objects/Value.h"

namespace object {

ENGINE_DEFINE(FindPathFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.FindPathFeature") {}
ENGINE_DEFINE(FindPath2DFeature, FindPathFeature, "Tessark.ObjectSystem.CoreObject.Features.FindPath2DFeature") {}

using engine::Vector3;

namespace {

core::SceneProxy& Scene() {
    return core::Ask<core::SceneProxy>();
}

/// In the scene, also while it hangs on another one.
Vector3 PlaceOf(const MoveObjectWrapper& figure) {
    return figure.HasParent() ? figure.GetWorldPos() : figure.GetInfo()->m_pos;
}

}  // namespace

PathSlot::Path FindPathFeature::Go(Vector3 target, float speed, float turnTime) {
    if (!Handle()) return {};
    const Vector3 start = PlaceOf(*Handle());
    Path path;
    // A failed search doesn't reach the handle, so this call starts no walk; the caller still gets
    // the path as the search left it.
    if (Scene().FindPath(start.x, start.z, target.x, target.z, path)) Handle()->Go(path, speed, turnTime);
    return path;
}

PathSlot::Path FindPathFeature::GotoPath(const Path& path, float speed, float turnTime) {
    // The points come back even when there is no handle to walk them, so a returned path doesn't
    // prove that the figure moves.
    if (Handle()) Handle()->Go(path, speed, turnTime);
    return path;
}

PathSlot::Path FindPath2DFeature::Go(Vector3 target, float speed, float turnTime) {
    if (!Handle()) return {};
    // Both ways use the handle unchecked, so the test above has to stay in front of them.
    return core::GameConfig::GameType() == core::eRoundGame2D ? GoSized(target, speed, turnTime)
                                                              : GoNearFar(target, speed, turnTime);
}

PathSlot::Path FindPath2DFeature::GoNearFar(Vector3 target, float speed, float turnTime) {
    const Vector3 start = PlaceOf(*Handle());
    const float x = target.x - start.x, y = target.y - start.y;
    Path path;
    // The distance stays squared: a target 3 to the side and 4 up gives 25, and that is what is
    // compared. A near target whose search fails makes isNear false too and goes on to the far
    // search.
    const bool isNear = x * x + y * y <= core::QualityLevel::DirectPathDistance &&
                        Scene().FindPath(start.x, start.y, target.x, target.y, path);
    // A far way that ends before its target is walked as far as it goes.
    if (!isNear && !Scene().FindPathFar(start.x, start.y, target.x, target.y, path) && path.empty()) return path;
    Handle()->Go(path, speed, turnTime);
    return path;
}

PathSlot::Path FindPath2DFeature::GoSized(Vector3 target, float speed, float turnTime) {
    const float size = Handle()->GetScale().x;
    Vector3 start = PlaceOf(*Handle());
    if (Model()) start += Model()->boundsCenter * size;
    // Half the model's width at its present scale: scale 2 and a half width of 0.5 give 1. Without
    // a model the scale alone counts, here 2.
    const float width = size * (Model() ? Model()->boundsHalfWidth : 1);
    Path path;
    if (Scene().FindPathFor(start.x, start.y, target.x, target.y, path, width)) Handle()->Go(path, speed, turnTime);
    return path;
}

}  // namespace object
