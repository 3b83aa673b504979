/*
 * Moves the hover, the selection and the tooltip from node to node and tells both sides: the old
 * node hears false first, then the new one hears true. The state lies in static handles, because
 * hooks that are called on the way may destroy nodes or change the state again. Moves of hover and
 * selection also carry the controller's position along to nodes that keys can reach. Setters work
 * under a TemporaryPointer, so currentTouch is set even when a program rather than a pointer makes
 * the change.
 */
#include "core/service/Provided.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/input/Controls.h"
#include "ui/input/EventCalls.h"
#include "ui/input/PointerPicker.h"

// What the input camera's pointers are on: what is hovered, selected, explained, and where a controller stands.
namespace ui {

// One shared object that says no or null to each question, so whoever holds it needs no test for a
// missing provider.
Controls& Controls::Nobody() {
    static struct : Controls {
        Popup OpenPopup() const override { return {}; }
        bool IsTextField(const Node&) const override { return false; }
        bool IsNavigable(const Node&) const override { return false; }
        Node* FirstNavigable(bool) const override { return nullptr; }
    } nobody;
    return nobody;
}

namespace {

/// Where no pointer is at work, the controller takes part in an event that the program itself makes.
class TemporaryPointer {
public:
    // Does nothing while a pointer is at work. Hence a nested one, made when a hook sets the hover
    // during a selection, leaves pointer and camera to the outer one.
    TemporaryPointer() : isOwn_(!Pointers::currentTouch), before_(UICamera::current) {
        if (!isOwn_) return;
        Pointers::currentTouchID = Pointers::kNoPointer;
        Pointers::currentTouch = Pointers::controller;
    }
    ~TemporaryPointer() {
        if (!isOwn_) return;
        Use(before_.Get());
        Pointers::currentTouch = nullptr;
        Pointers::currentTouchID = Pointers::kNoPointer;
    }
    /// The object's own camera is the current one while it hears of the event.
    void SwitchCamera(const engine::Node* object) {
        // Without a camera for the object's layer the current one stays.
        if (UICamera* camera = isOwn_ && object ? UICamera::FindCameraForLayer(object->layer) : nullptr) Use(camera);
    }

private:
    // Both statics change together, so currentCamera always belongs to the camera set here.
    static void Use(UICamera* camera) {
        UICamera::current = camera;
        UICamera::currentCamera = camera ? camera->cachedCamera() : nullptr;
    }

    const bool isOwn_;
    const engine::Handle<UICamera> before_;
};

}  // namespace

// ---- Hovered ----

engine::Node* Focus::hoveredObject() {
    // During a drag the answer is what lies under the dragging pointer, not hovered_.
    if (Pointers::currentTouch && Pointers::currentTouch->isDragStarted) return Pointers::currentTouch->current.Get();
    // A node that became inactive is dropped silently, without an OnHover of false.
    if (!UITools::IsActive(hovered_.Get())) hovered_ = nullptr;
    return hovered_.Get();
}

void Focus::SetHoveredObject(Node* object) {
    if (hovered_ == object) return;
    TemporaryPointer pointer;
    HideTooltip();
    const engine::Handle<Node> next = object, before = hovered_;
    // With a controller, hover and selection do not stand apart: moving the hover gives up the
    // selection.
    if (selected_ && Keys::currentScheme() == ControlScheme::eController) ChangeSelection(nullptr);
    if (before && !PointerPicker::IsForced(before.Get())) {
        UICamera::NotifyObject(before.Get(), "OnHover", false);
        InputHooks::CallOnHover(before.Get(), false);
    }
    // Set between the two rounds, so the old node hears while hovered_ still names it and the new
    // one when it is already named.
    hovered_ = next;
    // currentTouch cannot be null here, thanks to the TemporaryPointer above.
    Pointers::currentTouch->clickMode = ClickNotification::eNone;
    if (!next) return;
    if (Pointers::controller->current != next && core::Ask<Controls>().IsNavigable(*next))
        Pointers::controller->current = next;
    pointer.SwitchCamera(next.Get());
    InputHooks::CallOnHover(next.Get(), true);
    UICamera::NotifyObject(next.Get(), "OnHover", true);
}

// ---- Selected ----

engine::Node* Focus::selectedObject() {
    if (!UITools::IsActive(selected_.Get())) selected_ = nullptr;
    return selected_.Get();
}

void Focus::SetSelectedObject(Node* object) {
    // Selecting the same node again sends no OnSelect, but still brings hover and controller back
    // to it. Null while nothing is selected clears both.
    if (selected_ == object) {
        SetHoveredObject(object);
        Pointers::controller->current = object;
        return;
    }
    const engine::Handle<Node> next = object;
    HideTooltip();
    TemporaryPointer pointer;
    Pointers::currentTouch->clickMode = ClickNotification::eNone;
    pointer.SwitchCamera(next.Get());
    ChangeSelection(next.Get());
}

void Focus::ChangeSelection(Node* object) {
    const engine::Handle<Node> next = object, before = selected_;
    // Cleared first, so that inputHasFocus() is already false while the old node hears that it
    // lost the selection.
    isTextField_ = false;
    if (before) {
        UICamera::NotifyObject(before.Get(), "OnSelect", false);
        Tell(InputHooks::onSelect, StreamDataBehaviour::s_DicSelect, before.Get(), before.Get(), false);
    }
    selected_ = next;
    if (!next) return;
    if (core::Ask<Controls>().IsNavigable(*next)) Pointers::controller->current = next;
    // Worked out once here, before the new node hears of it; inputHasFocus() then only checks that
    // the node is still active.
    isTextField_ = next->ActiveInHierarchy() && core::Ask<Controls>().IsTextField(*next);
    Tell(InputHooks::onSelect, StreamDataBehaviour::s_DicSelect, next.Get(), next.Get(), true);
    UICamera::NotifyObject(next.Get(), "OnSelect", true);
}

bool Focus::inputHasFocus() {
    return isTextField_ && UITools::IsActive(selected_.Get());
}

// ---- Where a controller stands ----

engine::Node* Focus::controllerNavigationObject() {
    if (UITools::IsActive(Pointers::controller->current.Get())) return Pointers::controller->current.Get();
    Pointers::controller->current = nullptr;
    if (Keys::currentScheme() != ControlScheme::eController || !UICamera::current ||
        !UICamera::current->useController || Keys::ignoreControllerInput)
        return nullptr;
    const Controls& controls = core::Ask<Controls>();
    Node* start = controls.FirstNavigable(true);
    if (!start && !hoveredObject()) start = controls.FirstNavigable(false);
    if (!start) return nullptr;
    const engine::Handle<Node> kept = start;
    SetHoveredObject(start);
    // SetHoveredObject returns early for a node that is hovered already, so the position is set
    // here as well. The handle is used because hover hooks may have destroyed the node.
    Pointers::controller->current = kept;
    return kept.Get();
}

void Focus::SetControllerNavigationObject(Node* object) {
    const engine::Handle<Node> next = object, before = Pointers::controller->current;
    if (before && before != next) {
        UICamera::NotifyObject(before.Get(), "OnHover", false);
        InputHooks::CallOnHover(before.Get(), false);
        Pointers::controller->current = nullptr;
    }
    // The new position is set in there, and only if the hover changes and keys can reach the node.
    SetHoveredObject(next.Get());
}

// ---- Tooltip ----

bool Focus::ShowTooltip(Node* object) {
    // HideTooltip comes through here with null, so it returns false when nothing is shown, and the
    // right mouse button holds back hiding too.
    if (tooltip_ == object || Keys::currentKey() == engine::Key::Mouse0 + 1) return false;
    const engine::Handle<Node> next = object, before = tooltip_;
    if (before) {
        Tell(InputHooks::onTooltip, StreamDataBehaviour::s_DicTooltipID, before.Get(), before.Get(), false);
        UICamera::NotifyObject(before.Get(), "OnTooltip", false);
    }
    tooltip_ = next;
    // Any change also calls off a tooltip that was still to come.
    tooltipTime_ = 0;
    if (next) {
        Tell(InputHooks::onTooltip, StreamDataBehaviour::s_DicTooltipID, next.Get(), next.Get(), true);
        UICamera::NotifyObject(next.Get(), "OnTooltip", true);
    }
    return true;
}

}  // namespace ui
