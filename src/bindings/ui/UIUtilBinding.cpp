/*
 * Registers the script class for UI helpers: conversions between world and UI places, mouse and
 * screen measures, flying and shaking parts, graying, visibility and sort order. The work is done
 * by UIUtilBridge and, for what layers and cameras show, by UIShowFacade; the functions here adapt
 * what scripts send and expect. A Part arrives from a script as two ints through the Arrival
 * specialisation below. BindUIUtil registers the functions in two groups and then the variables.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/OnShared.h"
#include "bindings/ui/UIBindings.h"
#include "script/binder/Nilable.h"
#include "script/binder/ScriptManual.h"
#include "ui/panel/UIPanel.h"
#include "ui/scripting/UIUtilBridge.h"
#include "ui/show/UIShowFacade.h"

/// Scripts name a part by two numbers.
template <>
struct bindings::detail::Arrival<ui::UIUtilBridge::Part> : LooseArrival<ui::UIUtilBridge::Part, int, int> {};

namespace bindings {
namespace {

using engine::Vector3;
using script::Need;
using ui::UIShowFacade;
using U = ui::UIUtilBridge;
using Coordinate = engine::Out<float>;
using Numbers = std::shared_ptr<std::vector<int>>;

void Give(Vector3 place, Coordinate x, Coordinate y, Coordinate z) {
    *x = place.x;
    *y = place.y;
    *z = place.z;
}

// The reference part's numbers come before those of the second part. All four are plain ints, so a
// swapped pair still compiles and converts against the wrong part.
void WorldToUILocalPosByGo(const std::vector<float>* world, int refFindId, int refIndex, int findId, int index) {
    U::WorldToUILocalPosByGo(FromList<Vector3>(world), {refFindId, refIndex}, {findId, index});
}

void FlyToPosTweenArrClone(const Numbers& findIds, const Numbers& indexes, int findId, int index) {
    U::FlyToPosTweenArrClone(Need(findIds), Need(indexes), {findId, index});
}

// A missing list of others counts as an empty one, so the facade is handed a vector either way;
// the nullptr default in BindEffects depends on this.
void ShowLayerInCamera(int layer, bool shown, const std::vector<int>* others) {
    UIShowFacade::Instance->LayerIsShowInCamera(layer, shown, others ? *others : std::vector<int>());
}

// A template, so that the type returned by binder.cls need not be spelled out. The object is taken
// by reference, and the functions land in the caller's class.
template <class C>
void BindPlaces(C& c) {
    c.fn("SetUseNotchView", &U::SetUseNotchView);
    c.fn("SetFitWidthHeight", &U::SetFitWidthHeight);
    c.fn("WorldToUILocalPosByGo", &WorldToUILocalPosByGo);
    // Loose lets a Part or a vector arrive as separate numbers: the Part {12, 3} comes from a
    // script as 12 and 3.
    c.fn("WorldToUILocalPosRelative", Loose<&U::WorldToUILocalPosRelative>);
    c.fn("WorldToUILocalPosByGoInHeadPanel", Loose<&U::WorldToUILocalPosByGoInHeadPanel>);
    c.fn("GetRelateMousePiont", &U::GetRelateMousePiont);
    // Calls the vector form once and splits its result, so the two names agree.
    c.fn("GetRelateMousePiontXYZ", [](int findId, int index, Coordinate x, Coordinate y, Coordinate z) {
        Give(U::GetRelateMousePiont(findId, index), x, y, z);
    });
    c.fn("WorldPosToLayoutLocalPos", Loose<&U::WorldPosToLayoutLocalPos>);
    c.fn("WorldPosToLayoutLocalPosQuick", &U::WorldPosToLayoutLocalPosQuick);
    c.fn("GetScreenWidth", &U::GetScreenWidth);
    c.fn("GetScreenHeight", &U::GetScreenHeight);
    c.fn("GetLeftAdpateAnchor", &U::GetLeftAdpateAnchor);
    c.fn("GetRightAdpateAnchor", &U::GetRightAdpateAnchor);
    c.fn("AngleOffset", &U::AngleOffset);
    c.fn("Vector3Rotate", Loose<&U::Vector3Rotate>);
    // Seven names: two vectors of three numbers each, then the angle. The path must match the
    // class name given in BindUIUtil.
    script::NameArguments("luaBridge.utils.UIUtilBridge.Vector3Rotate", "x y z axisX axisY axisZ degrees");
    c.fn("IsLocChange", &U::IsLocChange);
    c.fn("GetMouseWorldPos", &U::GetMouseWorldPos);
    c.fn("GetMouseWorldPosXYZ", [](Coordinate x, Coordinate y, Coordinate z) { Give(U::GetMouseWorldPos(), x, y, z); });
    c.fn("GetMousePosition", &U::GetMousePosition);
    c.fn("GetMousePositionXYZ", [](Coordinate x, Coordinate y, Coordinate z) { Give(U::GetMousePosition(), x, y, z); });
}

// Shares its name with the BindEffects that UIBindings.h declares for a Binder. The call in
// BindUIUtil picks this one because it passes the class object and not the Binder.
template <class C>
void BindEffects(C& c) {
    c.fn("FlyToPosTween", &U::FlyToPosTween);
    c.fn("FlyToPosTweenClone", Loose<&U::FlyToPosTweenClone>);
    c.fn("FlyToPosTweenArrClone", &FlyToPosTweenArrClone);
    c.fn("makeGoGray", &U::makeGoGray, false, false);
    c.fn("makeGoGrayByGO", &U::makeGoGrayByGO, false, false);
    c.fn("ShakeGo", &U::ShakeGo);
    // Goes to the shared UIShowFacade and not to U; CallOn pairs a way to get the object with the
    // method to call on it.
    c.fn("SetLayerVisible", CallOn<&TheOne<UIShowFacade>, &UIShowFacade::SetLayerVisible>, true, false);
    c.fn("LayerIsShowInCamera", &ShowLayerInCamera, nullptr);
    c.fn("GameObjectIsShowInCamera", CallOn<&TheOne<UIShowFacade>, &UIShowFacade::GameObjectIsShowInCamera>);
    c.fn("SetLogPlayerID", &U::SetLogPlayerID);
    c.fn("BindActiveAndChangeParent", Loose<&U::BindActiveAndChangeParent>, true);
    c.fn("BindActiveSetValue", &U::BindActiveSetValue);
    c.fn("SetPanelOffsetByItem", Loose<&U::SetPanelOffsetByItem>);
    c.fn("AddUIEffectSortOrderBind", &U::AddUIEffectSortOrderBind, false);
    c.fn("UIEffectSortOrderAddChild", Loose<&U::UIEffectSortOrderAddChild>);
    c.fn("UIEffectSortOrderUpdateRenderList", &U::UIEffectSortOrderUpdateRenderList);
    // The optional keeps a nil text apart from an empty one, and Need unwraps it before U sees it.
    c.fn("CalculateTextValidLength",
         [](const std::optional<std::string>& text) { return U::CalculateTextValidLength(Need(text)); });
    c.fn("GetPanelInParent", &U::GetPanelInParent);
    c.fn("SetGuidePanelParent", Loose<&U::SetGuidePanelParent>, false);
    c.fn("SetGuideAutoPositionState", Loose<&U::SetGuideAutoPositionState>, false);
    c.fn("SetGuideFixedPositionState", &U::SetGuideFixedPositionState, false);
    c.fn("GetLayerParent", [](engine::Transform* transform) { return U::GetLayerParent(Need(transform)); });
    c.fn("SetFunctionGuidePanelParent", Loose<&U::SetFunctionGuidePanelParent>, true, 0, 0);
    c.fn("GetBoxCollider2DSize", &U::GetBoxCollider2DSize);
    c.fn("ResetParticleSystem", &U::ResetParticleSystem);
    c.fn("SetChildsSpriteDepth", &U::SetChildsSpriteDepth);
}

}  // namespace

void BindUIUtil(script::Binder& binder) {
    auto c = binder.cls<U>("luaBridge.utils.UIUtilBridge");
    c.ctor();
    BindPlaces(c);
    BindEffects(c);
    // The variables are handed over by address and not as values read at this moment.
    c.var("UIScreenLeft", &U::UIScreenLeft);
    c.var("UIScreenRight", &U::UIScreenRight);
    c.var("UIScreenTop", &U::UIScreenTop);
    c.var("UIScreenBottom", &U::UIScreenBottom);
    c.var("UIScreenLeftWithNotch", &U::UIScreenLeftWithNotch);
    c.var("UIScreenRightWithNotch", &U::UIScreenRightWithNotch);
    c.var("UIScreenNotchWidth", &U::UIScreenNotchWidth);
    c.var("Pixel2UI", &U::Pixel2UI);
    c.var("UseNotchView", &U::UseNotchView);
    c.var("_EditorTestAnchor", &U::_EditorTestAnchor);
    c.var("worldPos", &U::worldPos);
}

}  // namespace bindings
