/*
 * Publishes the resource facade to scripts: loading by path, lookup by id, unloading and a few
 * shared settings. Calls arrive by three routes: straight to a member, through OnShared, or
 * through the small functions above the binder, which unwrap pointers with Need before passing the
 * arguments on. Ownership of path lists and of facades made by scripts is shared through
 * shared_ptr.
 */
#include "bindings/ui/OnShared.h"
#include "bindings/ui/UIBindings.h"
#include "script/binder/Binder.h"
#include "script/binder/Nilable.h"
#include "script/binder/ScriptDelegate.h"
#include "ui/templates/UIResFacade.h"

namespace bindings {
namespace {

using script::Need;
using ui::UIResFacade;
using Paths = std::shared_ptr<UIResFacade::Paths>;

// Takes no facade from the script and goes to Instance, so a facade that a script made with "new"
// is not the one that loads here.
void LoadByPath(int mainPanel, int allLoaded, bool notifyMainPanel, const Paths& paths, bool onePerPath, int uid) {
    UIResFacade::Instance->LoadByPath(mainPanel, allLoaded, notifyMainPanel, Need(paths), onePerPath, uid);
}

// Unlike LoadByPath, this works on the facade the script passes in. It takes no uid and hands the
// facade's int result back.
int LoadByPathWithAutoUid(UIResFacade* facade, int mainPanel, int allLoaded, bool notifyMainPanel, const Paths& paths,
                          bool onePerPath) {
    return Need(facade).LoadByPathWithAutoUid(mainPanel, allLoaded, notifyMainPanel, Need(paths), onePerPath);
}

void ShapeLoad(UIResFacade* facade, const Paths& paths, const ui::LoadCallBack& callback, bool onePerPath) {
    Need(facade).ShapeLoad(Need(paths), callback, onePerPath);
}

}  // namespace

void BindResFacade(script::Binder& binder) {
    using F = UIResFacade;
    auto c = binder.cls<F>("luaBridge.load.UIResFacade", script::kNilIsFalse);
    c.fn("StoreResCell", &F::StoreResCell);
    c.fn("GetResId", &F::GetResId);
    c.fn("HasResByPath", &F::HasResByPath, true);
    c.fn("IsResLoaded", OnShared<&F::IsResLoaded>);
    c.fn("GetNewFindId", OnShared<&F::GetNewFindId>);
    c.fn("GetResCell", &F::GetResCell);
    c.fn("GetBinderByFindId", OnShared<&F::GetBinderByFindId>);
    c.fn("GetObjByFindId", OnShared<&F::GetObjByFindId>);
    c.fn("CreateCellByGameObject", &F::CreateCellByGameObject);
    c.fn("DestoryStoryObject", OnShared<&F::DestoryStoryObject>);
    c.fn("GetObjByFindIdAndComponentID", OnShared<&F::GetObjByFindIdAndComponentID>);
    c.fn("GetTextureByFindId", OnShared<&F::GetTextureByFindId>);
    c.fn("LoadByPath", &LoadByPath);
    c.fn("LoadByPathWithAutoUid", &LoadByPathWithAutoUid);
    // The trailing false fills in onePerPath when a script leaves it out.
    c.fn("ShapeLoad", &ShapeLoad, false);
    c.fn("UnloadShapeLoad", &F::UnloadShapeLoad);
    c.fn("MainPanelLoaded", &F::MainPanelLoaded);
    c.fn("AllResLoadComplete", &F::AllResLoadComplete);
    c.fn("Unload", OnShared<&F::Unload>);
    c.fn("DestroyResource", OnShared<&F::DestroyResource>);
    c.fn("DestroyResourcesByUid", OnShared<&F::DestroyResourcesByUid>);
    c.fn("ExeDestroyResourcesByUid", &F::ExeDestroyResourcesByUid, false);
    c.fn("DestroyObject", OnShared<&F::DestroyObject>);
    c.fn("SetItemIcon", OnShared<&F::SetItemIcon>);
    c.fn("AddIconTypeAtlas", &F::AddIconTypeAtlas);
    c.fn("CacheCurrentState", &F::CacheCurrentState);
    c.fn("CompareCurrentState", &F::CompareCurrentState);
    // The script shares ownership of the new facade, which lives until its last shared_ptr is
    // gone. The binding does not store it in Instance.
    c.fn("new", [] { return std::make_shared<F>(); });
    c.num("CSHAPE_CALL_ID", F::CSHAPE_CALL_ID);
    c.var("inst", &F::inst);
    c.prop("pathDic", &F::PathDic, &F::SetPathDic);
    c.var("DelayToUnLoad", &F::DelayToUnLoad);
}

}  // namespace bindings
