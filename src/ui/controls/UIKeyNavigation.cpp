/*
 * Moves the hover from node to node by keys. OnNavigate handles the arrows and OnKey the tab key;
 * both ask TakeStep first and then the Find methods. These prefer a neighbour named by hand, and
 * otherwise Get searches s_list, which holds the enabled components, by place on the screen. What
 * is found becomes the camera's hovered object, from which current() reads the position back.
 */
#include "ui/controls/UIKeyNavigation.h"

#include "core/service/Provided.h"
#include "engine/host/Key.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "ui/event/UITools.h"
#include "ui/field/UIInput.h"
#include "ui/input/Controls.h"
#include "ui/input/UICamera.h"

namespace ui {

namespace Key = engine::Key;

ENGINE_DEFINE(UIKeyNavigation, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIKeyNavigation") {
    type.Stored("constraint", &UIKeyNavigation::constraint)
        .Stored("onUp", &UIKeyNavigation::onUp)
        .Stored("onDown", &UIKeyNavigation::onDown)
        .Stored("onLeft", &UIKeyNavigation::onLeft)
        .Stored("onRight", &UIKeyNavigation::onRight)
        .Stored("onClick", &UIKeyNavigation::onClick)
        .Stored("onTab", &UIKeyNavigation::onTab)
        .Stored("startsSelected", &UIKeyNavigation::startsSelected)
        .Method("OnNavigate", &UIKeyNavigation::OnNavigate)
        .Method("OnKey", &UIKeyNavigation::OnKey)
        .Method("OnClick", &UIKeyNavigation::OnClick);
}

// ---- Neighbours ----

UIKeyNavigation* UIKeyNavigation::current() {
    const Node* hovered = UICamera::hoveredObject();
    return hovered ? hovered->GetComponent<UIKeyNavigation>() : nullptr;
}

bool UIKeyNavigation::IsNavigable(const Node* node) {
    return UITools::IsActive(node) && UITools::HasEnabledCollider(node);
}

bool UIKeyNavigation::isColliderEnabled() const {
    return IsEnabled() && IsNavigable(&GetNode());
}

engine::Node* UIKeyNavigation::FindLeft() const {
    // A named neighbour that is inactive or has no enabled collider is passed over in favour of
    // the search. The constraint limits only that search, not the named links.
    if (IsNavigable(onLeft.Get())) return onLeft.Get();
    return constraint == KeyNavigationConstraint::eVertical ? nullptr : Get({-1, 0, 0}, 1, 2);
}
engine::Node* UIKeyNavigation::FindRight() const {
    if (IsNavigable(onRight.Get())) return onRight.Get();
    return constraint == KeyNavigationConstraint::eVertical ? nullptr : Get({1, 0, 0}, 1, 2);
}
engine::Node* UIKeyNavigation::FindUp() const {
    if (IsNavigable(onUp.Get())) return onUp.Get();
    return constraint == KeyNavigationConstraint::eHorizontal ? nullptr : Get({0, 1, 0}, 2, 1);
}
engine::Node* UIKeyNavigation::FindDown() const {
    if (IsNavigable(onDown.Get())) return onDown.Get();
    return constraint == KeyNavigationConstraint::eHorizontal ? nullptr : Get({0, -1, 0}, 2, 1);
}

engine::Vector3 UIKeyNavigation::ScreenCenterOf(const Node& node) {
    Vector3 center = node.GetTransform().Position();
    if (const auto* widget = node.GetComponent<UIWidget>()) {
        // The middle of two opposite corners, because the node's own position depends on the
        // widget's pivot.
        const FourPoints corners = widget->GetWorldCorners();
        center = (corners[0] + corners[2]) * 0.5f;
    }
    // Screen points make nodes under different cameras comparable. Without a camera the world
    // position has to do.
    UICamera* camera = UICamera::FindCameraForLayer(node.layer);
    if (!camera || !camera->cachedCamera()) return center;
    center = camera->cachedCamera()->WorldToScreenPoint(center);
    return {center.x, center.y, 0};
}

engine::Node* UIKeyNavigation::Get(Vector3 direction, float weightX, float weightY) const {
    if (constraint == KeyNavigationConstraint::eExplicit) return nullptr;
    constexpr float kWithin45Degrees = 0.707f;
    const engine::Transform& own = GetTransform();
    const Vector3 wanted = own.TransformDirection(direction), start = ScreenCenterOf(GetNode());
    Node* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (const engine::Handle<UIKeyNavigation>& entry : s_list) {
        // An explicit node neither searches nor is found by others; only named links lead to it.
        if (!entry || entry.Get() == this || entry->constraint == KeyNavigationConstraint::eExplicit ||
            !entry->isColliderEnabled())
            continue;
        const auto* widget = entry->GetNode().GetComponent<UIWidget>();
        // A fully transparent widget can't be seen, so it is no goal.
        if (widget && widget->GetAlpha() == 0) continue;
        Vector3 way = ScreenCenterOf(entry->GetNode()) - start;
        // The product of two unit vectors is the cosine of their angle. Going right, a way of (10,
        // 10) gives about 0.7071 and just passes, while (10, 11) gives 0.67 and doesn't.
        if (Dot(wanted, way.Normalized()) < kWithin45Degrees) continue;
        way = own.InverseTransformDirection(way);
        // Straying sideways costs double. Going right, (30, 20) counts as 900 + 1600 = 2500 and
        // (45, 5) as 2025 + 100 = 2125, so the farther but straighter one wins.
        const float length = Vector3{way.x * weightX, way.y * weightY, way.z}.SqrMagnitude();
        // Of two equally near ones the later in the list is taken.
        if (length > least) continue;
        least = length;
        nearest = &entry->GetNode();
    }
    return nearest;
}

// ---- Keys ----

bool UIKeyNavigation::TakeStep() {
    // An open popup list keeps the keys to itself, and a second step in the same frame is refused.
    if (core::Ask<Controls>().OpenPopup().list || lastFrame_ == engine::Time::FrameCount()) return false;
    lastFrame_ = engine::Time::FrameCount();
    return true;
}

void UIKeyNavigation::OnNavigate(int key) {
    if (!TakeStep()) return;
    Node* next = key == Key::Up      ? FindUp()
                 : key == Key::Down  ? FindDown()
                 : key == Key::Right ? FindRight()
                 : key == Key::Left  ? FindLeft()
                                     : nullptr;
    if (next) UICamera::SetHoveredObject(next);
}

void UIKeyNavigation::OnKey(int key) {
    // The key is tested first, because TakeStep uses up the frame's step.
    if (key != Key::Tab || !TakeStep()) return;
    Node* next = onTab.Get();
    const bool isBack = UICamera::GetKey(Key::LeftShift) || UICamera::GetKey(Key::RightShift);
    // Without a named goal, tab tries right, down, up and left; with shift it tries left, up, down
    // and right.
    if (!next) next = isBack ? FindLeft() : FindRight();
    if (!next) next = isBack ? FindUp() : FindDown();
    if (!next) next = isBack ? FindDown() : FindUp();
    if (!next) next = isBack ? FindRight() : FindLeft();
    if (!next) return;
    // A handle, since receivers of the hover change may destroy the node before the text field is
    // looked up.
    const engine::Handle<Node> kept = next;
    // Before the hover moves, so that whoever hears of it already finds the controller scheme.
    UICamera::SetCurrentScheme(ControlScheme::eController);
    UICamera::SetHoveredObject(next);
    if (auto* input = kept ? kept->GetComponent<UIInput>() : nullptr) input->SetIsSelected(true);
}

void UIKeyNavigation::OnClick() {
    // Being active is enough here; unlike the arrow links it needs no collider.
    if (UITools::IsActive(onClick.Get())) UICamera::SetHoveredObject(onClick.Get());
}

// ---- Life ----

void UIKeyNavigation::OnEnable() {
    s_list.emplace_back(this);
    // The first time the engine calls Start itself. Later ones repeat it, so startsSelected works
    // each time the node is enabled.
    if (started_) Start();
}

void UIKeyNavigation::Start() {
    started_ = true;
    if (startsSelected && isColliderEnabled()) UICamera::SetHoveredObject(&GetNode());
}

void UIKeyNavigation::OnDisable() {
    // Leaves the list, so that searches from other nodes no longer come across it.
    std::erase(s_list, engine::Handle<UIKeyNavigation>(this));
}

}  // namespace ui
