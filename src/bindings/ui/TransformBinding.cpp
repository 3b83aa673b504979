/*
 * Lets scripts read, set and convert the places, angles and scales of UI parts, and move parts to
 * other parents. At turns findId and index into a transform. The templates Value, Set and Point
 * take a Transform method as their parameter, so BindTransforms makes a script function by naming
 * that method. The XYZ forms hand back three floats in place of a vector. Conversions into a layer
 * take a layer number instead of a part and go through UIShowFacade.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/scene/Node.h"
#include "ui/show/UIShowFacade.h"
#include "ui/templates/UITransformUtil.h"

namespace bindings {
namespace {

using engine::Quaternion;
using engine::Transform;
using engine::Vector3;
using Coordinate = engine::Out<float>;

// Has no members: it stands as the type under which the functions are registered, since they take
// ids instead of an object.
struct TransformBridge {};

Transform& At(int findId, int index) {
    return ui::NeedPart(findId, index, ui::PartRules::kWidget).GetTransform();
}

/// A value of a transform, in the forms in which scripts read it.
template <Vector3 (Transform::*get)() const>
struct Value {
    static Vector3 Get(int findId, int index) { return (At(findId, index).*get)(); }
    // The floats are plain references and are overwritten unread, while GiveXYZ has engine::Out
    // parameters. The signatures differ, so moving a script name from one to the other changes
    // what the binder is given.
    static void GetXYZ(int findId, int index, float& x, float& y, float& z) {
        const Vector3 value = Get(findId, index);
        x = value.x, y = value.y, z = value.z;
    }
    static void GiveXYZ(int findId, int index, Coordinate x, Coordinate y, Coordinate z) {
        GetXYZ(findId, index, *x, *y, *z);
    }
};

template <void (Transform::*set)(Vector3)>
void Set(int findId, int index, Vector3 value) {
    (At(findId, index).*set)(value);
}

template <Vector3 (Transform::*convert)(Vector3) const>
struct Point {
    static Vector3 Get(int findId, int index, Vector3 point) { return (At(findId, index).*convert)(point); }
    static void GetXYZ(int findId, int index, float& x, float& y, float& z) {
        // All three coordinates go into the call before x is written, as the same variables carry
        // the point in and the result out.
        const Vector3 point = Get(findId, index, {x, y, z});
        x = point.x, y = point.y, z = point.z;
    }
};

/// Zero for an unknown layer.
Vector3 ToLayer(Vector3 point, int layer) {
    const Transform* space = ui::UIShowFacade::Instance->GetLayer(layer);
    return space ? space->InverseTransformPoint(point) : Vector3();
}

// Converts in place, like Point::GetXYZ. With an unknown layer (5, 2, 0) becomes (0, 0, 0).
void ToLayerXYZ(float& x, float& y, float& z, int layer) {
    const Vector3 point = ToLayer({x, y, z}, layer);
    x = point.x, y = point.y, z = point.z;
}

// Both parts are looked up before anything moves, so if either is missing the hierarchy stays as
// it was and the script gets false.
bool SetParent(int findId, int index, int parentFindId, int parentIndex, bool resetPosition) {
    engine::Node* child = ui::FindPart(findId, index, ui::PartRules::kWidget);
    engine::Node* parent = ui::FindPart(parentFindId, parentIndex, ui::PartRules::kWidget);
    if (!child || !parent) return false;
    ui::UITransformUtil::SetParentObject(*child, *parent, resetPosition);
    return true;
}

}  // namespace

void BindTransforms(script::Binder& binder) {
    auto c = binder.cls<TransformBridge>("luaBridge.UIBridge.TransformBridge");
    c.fn("ResetTransform", [](int findId, int index) { ui::UITransformUtil::ResetTransform(At(findId, index), true); });
    c.fn("RemoveParent", [](int findId, int index) { At(findId, index).SetParent(nullptr); });
    c.fn("SetParentToLayer",
         [](int findId, int index, int layer) { ui::UIShowFacade::Instance->SetParentToLayer(findId, index, layer); });
    // The trailing true is the default for resetPosition.
    c.fn("SetParent", &SetParent, true);
    c.fn(
        "SetParentActive",
        [](int findId, int index, bool active) {
            ui::UITransformUtil::SetParentActive(At(findId, index).GetNode(), active);
        },
        true);

    using T = Transform;
    using Place = Value<&T::Position>;
    using LocalPlace = Value<&T::LocalPosition>;
    using Angles = Value<&T::EulerAngles>;
    using LocalAngles = Value<&T::LocalEulerAngles>;
    using Scale = Value<&T::LossyScale>;
    using LocalScale = Value<&T::LocalScale>;
    c.fn("GetPosition", &Place::Get).fn("GetPositionXYZ", &Place::GetXYZ);
    c.fn("GetRotate", &Angles::Get).fn("GetRotateXYZ", &Angles::GetXYZ);
    c.fn("GetLocalRotate", &LocalAngles::Get).fn("GetLocalRotateXYZ", &LocalAngles::GetXYZ);
    c.fn("GetLocalPosition", &LocalPlace::Get).fn("GetLocalPositionXYZ", &LocalPlace::GiveXYZ);
    // Reads the same angles as GetRotate and, on the next line, GetLocalRotate; the XYZ names
    // differ from those in using the engine::Out form.
    c.fn("GetEulerAngles", &Angles::Get).fn("GetEulerAnglesXYZ", &Angles::GiveXYZ);
    c.fn("GetLocalEulerAngles", &LocalAngles::Get).fn("GetLocalEulerAnglesXYZ", &LocalAngles::GiveXYZ);
    // World scale comes from LossyScale and has no setter here; scripts change the scale through
    // SetLocalScale.
    c.fn("GetScale", &Scale::Get).fn("GetScaleXYZ", &Scale::GiveXYZ);
    c.fn("GetLocalScale", &LocalScale::Get).fn("GetLocalScaleXYZ", &LocalScale::GiveXYZ);

    c.fn("SetPosition", Loose<&Set<&T::SetPosition>>);
    c.fn("SetLocalPosition", Loose<&Set<&T::SetLocalPosition>>);
    c.fn("SetRotate", Loose<&Set<&T::SetEulerAngles>>);
    c.fn("SetLocalRotate", Loose<&Set<&T::SetLocalEulerAngles>>);
    c.fn("SetEulerAngles", Loose<&Set<&T::SetEulerAngles>>);
    c.fn("SetLocalEulerAngles", Loose<&Set<&T::SetLocalEulerAngles>>);
    c.fn("SetLocalScale", Loose<&Set<&T::SetLocalScale>>);

    using Inwards = Point<&T::InverseTransformPoint>;
    using Outwards = Point<&T::TransformPoint>;
    // The matrix names and InverseTransformPoint share one function, so a change to Inwards
    // reaches both.
    c.fn("WorldToLocalMatrixMultiplyPoint3x4", Loose<&Inwards::Get>);
    c.fn("WorldToLocalMatrixMultiplyPoint3x4XYZ", &Inwards::GetXYZ);
    c.fn("InverseTransformPoint", Loose<&Inwards::Get>).fn("InverseTransformPointXYZ", &Inwards::GetXYZ);
    c.fn("TransformPoint", Loose<&Outwards::Get>).fn("TransformPointXYZ", &Outwards::GetXYZ);
    c.fn("WorldToLocalMatrixMultiplyPoint3x4InHeadPanel", Loose<&ToLayer>);
    c.fn("WorldToLocalMatrixMultiplyPoint3x4InHeadPanelXYZ", &ToLayerXYZ);
    c.ctor();
}

}  // namespace bindings
