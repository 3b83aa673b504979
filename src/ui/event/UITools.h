#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"
#include "engine/scene/Node.h"
#include "ui/widget/UIView.h"

namespace ui {
class UIPanel;
class UIWidget;
}  // namespace ui

/// What everyone who works on the interface's nodes needs, beside what UIView.h has for cameras and colliders. A node
/// that is none ends a call without effect. Main thread only.
namespace ui::UITools {

using engine::Node;
using engine::Transform;
using engine::Vector3;

// ---- Nodes ----

/// From the root on, joined by "\".
std::string GetHierarchyPath(const Node* object);
Node* GetRoot(Node* object);
/// Also true for the parent itself.
bool IsChild(const Transform* parent, const Transform* child);
void SetLayer(Node* object, int layer);
/// Everything below it.
void SetChildLayer(Transform* transform, int layer);
/// Such as "Sprite" for a UISprite, and "Null".
std::string GetTypeName(const engine::Object* object);
std::string GetFuncName(const engine::Object* object, const std::string& method);
/// The same as engine::Destroy, but the node leaves its parent at once.
void Destroy(Node* object);
/// For editors, which aren't here.
inline void SetDirty(engine::Object* /*object*/) {}
/// Widgets and panels below it look for their parents anew.
void MarkParentAsChanged(Node* object);

void SetActive(Node* object, bool state, bool compatibilityMode = true);
/// In compatibility mode, its children too where none of them is active.
void Activate(Transform* transform, bool compatibilityMode = false);
void Deactivate(Transform* transform);
void SetActiveSelf(Node* object, bool state);
void SetActiveChildren(Node* object, bool state);
bool GetActive(const engine::Component* component);
bool IsActive(const Node* object);
/// Fingers can find it. Of several colliders the client's own light one decides, where it uses these.
bool HasEnabledCollider(const Node* object);

// ---- New things. They stand at their parent's place, with no turn and scale 1. ----

/// Layer -1 is the parent's. One outside 0 to 31 leaves the child's own.
Node* AddChild(Node* parent, int layer = -1);
Node* AddChild(Node* parent, const Node& copied, int layer = -1);
/// With a component of that type, whose name the node gets.
engine::Component* AddChild(Node& parent, const engine::Type& type);
template <class T>
T* AddChild(Node& parent) {
    return static_cast<T*>(AddChild(parent, engine::TypeOf<T>()));
}
/// Above all that the parent holds.
inline constexpr int kNextDepth = std::numeric_limits<int>::max();
UIWidget* AddWidget(Node& parent, const engine::Type& type, int depth = kNextDepth);
template <class T>
T* AddWidget(Node& parent, int depth = kNextDepth) {
    return static_cast<T*>(AddWidget(parent, engine::TypeOf<T>(), depth));
}
template <class T>
T* AddMissingComponent(Node& object) {
    return object.GetOrAddComponent<T>();
}

/// A widget that is made when it is first asked for by that name, and lies above everything. `init` sets it up.
UIWidget* GetOrCreateImmediateWidget(const engine::Type& type, const std::string& name,
                                     const engine::Delegate<void(UIWidget&)>& init = {});
template <class T>
T* GetOrCreateImmediateWidget(const std::string& name, const engine::Delegate<void(UIWidget&)>& init = {}) {
    return static_cast<T*>(GetOrCreateImmediateWidget(engine::TypeOf<T>(), name, init));
}

// ---- Depths ----

/// Of its widget, else the smallest of those below it. 0 without widgets, the largest number where all are disabled.
int GetRaycastDepth(const Node* object);
/// One more than that of any widget at or below it. The second form can leave out what has a collider of its own.
int CalculateNextDepth(const Node* object, bool ignoreChildrenWithColliders = false);
/// What a change of depth moved.
enum Adjusted { kNothing = 0, kPanels = 1, kWidgets = 2 };
int AdjustDepth(Node* object, int amount);
void BringForward(Node* object);
void PushBack(Node* object);
/// Depths become 0, 1, 2 and so on; what was equal stays equal.
void NormalizeWidgetDepths();
void NormalizeWidgetDepths(Node* object);
void NormalizeWidgetDepths(std::vector<UIWidget*> widgets);
void NormalizePanelDepths();
void NormalizeDepths();

// ---- Places ----

/// Halves go to the even neighbour.
Vector3 Round(Vector3 vector);
void MakePixelPerfect(Transform* transform);
/// Moves what hangs over the screen's edge back, by the bounds of its widgets.
void FitOnScreen(const engine::Camera& camera, Transform& transform);
/// Places it at a pixel of the screen, or as near as it fits. Without a camera, its parent's units are pixels that
/// count from the screen's centre. Gives the bounds of the content.
engine::Bounds FitOnScreen(const engine::Camera* camera, Transform& transform, Transform& content, Vector3 position);
inline void FitOnScreen(const engine::Camera* camera, Transform& transform, Vector3 position) {
    FitOnScreen(camera, transform, transform, position);
}

// ---- Files in the client's own folder, and the clipboard ----

inline constexpr bool fileAccess = true;
/// No bytes delete the file. False, and an error in the log, where it can't be written or the name leaves the folder.
bool Save(const std::string& fileName, std::optional<std::span<const std::uint8_t>> bytes);
/// None where there is no such file.
std::optional<std::vector<std::uint8_t>> Load(const std::string& fileName);
std::string clipboard();
void SetClipboard(const std::string& text);

// ---- Colours and texts ----

/// Red, green and blue take the alpha into themselves.
engine::Color ApplyPMA(engine::Color color);
/// The engine mixes colours as they are, so nothing changes.
inline engine::Color GammaToLinear(engine::Color color) {
    return color;
}
/// "null" for none, the name of an object, and the numbers of a vector in brackets.
std::string ToText(const engine::Value& value);

}  // namespace ui::UITools
