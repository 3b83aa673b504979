/*
 * Answers script calls that name a UI part by two numbers, the find-id of a template instance and
 * the index of a part in it. Scripts can ask whether the part exists, switch its component and
 * collider on or off, read the depth of a panel and work a box collider. Each call looks its part
 * up afresh, so no state is kept here between calls. BindComponents registers the functions and
 * then has BindBoxes add the collider class.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "core/questions/TemplateProxy.h"
#include "engine/log/Error.h"
#include "engine/scene/Node.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/binding/PrefabBinder.h"
#include "ui/panel/UIPanel.h"

namespace bindings {
namespace {

using engine::Node;

core::TemplateProxy& Templates() {
    return core::Ask<core::TemplateProxy>();
}

// Both 0 and -1 stand for the instance itself; another index, such as 3, names one of its
// components.
bool MeansRoot(int index) {
    return index == 0 || index == -1;
}

/// Everything that can be switched on and off.
engine::Component& Behaviour(int findId, int index) {
    engine::Component& found = Component<engine::Component>::At(findId, index);
    // A lookup that ends at the node's own transform counts as having found nothing to switch, so
    // callers never get a transform.
    if (&found == &found.GetTransform()) throw engine::NullReferenceError("Behaviour");
    return found;
}

// A node without this collider is left as it is, with no error.
void EnableCollider(const engine::Component& component, bool enabled) {
    if (auto* collider = component.GetNode().GetComponent<render::Collider2DQuick>()) collider->SetEnabled(enabled);
}

void SetEnabled(int findId, int index, bool enabled, bool withCollider) {
    // Looked up before anything changes: if this throws, component and collider both keep their
    // state.
    engine::Component& component = Behaviour(findId, index);
    component.SetEnabled(enabled);
    if (withCollider) EnableCollider(component, enabled);
}

bool IsObjectExist(int findId, int index) {
    return ui::FindPart(findId, index, ui::PartRules::kIsThere);
}

bool IsComponentExist(int findId, int index) {
    return MeansRoot(index) ? Templates().GetRoot(findId) != nullptr
                            : Templates().GetComponent(findId, index, false) != nullptr;
}

// Gives -1 for an index that doesn't mean the root, for a missing instance and for a root without
// a panel.
int GetPanelDeepth(int findId, int index) {
    const Node* root = MeansRoot(index) ? Templates().GetRoot(findId) : nullptr;
    const auto* panel = root ? root->GetComponent<ui::UIPanel>() : nullptr;
    return panel ? panel->depth() : -1;
}

void BindBoxes(script::Binder& binder) {
    using render::BoxCollider2DQuick;
    using Box = Component<BoxCollider2DQuick>;
    auto c = binder.cls<Box>("luaBridge.UIBridge.BoxCollider2DQuickBridge");
    c.fn("offset", Box::Get<&BoxCollider2DQuick::offset>).fn("offsetSet", Box::Set<&BoxCollider2DQuick::offset>);
    c.fn("size", Box::Get<&BoxCollider2DQuick::size>).fn("sizeSet", Box::Set<&BoxCollider2DQuick::size>);
    c.fn("OverlapPoint", Box::Call<&BoxCollider2DQuick::OverlapPoint>);
    c.fn("SetThrough", Box::Set<&BoxCollider2DQuick::isThrough>);
    c.ctor();
}

struct ComponentBridge {};

}  // namespace

void BindComponents(script::Binder& binder) {
    auto c = binder.cls<ComponentBridge>("luaBridge.UIBridge.ComponentBridge", script::kNilIsFalse);
    c.fn("enabled", [](int findId, int index) { return Behaviour(findId, index).IsEnabled(); });
    c.fn("enabledSet", &SetEnabled);
    c.fn("isActiveAndEnabled", [](int findId, int index) {
        // Both conditions count: an enabled component under an inactive parent gives false.
        const engine::Component& component = Behaviour(findId, index);
        return component.IsEnabled() && component.GetNode().ActiveInHierarchy();
    });
    c.fn("SetColliderEnable",
         [](int findId, int index, bool enabled) { EnableCollider(Behaviour(findId, index), enabled); });
    c.fn("IsObjectExist", &IsObjectExist);
    c.fn("IsComponentExist", &IsComponentExist);
    c.fn("IsPrefabBinderExist", [](int findId, int) { return Templates().HasBinder(findId); });
    c.fn("GetPanelDeepth", &GetPanelDeepth);
    c.ctor();
    BindBoxes(binder);
}

}  // namespace bindings
