/*
 * Keeps an instance for each find-id that was opened and a list of the open ones for each layer,
 * and works out depths, dimming, world drawing and the main screen's edges from them. A call
 * changes the lists and flags first and then runs Derive, which reads that state afresh. Windows
 * that appear gather in pending_ and are shown together in the next frame, or at once when one
 * covers the main screen without a tween. Closing takes a window off its layer's list but leaves
 * its instance for a later opening, until DestoryComp or ForgetWindows drops it.
 */
#include "ui/show/WindowStack.h"

#include <algorithm>
#include <utility>

#include "engine/log/Error.h"
#include "engine/objects/Guard.h"
#include "render/camera/RenderSystemManager.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/panel/UIPanel.h"
#include "ui/templates/PartRules.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UITransformUtil.h"

namespace ui {
namespace {

using engine::Transform;
using script::CsCallLuaMgr;
using script::LuaCallbackQueue;

/// It lies at the end of its layer's list, and has its depth from whoever opens it.
constexpr const char* kCurrencyBar = "ui_comm_currency_bar";

bool IsCurrencyBar(const UIPanelInstance& view) {
    return view.obj && view.obj->name == kCurrencyBar;
}

engine::Node& NeedObject(int findId) {
    return NeedPart(findId, 0, PartRules::kHidden);
}

}  // namespace

UIEdgeAnimator& WindowStack::Edges() const {
    if (!panelTween) throw engine::NullReferenceError("UIEdgeAnimator");
    return *panelTween;
}

void WindowStack::ForgetWindows() {
    openViews_.clear();
    layerViews_.clear();
    // Gives each known layer an empty list. GetLayerMaxDepth then answers with the layer's own
    // depth before a window has opened there, instead of 0, and GetAllMaxDepth doesn't throw.
    for (const auto& [layer, depth] : *layerDepths_) layerViews_[layer];
    fakeClosed_.clear();
    pending_.clear();
    alertView_ = nullptr;
    maskActive_ = isWorldHidden_ = false;
}

// ---- Windows come and go ----

void WindowStack::OpenView(int uid, int findId, const UIPanelSettings& settings, int alertClickCallback, bool onTop) {
    const auto depth = layerDepths_->find(settings.layer);
    if (depth == layerDepths_->end())
        throw engine::ArgumentError("the layer " + std::to_string(settings.layer) + " holds no windows");
    View view = FindView(findId);
    if (view) {
        // Has to come before the new settings: Leave searches the list of view.layer, which the
        // next line may change. The other way round, the window would stay in its old layer's list
        // too.
        Leave(*view);
        static_cast<UIPanelSettings&>(*view) = settings;
    } else {
        view = std::make_shared<UIPanelInstance>(NeedObject(findId), NeedLayer(settings.layer), uid, findId,
                                                 depth->second, settings);
        openViews_[findId] = view;
    }
    view->showParent = &Edges().GetGroupNode(view->layer, view->direction);
    view->highDepthOffset = onTop;
    PutOnTop(view);
    Appear(view);
    if (alertClickCallback <= 0) return;
    // Takes the handlers of an earlier registration away before new ones are added, as one window
    // at a time is watched. A call without a callback has returned above and leaves the earlier
    // registration as it is.
    CancelAlertClick();
    alertClickCallback_ = alertClickCallback;
    alertView_ = view;
    FitEventLayer();
    eventLayer_->SetActive(true);
    eventListener_->RegistonClick({this, &WindowStack::OnAlertClick});
    eventListener_->RegistOnPress({this, &WindowStack::OnAlertPress});
}

// Erasing first keeps a window from being listed twice. The partition then moves the currency bar
// behind the rest without changing their order: with A and the bar listed, adding B gives A, B,
// bar.
void WindowStack::PutOnTop(const View& view) {
    std::vector<View>& views = layerViews_[view->layer];
    std::erase(views, view);
    views.push_back(view);
    view->isOpen = true;
    std::ranges::stable_partition(views, [](const View& other) { return !IsCurrencyBar(*other); });
}

// Clears what HideView or CloseView left behind, then settles depths and everything derived, so
// that both are right before the window itself is told to appear. The routine is started when the
// list holds its first window; those that join later in the frame are shown by the same one.
void WindowStack::Appear(const View& view) {
    view->isHidden = view->quietClose = false;
    view->CancelPopOut();
    Stack(view->layer, *view);
    Derive(*view);
    if (std::ranges::find(pending_, view) == pending_.end()) pending_.push_back(view);
    if (view->hidesMainUI && !view->playOpenTween)
        ShowPending();
    else if (pending_.size() == 1)
        uirootComponent->StartRoutine(ShowLater());
}

engine::Routine WindowStack::ShowLater() {
    // Holds this object until the routine has ended, since its last owner may let go during the
    // wait.
    const std::shared_ptr<WindowStack> keep = shared_from_this();
    co_await engine::NextFrame();
    ShowPending();
}

void WindowStack::ShowPending() {
    // The list is emptied before the loop, so a window that opens while another appears goes into
    // a new list and doesn't disturb this one. Windows that were hidden or closed since they were
    // queued are passed over.
    for (const View& view : std::exchange(pending_, {}))
        if (view->IsShown()) engine::Guard("UIShowFacade", [&] { view->Appear(); });
}

void WindowStack::ReShowView(int findId) {
    const View view = FindView(findId);
    if (!view || !view->obj) return;
    // A hidden window is still in its layer's list and keeps its place. One that was closed has
    // left the list and comes back on top.
    if (!view->isOpen) PutOnTop(view);
    Appear(view);
}

void WindowStack::HideView(int findId) {
    const View view = FindView(findId);
    if (!view || !view->IsShown()) return;
    // The flags are set before the window closes and before Derive, which must no longer count it
    // as shown. It isn't taken off the layer's list, unlike in CloseView.
    view->isHidden = view->quietClose = true;
    if (view->hidesMainUI && view->playOpenTween)
        view->PopOut();
    else
        view->CloseView();
    Derive(*view);
}

void WindowStack::CloseView(int findId, bool hideOnly, bool skipPop) {
    const View view = NeedView(findId);
    Leave(*view);
    view->isHidden = false;
    view->quietClose = hideOnly;
    if (view->hidesMainUI && view->playOpenTween && !skipPop)
        view->PopOut();
    else
        view->CloseView();
    Derive(*view);
}

void WindowStack::Leave(UIPanelInstance& view) {
    const auto views = layerViews_.find(view.layer);
    if (views != layerViews_.end()) std::erase_if(views->second, [&](const View& open) { return open.get() == &view; });
    view.isOpen = false;
}

void WindowStack::DestoryComp(int findId) {
    const auto found = openViews_.find(findId);
    if (found == openViews_.end()) return;
    // This copy keeps the instance alive once the map has let go of it, because Leave, Destory and
    // Derive still use it. It leaves the map first, so that Derive no longer finds it among the
    // windows.
    const View view = found->second;
    openViews_.erase(found);
    Leave(*view);
    view->Destory();
    Derive(*view);
}

void WindowStack::SetPanelToTopDepth(int findId) {
    const View view = FindView(findId);
    if (!view || !view->isOpen) return;
    view->highDepthOffset = false;
    PutOnTop(view);
    Stack(view->layer, *view);
    Derive(*view);
}

WindowStack::View WindowStack::FindView(int findId) const {
    const auto found = openViews_.find(findId);
    return found == openViews_.end() ? nullptr : found->second;
}

WindowStack::View WindowStack::NeedView(int findId) const {
    if (const View view = FindView(findId)) return view;
    throw engine::ArgumentError("no window has the find-id " + std::to_string(findId));
}

int WindowStack::GetUIParentIdByObj(const Node* object, bool includeSelf) const {
    // Climbs from the object to the root and stops at the first node that belongs to a window, so
    // of nested windows the innermost is found. Without includeSelf the object's own node is
    // passed over.
    for (const Transform* at = object ? &object->GetTransform() : nullptr; at; at = at->Parent()) {
        if (!includeSelf && &at->GetNode() == object) continue;
        for (const auto& [findId, view] : openViews_)
            if (view->obj.Get() == &at->GetNode()) return findId;
    }
    return -1;
}

int WindowStack::GetUIParentId(int findId, int index, bool includeSelf) const {
    const Node* object = FindPart(findId, index, PartRules::kOnLayer);
    return object ? GetUIParentIdByObj(object, includeSelf) : 0;
}

void WindowStack::GameObjectIsShowInCamera(int findId, bool shown) {
    if (const View view = FindView(findId))
        UITransformUtil::SetLayer(view->obj.Get(), shown ? kSeenLayer : kUnseenLayer);
}

void WindowStack::RegistFakeCloseUI(const View& view) {
    if (!view) throw engine::NullReferenceError("UIPanelInstance");
    fakeClosed_[view->findId] = view;
}

bool WindowStack::RemoveFakeCloseUI(int findId) {
    return fakeClosed_.erase(findId) != 0;
}

// ---- What follows from the windows that are open ----

void WindowStack::Stack(int layer, const UIPanelInstance& newcomer) {
    // Hands out depths from the bottom of the list upwards, each window starting from the highest
    // depth of the one below. Hidden windows take no part, and the currency bar only when it is
    // the newcomer.
    int depth = layerDepths_->at(layer) + 1;
    UIPanelInstance* below = nullptr;
    for (const View& view : layerViews_[layer]) {
        if (!view->IsShown() || (IsCurrencyBar(*view) && view.get() != &newcomer)) continue;
        // Right below the newcomer the depth is measured anew instead of taken from maxDepth.
        if (below && view.get() == &newcomer) depth = below->MeasureDepth();
        // The extra step leaves room for the dim sprite, which DeriveMask puts one below the
        // window. If depth stands at 105, a masked window is given 106.
        view->SetPanelDepth(depth + (view->useMask ? 1 : 0));
        depth = view->maxDepth();
        below = view.get();
    }
}

void WindowStack::DealMaskOrDefaultLayerVisible(const View& view, bool /*shown*/) {
    if (!view) throw engine::NullReferenceError("UIPanelInstance");
    Derive(*view);
}

void WindowStack::Derive(const UIPanelInstance& cause) {
    // Windows may change before the interface stands; the nodes used below are missing until then.
    if (!uirootComponent) return;
    DeriveAlertClick();
    DeriveMask(cause);
    DeriveWorld();
    DeriveEdges(cause);
}

/// Taps reach the rest of the screen again once the window has gone.
void WindowStack::DeriveAlertClick() {
    if (!alertView_) return;
    // While the window is merely hidden the registration stays and just the layer that catches
    // taps is switched off. Once it is closed the callback is dropped without being told.
    if (alertView_->isOpen)
        eventLayer_->SetActive(alertView_->IsShown());
    else
        CancelAlertClick();
}

// Looks at the masked windows of all layers and takes the one with the greatest depth; in a tie
// the lowest find-id wins. With the topmost at 340 the dim sprite's panel gets 339. If a shown
// masked window has a tweenAnimIndex of 0 or more, the panel goes to -1 instead, and without
// masked windows to 0.
void WindowStack::DeriveMask(const UIPanelInstance& cause) {
    const UIPanelInstance* top = nullptr;
    bool isKeptBelow = false;
    for (const auto& [findId, view] : openViews_) {
        if (!view->IsShown() || !view->useMask) continue;
        if (!top || view->depth() > top->depth()) top = view.get();
        isKeptBelow |= view->tweenAnimIndex >= 0;
    }
    maskPanel_->SetDepth(!top ? 0 : isKeptBelow ? -1 : top->depth() - 1);
    if (top) maskSprite_->SetAlpha(top->maskAlpha);
    const bool hasChanged = maskActive_ != (top != nullptr);
    maskActive_ = top;
    // Stands before the early return so that "nothing changed" is recorded too. Windows without a
    // mask leave the last answer alone.
    if (cause.useMask) maskChanged_ = hasChanged;
    if (!hasChanged) return;
    maskSprite_->GetNode().SetActive(maskActive_);
    SetLayerVisible(Head, !maskActive_);
}

void WindowStack::DeriveWorld() {
    const bool isHidden = std::ranges::any_of(
        layerViews_[MainUI], [](const View& view) { return view->IsShown() && view->useMask && view->hideScene; });
    // Goes on only when the answer differs from the last one, so a second covering window doesn't
    // switch the drawing again.
    if (std::exchange(isWorldHidden_, isHidden) == isHidden) return;
    if (render::RenderSystemManager* render = render::RenderSystemManager::Instance) {
        if (isHidden)
            render->SetMinimalCullingMask();
        else if (render::RenderSystemManager::RenderOpen)
            render->OpenRender();
    }
    if (!isHidden) engine::Guard("RoleReShow", [] { CsCallLuaMgr::RoleReShow(); });
}

void WindowStack::DeriveEdges(const UIPanelInstance& cause) {
    std::vector<int> kept;
    for (const auto& [findId, view] : openViews_)
        if (view->IsShown() && view->hidesMainUI) kept.push_back(view->tweenAnimIndex);
    // Has to be read before the list is moved away below.
    const bool isCovered = !kept.empty();
    if (!panelTween) return;
    panelTween->SetCovers(std::move(kept));
    // Sliding out follows a covering window that is shown. Sliding back waits until no covering
    // window is left: if one of two closes, the new covers are set but nothing is played.
    if (cause.IsShown() && cause.hidesMainUI)
        panelTween->PlayCovers(true);
    else if (!cause.IsShown() && !isCovered && (cause.hidesMainUI || cause.useMask || cause.layer == MainUI))
        panelTween->PlayCovers(false);
}

// ---- A tap beside a window ----

void WindowStack::OnAlertClick(Node* /*object*/, int /*id*/) {
    // Copied first, because cancelling sets it to 0. Cancelling before the scripts are told means
    // that one registration reports one tap.
    const int callback = alertClickCallback_;
    CancelAlertClick();
    if (callback > 0) LuaCallbackQueue::AddUIEventCallback(callback);
}

void WindowStack::OnAlertPress(Node* object, bool pressed, int id) {
    // Letting go counts as a tap as well. Whichever of click and release arrives first removes
    // both handlers.
    if (!pressed) OnAlertClick(object, id);
}

void WindowStack::CancelAlertClick() {
    alertClickCallback_ = 0;
    alertView_ = nullptr;
    if (!eventListener_) return;
    eventListener_->RemoveonClick({this, &WindowStack::OnAlertClick});
    eventListener_->RemoveOnPress({this, &WindowStack::OnAlertPress});
    eventLayer_->SetActive(false);
}

// ---- Depths ----

void WindowStack::SetChildDepth(int findId, int childFindId) {
    const View view = NeedView(findId);
    view->SetChildDepth(NeedObject(childFindId));
}

void WindowStack::SetChildDepthByOffset(int findId, int childFindId, int offset) {
    const View view = NeedView(findId);
    view->SetChildDepthByOffset(NeedObject(childFindId), offset);
}

void WindowStack::ChangeDepthValue(int findId, int index, int offset) {
    const PrefabBinder* binder = UIResFacade::Instance->GetBinderByFindId(findId);
    if (!binder) throw engine::NullReferenceError("PrefabBinder");
    // An index below 1 means the panel on the template's top node, a higher one a bound component,
    // which counts only if it is a UIPanel. An opened window is handed the result even when that
    // is null; without a window a null throws.
    engine::Object* bound = index < 1 ? binder->GetNode().GetComponent<UIPanel>() : binder->GetComponent(index);
    UIPanel* panel = bound && bound->GetType().Is(engine::TypeOf<UIPanel>()) ? static_cast<UIPanel*>(bound) : nullptr;
    if (const View view = FindView(findId)) return view->ChangeDepthValue(panel, offset);
    if (!panel) throw engine::NullReferenceError("UIPanel");
    panel->SetDepth(panel->depth() + offset);
}

int WindowStack::GetLayerMaxDepth(int layer) const {
    const auto views = layerViews_.find(layer);
    if (views == layerViews_.end()) return 0;
    // Searches from the end of the list, where the topmost window is, and skips the currency bar.
    // Hidden windows count here, so their depths aren't given away.
    const auto top = std::ranges::find_if(views->second.rbegin(), views->second.rend(),
                                          [](const View& view) { return !IsCurrencyBar(*view); });
    return top == views->second.rend() ? layerDepths_->at(layer) : (*top)->maxDepth() + 1;
}

std::string WindowStack::GetAllMaxDepth(int layer) const {
    const auto views = layerViews_.find(layer);
    if (views == layerViews_.end())
        throw engine::ArgumentError("there are no windows on layer " + std::to_string(layer));
    std::string text;
    for (const View& view : views->second)
        if (view->IsShown())
            text += "\n" + view->obj->name + ",maxDepth:" + std::to_string(view->maxDepth()) +
                    ",minDepth:" + std::to_string(view->depth());
    return text;
}

int WindowStack::GetObjRootPanelDepth(int findId) {
    const Node* object = UIResFacade::Instance->GetObjByFindId(findId);
    const UIPanel* panel = object ? object->GetComponent<UIPanel>() : nullptr;
    return panel ? panel->depth() : 0;
}

// ---- The screen's edges ----

bool WindowStack::CanOpAnchors() const {
    return panelTween && !panelTween->IsPlayingTween() && CsCallLuaMgr::IsInitedTable() &&
           !CsCallLuaMgr::GetIsStoryOut();
}

void WindowStack::UpdateAnchorsWhenFocus() {
    const auto shielded = CsCallLuaMgr::GetShieldUIDs();
    if (!shielded) return;
    // Goes through a copy, since a receiver of the message may open or destroy windows and so
    // change the map. The shielded list holds uids, not find-ids.
    for (const auto& [findId, view] : std::map(openViews_))
        if (view->obj && std::ranges::find(*shielded, view->uid) == shielded->end())
            view->obj->BroadcastMessage("UpdateAnchors");
}

}  // namespace ui
