/*
 * Describes a line by a part of the way between two sides of a target, relative, and an offset
 * from there, absolute. The Set methods choose both, while SetHorizontal and SetVertical keep
 * relative and compute the offset that puts the line at a given position. A stream carries only
 * the target's id, so ReadFrom has to come before ResolveReferences, which looks the object up.
 */
#include "ui/widget/AnchorPoint.h"

#include "core/stream/QelmarStream.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIRect.h"
#include "ui/widget/UIView.h"

namespace ui {

ENGINE_DEFINE(AnchorPoint, core::UIDataObject, "Tessark.CommonSystem.UICommon.UI.AnchorPoint") {
    type.Stored("TargetIdTsk", &AnchorPoint::TargetIdTsk)
        .Stored("target", &AnchorPoint::target)
        .Stored("relative", &AnchorPoint::relative)
        .Stored("absolute", &AnchorPoint::absolute)
        .Member("rect", &AnchorPoint::rect)
        .Member("targetCam", &AnchorPoint::targetCam);
}

void AnchorPoint::Set(float newRelative, float newAbsolute) {
    relative = newRelative;
    absolute = UIMath::FloorHalf(newAbsolute);
}

void AnchorPoint::Set(engine::Transform* newTarget, float newRelative, float newAbsolute) {
    target = newTarget;
    Set(newRelative, newAbsolute);
}

void AnchorPoint::SetToNearestEdge(float fromStart, float fromMiddle, float fromEnd) {
    SetToNearest(0, 0.5f, 1, fromStart, fromMiddle, fromEnd);
}

void AnchorPoint::SetToNearest(float relative0, float relative1, float relative2, float absolute0, float absolute1,
                               float absolute2) {
    // Compares the distances without their signs but passes on the signed one: -4, 30 and 64 give
    // relative0 with an offset of -4.
    float a = std::abs(absolute0), b = std::abs(absolute1), c = std::abs(absolute2);
    if (a < b && a < c)
        Set(relative0, absolute0);
    else if (b < a && b < c)
        Set(relative1, absolute1);
    else
        Set(relative2, absolute2);
}

namespace {

engine::Vector3 ToLocal(const engine::Transform* space, engine::Vector3 point) {
    return space ? space->InverseTransformPoint(point) : point;
}

}  // namespace

void AnchorPoint::SetHorizontal(engine::Transform* parent, float localX) {
    if (!target) return;
    // Without a rect the target's own position is the line, and relative plays no part.
    float line = ToLocal(parent, target->Position()).x;
    if (rect) {
        FourPoints sides = rect->GetSides(parent);
        // With sides at 100 and 300 and a relative of 0.5 the line is at 200, so a localX of 230
        // leaves an offset of 30.
        line = engine::Lerp(sides[0].x, sides[2].x, engine::Clamp01(relative));
    }
    absolute = UIMath::FloorHalf(localX - line);
}

void AnchorPoint::SetVertical(engine::Transform* parent, float localY) {
    if (!target) return;
    float line = ToLocal(parent, target->Position()).y;
    if (rect) {
        FourPoints sides = rect->GetSides(parent);
        // For the height, sides[3] stands at relative 0 and sides[1] at 1.
        line = engine::Lerp(sides[3].y, sides[1].y, engine::Clamp01(relative));
    }
    absolute = UIMath::FloorHalf(localY - line);
}

std::optional<FourPoints> AnchorPoint::GetSides(engine::Transform* relativeTo) const {
    if (!target) return std::nullopt;
    if (rect) return rect->GetSides(relativeTo);
    // A target without a rect has sides only if its node has a camera.
    const engine::Camera* camera = target->GetNode().GetComponent<engine::Camera>();
    if (!camera) return std::nullopt;
    return UITools::GetSides(*camera, UITools::MiddleDepth(*camera), relativeTo);
}

bool AnchorPoint::ReadFrom(core::QelmarStream& stream) {
    TargetIdTsk = stream.ReadInt();
    absolute = stream.ReadInt();
    relative = stream.ReadFloat();
    return true;
}

bool AnchorPoint::ResolveReferences(const std::unordered_map<int, engine::AnyHandle>& objects) {
    if (!UIDataObject::ResolveReferences(objects)) return false;
    auto found = objects.find(TargetIdTsk);
    // An id of -1 or one that isn't in the map leaves target as it was and still counts as
    // success.
    if (TargetIdTsk == -1 || found == objects.end()) return true;
    const engine::Object* object = found->second.Peek();
    bool isTransform = object && object->GetType().Is(engine::TypeOf<engine::Transform>());
    target = isTransform ? engine::Handle<engine::Transform>::Cast(found->second) : nullptr;
    return true;
}

void AnchorPoint::CopyTo(core::TrackedObject* to, bool copyFlag) const {
    // The cast isn't checked, so the caller must pass an AnchorPoint.
    auto* other = static_cast<AnchorPoint*>(to);
    other->TargetIdTsk = TargetIdTsk;
    other->absolute = absolute;
    other->relative = relative;
    other->target = target;
    UIDataObject::CopyTo(to, copyFlag);
}

}  // namespace ui
