/*
 * Takes one window's node through its life: put on a layer with its depths raised, shown, popped
 * in or out, closed, and at last let go. Closing either switches the node off or parks it far away
 * with a timer that switches it off later, and Appear brings it back from both. Pops and parking
 * both change the node's position, so EndPop runs before the node is shown, placed or closed. The
 * timers are made with shared_from_this, so the object must be owned by a shared_ptr.
 */
#include "ui/show/UIPanelInstance.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "client/events/TimerManager.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "script/calls/CsCallLuaMgr.h"
#include "ui/panel/UIPanel.h"
#include "ui/show/UIShowFacade.h"
#include "ui/templates/UITransformUtil.h"
#include "ui/tween/Tweens.h"

namespace ui {
namespace {

using client::TimerManager;
using engine::Vector3;

constexpr Vector3 kParked{10000, 10000, 0};
// The pop timer runs a little longer than the 266.7 milliseconds of the position tween, so the
// window is closed after the movement has ended.
constexpr int kParkedTime = 180'000, kPopTime = 270;  ///< milliseconds
constexpr float kPopSeconds = 0.2666667f, kFadeSeconds = 0.1f, kPopFrom = -200, kFaded = 0.002f;
/// Far from the groups that templates use for their own tweens.
constexpr int kPopGroup = 1002;

Vector3 Whole(Vector3 v) {
    return {std::trunc(v.x), std::trunc(v.y), std::trunc(v.z)};
}

/// Gives all panels below the node new depths, by their old ones, and the highest of these.
template <class F>
int MovePanels(engine::Node& top, F&& depthOf) {
    // Stays the lowest int if there are no panels. Callers that take the maximum with maxDepth_
    // are then left with the old value; the others test for it.
    int highest = std::numeric_limits<int>::min();
    const std::vector<UIPanel*> panels = top.GetComponentsInChildren<UIPanel>(true);
    for (UIPanel* panel : panels) {
        const int depth = engine::Saturate<int>(depthOf(*panel));
        panel->SetDepth(depth, panel == panels.back());
        highest = std::max(highest, depth);
    }
    return highest;
}

// Finds the pop tween by its group, so that a tween of the same type from the template isn't taken
// over. A new one starts disabled and waits for PlayPop.
template <class Tween>
Tween& PopTween(engine::Node& node) {
    for (Tween* tween : node.GetComponents<Tween>())
        if (tween->tweenGroup == kPopGroup) return *tween;
    Tween* tween = node.AddComponent<Tween>();
    tween->SetEnabled(false);
    tween->tweenGroup = kPopGroup;
    return *tween;
}

template <class Tween, class Value>
void PlayPop(Tween& tween, Value from, Value to, float seconds, bool in) {
    tween.from = from;
    tween.to = to;
    tween.duration = seconds;
    // A resting tween is set to its starting end and sampled at once, so that the window isn't
    // drawn at the wrong place first. A running one keeps its factor and turns round where it is.
    if (!tween.IsEnabled()) {
        tween.SetTweenFactor(in ? 0 : 1);
        tween.Sample(tween.tweenFactor(), false);
    }
    tween.Play(in);
}

}  // namespace

// Panel depths in the template count from the layer's base: with base 3000, panels at 2 and 5 come
// to 3002 and 3005, which become depth_ and maxDepth_. rootDepth_ is read before that, as
// SetChildDepth needs the template's own value. The alpha is saved and set to 0 before the node is
// switched on, so nothing is seen until Show puts it back.
UIPanelInstance::UIPanelInstance(Node& object, Transform& layerRoot, int uid, int findId, int layerBaseDepth,
                                 const UIPanelSettings& settings)
    : UIPanelSettings(settings),
      uid(uid),
      findId(findId),
      layerBaseDepth(layerBaseDepth),
      obj(&object),
      layerRoot(&layerRoot),
      showParent(&layerRoot) {
    UIPanel* panel = object.GetComponent<UIPanel>();
    if (panel) rootDepth_ = panel->depth();
    depth_ = std::numeric_limits<int>::max();
    maxDepth_ = MovePanels(object, [&](const UIPanel& below) {
        const std::int64_t depth = std::int64_t{below.depth()} + layerBaseDepth;
        depth_ = std::min(depth_, engine::Saturate<int>(depth));
        return depth;
    });
    // True only without panels, when the two still hold the opposite ends of int.
    if (depth_ > maxDepth_) depth_ = maxDepth_ = layerBaseDepth;

    UITransformUtil::SetParent(object.GetTransform(), layerRoot, true);
    position_ = UITransformUtil::GetAnchorPosition(object.GetTransform(), {anchorMode, offsetX, offsetY});
    Place();
    if (panel) {
        savedAlpha_ = panel->GetAlpha();
        panel->SetAlpha(0);
    }
    object.SetActive(true);
}

void UIPanelInstance::Place() {
    Transform& transform = obj->GetTransform();
    if (useLocalPosition || anchorMode != AnchorNone) {
        transform.SetLocalPosition(position_);
        return;
    }
    transform.SetPosition(position_);
    transform.SetLocalScale(engine::kOne);
    // Cuts the fractions off towards 0, so -3.7 becomes -3.
    transform.SetLocalPosition(Whole(transform.LocalPosition()));
}

// ---- Depths ----

void UIPanelInstance::SetPanelDepth(int base) {
    const int depth = base + (highDepthOffset ? 51 : 11);
    if (depth == depth_ || !obj) return;
    const int highest =
        MovePanels(*obj, [&](const UIPanel& panel) { return std::int64_t{depth} + panel.depth() - depth_; });
    maxDepth_ = highest == std::numeric_limits<int>::min() ? depth : highest;
    // Set only after MovePanels, whose function still needs the old depth_ to work out the
    // distance.
    depth_ = depth;
}

int UIPanelInstance::MeasureDepth() {
    maxDepth_ = depth_;
    for (const UIPanel* panel : obj->GetComponentsInChildren<UIPanel>(true))
        maxDepth_ = std::max(maxDepth_, panel->depth());
    return maxDepth_;
}

// The child's depths are taken as relative to the window's depth in the template. With maxDepth_
// 3005 and rootDepth_ 2, a child panel at 2 comes to 3006. `base` is fixed beforehand, so all
// panels of the child are counted from the same value.
void UIPanelInstance::SetChildDepth(Node& child) {
    const int base = maxDepth_;
    maxDepth_ = std::max(maxDepth_, MovePanels(child, [&](const UIPanel& panel) {
                             return std::int64_t{base} + panel.depth() - rootDepth_ + 1;
                         }));
}

void UIPanelInstance::SetChildDepthByOffset(Node& child, int offset) {
    const UIPanel* panel = obj->GetComponent<UIPanel>();
    if (!panel) throw engine::NullReferenceError("UIPanel");
    const std::int64_t depth = std::int64_t{panel->depth()} + offset;
    maxDepth_ = std::max(maxDepth_, MovePanels(child, [&](const UIPanel&) { return depth; }));
}

void UIPanelInstance::ChangeDepthValue(UIPanel* panel, int offset) {
    if (!panel) return;
    MovePanels(panel->GetNode(), [&](const UIPanel& below) {
        const bool isGuide =
            below.Name().find("guide") != std::string::npos || below.Name().find("Guide") != std::string::npos;
        const std::int64_t depth = std::int64_t{below.depth()} + offset + (isGuide ? 50 : 0);
        // Guides are left out, so what SetChildDepth adds later isn't pushed up by their extra 50.
        // With offset 5, a guide at 3010 goes to 3065 and maxDepth_ stays as it was.
        if (!isGuide) maxDepth_ = std::max(maxDepth_, engine::Saturate<int>(depth));
        return depth;
    });
}

// ---- On and off the screen ----

void UIPanelInstance::Appear() {
    if (!obj) return;
    // A window that is still in its place isn't placed again, which would undo a position that was
    // set in the meantime.
    if (isParked_ || direction != "Default" || obj->GetTransform().Parent() != showParent.Get()) PlaceOnLayer();
    Show();
    // Comes after Show, whose EndPop would stop the tweens again.
    if (hidesMainUI && playOpenTween) PopIn();
}

void UIPanelInstance::Show() {
    if (!obj) return;
    EndPop();
    if (UIPanel* panel = obj->GetComponent<UIPanel>()) panel->SetAlpha(savedAlpha_);
    if (direction != "Default") obj->SetActive(false);
    // The handle is tested again in case switching the node off has led to its being let go.
    if (obj) obj->SetActive(activeOnShow);
}

void UIPanelInstance::PlaceOnLayer() {
    if (!obj || !showParent) return;
    EndPop();
    UITransformUtil::SetParent(obj->GetTransform(), *showParent, true);
    Place();
    CancelFakeClose();
}

void UIPanelInstance::CloseView() {
    if (!obj) return;
    // Must come before FakeClose, as it can put the node back to home_ and would undo the parking.
    EndPop();
    if (deactivateOnClose)
        obj->SetActive(false);
    else
        FakeClose();
}

void UIPanelInstance::PopIn() {
    Pop(true);
}

void UIPanelInstance::PopOut() {
    if (!obj) return;
    Pop(false);
    popTimer_ = TimerManager::Instance->AddTimer({shared_from_this(), &UIPanelInstance::OnPoppedOut}, kPopTime, 1);
}

void UIPanelInstance::Pop(bool in) {
    if (!obj) return;
    CancelPopOut();
    auto& move = PopTween<TweenPosition>(*obj);
    // home_ is taken only while the window rests in its place. In the middle of a pop, or after
    // one to the outside, the position is a passing one and would become the new home.
    if (!move.IsEnabled() && !isPoppedOut_) home_ = obj->GetTransform().LocalPosition();
    isPoppedOut_ = !in;
    PlayPop(PopTween<TweenAlpha>(*obj), kFaded, savedAlpha_, kFadeSeconds, in);
    PlayPop(move, Vector3{home_.x, kPopFrom, 0}, home_, kPopSeconds, in);
}

void UIPanelInstance::CancelPopOut() {
    // The id is replaced by -1, so that an old one isn't used to kill a timer twice.
    TimerManager::Instance->KillTimer(std::exchange(popTimer_, -1));
}

/// It stands where it does without popping.
void UIPanelInstance::EndPop() {
    CancelPopOut();
    bool isAway = std::exchange(isPoppedOut_, false);
    for (UITweener* tween : obj->GetComponents<UITweener>()) {
        if (tween->tweenGroup != kPopGroup || !tween->IsEnabled()) continue;
        tween->SetEnabled(false);
        isAway = true;
    }
    // Only a window that a pop has moved is put back; otherwise its present position is kept. The
    // alpha isn't restored here but in Show.
    if (isAway) obj->GetTransform().SetLocalPosition(home_);
}

void UIPanelInstance::OnPoppedOut() {
    // Closed before the scripts are told, so they find the window already off the screen.
    CloseView();
    if (!quietClose) script::CsCallLuaMgr::UIShowMgrCallControlDestroyById(uid);
}

// The node stays active, so reopening it needs only a move. Closing it again starts the time anew.
void UIPanelInstance::FakeClose() {
    isParked_ = true;
    obj->GetTransform().SetLocalPosition(kParked);
    UIShowFacade::Instance->RegistFakeCloseUI(shared_from_this());
    TimerManager::Instance->KillTimer(fakeCloseTimer_);
    fakeCloseTimer_ =
        TimerManager::Instance->AddTimer({shared_from_this(), &UIPanelInstance::OnFakeCloseEnded}, kParkedTime, 1);
}

void UIPanelInstance::CancelFakeClose() {
    isParked_ = false;
    UIShowFacade::Instance->RemoveFakeCloseUI(findId);
    TimerManager::Instance->KillTimer(std::exchange(fakeCloseTimer_, -1));
}

void UIPanelInstance::OnFakeCloseEnded() {
    // isParked_ stays set, so that the next Appear still fetches the node from its parking place.
    fakeCloseTimer_ = -1;
    if (obj) obj->SetActive(false);
}

// Both timers are stopped before the handle is dropped. The node itself isn't destroyed here; with
// obj null, calls such as Appear, PopOut and CloseView do nothing.
void UIPanelInstance::Destory() {
    CancelFakeClose();
    CancelPopOut();
    obj = nullptr;
    showParent = nullptr;
    isHidden = false;
}

}  // namespace ui
