/*
 * Gives scripts their functions for figures, under luaBridge.manager.DisplayBridgeManager. A
 * script names a figure by a numeric handle, which FindFigure looks up in the
 * DisplayObjectManager. Many entries go through IfThere or Must, given either a DisplayObject
 * method or a small helper here that takes a DisplayObject& and reorders, packs or drops script
 * arguments to suit the call behind it. BindDisplay creates the class object once and passes it
 * through the Bind functions, so their entries all land in the same script class.
 */
#include <optional>

#include "bindings/engine/OnService.h"
#include "bindings/manager/Figures.h"
#include "bindings/manager/ManagerBindings.h"
#include "bridge/display/DisplayBridgeManager.h"
#include "element/manager/ElementCombineManager.h"
#include "engine/log/Log.h"
#include "object/floating/FloatStringManager.h"
#include "object/photostage/PhotoStageManager.h"
#include "object/registry/DisplayObjectService.h"
#include "script/binder/ScriptDelegate.h"
#include "script/binder/ScriptManual.h"

namespace bindings {

// Hands back a shared owner, so the figure outlives the call for as long as the caller keeps the
// result. The result is null while there is no manager, so a caller has to test it or be content
// to pass a null on.
std::shared_ptr<object::DisplayObject> FindFigure(std::uint32_t handle) {
    return object::DisplayObjectManager::Instance ? object::DisplayObjectManager::Instance->GetDisplayObject(handle)
                                                  : nullptr;
}

// Uses the handle as an index into the manager's list, where FindFigure asks the manager. With 5
// entries, handle 4 gives whatever entry 4 holds, which may be null, and handle 5 gives null
// because of the size test. The raw pointer owns nothing, so don't keep it beyond the figure's
// life.
object::DisplayObject* PeekFigure(std::uint32_t handle) {
    if (!object::DisplayObjectManager::Instance) return nullptr;
    const auto figures = object::DisplayObjectManager::Instance->GetDisplayObjects();
    return handle < figures.size() ? figures[handle].get() : nullptr;
}

namespace {

using bridge::DisplayBridgeManager;
using element::ElementCombineManager;
using engine::Color;
using engine::Out;
using engine::Vector3;
using object::DisplayObject;
using object::DisplayObjectService;
using Part = core::eBoneName;
using Bound = script::Class<DisplayBridgeManager>;
using Floats = const std::vector<float>*;

// ---- Their life ----

std::uint32_t CreateDisplayObject(int displayId, engine::Vector2 position, float direction, float scale, bool important,
                                  bool show, int initedCallback, int /*ignored*/, int moveEndCallback, int pickKind,
                                  core::WorldType world, bool animEventSubscribe, bool effectLod) {
    // Designated initializers must follow the order in which the fields are declared, which is why
    // world stands before the callbacks here although scripts pass it after pickKind. The unnamed
    // int between the two callbacks is not handed on; it only keeps the later arguments in their
    // places.
    return DisplayBridgeManager::CreateDisplayObject({.displayId = displayId,
                                                      .position = position,
                                                      .direction = direction,
                                                      .scale = scale,
                                                      .important = important,
                                                      .show = show,
                                                      .world = world,
                                                      .initedCallback = initedCallback,
                                                      .moveEndCallback = moveEndCallback,
                                                      .pickKind = pickKind,
                                                      .animEventSubscribe = animEventSubscribe,
                                                      .effectLod = effectLod});
}
void OnInited(const std::shared_ptr<DisplayObject>& object, int callback, const engine::Value& userData) {
    // The bridge takes a reference, so a null figure has to be turned into an exception before it
    // is dereferenced.
    if (!object) throw engine::NullReferenceError("DisplayObject");
    DisplayBridgeManager::DisplayObjectInitedCallback(*object, callback, userData);
}
/// Scripts don't hear of a figure's end.
void OnDestroyed(const std::shared_ptr<DisplayObject>&, int) {}

// Logs an error under the given name when the handle finds nothing, but still returns null, so
// both callers test the result before using it.
std::shared_ptr<DisplayObject> FindImportant(std::uint32_t handle, const char* name) {
    auto object = FindFigure(handle);
    if (!object) engine::Log::Error(std::string(name) + " Invalid display handle = " + std::to_string(handle));
    return object;
}
void SetDisplayImportant(std::uint32_t handle, bool important) {
    if (const auto object = FindImportant(handle, "EngineBridge.SetDisplayImportant"))
        object->SetImportantDisplayObject(important);
}
bool IsDisplayImportant(std::uint32_t handle) {
    const auto object = FindImportant(handle, "EngineBridge.IsImportantDisplay");
    // A handle without a figure counts as not important, once the error has been logged.
    return object && object->ImportantDisplayObject();
}

void BindLife(Bound& c) {
    // The seven trailing values line up with the last seven parameters, initedCallback to
    // effectLod, and serve a script that leaves those off. A new parameter at the end needs its
    // own value here, or the others shift by one.
    c.fn("CreateDisplayObject", Loose<&CreateDisplayObject>, 0, 0, 0, 0, 0, false, false);
    // There are fourteen names for thirteen parameters, because Loose spreads the position into x
    // and y. Keep the names in step with the parameters of CreateDisplayObject, including the
    // unused one.
    script::NameArguments("luaBridge.manager.DisplayBridgeManager.CreateDisplayObject",
                          "figure x y direction scale isImportant isShown onReady unused onMoveEnd pickKind world "
                          "hearsAnimationEvents hasSimplerEffects");
    c.fn("GetDisplayObject", &FindFigure);
    c.fn("DeleteDisplayObject", OnService<&DisplayObjectService::DeleteDisplayObject>);
    // True for a handle that finds no figure, and so for every handle while there is no manager.
    c.fn("isNullObj", [](std::uint32_t handle) { return !FindFigure(handle); });
    c.fn("IsInited", Must<&DisplayObject::IsInited>);
    c.fn("GetDisplayHandle", IfThere<&DisplayObject::GetDisplayHandle>);
    c.fn("SetDisplayImportant", &SetDisplayImportant);
    c.fn("IsDisplayImportant", &IsDisplayImportant);
    // Clears a static flag, so it concerns the manager class as a whole and not one figure.
    // Nothing bound here sets it again.
    c.fn("DisableCorvaShieldStrategy", [] { object::DisplayObjectManager::s_bUseShieldStrategy = false; });
    c.fn("DisplayObjectInitedCallback", &OnInited);
    c.fn("DisplayObjectDestroyCallback", &OnDestroyed);
    c.fn("DisplayObjectMoveEndCallback", &DisplayBridgeManager::DisplayObjectMoveEndCallback);
    // Scripts pass a handle, while the stage takes the figure itself. The lookup isn't tested, so
    // an unknown handle reaches the stage as a null figure.
    c.fn("SetDisplayObject", [](int stage, std::uint32_t handle, int position) {
        bridge::ServiceOf<object::PhotoStageManager>().SetDisplayObject(stage, FindFigure(handle), position);
    });

    // This and the next two take their arguments and do nothing with them, so a script may call
    // them without effect. The answer is false whatever the handle.
    c.fn("IsCanBindLuaObj", [](std::uint32_t) { return false; });
    c.fn("BindLua", [](std::uint32_t, const script::ScriptTable&) {});
    c.fn("ShowGUI", [](std::uint32_t, const std::string&, float, float, float) {});
}

// ---- Whether they are seen ----

void BindVisibility(Bound& c) {
    c.fn("IsShow", IfThere<&DisplayObject::IsShow>);
    c.fn("IsShowing", IfThere<&DisplayObject::IsShowing>);
    c.fn("IsDisplayReallyShow", IfThere<&DisplayObject::IsDisplayReallyShow>, false);
    c.fn("GetDisPlayVisible", IfThere<&DisplayObject::GetDisPlayVisible>);
    c.fn("IsVisibleAndShow", IfThere<&DisplayObject::IsVisibleAndShow>);
    c.fn("SetVisible", IfThere<&DisplayObject::SetVisible>);
    c.fn("SetShow", IfThere<&DisplayObject::SetShow>);
    c.fn("GetShield", IfThere<&DisplayObject::bShield>);
    c.fn("SetShield", IfThere<&DisplayObject::SetShield>);
}

// ---- Where they are ----

Vector3 GetPosValue(std::uint32_t handle, Vector3 otherwise) {
    // The figure writes its position into the caller's fallback, which is then returned either
    // way. With a fallback of (1, 2, 3) and no such figure, the script gets (1, 2, 3) back.
    if (const auto object = FindFigure(handle)) object->GetPosValue(otherwise);
    return otherwise;
}
void GetPosValueXYZ(std::uint32_t handle, Out<float> x, Out<float> y, Out<float> z) {
    // Without a figure the three outputs are set from a default Vector3, so a script can't tell a
    // missing figure by them.
    const Vector3 position = GetPosValue(handle, {});
    x = position.x, y = position.y, z = position.z;
}
bool IsInPathing(DisplayObject& object) {
    // A figure counts as on its way while its move path still holds something.
    return !object.GetMovePath().empty();
}

void BindPlaces(Bound& c) {
    c.fn("SetPos", IfThere<&DisplayObject::SetPos>);
    c.fn("SetPosXYZ", IfThere<&DisplayObject::SetPosXYZ>);
    c.fn("GetPosValue", Loose<&GetPosValue>);
    c.fn("GetPosValueXYZ", &GetPosValueXYZ);
    // Goes straight to the method that fills in a vector, where GetPosValue above returns one and
    // lets the script choose the fallback.
    c.fn("GetPosValueRef", IfThere<&DisplayObject::GetPosValue>);
    c.fn("SetHeightOffset", IfThere<&DisplayObject::SetHeightOffset>);
    c.fn("GetHeadNameHeight", IfThere<&DisplayObject::GetHeadNameHeight, 2>);
    c.fn("SetSize", IfThere<&DisplayObject::SetSize>);

    c.fn("GetDirection", IfThere<&DisplayObject::GetDirection>);
    c.fn("SetDirection", IfThere<&DisplayObject::SetDirection>);
    c.fn("GetDirectionXYZ", IfThere<&DisplayObject::GetDirectionXYZ>);
    c.fn("SetDirectionXYZ", IfThere<&DisplayObject::SetDirectionXYZ>);
    c.fn("SetEuler", IfThere<&DisplayObject::SetEuler>);
    c.fn("RotateTo", IfThere<&DisplayObject::RotateTo>);
    c.fn("RotateByDir", IfThere<&DisplayObject::RotateByDir>);
    c.fn("StopRotate", IfThere<&DisplayObject::StopRotate>);

    c.fn("SetMoveSpeed", Must<&DisplayObject::SetMoveSpeed>);
    c.fn("StopMove", IfThere<&DisplayObject::StopMove>);
    c.fn("IsInPathing", IfThere<&IsInPathing>);
}

// ---- How they look ----

void SetCastOutline(DisplayObject& object, bool on, Floats color, Floats second, float width) {
    // The two colours come as lists of floats and not as loose numbers, so each is converted to a
    // Color before the call.
    object.SetCastOutline(on, FromList<Color>(color), FromList<Color>(second), width);
}
// The last bool is accepted for the sake of the script's argument list and has no effect; the same
// goes for the two setters below.
void SetPropertyColor(DisplayObject& object, int id, float r, float g, float b, float a, bool) {
    object.SetPropertyColor(id, {r, g, b, a});
}
void SetPropertyVector4(DisplayObject& object, int id, engine::Vector4 value, bool) {
    object.SetPropertyVector4(id, value);
}
void SetPropertyValue(DisplayObject& object, int id, float value, bool) {
    object.SetPropertyValue(id, value);
}
void SetMaterialProperty(DisplayObject& object, const std::string& part, const std::string& property,
                         engine::Vector4 value) {
    object.SetMaterialProperty(part, property, value);
}
void ChangeDisplayMaterial(DisplayObject& object, Part part, const std::string& suit) {
    // Scripts give the part first and the suit second, while the method wants them the other way
    // round.
    object.ChangeDisplayMaterial(suit, part);
}
void ChangeWholeMaterial(DisplayObject& object, const std::string& suit) {
    // Has no part to give, so it passes the end value of the enum in place of one.
    object.ChangeDisplayMaterial(suit, Part::ePart_end);
}

void BindLooks(Bound& c) {
    c.fn("SetColor", IfThere<&DisplayObject::SetColor>);
    c.fn("SetVecColor", IfThere<&DisplayObject::SetVecColor>);
    c.fn("ResetColor", IfThere<&DisplayObject::ResetColor>);
    c.fn("ForceSetAlpha", IfThere<&DisplayObject::ForceSetAlpha>);
    c.fn("SetCastOutline", IfThere<&SetCastOutline>);
    c.fn("SetLayer", IfThere<&DisplayObject::SetLayer>);

    // Needs no figure: it turns a property's name into a number, the form in which the three
    // SetProperty functions below take their id.
    c.fn("GetShaderPropertyID", [](const std::string& name) { return engine::PropertyId(name).Number(); });
    // The false here fills the bool that the helper ignores, so leaving it off or passing true
    // comes to the same.
    c.fn("SetPropertyColor", IfThere<&SetPropertyColor>, false);
    c.fn("SetPropertyVector4", IfThere<&SetPropertyVector4>, false);
    c.fn("SetPropertyValue", IfThere<&SetPropertyValue>, false);
    c.fn("SetMaterialProperty", Must<&SetMaterialProperty>);
    c.fn("ChangeDisplayMaterial", IfThere<&ChangeDisplayMaterial>);
    c.fn("ChangeDisplayMaterialNoBone", IfThere<&ChangeWholeMaterial>);

    c.fn("SetCastShadow", IfThere<&DisplayObject::SetCastShadow>);
    c.fn("DisableShadow", Must<&DisplayObject::DisableShadow>);
    c.fn("SetPhotoShadowHeight", Must<&DisplayObject::SetPhotoShadowHeight>);
}

// ---- What they wear, and what hangs on them ----

bool ChangeEquipment(DisplayObject& object, const std::string& name, int part, bool callsBack) {
    // The method answers with a number and scripts get a bool: 0 becomes false, and any other
    // value, such as 3, becomes true.
    return object.ChangeEquipment(name, part, callsBack) != 0;
}
std::optional<std::string> GetDefaultEquipByBoneName(DisplayObject& object, int part) {
    // A reference into the figure's display config, so the config must be there, and the names are
    // only read while it lasts.
    const auto& names = object.DisplayConfig()->defaultEquipNames;
    const auto found = names.find(core::ModelPartUtil::ToPartType(part));
    // Both a part without an entry and an entry with an empty list give no name. The emptiness
    // test must come before front(), which is undefined on an empty list. With two names listed,
    // the first is returned.
    if (found == names.end() || found->second.empty()) return {};
    return found->second.front();
}
bool AttachByInfo(DisplayObject& object, Part part, const std::string& resource, bool animated, float scale, bool flag,
                  Vector3 offset, bool scaleByModel) {
    // Scripts pass scale before flag, while the fields are declared with flag first. Naming the
    // fields keeps the two from being mixed up, as a bool and a float would convert into each
    // other.
    return DisplayBridgeManager::AttachByInfo(object, {.part = part,
                                                       .resource = resource,
                                                       .animated = animated,
                                                       .flag = flag,
                                                       .scale = scale,
                                                       .offset = offset,
                                                       .scaleByModel = scaleByModel});
}
bool DetachObject(DisplayObject& object, Part part, const std::string& resource) {
    return object.DetachObject(part, resource);
}
void SetAttachVisible(DisplayObject& object, Part part, const std::string& resource, bool visible) {
    object.SetAttachVisible(part, resource, visible);
}
void AddRefObject(DisplayObject& object, std::uint32_t other, Part part, bool flag) {
    // Only the first figure arrives as a reference. The other one is looked up here by its handle,
    // and if it isn't found the method receives a null pointer.
    object.AddRefObject(FindFigure(other), part, flag);
}
void RemoveRefObject(DisplayObject& object, std::uint32_t other) {
    object.RemoveRefObject(FindFigure(other));
}

void BindParts(Bound& c) {
    // The true belongs to callsBack, so a script that leaves it off asks for the callback.
    c.fn("ChangeEquipment", Must<&ChangeEquipment>, true);
    c.fn("RemoveEquipment", IfThere<&DisplayObject::RemoveEquipment>);
    c.fn("GetDefaultEquipByBoneName", IfThere<&GetDefaultEquipByBoneName>);

    c.fn("AttachByInfo", Must<&AttachByInfo>);
    c.fn("DetachObject", Must<&DetachObject>);
    c.fn("SetAttachVisible", IfThere<&SetAttachVisible>);
    c.fn("SetAttachObjectColor", IfThere<&DisplayObject::SetAttachObjectColor>);
    c.fn("ResetAttachObjectColor", IfThere<&DisplayObject::ResetAttachObjectColor>);
    // Does nothing; colouring what hangs on a figure goes through SetAttachObjectColor.
    c.fn("SetAttachDisplayColor", [](std::uint32_t, float, float, float) {});
    c.fn("AddRefObject", Must<&AddRefObject>, true);
    c.fn("RemoveRefObject", Must<&RemoveRefObject>);
}

// ---- What they play ----

void PlayAnim(DisplayObject& object, int animation, float fade, bool force) {
    // The method's fourth argument is fixed at 0, as scripts have no way to give it.
    object.PlayAnim(animation, fade, force, 0);
}
// Looks the figure up itself, because a missing one is to be logged as an error with its handle.
// It is therefore bound directly, without IfThere or Must.
void SetUseAnimationEventTree(std::uint32_t handle, bool use, int tree) {
    if (const auto object = FindFigure(handle))
        object->SetUseAnimationEventTree(use, tree);
    else
        engine::Log::Error("DisplayObjectTsk 为空,handleID：" + std::to_string(handle));
}
int GetCurAniEventLeaf(DisplayObject& object) {
    const auto* leaf = object.GetCurAniEventLeaf();
    // Event 0 stands for having no current leaf, so the script never meets a null here.
    return leaf ? leaf->EventId : 0;
}
// The float is ignored; the -1 it is bound with only lets scripts leave it off.
void ReSetEvent(DisplayObject& object, float) {
    object.ReSetEvent();
}
void PassEvent(DisplayObject& object, int event, int callback, float startTime, int /*ignored*/, float sampleTime) {
    // The int before sampleTime is dropped. Fields are named, so the three kinds of number can't
    // slip into each other's places.
    DisplayBridgeManager::PassEvent(
        object, {.id = event, .endCallback = callback, .startTime = startTime, .sampleTime = sampleTime});
}
void PassEventToBone(DisplayObject& object, Part part, int event, int callback, int /*ignored*/) {
    // Leaves startTime and sampleTime unset, so they keep the defaults of the description, whereas
    // PassEvent fills in both.
    DisplayBridgeManager::PassEventToBone(object, part, {.id = event, .endCallback = callback});
}

void BindAnimations(Bound& c) {
    c.fn("PlayAnim", IfThere<&PlayAnim>);
    c.fn("GetAnimationRate", IfThere<&DisplayObject::GetAnimationRate, 1>);
    c.fn("SetAnimationRate", IfThere<&DisplayObject::SetAnimationRate>);
    c.fn("SetAnimationPercent", IfThere<&DisplayObject::SetAnimationPercent>);
    c.fn("GetAnimLifeTime", Must<&DisplayObject::GetAnimLifeTime>);
    c.fn("SetAniCullingAlwaysType", IfThere<&DisplayObject::SetAniCullingAlwaysType>);
    c.fn("SetAniCullingBaseType", IfThere<&DisplayObject::SetAniCullingBaseType>);

    // The four values belong to callback, startTime, the ignored int and sampleTime. A script that
    // passes just a figure and an event thus starts with a startTime of -1, not 0.
    c.fn("PassEvent", Must<&PassEvent>, 0, -1, 0, 0);
    c.fn("PassEventToBone", Must<&PassEventToBone>, 0, 0);
    c.fn("ReSetEvent", IfThere<&ReSetEvent>, -1);
    c.fn("GetCurAniEventLeaf", Must<&GetCurAniEventLeaf>);
    c.fn("GetAnimationProcess", Must<&DisplayObject::GetAnimationProcess>);
    c.fn("SetUseAnimationEventTree", &SetUseAnimationEventTree);
    c.fn("SetRootAnimClip", IfThere<&DisplayObject::SetRootAnimClip>);
}

// ---- Picking, and numbers that float over them ----

/// `values` name the pictures.
void SetFlowEffect(const std::vector<int>& values, const std::string& effect, std::uint32_t handle, Part part,
                   Vector3 offset) {
    // The shared pointer from FindFigure is a temporary that lasts until this call returns, so the
    // raw pointer taken from it is covered for the length of the call only. An unknown handle
    // passes null.
    bridge::ServiceOf<object::FloatStringManager>().SetFlowEffect(values, effect, FindFigure(handle).get(), part,
                                                                  offset);
}

void BindPicks(Bound& c) {
    c.fn("GetPickResult", Loose<&DisplayBridgeManager::GetPickResult>);
    c.fn("GetPickResultVo", &DisplayBridgeManager::GetPickResultVo);
    c.fn("GetPickResultList", &DisplayBridgeManager::GetPickResultList);
    c.fn("SetPickResult", Loose<&DisplayBridgeManager::SetPickResult>);
    c.fn("SetPickWeight", IfThere<&DisplayObject::SetPickWeight>);
    c.fn("SetCanPick", IfThere<&DisplayObject::SetCanPick>);
    c.fn("SetFlowEffect", Loose<&SetFlowEffect>);
}

/// Of what games want of figures beside what World.lua does.
void NameFigureArguments() {
// The class prefix is joined to the function name as adjacent string literals, so NAME works only
// with a literal as its first argument. It is undefined again below to keep so short a name from
// leaking out.
#define NAME(function, names) script::NameArguments("luaBridge.manager.DisplayBridgeManager." function, names)
    NAME("SetVecColor", "figure red green blue");
    NAME("ForceSetAlpha", "figure alpha");
    NAME("SetSize", "figure size");
    NAME("AddRefObject", "mount rider mountPoint flag");
    NAME("RemoveRefObject", "mount rider");
    NAME("AttachByInfo", "figure mountPoint feature isAnimated scale flag x y z scalesWithFigure");
    NAME("DetachObject", "figure mountPoint feature");
    NAME("SetAttachVisible", "figure mountPoint feature isShown");
    NAME("SetAttachObjectColor", "figure mountPoint feature red green blue");
#undef NAME
}

}  // namespace

void BindDisplay(script::Binder& binder) {
    // Figures themselves pass between scripts and these functions, as with GetDisplayObject, so
    // their type is registered too, without a script name of its own.
    binder.cls<DisplayObject>(script::kHeldWeakly);
    auto c = binder.cls<DisplayBridgeManager>("luaBridge.manager.DisplayBridgeManager");
    BindLife(c);
    BindVisibility(c);
    BindPlaces(c);
    BindLooks(c);
    BindParts(c);
    BindAnimations(c);
    BindPicks(c);
    NameFigureArguments();
    // These three act on the ElementCombineManager and not on a figure, though scripts find them
    // in the display class. They fail without that service.
    c.fn("SetElementGroupLimit", OnService<&ElementCombineManager::SetElementGroupLimit>);
    c.fn("ClearElementGroupLimit", OnService<&ElementCombineManager::ClearElementGroupLimit>, 0);
    c.fn("SetElementItemLimit", OnService<&ElementCombineManager::SetElementItemLimit>);
    c.ctor();
}

}  // namespace bindings
