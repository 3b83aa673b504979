// Photo stages, things on the ground, places to hang things on, and files of the game.
#include "bindings/engine/OnService.h"
#include "bindings/manager/Figures.h"
#include "bindings/manager/ManagerBindings.h"
#include "bridge/display/CustomResourceBridgeManager.h"
#include "bridge/display/DPItemBridgeManager.h"
#include "bridge/display/LostHpBridgeManager.h"
#include "core/questions/TemplateProxy.h"
#include "object/photostage/PhotoStageManager.h"
#include "object/registry/DisplayObjectService.h"
#include "object/registry/EmptyDisplayObject.h"
#include "ui/sprite/UITexture.h"
#include "ui/templates/UIResManager.h"

namespace bindings {

namespace {

using bridge::ServiceOf;
using engine::Vector3;
using object::EmptyDisplayObject;
using object::PhotoStageManager;

// The shared pointer keeps the place alive while the caller uses it. It is empty for a handle that
// names no place, which callers either check or pass on.
std::shared_ptr<EmptyDisplayObject> FindPlace(std::uint32_t handle) {
    return ServiceOf<object::DisplayObjectService>().GetEmptyDisplayObject(handle);
}

// ---- Photo stages ----

struct PhotoBridgeManager {};

void ActiveStage(int stage) {
    ServiceOf<PhotoStageManager>().ActiveStage(stage);
}
/// The picture that shows it is emptied first, where its window is still there.
void DeactiveStage(int stage, int findId, int index) {
    // Without this check, a window that has closed already would be searched for its picture. Only
    // the picture is skipped then: the stage is deactivated either way.
    if (core::Ask<core::TemplateProxy>().HasBinder(findId))
        Component<ui::UITexture>::At(findId, index).SetMainTexture(nullptr);
    ServiceOf<PhotoStageManager>().DeactiveStage(stage);
}
// An unknown handle isn't stopped here: FindFigure gives an empty pointer, and the stage receives
// that.
void SetStageFigure(int stage, std::uint32_t handle, int position) {
    ServiceOf<PhotoStageManager>().SetDisplayObject(stage, FindFigure(handle), position);
}
// An unknown handle passes an empty pointer on, which is the same call that
// DeleteEmptyDisplayObject makes.
void SetStagePlace(int stage, std::uint32_t handle, int position) {
    ServiceOf<PhotoStageManager>().SetEmptyDisplayObject(stage, FindPlace(handle), position);
}

// Functions that take plain values go straight to the service through OnService. Those that take a
// handle or a window's part have a function above that finds the object first.
void BindPhotos(script::Binder& binder) {
    auto c = binder.cls<PhotoBridgeManager>("luaBridge.manager.PhotoBridgeManager");
    c.fn("OnReSize", [](float width, float height) { ServiceOf<PhotoStageManager>().OnReSize(width, height); });
    c.fn("ActiveStage", &ActiveStage);
    c.fn("DeactiveStage", &DeactiveStage);
    c.fn("UseBackground", OnService<&PhotoStageManager::UseBackground>);
    c.fn("SetDirection", OnService<&PhotoStageManager::SetDirection>);
    c.fn("SetStageCameraPosition",
         [](int stage, Vector3& position) { ServiceOf<PhotoStageManager>().SetStageCameraPosition(stage, position); });
    c.fn("GetStageCameraPosition", OnService<&PhotoStageManager::GetStageCameraPosition>);
    c.fn("SetWorldRotation", OnService<&PhotoStageManager::SetWorldRotation>);
    c.fn("SetWorldRotation_IgnoreDefaultYRot", OnService<&PhotoStageManager::SetWorldRotation_IgnoreDefaultYRot>);
    c.fn("SetDisplayObject", &SetStageFigure);
    c.fn("SetEmptyDisplayObject", &SetStagePlace);
    // There is no removal of its own: setting no place at a position is how one is taken away.
    c.fn("DeleteEmptyDisplayObject", [](int stage, int position) {
        ServiceOf<PhotoStageManager>().SetEmptyDisplayObject(stage, nullptr, position);
    });
    c.fn("ResetDisplay", OnService<&PhotoStageManager::ResetDisplay>);
    c.fn("SetLayer", OnService<&PhotoStageManager::SetLayer>);
    c.fn("SetStagePosition", OnService<&PhotoStageManager::SetStagePosition>);
    c.fn("GetStageWorldType", OnService<&PhotoStageManager::GetStageWorldType>);
    c.fn("GetTarget", OnService<&PhotoStageManager::GetTarget>);
    c.fn("GetHeight", OnService<&PhotoStageManager::GetHeight>);
    c.fn("GetWidth", OnService<&PhotoStageManager::GetWidth>);
    c.fn("GetDisplayHeight", OnService<&PhotoStageManager::GetDisplayHeight>);
    c.ctor();
}

// ---- Places to hang things on ----

struct EmptyDisplayObjectBridge {};

/// Where its handle names no place, nothing happens, and scripts get 0.
template <auto method>
struct AtPlace;
// Reads the result and the parameters off the method's type, so a new forward needs just its name.
// It matches methods that aren't const; a const one finds no definition of AtPlace and fails to
// compile.
template <class R, class... A, R (EmptyDisplayObject::*method)(A...)>
struct AtPlace<method> {
    static R Do(std::uint32_t handle, A... arguments) {
        // The pointer lives as long as the if statement, so the place can't be destroyed in the
        // middle of the call, even if the method drops it elsewhere.
        if (const auto place = FindPlace(handle)) return (place.get()->*method)(std::forward<A>(arguments)...);
        // Also valid where R is void; for a number it gives 0.
        return R();
    }
};

// Written out and not made with AtPlace, because position, angles and size have to be packed into
// one value for the method. With no such place it does nothing.
void AttachObject(std::uint32_t handle, const std::string& name, const Vector3& position, const Vector3& angles,
                  float size) {
    if (const auto place = FindPlace(handle)) place->AttachObject(name, {position, angles, size});
}
// Packs its arguments like AttachObject, but has a result: what the place returns for the attached
// object, or 0 where there is no place.
std::uint32_t AttachDisplayObject(std::uint32_t handle, int displayId, const Vector3& position, const Vector3& angles,
                                  float size) {
    const auto place = FindPlace(handle);
    return place ? place->AttachDisplayObject(displayId, {position, angles, size}) : 0;
}

void BindPlaces(script::Binder& binder) {
    // Registered without a script name or functions. Scripts work on places by handle, through the
    // class below.
    binder.cls<EmptyDisplayObject>(script::kHeldWeakly);
    auto c = binder.cls<EmptyDisplayObjectBridge>("luaBridge.manager.EmptyDisplayObjectBridge");
    c.fn("AttachObject", &AttachObject);
    c.fn("DetachObject", &AtPlace<&EmptyDisplayObject::DetachObject>::Do);
    c.fn("AttachDisplayObject", &AttachDisplayObject);
    c.fn("RemoveAttachedDisplayObject", &AtPlace<&EmptyDisplayObject::RemoveAttachedDisplayObject>::Do);
    c.fn("SetSize", &AtPlace<&EmptyDisplayObject::SetSize>::Do);
    // SetPosition takes a vector; Loose lets scripts pass it as separate numbers.
    c.fn("setPosXYZ", Loose<&AtPlace<&EmptyDisplayObject::SetPosition>::Do>);
    c.ctor();
}

// ---- Others ----

struct UIObjectBridgeManager {};

// The empty braces stand for a default second argument, which scripts have no way to set.
void DestroyUIByName(const std::string& name, bool unload) {
    ServiceOf<ui::UIResManager>().DestroyUIByName(name, {}, unload);
}

// Four small classes that share nothing but this function. Three bind members of their manager
// directly; the one for templates has an empty type and goes through DestroyUIByName.
void BindSmallManagers(script::Binder& binder) {
    using bridge::DPItemBridgeManager;
    auto items = binder.cls<DPItemBridgeManager>("luaBridge.manager.DPItemBridgeManager");
    items.fn("CreateItem", &DPItemBridgeManager::CreateItem);
    items.fn("Release", &DPItemBridgeManager::Release);
    items.fn("SetPos", Loose<&DPItemBridgeManager::SetPos>);
    items.ctor();

    using bridge::CustomResourceBridgeManager;
    auto files = binder.cls<CustomResourceBridgeManager>("luaBridge.manager.CustomResourceBridgeManager");
    files.fn("LoadCustomResource", &CustomResourceBridgeManager::LoadCustomResource);
    files.ctor();

    auto templates = binder.cls<UIObjectBridgeManager>("luaBridge.manager.UIObjectBridgeManager");
    templates.fn("DestroyUIByName", &DestroyUIByName);
    templates.ctor();

    using bridge::LostHpBridgeManager;
    // Registered under CCore, unlike the other classes here, so scripts have to use that prefix.
    auto numbers = binder.cls<LostHpBridgeManager>("CCore.LostHpBridgeManager");
    numbers.fn("SetFlowEffect", &LostHpBridgeManager::SetFlowEffect);
    numbers.ctor();
    // Scripts can reach the instance by two names: _instance is bound as a variable, Ins as a
    // property.
    numbers.var("_instance", &LostHpBridgeManager::_instance);
    numbers.prop("Ins", &LostHpBridgeManager::Ins);
}

}  // namespace

// The order is free: each group registers classes of its own and uses none from the others.
void BindWorld(script::Binder& binder) {
    BindPhotos(binder);
    BindPlaces(binder);
    BindSmallManagers(binder);
}

}  // namespace bindings
