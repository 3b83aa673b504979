/*
 * Finds the topmost node under a screen position and remembers which other nodes should hear of
 * the pointer. Pick asks the cameras in list order until one hits; PickWith turns the position
 * into a point on the plane z = 0, gathers the colliders there, filters and sorts them. Results go
 * into statics of UICamera and into two lists here, which later calls of TellThrough and
 * TellForced read. The lists thus describe the latest pick, whichever pointer it was for.
 */
#include "ui/input/PointerPicker.h"

#include <algorithm>

#include "core/log/FrameworkLog.h"
#include "engine/canvas/Canvas.h"
#include "engine/panels/Panels.h"
#include "render/picking/PhysicsQueryUtil.h"
#include "ui/base/UIConfig.h"
#include "ui/event/UITools.h"
#include "ui/input/EventCalls.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIWidget.h"

namespace ui {
namespace {

using engine::Handle;
using engine::Node;
using engine::Vector3;
using render::Collider2DQuick;

// The raw pointers are used only within the PickWith call that collects them; what must last
// longer is kept as a handle.
struct Hit {
    int depth;
    Collider2DQuick* collider;
    UIWidget* widget;  ///< null where the node has none

    Node& GetNode() const { return collider->GetNode(); }
};

// isOver tells whether the latest pick found the widget. An entry outlives that pick by one step,
// so that the end of the hover can be told.
struct Forced {
    Handle<UIWidget> widget;
    bool isOver;
};

// All are kept from pick to pick, so that picking takes no memory.
std::vector<Collider2DQuick*> s_found;
std::vector<Hit> s_hits;
std::vector<Handle<Node>> s_through;
std::vector<Forced> s_forced;

/// Those at the point, in `s_found`.
int Query(Vector3 point, float radius) {
    const engine::Vector2 place{point.x, point.y};
    const std::size_t all = render::QuickColliderRegistry::All().size();
    // The buffer has room for every registered collider and grows to double, so it is seldom
    // resized: 60 colliders give 120 places.
    if (s_found.size() < std::max<std::size_t>(all, 50)) s_found.resize(std::max<std::size_t>(all * 2, 50));
    return UIConfig::s_bPickByRadius ? render::PhysicsQueryUtil::OverlapPointInRadiusAll(place, radius, s_found)
                                     : render::PhysicsQueryUtil::OverlapPointAll(place, s_found);
}

bool CanBeHit(const Node& node, UIWidget* widget, Vector3 point) {
    if (!widget) {
        // A node without a widget is judged by the nearest UIRect at or above it; with none, it
        // can be hit.
        const UIRect* rect = node.GetComponentInParent<UIRect>();
        return !rect || rect->finalAlpha >= UIRect::kLeastAlpha;
    }
    if (!widget->isVisible() && !widget->isBlankWidgeNode) return false;
    // Starts true, so a widget without a hitCheck is hit.
    bool counts = true;
    if (widget->hitCheck) engine::Guard(*widget, "hitCheck", [&] { counts = widget->hitCheck(point); });
    return counts;
}

/// Higher ones first, then those that were marked, then the nearest.
bool GoesFirst(const Hit& a, const Hit& b) {
    // Without picking by radius depth alone decides, and the stable sort keeps equals in the order
    // they were found.
    if (a.depth != b.depth || !UIConfig::s_bPickByRadius) return a.depth > b.depth;
    if (a.collider->isPriortyCollider != b.collider->isPriortyCollider) return a.collider->isPriortyCollider;
    return a.collider->colliderRadius < b.collider->colliderRadius;
}

}  // namespace

bool PointerPicker::Pick(Vector3 screenPos) {
    s_through.clear();
    // Each pick starts from "not over"; PickWith sets the flag again for what it finds.
    for (Forced& forced : s_forced) forced.isOver = false;
    const engine::Vector2 place{screenPos.x, screenPos.y};
    UICamera::isCovered_ = engine::Canvas::Catches(place) || engine::Panels::HavePointer(place);
    bool isHit = false;
    // The first camera that hits ends the search. A covered place asks none, and counts as a miss.
    for (std::size_t i = 0; i < UICamera::list.size() && !isHit && !UICamera::isCovered_; ++i)
        if (UICamera* camera = UICamera::list[i].Get()) isHit = PickWith(*camera, screenPos);
    // Must run on a miss too, or widgets the pointer has left would not hear of it.
    TellForced(isHit ? UICamera::hit_.Get() : nullptr);
    return isHit;
}

bool PointerPicker::PickWith(UICamera& camera, Vector3 screenPos) {
    engine::Camera* eye = camera.cachedCamera();
    if (!UITools::GetActive(&camera) || !eye) return false;
    // Set before the tests, so after a miss it is the last active camera tried.
    UICamera::currentCamera = eye;
    const Vector3 view = eye->ScreenToViewportPoint(screenPos);
    const bool isInside = view.x >= 0 && view.x <= 1 && view.y >= 0 && view.y <= 1;  // never for NaN
    if (!isInside || eye->targetDisplay != 0) return false;

    const engine::Ray ray = eye->ScreenPointToRay(screenPos);
    float distance = 0;
    if (!engine::Plane({0, 0, -1}, 0.0f).Raycast(ray, distance)) return false;
    const Vector3 point = UICamera::lastWorldPosition = ray.GetPoint(distance);

    const int count = Query(point, UICamera::pickRadius_);
    // A layer counts only if the camera both draws it and takes events for it; layer 5 is bit 32.
    const int mask = eye->cullingMask & camera.evtReceiverMask;
    s_hits.clear();
    for (int i = 0; i < count; ++i) {
        Collider2DQuick* collider = s_found[static_cast<std::size_t>(i)];
        const Node& node = collider->GetNode();
        UIWidget* widget = node.GetComponent<UIWidget>();
        if (!(mask & 1 << (node.layer & 31)) || !CanBeHit(node, widget, point)) continue;
        // A single one needs no order.
        const int depth = count == 1 ? 0 : UITools::GetRaycastDepth(&node);
        // The largest int leaves a collider out. A lone one has depth 0 and passes.
        if (depth != std::numeric_limits<int>::max()) s_hits.push_back({depth, collider, widget});
    }
    std::ranges::stable_sort(s_hits, GoesFirst);
    std::erase_if(s_hits, [&](const Hit& hit) { return !UICamera::IsVisible(point, hit.GetNode()); });
    if (s_hits.empty()) return false;

    UICamera::hit_ = &s_hits[0].GetNode();
    // Goes on below each collider that lets touches through and ends with the first that does not.
    // With A and B open, C solid and D below, A is the hit and B and C are kept.
    for (std::size_t i = 1; i < s_hits.size() && s_hits[i - 1].collider->isThrough; ++i)
        s_through.push_back(&s_hits[i].GetNode());
    // Looks at all hits, not just the top one, since these widgets hear of the mouse even when
    // something lies above.
    for (const Hit& hit : s_hits) {
        if (!hit.widget || !hit.widget->isForceRayHit) continue;
        const auto known = std::ranges::find(s_forced, hit.widget, &Forced::widget);
        if (known == s_forced.end())
            s_forced.push_back({hit.widget, true});
        else
            known->isOver = true;
    }
    return true;
}

bool UICamera::IsVisible(Vector3 worldPos, const Node& object) {
    // Every panel up the chain must show the point; a node under no panel is visible.
    for (UIPanel* panel = object.GetComponentInParent<UIPanel>(); panel; panel = panel->parentPanel())
        if (!panel->IsVisibleWorldPos(worldPos)) return false;
    return true;
}

// ---- Widgets that hear of the mouse whatever lies above them ----

bool PointerPicker::IsForced(const Node* node) {
    return node && std::ranges::any_of(s_forced, [&](const Forced& forced) {
               return forced.widget && &forced.widget->GetNode() == node;
           });
}

void PointerPicker::TellForced(const Node* hit) {
    if (s_forced.empty()) return;
    // Tells from a copy, with the list already tidied, because a handler may cause another pick.
    // Entries no longer over are dropped first and still hear their false from the copy.
    const std::vector<Forced> told = s_forced;
    std::erase_if(s_forced, [](const Forced& forced) { return !forced.isOver || !forced.widget; });
    for (const Forced& forced : told) {
        Node* node = forced.widget ? &forced.widget->GetNode() : nullptr;
        // The topmost one hears of it as everything does.
        if (node == hit || (!forced.isOver && node == UICamera::hovered_)) continue;
        UICamera::NotifyObject(node, "OnHover", forced.isOver);
    }
}

void PointerPicker::LeaveForced() {
    // With each flag false, TellForced tells the end of the hover and empties the list.
    for (Forced& forced : s_forced) forced.isOver = false;
    TellForced(nullptr);
}

// ---- What lies below a collider that lets touches through ----

void PointerPicker::TellThrough(std::string_view message, const engine::Value& argument) {
    // A handler may pick again, which clears s_through, so the loop needs its own copy.
    const std::vector<Handle<Node>> targets = s_through;
    for (const Handle<Node>& target : targets) {
        // An earlier target's handler may have destroyed this one.
        if (!target) continue;
        UICamera::NotifyObject(target.Get(), message, argument);
        core::FrameworkLog::Log((message == "OnPress" ? "OnThroughPress:" : "OnThroughClick:") +
                                (target ? target->name : ""));
    }
}

}  // namespace ui
