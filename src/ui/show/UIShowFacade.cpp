#include "ui/show/UIShowFacade.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/host/Screen.h"
#include "engine/log/Error.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Time.h"
#include "render/camera/RenderSystemManager.h"
#include "render/picking/Collider2DQuick.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/controls/UIDragDropItem.h"
#include "ui/input/UICamera.h"
#include "ui/layout/AutoLayout.h"
#include "ui/panel/UIPanel.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UIResManager.h"
#include "ui/templates/UITransformUtil.h"
#include "ui/tween/Tweens.h"

namespace ui {
namespace {

using engine::Transform;
using engine::Vector3;
using script::CsCallLuaMgr;
using script::LuaCallbackQueue;

struct LayerRow {
    int layer;
    const char* node;
    int depth;  ///< -1 for a layer that holds no windows
    bool isHiddenForPhotos;
};
/// What is hidden for photos moves below the layer PhotoHide, in this order.
constexpr LayerRow kLayers[] = {
    {UIShowFacade::UpAlert, "upalertlayer", 13000, false},
    {UIShowFacade::Effect, "effectlayer", 11000, false},
    {UIShowFacade::Alert, "alertlayer", 8000, true},
    {UIShowFacade::Msg, "msglayer", 10000, true},
    {UIShowFacade::Tip, "tiplayer", 9000, true},
    {UIShowFacade::Story, "storylayer", 7000, true},
    {UIShowFacade::MainUI, "mainlayer", 6000, true},
    {UIShowFacade::NpcTalkUI, "npctalklayer", 4000, true},
    {UIShowFacade::DefaultUI, "defaultlayer", 3000, true},
    {UIShowFacade::Photograph, "photographlayer", 5000, false},
    {UIShowFacade::Head, "headlayer", 2000, false},
    {UIShowFacade::MiracleUIEffect, "miracleuieffectlayer", 1000, false},
    {UIShowFacade::DragDrop, "dragdroplayer", -1, false},
    {UIShowFacade::HidePool, "hidelayer", -1, false},
    {UIShowFacade::PhotoHide, "photohidelayer", 0, false},
};
constexpr int kJoystickDepth = 999;
constexpr Vector3 kHiddenPosition{5000, 5000, 0}, kHiddenScale{1e-5f, 1e-5f, 1e-5f};
constexpr int kSeenLayer = 5, kUnseenLayer = 21;
constexpr float kInvisible = 0.002f;
/// It lies at the end of its layer's list, and has its depth from whoever opens it.
constexpr const char* kCurrencyBar = "ui_comm_currency_bar";

bool IsCurrencyBar(const UIPanelInstance& view) {
    return view.obj && view.obj->name == kCurrencyBar;
}

Transform* FindBelow(const Transform& top, std::string_view path) {
    if (Transform* found = top.Find(path)) return found;
    for (const Transform* child : top.Children())
        if (Transform* found = FindBelow(*child, path)) return found;
    return nullptr;
}

Transform& Need(const Transform& top, std::string_view path) {
    Transform* found = FindBelow(top, path);
    if (!found) throw engine::DataError("uiroot has no node " + std::string(path));
    return *found;
}

template <class T>
T& NeedComponent(const Transform& transform) {
    T* found = transform.GetNode().GetComponent<T>();
    if (!found) throw engine::DataError("uiroot's node " + transform.Name() + " has no " + engine::TypeOf<T>().name);
    return *found;
}

engine::Node& NeedObject(int findId) {
    engine::Node* object = UIResFacade::Inst().GetObjByFindId(findId);
    if (!object) throw engine::NullReferenceError("Node");
    return *object;
}

}  // namespace

const std::shared_ptr<UIShowFacade>& UIShowFacade::Shared() {
    static const auto& shared = *new auto(std::make_shared<UIShowFacade>());
    return shared;
}

// ---- The interface ----

void UIShowFacade::InitRoot(int callback) {
    rootCallback_ = callback;
    if (uirootComponent) return LuaCallbackQueue::AddIntArrayCallback(callback, {callback});
    UIResManager* manager = UIResManager::Instance;
    if (!manager) throw engine::NullReferenceError("UIResManager");
    const auto loaded = [this](const engine::Value& made, int, const engine::Value&) {
        engine::Object* object = made.AsObject().Peek();
        const bool isNode = object && object->GetType().Is(engine::TypeOf<Node>());
        if (!uirootComponent) OnRootLoaded(isNode ? static_cast<Node*>(object) : nullptr);
    };
    Node* root = manager->CreateUIByName("uiroot", {.callback = loaded});
    if (root && !uirootComponent) OnRootLoaded(root);
}

void UIShowFacade::OnRootLoaded(Node* root) {
    if (!root) throw engine::NullReferenceError("uiroot");
    root->SetActive(true);
    // What was open in an interface before this one went with it.
    openViews_.clear();
    fakeClosed_.clear();
    pending_.clear();
    alertView_ = nullptr;
    maskActive_ = isWorldHidden_ = false;
    Transform& top = root->GetTransform();
    UIRoot& component = NeedComponent<UIRoot>(top);
    FindLayers(top);
    joystickLayer_ = &Need(top, "joysticklayer").GetNode();
    if (auto* panel = joystickLayer_->GetComponent<UIPanel>()) panel->SetDepth(kJoystickDepth);
    Transform& mask = Need(top, "reduceDWLayer");
    maskPanel_ = &NeedComponent<UIPanel>(mask);
    if (mask.ChildCount() == 0) throw engine::DataError("uiroot's node reduceDWLayer has no sprite");
    maskSprite_ = &NeedComponent<UISprite>(*mask.Child(0));
    maskSprite_->GetNode().SetActive(false);

    Transform& photoHide = NeedLayer(PhotoHide);
    for (const LayerRow& row : kLayers)
        if (row.isHiddenForPhotos) NeedLayer(row.layer).SetParent(&photoHide);
    mask.SetParent(&photoHide);
    screenTween = &Need(NeedLayer(Effect), "screenTween").GetNode();
    globalCollider = &Need(NeedLayer(Effect), "globalCollider").GetNode();
    globalCollider->SetActive(false);
    panelTween = std::make_shared<UIEdgeAnimator>(layerNodes_);
    leftAdaptNode = &Need(photoHide, "leftAdaptNode").GetNode();
    rightAdaptNode = &Need(photoHide, "rightAdaptNode").GetNode();
    SetUpEventLayer();

    uirootComponent = &component;
    ApplyPixelAdapt();
    if (UICamera* camera = UICamera::first())
        camera->touchFoucsRadius = std::trunc(static_cast<float>(engine::Screen::Width()) / 1280 * 5 * 1.5f);
    LuaCallbackQueue::AddIntArrayCallback(rootCallback_, {rootCallback_});
    MoveAnchors();
}

void UIShowFacade::FindLayers(Transform& root) {
    for (const LayerRow& row : kLayers) {
        layerNodes_[row.layer] = &Need(root, row.node);
        if (row.depth < 0) continue;
        (*layerDepths_)[row.layer] = row.depth;
        layerViews_[row.layer].clear();
    }
    if (UIDragDropRoot::root) layerNodes_[DragDrop] = UIDragDropRoot::root;
}

void UIShowFacade::SetUpEventLayer() {
    Transform& layer = Need(NeedLayer(Alert), "eventLayer");
    eventLayer_ = &layer.GetNode();
    eventCollider_ = &NeedComponent<UIWidget>(Need(layer, "coliderWidget"));
    // Touches are told to the node with the collider.
    const bool isLayerTouched = eventLayer_->GetComponent<render::Collider2DQuick>();
    eventListener_ = &UIEventListener::Get(isLayerTouched ? *eventLayer_ : eventCollider_->GetNode());
    eventLayer_->SetActive(false);
}

UIEdgeAnimator& UIShowFacade::Edges() const {
    if (!panelTween) throw engine::NullReferenceError("UIEdgeAnimator");
    return *panelTween;
}

void UIShowFacade::SetUICameraLocalPosition(Vector3 position) {
    engine::Camera* camera = UICamera::mainCamera();
    if (!camera) throw engine::NullReferenceError("UICamera");
    camera->GetTransform().SetLocalPosition(position);
}

// ---- Windows come and go ----

void UIShowFacade::OpenView(int uid, int findId, const UIPanelSettings& settings, int alertClickCallback, bool onTop) {
    const auto depth = layerDepths_->find(settings.layer);
    if (depth == layerDepths_->end())
        throw engine::ArgumentError("the layer " + std::to_string(settings.layer) + " holds no windows");
    View view = FindView(findId);
    if (view) {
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
    CancelAlertClick();
    alertClickCallback_ = alertClickCallback;
    alertView_ = view;
    FitEventLayer();
    eventLayer_->SetActive(true);
    eventListener_->RegistonClick({this, &UIShowFacade::OnAlertClick});
    eventListener_->RegistOnPress({this, &UIShowFacade::OnAlertPress});
}

void UIShowFacade::PutOnTop(const View& view) {
    std::vector<View>& views = layerViews_[view->layer];
    std::erase(views, view);
    views.push_back(view);
    view->isOpen = true;
    std::ranges::stable_partition(views, [](const View& other) { return !IsCurrencyBar(*other); });
}

void UIShowFacade::Appear(const View& view) {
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

engine::Routine UIShowFacade::ShowLater() {
    const std::shared_ptr<UIShowFacade> keep = shared_from_this();
    co_await engine::NextFrame();
    ShowPending();
}

void UIShowFacade::ShowPending() {
    for (const View& view : std::exchange(pending_, {}))
        if (view->IsShown()) engine::Guard("UIShowFacade", [&] { view->Appear(); });
}

void UIShowFacade::ReShowView(int findId) {
    const View view = FindView(findId);
    if (!view || !view->obj) return;
    if (!view->isOpen) PutOnTop(view);
    Appear(view);
}

void UIShowFacade::HideView(int findId) {
    const View view = FindView(findId);
    if (!view || !view->IsShown()) return;
    view->isHidden = view->quietClose = true;
    if (view->hidesMainUI && view->playOpenTween)
        view->PopOut();
    else
        view->CloseView();
    Derive(*view);
}

void UIShowFacade::CloseView(int findId, bool hideOnly, bool skipPop) {
    const View view = FindView(findId);
    if (!view) throw engine::NullReferenceError("UIPanelInstance");
    Leave(*view);
    view->isHidden = false;
    view->quietClose = hideOnly;
    if (view->hidesMainUI && view->playOpenTween && !skipPop)
        view->PopOut();
    else
        view->CloseView();
    Derive(*view);
}

void UIShowFacade::Leave(UIPanelInstance& view) {
    const auto views = layerViews_.find(view.layer);
    if (views != layerViews_.end()) std::erase_if(views->second, [&](const View& open) { return open.get() == &view; });
    view.isOpen = false;
}

void UIShowFacade::DestoryComp(int findId) {
    const auto found = openViews_.find(findId);
    if (found == openViews_.end()) return;
    const View view = found->second;
    openViews_.erase(found);
    Leave(*view);
    view->Destory();
    Derive(*view);
}

void UIShowFacade::SetPanelToTopDepth(int findId) {
    const View view = FindView(findId);
    if (!view || !view->isOpen) return;
    view->highDepthOffset = false;
    PutOnTop(view);
    Stack(view->layer, *view);
    Derive(*view);
}

UIShowFacade::View UIShowFacade::FindView(int findId) const {
    const auto found = openViews_.find(findId);
    return found == openViews_.end() ? nullptr : found->second;
}

void UIShowFacade::RegistFakeCloseUI(const View& view) {
    if (!view) throw engine::NullReferenceError("UIPanelInstance");
    fakeClosed_[view->findId] = view;
}

bool UIShowFacade::RemoveFakeCloseUI(int findId) {
    return fakeClosed_.erase(findId) != 0;
}

// ---- What follows from the windows that are open ----

void UIShowFacade::Stack(int layer, const UIPanelInstance& newcomer) {
    int depth = layerDepths_->at(layer) + 1;
    UIPanelInstance* below = nullptr;
    for (const View& view : layerViews_[layer]) {
        if (!view->IsShown() || (IsCurrencyBar(*view) && view.get() != &newcomer)) continue;
        if (below && view.get() == &newcomer) depth = below->MeasureDepth();
        view->SetPanelDepth(depth + (view->useMask ? 1 : 0));
        depth = view->maxDepth();
        below = view.get();
    }
}

void UIShowFacade::DealMaskOrDefaultLayerVisible(const View& view, bool /*shown*/) {
    if (!view) throw engine::NullReferenceError("UIPanelInstance");
    Derive(*view);
}

void UIShowFacade::Derive(const UIPanelInstance& cause) {
    if (!uirootComponent) return;
    DeriveAlertClick();
    DeriveMask(cause);
    DeriveWorld();
    DeriveEdges(cause);
}

/// Taps reach the rest of the screen again once the window has gone.
void UIShowFacade::DeriveAlertClick() {
    if (!alertView_) return;
    if (alertView_->isOpen)
        eventLayer_->SetActive(alertView_->IsShown());
    else
        CancelAlertClick();
}

void UIShowFacade::DeriveMask(const UIPanelInstance& cause) {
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
    if (cause.useMask) maskChanged_ = hasChanged;
    if (!hasChanged) return;
    maskSprite_->GetNode().SetActive(maskActive_);
    SetLayerVisible(Head, !maskActive_);
}

void UIShowFacade::DeriveWorld() {
    const bool isHidden = std::ranges::any_of(
        layerViews_[MainUI], [](const View& view) { return view->IsShown() && view->useMask && view->hideScene; });
    if (std::exchange(isWorldHidden_, isHidden) == isHidden) return;
    if (render::RenderSystemManager* render = render::RenderSystemManager::Instance) {
        if (isHidden)
            render->SetMinimalCullingMask();
        else if (render::RenderSystemManager::RenderOpen)
            render->OpenRender();
    }
    if (!isHidden) engine::Guard("RoleReShow", [] { CsCallLuaMgr::RoleReShow(); });
}

void UIShowFacade::DeriveEdges(const UIPanelInstance& cause) {
    std::vector<int> kept;
    for (const auto& [findId, view] : openViews_)
        if (view->IsShown() && view->hidesMainUI) kept.push_back(view->tweenAnimIndex);
    const bool isCovered = !kept.empty();
    if (!panelTween) return;
    panelTween->SetCovers(std::move(kept));
    if (cause.IsShown() && cause.hidesMainUI)
        panelTween->PlayCovers(true);
    else if (!cause.IsShown() && !isCovered && (cause.hidesMainUI || cause.useMask || cause.layer == MainUI))
        panelTween->PlayCovers(false);
}

// ---- A tap beside a window ----

void UIShowFacade::OnAlertClick(Node* /*object*/, int /*id*/) {
    const int callback = alertClickCallback_;
    CancelAlertClick();
    if (callback > 0) LuaCallbackQueue::AddUIEventCallback(callback);
}

void UIShowFacade::OnAlertPress(Node* object, bool pressed, int id) {
    if (!pressed) OnAlertClick(object, id);
}

void UIShowFacade::CancelAlertClick() {
    alertClickCallback_ = 0;
    alertView_ = nullptr;
    if (!eventListener_) return;
    eventListener_->RemoveonClick({this, &UIShowFacade::OnAlertClick});
    eventListener_->RemoveOnPress({this, &UIShowFacade::OnAlertPress});
    eventLayer_->SetActive(false);
}

// ---- Depths ----

void UIShowFacade::SetChildDepth(int findId, int childFindId) {
    const View view = FindView(findId);
    if (!view) throw engine::NullReferenceError("UIPanelInstance");
    view->SetChildDepth(NeedObject(childFindId));
}

void UIShowFacade::SetChildDepthByOffset(int findId, int childFindId, int offset) {
    const View view = FindView(findId);
    if (!view) throw engine::NullReferenceError("UIPanelInstance");
    view->SetChildDepthByOffset(NeedObject(childFindId), offset);
}

void UIShowFacade::ChangeDepthValue(int findId, int index, int offset) {
    const PrefabBinder* binder = UIResFacade::Inst().GetBinderByFindId(findId);
    if (!binder) throw engine::NullReferenceError("PrefabBinder");
    engine::Object* bound = index < 1 ? binder->GetNode().GetComponent<UIPanel>() : binder->GetComponent(index);
    UIPanel* panel = bound && bound->GetType().Is(engine::TypeOf<UIPanel>()) ? static_cast<UIPanel*>(bound) : nullptr;
    if (const View view = FindView(findId)) return view->ChangeDepthValue(panel, offset);
    if (!panel) throw engine::NullReferenceError("UIPanel");
    panel->SetDepth(panel->depth() + offset);
}

int UIShowFacade::GetLayerMaxDepth(int layer) const {
    const auto views = layerViews_.find(layer);
    if (views == layerViews_.end()) return 0;
    const auto top = std::ranges::find_if(views->second.rbegin(), views->second.rend(),
                                          [](const View& view) { return !IsCurrencyBar(*view); });
    return top == views->second.rend() ? layerDepths_->at(layer) : (*top)->maxDepth() + 1;
}

std::string UIShowFacade::GetAllMaxDepth(int layer) const {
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

int UIShowFacade::GetObjRootPanelDepth(int findId) {
    const Node* object = UIResFacade::Inst().GetObjByFindId(findId);
    const UIPanel* panel = object ? object->GetComponent<UIPanel>() : nullptr;
    return panel ? panel->depth() : 0;
}

// ---- Layers ----

Transform* UIShowFacade::GetLayer(int layer) const {
    const auto found = layerNodes_.find(layer);
    return found == layerNodes_.end() ? nullptr : found->second.Get();
}

Transform& UIShowFacade::NeedLayer(int layer) const {
    Transform* found = GetLayer(layer);
    if (!found) throw engine::ArgumentError("there is no layer " + std::to_string(layer));
    return *found;
}

int UIShowFacade::GetLayerByTf(const Transform* node) const {
    for (const auto& [layer, transform] : layerNodes_)
        if (node && transform.Get() == node) return layer;
    return -1;
}

void UIShowFacade::SetLayerVisible(int layer, bool visible, bool byMove, bool byAlpha) {
    Transform& node = NeedLayer(layer);
    if (byMove) {
        node.SetLocalPosition(visible ? Vector3() : kHiddenPosition);
        node.SetLocalScale(visible ? engine::kOne : kHiddenScale);
    } else if (byAlpha) {
        if (auto* panel = node.GetNode().GetComponent<UIPanel>()) panel->SetAlpha(visible ? 1 : kInvisible);
    } else {
        node.GetNode().SetActive(visible);
    }
}

void UIShowFacade::LayerIsShowInCamera(int layer, bool shown, const std::vector<int>& others) {
    UITransformUtil::SetLayer(&NeedLayer(layer).GetNode(), shown ? kSeenLayer : kUnseenLayer);
    for (int other : others) UITransformUtil::SetLayer(&NeedLayer(other).GetNode(), kSeenLayer);
}

void UIShowFacade::GameObjectIsShowInCamera(int findId, bool shown) {
    if (const View view = FindView(findId))
        UITransformUtil::SetLayer(view->obj.Get(), shown ? kSeenLayer : kUnseenLayer);
}

void UIShowFacade::SetHideLayerEnable(bool enabled) {
    Transform& layer = NeedLayer(HidePool);
    if (enabled) layer.SetLocalPosition(kHiddenPosition);
    layer.GetNode().SetActive(enabled);
}

void UIShowFacade::SetRockerVisible(bool visible) {
    joystickLayer_->SetActive(visible);
}

// ---- Things on layers ----

/// Null where the object is missing. Throws where there is no binder to look in.
engine::Node* UIShowFacade::FindNode(int findId, int index, bool minusOneIsRoot) const {
    if (index == 0 || (minusOneIsRoot && index == -1)) return UIResFacade::Inst().GetObjByFindId(findId);
    const PrefabBinder* binder = UIResFacade::Inst().GetBinderByFindId(findId);
    if (!binder) throw engine::NullReferenceError("PrefabBinder");
    return binder->GetBoundObject(index);
}

int UIShowFacade::GetUIParentIdByObj(const Node* object, bool includeSelf) const {
    for (const Transform* at = object ? &object->GetTransform() : nullptr; at; at = at->Parent()) {
        if (!includeSelf && &at->GetNode() == object) continue;
        for (const auto& [findId, view] : openViews_)
            if (view->obj.Get() == &at->GetNode()) return findId;
    }
    return -1;
}

int UIShowFacade::GetUIParentId(int findId, int index, bool includeSelf) const {
    const Node* object = FindNode(findId, index, true);
    return object ? GetUIParentIdByObj(object, includeSelf) : 0;
}

void UIShowFacade::SetHeadPanelParent(int findId, bool hidden) {
    UITransformUtil::SetParent(NeedObject(findId).GetTransform(), NeedLayer(hidden ? HidePool : Head), true);
}

void UIShowFacade::SetParentToLayer(int findId, int index, int layer) {
    Transform& target = NeedLayer(layer);
    if (Node* object = FindNode(findId, index, true)) UITransformUtil::SetParent(object->GetTransform(), target, false);
}

void UIShowFacade::SetParentTran(int findId, int index, const Slot& slot) {
    const PrefabBinder* binder = UIResFacade::Inst().GetBinderByFindId(findId);
    if (!binder) throw engine::NullReferenceError("PrefabBinder");
    Node* object = binder->GetBoundObject(index);
    if (!object) return;
    Transform& target = Edges().GetGroupNode(slot.layer, slot.direction);
    if (slot.layer == DefaultUI && slot.refresh)
        NeedLayer(DefaultUI).GetNode().GetOrAddComponent<UIPanel>()->SetDepth(slot.depth);
    const Vector3 place = object->GetTransform().LocalPosition();
    UITransformUtil::SetParent(object->GetTransform(), target, false);
    if (slot.keepPosition) object->GetTransform().SetLocalPosition(place);
    if (!slot.refresh || !object->ActiveSelf()) return;
    object->SetActive(false);
    object->SetActive(true);
}

void UIShowFacade::HideGameObject(int findId, int index) {
    Node* object = FindNode(findId, index, false);
    if (!object) throw engine::NullReferenceError("Node");
    UITransformUtil::SetParent(object->GetTransform(), NeedLayer(HidePool), true);
}

void UIShowFacade::SetBoxColliderThrough(int findId, int index, bool through) {
    Node* object = UIResFacade::Inst().GetObjByFindId(findId);
    if (index != 0) {
        const PrefabBinder* binder = UIResFacade::Inst().GetBinderByFindId(findId);
        object = binder ? binder->GetBoundObject(index) : nullptr;
    }
    if (!object) return;
    if (auto* automatic = object->GetComponent<AutoBoxCollider>()) automatic->SetIsThrough(through);
    if (auto* collider = object->GetComponent<render::BoxCollider2DQuick>()) collider->isThrough = through;
}

void UIShowFacade::SetFullScreenColliderMask(int findId, int index, bool shown) {
    Node* object = FindNode(findId, index, false);
    if (!object) throw engine::NullReferenceError("Node");
    if (auto* automatic = object->GetComponent<AutoBoxCollider>()) automatic->SetMaskVisible(shown);
}

// ---- The whole screen ----

void UIShowFacade::Fade(float from, float to, float seconds) {
    if (!screenTween) return;
    TweenAlpha* tween = TweenAlpha::Begin(*screenTween, seconds, to);
    tween->from = from;
    if (seconds > 0) tween->SetCurrentValueToStart();
}

void UIShowFacade::ScreenFadeIn(float seconds) {
    Fade(0, 1, seconds);
}
void UIShowFacade::ScreenFadeOut(float seconds) {
    Fade(1, 0, seconds);
}

void UIShowFacade::ShowGlobalCollider() {
    if (globalCollider) globalCollider->SetActive(true);
}
void UIShowFacade::HideGlobalCollider() {
    if (globalCollider) globalCollider->SetActive(false);
}

}  // namespace ui
