/*
 * Helpers for the interface's nodes: walking and switching whole trees, making children and
 * widgets, ordering depths, fitting things on the screen, and small file, clipboard and text jobs.
 * Most of them take null and then do nothing or return an empty result. The depth functions build
 * on each other: AdjustDepth shifts panels or widgets and reports which, and the normalizing
 * functions then squeeze the numbers together again. The immediate widgets are the only state kept
 * here between calls, in a static panel handle and a static map by name.
 */
#include "ui/event/UITools.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>

#include "core/enums/WorldTypes.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"
#include "engine/render/Camera.h"
#include "engine/strings/Convert.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/base/UIConfig.h"
#include "ui/panel/CreateUI.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIWidget.h"

namespace ui::UITools {
namespace {

using engine::Component;
using engine::Vector2;

constexpr int kImmediateDepth = 100000;
/// Far enough to pass everything that a screen has.
constexpr int kToTheFront = 1000;

// Null gives an empty list, so callers can loop over the result without a check of their own.
template <class T>
std::vector<T*> InChildren(const Node* object) {
    return object ? object->GetComponentsInChildren<T>(true) : std::vector<T*>();
}

/// Depths in order become 0, 1, 2; equal ones stay equal.
template <class T>
void Normalize(std::vector<T*>& sorted) {
    // -1 marks the first item, which would otherwise seem equal to a predecessor if its depth were
    // 0. Depths of -5, 3, 3 and 1005 become 0, 1, 1 and 2. The old depth is read before SetDepth
    // overwrites it, since the next item is compared with that.
    int depth = -1, last = 0;
    for (T* item : sorted) {
        const int old = item->depth();
        if (depth == -1 || old != last) ++depth;
        last = old;
        item->SetDepth(depth);
    }
}

}  // namespace

// ---- Nodes ----

std::string GetHierarchyPath(const Node* object) {
    if (!object) return {};
    // Grows from the node upwards, with each ancestor put in front, so the root's name comes
    // first.
    std::string path = object->name;
    for (const Transform* above = object->GetTransform().Parent(); above; above = above->Parent())
        path = above->GetNode().name + "\\" + path;
    return path;
}

Node* GetRoot(Node* object) {
    return object ? &object->GetTransform().Root().GetNode() : nullptr;
}

bool IsChild(const Transform* parent, const Transform* child) {
    return parent && child && child->IsChildOf(*parent);
}

// Calls SetChildLayer, which calls this again for each child, so the whole tree below gets the
// layer. SetChildLayer alone leaves out the node it starts from.
void SetLayer(Node* object, int layer) {
    if (!object) return;
    object->layer = layer;
    SetChildLayer(&object->GetTransform(), layer);
}

void SetChildLayer(Transform* transform, int layer) {
    if (!transform) return;
    for (const Transform* child : transform->Children()) SetLayer(&child->GetNode(), layer);
}

std::string GetTypeName(const engine::Object* object) {
    if (!object) return "Null";
    std::string name = object->GetType().name;
    // Without a dot rfind gives npos, and npos + 1 is 0, so nothing is cut.
    // "Internal.UIEventListener" ends up as "EventListener".
    name.erase(0, name.rfind('.') + 1);
    if (name.starts_with("UI")) name.erase(0, 2);
    return name;
}

std::string GetFuncName(const engine::Object* object, const std::string& method) {
    if (!object) return "<null>";
    const std::string name = object->GetType().name;
    return method.empty() ? name : name + "/" + method;
}

void Destroy(Node* object) {
    if (!object) return;
    // Switched off and taken out of its parent first, so that a walk over the parent's children no
    // longer meets the node once this returns.
    object->SetActive(false);
    object->GetTransform().SetParent(nullptr);
    engine::Destroy(object);
}

void MarkParentAsChanged(Node* object) {
    for (UIRect* rect : InChildren<UIRect>(object)) rect->ParentHasChanged();
}

void SetActive(Node* object, bool state, bool compatibilityMode) {
    if (!object) return;
    if (!state) return object->SetActive(false);
    // Activation comes first, so that the widgets look for their panel in a tree that is already
    // switched on.
    Activate(&object->GetTransform(), compatibilityMode);
    for (UIWidget* widget : object->GetComponentsInChildren<UIWidget>()) widget->FindAndJoinPanel();
}

void Activate(Transform* transform, bool compatibilityMode) {
    if (!transform) return;
    SetActiveSelf(&transform->GetNode(), true);
    if (!compatibilityMode) return;
    const std::vector<Transform*> children = transform->Children();
    // One child that is active by itself ends the descent and leaves its siblings as they are.
    // Only where all children are off are they all switched on, and then theirs in the same way.
    if (std::ranges::any_of(children, [](const Transform* child) { return child->GetNode().ActiveSelf(); })) return;
    for (Transform* child : children) Activate(child, true);
}

void Deactivate(Transform* transform) {
    if (transform) SetActiveSelf(&transform->GetNode(), false);
}

void SetActiveSelf(Node* object, bool state) {
    if (object) object->SetActive(state);
}

void SetActiveChildren(Node* object, bool state) {
    if (!object) return;
    // The list is a copy, so the loop holds even if switching a child changes the parent's
    // children.
    const std::vector<Transform*> children = object->GetTransform().Children();
    for (Transform* child : children) SetActiveSelf(&child->GetNode(), state);
}

bool GetActive(const Component* component) {
    return component && component->IsEnabled() && component->GetNode().ActiveInHierarchy();
}

bool IsActive(const Node* object) {
    return object && object->ActiveInHierarchy();
}

bool HasEnabledCollider(const Node* object) {
    if (!object) return false;
    // The first kind of collider that is found decides. A disabled quick one gives false even if
    // the node also has an enabled physics collider.
    if (UIConfig::s_bUseColliderProxy)
        if (const auto* quick = object->GetComponent<render::Collider2DQuick>()) return quick->IsEnabled();
    if (const auto* solid = object->GetComponent<engine::Collider>()) return solid->IsEnabled();
    const auto* flat = object->GetComponent<engine::Collider2D>();
    return flat && flat->IsEnabled();
}

// ---- New things ----

namespace {
Node* PutUnder(Node* parent, Node* child, int layer) {
    // Without a parent the child keeps its own place and layer, and `layer` is ignored.
    if (!parent) return child;
    child->GetTransform().SetParent(&parent->GetTransform(), false);
    // A cloned child loses the position, rotation and scale of its original here.
    child->GetTransform().SetLocalPosition({});
    child->GetTransform().SetLocalRotation({});
    child->GetTransform().SetLocalScale(engine::kOne);
    // -1 takes the parent's layer and 0 to 31 are used as given; other numbers leave the child's
    // own. Nodes below the child aren't touched.
    if (layer == -1)
        child->layer = parent->layer;
    else if (layer >= 0 && layer < 32)
        child->layer = layer;
    return child;
}
}  // namespace

Node* AddChild(Node* parent, int layer) {
    return PutUnder(parent, engine::Create<Node>(), layer);
}

Node* AddChild(Node* parent, const Node& copied, int layer) {
    return PutUnder(parent, copied.Clone(parent ? &parent->GetTransform() : nullptr), layer);
}

Component* AddChild(Node& parent, const engine::Type& type) {
    Node* child = AddChild(&parent);
    Component* component = child->AddComponent(type);
    // Named after the class that was added, so a UIWidget gives a node called "Widget".
    child->name = GetTypeName(component);
    return component;
}

UIWidget* AddWidget(Node& parent, const engine::Type& type, int depth) {
    // Worked out before the child exists, as the new widget would otherwise count itself.
    if (depth == kNextDepth) depth = CalculateNextDepth(&parent);
    // `type` has to be UIWidget or a class derived from it, because the cast doesn't check.
    auto* widget = static_cast<UIWidget*>(AddChild(parent, type));
    widget->SetWidth(100);
    widget->SetHeight(100);
    widget->SetDepth(depth);
    return widget;
}

// ---- Immediate widgets ----

namespace {
Node& ImmediatePanel() {
    // Kept between calls; while the handle is empty, the search below runs again.
    static engine::Handle<UIPanel> panel;
    if (panel) return panel->GetNode();
    for (const UIRoot* root : UIRoot::list()) {
        const engine::Camera* camera = FindCameraForLayer(root->GetNode().layer);
        // The first root whose layer is seen by an orthographic camera gets the panel. Where there
        // is none, CreateUI makes an interface for it.
        if (!camera || !camera->orthographic) continue;
        panel = AddChild<UIPanel>(root->GetNode());
        break;
    }
    if (!panel) panel = CreateUI(nullptr, false, static_cast<int>(core::LayerId::eCL_UI));
    panel->SetDepth(kImmediateDepth);
    panel->GetNode().name = "Immediate Mode GUI";
    return panel->GetNode();
}
}  // namespace

UIWidget* GetOrCreateImmediateWidget(const engine::Type& type, const std::string& name,
                                     const engine::Delegate<void(UIWidget&)>& init) {
    static std::map<std::string, engine::Handle<UIWidget>> widgets;
    engine::Handle<UIWidget>& widget = widgets[name];
    // An entry is used again only if its widget still exists and is of the wanted type. Otherwise
    // a new widget takes over the name.
    if (widget && widget->GetType().Is(type)) return widget.Get();
    UIWidget* made = AddWidget(ImmediatePanel(), type);
    // Stored and named before `init` runs, so that a request for the same name and type from
    // within `init` finds this widget. `init` doesn't run for a widget that is used again.
    widget = made;
    made->GetNode().name = name;
    init(*made);
    return made;
}

// ---- Depths ----

int GetRaycastDepth(const Node* object) {
    if (!object) return 0;
    // A widget on the node itself decides, enabled or not. Without one, the lowest depth among the
    // enabled widgets below counts.
    if (auto* widget = object->GetComponent<UIWidget>()) return widget->raycastDepth();
    const std::vector<UIWidget*> widgets = object->GetComponentsInChildren<UIWidget>();
    if (widgets.empty()) return 0;
    int depth = std::numeric_limits<int>::max();
    for (UIWidget* widget : widgets)
        if (widget->IsEnabled()) depth = std::min(depth, widget->raycastDepth());
    return depth;
}

int CalculateNextDepth(const Node* object, bool ignoreChildrenWithColliders) {
    // Starting at -1 makes the result 0 for null or a node without widgets, and never less than 0.
    // Depths of 2 and 7 give 8.
    int highest = -1;
    for (const UIWidget* widget : InChildren<UIWidget>(object)) {
        const Node& node = widget->GetNode();
        // Leaves out only the widget on the collider's own node, not those below it, and never the
        // one on `object` itself. A disabled collider counts too.
        const bool isLeftOut = ignoreChildrenWithColliders && &node != object &&
                               (node.GetComponent<engine::Collider>() || node.GetComponent<engine::Collider2D>() ||
                                (UIConfig::s_bUseColliderProxy && node.GetComponent<render::BoxCollider2DQuick>()));
        if (!isLeftOut) highest = std::max(highest, widget->depth());
    }
    return highest + 1;
}

int AdjustDepth(Node* object, int amount) {
    if (!object) return kNothing;
    // A node with a panel moves that panel and those below it, while the widgets keep their
    // depths. Otherwise only widgets of the nearest panel move, and those of a panel nested below
    // stay.
    if (object->GetComponent<UIPanel>()) {
        for (UIPanel* panel : InChildren<UIPanel>(object)) panel->SetDepth(panel->depth() + amount);
        return kPanels;
    }
    const UIPanel* panel = object->GetComponentInParent<UIPanel>(true);
    if (!panel) return kNothing;
    for (UIWidget* widget : InChildren<UIWidget>(object))
        if (widget->panel == panel) widget->SetDepth(widget->depth() + amount);
    return kWidgets;
}

namespace {
void AdjustAndNormalize(Node* object, int amount) {
    const int adjusted = AdjustDepth(object, amount);
    // Normalizes all active panels or widgets, not just those that moved, since the shifted
    // numbers have to find their place among the others.
    if (adjusted == kPanels) NormalizePanelDepths();
    if (adjusted == kWidgets) NormalizeWidgetDepths();
}
}  // namespace

void BringForward(Node* object) {
    // With widgets at 0, 1 and 2, bringing the first forward gives 1000, 1 and 2, which normalize
    // to 2, 0 and 1. This relies on depths lying less than 1000 apart, which normalizing restores
    // each time.
    AdjustAndNormalize(object, kToTheFront);
}

void PushBack(Node* object) {
    AdjustAndNormalize(object, -kToTheFront);
}

void NormalizeWidgetDepths() {
    NormalizeWidgetDepths(engine::FindActiveComponents<UIWidget>());
}

void NormalizeWidgetDepths(Node* object) {
    NormalizeWidgetDepths(InChildren<UIWidget>(object));
}

void NormalizeWidgetDepths(std::vector<UIWidget*> widgets) {
    // Normalize compares an item only with the one before it, so equal depths have to be
    // neighbours. The list is passed by value, and the caller's order stays.
    std::ranges::stable_sort(widgets, {}, &UIWidget::depth);
    Normalize(widgets);
}

void NormalizePanelDepths() {
    std::vector<UIPanel*> panels = engine::FindActiveComponents<UIPanel>();
    std::ranges::stable_sort(panels, {}, &UIPanel::depth);
    Normalize(panels);
}

void NormalizeDepths() {
    NormalizeWidgetDepths();
    NormalizePanelDepths();
}

// ---- Places ----

Vector3 Round(Vector3 vector) {
    return {std::nearbyint(vector.x), std::nearbyint(vector.y), std::nearbyint(vector.z)};
}

void MakePixelPerfect(Transform* transform) {
    if (!transform) return;
    const Node& node = transform->GetNode();
    if (auto* widget = node.GetComponent<UIWidget>()) widget->MakePixelPerfect();
    // A root keeps its place and scale, as rounding would turn a scale below 0.5 into 0 and make
    // everything under it vanish.
    if (!node.GetComponent<UIRoot>()) {
        transform->SetLocalPosition(Round(transform->LocalPosition()));
        transform->SetLocalScale(Round(transform->LocalScale()));
    }
    const std::vector<Transform*> children = transform->Children();
    for (Transform* child : children) MakePixelPerfect(child);
}

void FitOnScreen(const engine::Camera& camera, Transform& transform) {
    const engine::Bounds bounds = UIMath::CalculateRelativeWidgetBounds(&transform, &transform);
    const Vector3 place = camera.WorldToScreenPoint(transform.Position());
    const Vector2 screen = GetScreenSize();
    // The distance to move along one axis. On a width of 1280, a left edge at -30 gives 30 and a
    // right edge at 1300 gives -20; if both stick out, the left edge wins. The distance is added
    // to the local position, so one local unit counts as one pixel.
    auto shift = [](float min, float max, float size) { return min < 0 ? -min : max > size ? size - max : 0; };
    const Vector3 min = place + bounds.Min(), max = place + bounds.Max();
    transform.SetLocalPosition(transform.LocalPosition() +
                               Vector3{shift(min.x, max.x, screen.x), shift(min.y, max.y, screen.y), 0});
}

engine::Bounds FitOnScreen(const engine::Camera* camera, Transform& transform, Transform& content, Vector3 position) {
    const engine::Bounds bounds = UIMath::CalculateRelativeWidgetBounds(&transform, &content);
    const Vector2 screen = GetScreenSize();
    const Vector3 min = bounds.Min(), max = bounds.Max();
    if (!camera) {
        // Only the right and the lower edge are held. On a screen of 1280 by 720, a position of
        // 1200 with a max.x of 200 moves to 1080. Half the screen is then taken off, since the
        // local origin lies in the middle, which gives 440.
        if (max.x + position.x > screen.x) position.x = screen.x - max.x;
        if (min.y + position.y < 0) position.y = -min.y;
        transform.SetLocalPosition({position.x - screen.x / 2, position.y - screen.y / 2, position.z});
        return bounds;
    }
    const float parentScale = transform.Parent() ? transform.Parent()->LossyScale().y : 1;
    // orthographicSize covers half the screen's height. With a height of 720, a size of 1 and a
    // parent scale of 1/360 this is 360 / 360, so one local unit is one pixel.
    const float pixels = screen.y / 2 / (camera->orthographicSize / parentScale);  // for each unit
    // Here the place is a share of the screen from 0 to 1. With one pixel for each unit, a max.x
    // of 200 on a width of 1280 holds x at 0.84375 or less.
    const Vector2 place{std::min(engine::Clamp01(position.x / screen.x), 1 - max.x * pixels / screen.x),
                        std::max(engine::Clamp01(position.y / screen.y), -min.y * pixels / screen.y)};
    transform.SetPosition(camera->ViewportToWorldPoint({place.x, place.y, position.z}));
    const Vector3 local = transform.LocalPosition();
    transform.SetLocalPosition({std::nearbyint(local.x), std::nearbyint(local.y), local.z});
    return bounds;
}

// ---- Files and clipboard ----

namespace {
/// Names may come from scripts.
std::optional<std::filesystem::path> PathOf(const std::string& fileName) {
    // Save and Load both get their path here, so a refused name ends either of them before a file
    // is touched.
    if (engine::File::StaysInside(fileName)) return engine::Application::PersistentFolder() + "/" + fileName;
    engine::Log::Error(fileName + " leaves the client's folder");
    return std::nullopt;
}
}  // namespace

bool Save(const std::string& fileName, std::optional<std::span<const std::uint8_t>> bytes) {
    const std::optional<std::filesystem::path> path = PathOf(fileName);
    return path && engine::Guard("saving a file", [&] {
               // No bytes means that the file is removed, which isn't an error if it doesn't
               // exist. An empty span is written instead.
               if (bytes)
                   engine::File::Write(*path, *bytes);
               else
                   std::filesystem::remove(*path);
           });
}

std::optional<std::vector<std::uint8_t>> Load(const std::string& fileName) {
    const std::optional<std::filesystem::path> path = PathOf(fileName);
    // A folder counts as missing, just like a name that was refused.
    if (!path || !std::filesystem::is_regular_file(*path)) return std::nullopt;
    return engine::File::ReadBytes(*path);
}

std::string clipboard() {
    return engine::Application::Clipboard();
}

void SetClipboard(const std::string& text) {
    engine::Application::SetClipboard(text);
}

engine::Color ApplyPMA(engine::Color color) {
    // Red, green and blue are scaled by alpha, which itself stays: (1, 0.5, 0, 0.5) becomes (0.5,
    // 0.25, 0, 0.5).
    return color.a == 1 ? color : engine::Color{color.r * color.a, color.g * color.a, color.b * color.a, color.a};
}

std::string ToText(const engine::Value& value) {
    if (value.IsNone()) return "null";
    if (value.IsText()) return value.AsText();
    if (value.IsBool()) return value.AsBool() ? "True" : "False";
    // Asked before IsNumber, so that whole numbers keep all their digits. As a float, 16777217
    // would come out as 16777216.
    if (value.IsInteger()) return std::to_string(value.AsInteger());
    if (value.IsNumber()) return engine::ToText(static_cast<float>(value.AsNumber()));
    if (value.IsVector()) {
        const engine::Vector4 v = value.AsVector();
        return "(" + engine::ToText(v.x) + ", " + engine::ToText(v.y) + ", " + engine::ToText(v.z) + ", " +
               engine::ToText(v.w) + ")";
    }
    const engine::Object* object = value.AsObject().Peek();
    return object ? object->name : "";
}

}  // namespace ui::UITools
