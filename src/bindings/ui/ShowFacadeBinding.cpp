/*
 * Publishes the facade that shows, hides and stacks windows and looks after the main screen. The
 * functions are split into two groups, windows and screen, registered on one script class, so a
 * script sees a single object. Some calls go straight to a member of the facade, others through
 * OnFacade, and the edge animations through OnEdges to the animator the facade owns or refers to.
 * Small functions in between gather long argument lists into option structs or drop arguments that
 * are no longer passed on.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/OnShared.h"
#include "bindings/ui/UIBindings.h"
#include "script/binder/Nilable.h"
#include "script/binder/ScriptManual.h"
#include "ui/show/UIShowFacade.h"

namespace bindings {
namespace {

using script::Need;
using ui::UIEdgeAnimator;
using ui::UIShowFacade;

/// What moves the parts of the main screen.
UIEdgeAnimator& Edges() {
    // Reads Instance anew on each call and keeps no reference, so the animator always belongs to
    // the current facade. Instance has to be set by then.
    return UIShowFacade::Instance->Edges();
}
template <auto method>
constexpr auto OnEdges = CallOn<&Edges, method>;
/// For all that the facade is made of.
template <auto method>
constexpr auto OnFacade = CallOn<&TheOne<UIShowFacade>, method>;

// Scripts pass a flat list of 18 arguments. Fourteen of them, layer to tweenAnimIndex, are packed
// into the options struct; uid, findId, alertClickCallback and onTop go beside it. Many neighbours
// are bools, so swapping two of them in this signature compiles and silently changes what scripts
// ask for.
void OpenView(int uid, int findId, int layer, int anchorMode, float x, float y, bool isLocal, bool useMask,
              const std::string& direction, bool playOpenTween, bool hideScene, bool activeOnShow,
              bool deactivateOnClose, bool hidesMainUI, float maskAlpha, int tweenAnimIndex, int alertClickCallback,
              bool onTop) {
    UIShowFacade::Instance->OpenView(uid, findId,
                                     {.layer = layer,
                                      .anchorMode = anchorMode,
                                      .offsetX = x,
                                      .offsetY = y,
                                      .useLocalPosition = isLocal,
                                      .useMask = useMask,
                                      .direction = direction,
                                      .playOpenTween = playOpenTween,
                                      .hideScene = hideScene,
                                      .activeOnShow = activeOnShow,
                                      .deactivateOnClose = deactivateOnClose,
                                      .hidesMainUI = hidesMainUI,
                                      .maskAlpha = maskAlpha,
                                      .tweenAnimIndex = tweenAnimIndex},
                                     alertClickCallback, onTop);
}

void LayerIsShowInCamera(UIShowFacade* facade, int layer, bool shown, const std::vector<int>* others) {
    // A null list stands for an empty one: a script that passes just layer 3 and true gets {} as
    // others. Either way the facade receives a temporary, which is gone after the call, so it must
    // not keep a reference to it.
    Need(facade).LayerIsShowInCamera(layer, shown, others ? *others : std::vector<int>());
}

void SetParentTran(int findId, int index, int layer, const std::string& direction, bool refresh, bool keepPosition,
                   int depth) {
    // These values are matched by position, not by name. If refresh and keepPosition traded places
    // in the struct, this would still compile and mix them up.
    UIShowFacade::Instance->SetParentTran(findId, index, {layer, direction, refresh, keepPosition, depth});
}

// A template because the type that cls returns is not spelled out here. It takes a reference, so
// the functions are added to the caller's own class object.
template <class C>
void BindWindows(C& c) {
    using F = UIShowFacade;
    c.fn("CancelAlertClick", OnFacade<&F::CancelAlertClick>);
    c.fn("OpenView", &OpenView, false);
    // The words follow the parameters of OpenView one for one, 18 for 18: "dims" is the eighth,
    // useMask, and "dimming" the fifteenth, maskAlpha. A parameter added or moved there needs the
    // same change here.
    script::NameArguments("luaBridge.load.UIShowFacade.OpenView",
                          "id window layer anchorMode x y isLocal dims direction hasOpening hidesScene showsItself "
                          "hidesItself hidesMainScreen dimming animation onTapBeside isOnTop");
    c.fn("DealMaskOrDefaultLayerVisible", &F::DealMaskOrDefaultLayerVisible);
    // The bool is accepted from scripts but has no effect; the view is shown again by its findId
    // alone.
    c.fn(
        "ReShowView", [](int findId, bool) { F::Instance->ReShowView(findId); }, false);
    c.fn("GetAllMaxDepth", &F::GetAllMaxDepth);
    c.fn("SetPanelToTopDepth", OnFacade<&F::SetPanelToTopDepth>);
    c.fn("SetChildDepth", OnFacade<&F::SetChildDepth>);
    c.fn("SetChildDepthByOffset", OnFacade<&F::SetChildDepthByOffset>);
    c.fn("ChangeDepthValue", OnFacade<&F::ChangeDepthValue>);
    c.fn("HideView", OnFacade<&F::HideView>);
    c.fn("CloseView", OnFacade<&F::CloseView>, false, false);
    c.fn("DestoryComp", &F::DestoryComp);
    c.fn("GetCurMaskState", OnFacade<&F::GetCurMaskState>);
    c.fn("GetMaskChangeState", OnFacade<&F::GetMaskChangeState>);
    c.fn("GetUIParentIdByObj", OnFacade<&F::GetUIParentIdByObj>);
    // Trailing values fill the last parameters in order, so with both left out the first of the
    // two is true and the second false.
    c.fn("SetLayerVisible", &F::SetLayerVisible, true, false);
    c.fn("LayerIsShowInCamera", &LayerIsShowInCamera, nullptr);
    c.fn("GameObjectIsShowInCamera", &F::GameObjectIsShowInCamera);
    c.fn("GetLayerMaxDepth", OnFacade<&F::GetLayerMaxDepth>);
    c.fn("GetLayer", &F::GetLayer);
    c.fn("GetLayerByTf", &F::GetLayerByTf);
    // The middle bool is ignored and the third is what counts. A call with 5 and true therefore
    // passes hidden as false, because the true lands in the ignored place.
    c.fn(
        "SetHeadPanelParent", [](int findId, bool, bool hidden) { F::Instance->SetHeadPanelParent(findId, hidden); },
        false, false);
    c.fn("SetHideLayerEnable", OnFacade<&F::SetHideLayerEnable>);
    c.fn("GetObjRootPanelDepth", &F::GetObjRootPanelDepth);
    c.fn("SetParentToLayer", OnFacade<&F::SetParentToLayer>);
    c.fn("GetUIParentId", OnFacade<&F::GetUIParentId>);
    // The defaults stand for refresh, keepPosition and depth, so a script has to give at least
    // findId, index, layer and direction.
    c.fn("SetParentTran", &SetParentTran, false, false, 0);
    c.fn("HideGameObject", OnFacade<&F::HideGameObject>);
    c.fn("SetBoxColliderThrough", OnFacade<&F::SetBoxColliderThrough>);
    c.fn("SetFullScreenColliderMask", OnFacade<&F::SetFullScreenColliderMask>);
    c.fn("RegistFakeCloseUI", &F::RegistFakeCloseUI);
    c.fn("RemoveFakeCloseUI", &F::RemoveFakeCloseUI);
}

template <class C>
void BindScreen(C& c) {
    using F = UIShowFacade;
    c.fn("rootManualWidth", OnFacade<&F::rootManualWidth>);
    c.fn("rootManualHeight", OnFacade<&F::rootManualHeight>);
    c.fn("GetUIRootPosition", OnFacade<&F::GetUIRootPosition>);
    c.fn("SetUICameraLocalPosition", Loose<&F::SetUICameraLocalPosition>);
    c.fn("CanOpAnchors", &F::CanOpAnchors);
    c.fn("InitRoot", OnFacade<&F::InitRoot>);
    c.fn("SetUseNotchView", OnFacade<&F::SetUseNotchView>);
    c.fn("MoveAnchors", &F::MoveAnchors);
    c.fn("ResetAdaptNode", &F::ResetAdaptNode);
    c.fn("SetRockerVisible", OnFacade<&F::SetRockerVisible>);
    c.fn("UpdateAnchorsWhenFocus", &F::UpdateAnchorsWhenFocus);
    c.fn("ScreenFadeIn", OnFacade<&F::ScreenFadeIn>);
    c.fn("ScreenFadeOut", OnFacade<&F::ScreenFadeOut>);
    c.fn("ShowGlobalCollider", OnFacade<&F::ShowGlobalCollider>);
    c.fn("HideGlobalCollider", OnFacade<&F::HideGlobalCollider>);
    c.fn("ResetScreenInitInfo", &F::ResetScreenInitInfo);

    using E = UIEdgeAnimator;
    // Scripts call these on the facade class, but they run on the edge animator.
    c.fn("SetDirVisible", OnEdges<&E::SetDirVisible>);
    c.fn("RemoveAllSingleDirectionAnim", OnEdges<&E::RemoveAllSingleDirectionAnim>);
    c.fn("PlaySingleDirectionAnim", OnEdges<&E::PlaySingleDirectionAnim>);
    c.fn("RemoveSingleDirectionAnim", OnEdges<&E::RemoveSingleDirectionAnim>);
    c.fn("IsPlayingTween", OnEdges<&E::IsPlayingTween>);
    c.fn("PlayMainUIAnim", OnEdges<&E::PlayMainUIAnim>);
    c.fn("IsMainUIPlayOut", OnEdges<&E::IsMainUIPlayOut>);
    c.fn("IsAllDefaultUIHide", OnEdges<&E::IsAllDefaultUIHide>);
    c.fn("IsAnyDefaultUIHide", OnEdges<&E::IsAnyDefaultUIHide>);
    c.fn("IsSingleDirectionHide", OnEdges<&E::IsSingleDirectionHide>);
    c.fn("GetAllHideUIDirection", OnEdges<&E::GetAllHideUIDirection>);
}

}  // namespace

void BindShowFacade(script::Binder& binder) {
    using F = UIShowFacade;
    auto c = binder.cls<F>("luaBridge.load.UIShowFacade");
    BindWindows(c);
    BindScreen(c);
    // Hands the script a facade of its own. OpenView, SetParentTran and the edge functions still
    // work on Instance, not on this object.
    c.fn("new", [] { return std::make_shared<F>(); });
    c.num("UpAlert", F::UpAlert).num("Effect", F::Effect).num("Msg", F::Msg).num("Tip", F::Tip);
    c.num("Alert", F::Alert).num("Story", F::Story).num("MainUI", F::MainUI).num("Photograph", F::Photograph);
    c.num("NpcTalkUI", F::NpcTalkUI).num("DefaultUI", F::DefaultUI).num("Head", F::Head);
    c.num("MiracleUIEffect", F::MiracleUIEffect).num("PhotoHide", F::PhotoHide).num("DragDrop", F::DragDrop);
    c.num("HidePool", F::HidePool);
    c.var("uirootComponent", &F::uirootComponent);
    c.var("panelTween", &F::panelTween);
    c.var("screenTween", &F::screenTween);
    c.var("globalCollider", &F::globalCollider);
    c.var("leftAdaptNode", &F::leftAdaptNode);
    c.var("rightAdaptNode", &F::rightAdaptNode);
    // shared_from_this joins the ownership that already exists, so the script's pointer keeps the
    // facade alive. This needs Instance to be held by a shared_ptr already; otherwise
    // std::bad_weak_ptr is thrown. The cast is unchecked and only restores the facade's own type.
    c.prop("inst", [] { return std::static_pointer_cast<F>(F::Instance->shared_from_this()); });
    // Just a reader is given here, with no setter beside it.
    c.prop("LayerDepth", &F::LayerDepth);
}

}  // namespace bindings
