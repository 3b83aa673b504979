#include "core/service/Provided.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/input/Controls.h"
#include "ui/input/EventCalls.h"
#include "ui/input/PointerPicker.h"

// What the input camera's pointers are on: what is hovered, selected, explained, and where a controller stands.
namespace ui {

Controls& Controls::Nobody() {
    static struct : Controls {
        Popup OpenPopup() const override { return {}; }
        bool IsTextField(const Node&) const override { return false; }
        bool IsNavigable(const Node&) const override { return false; }
        Node* FirstNavigable(bool) const override { return nullptr; }
    } nobody;
    return nobody;
}

class UICamera::TemporaryPointer {
public:
    TemporaryPointer() : isOwn_(!currentTouch), before_(current) {
        if (!isOwn_) return;
        currentTouchID = kNoPointer;
        currentTouch = controller;
    }
    ~TemporaryPointer() {
        if (!isOwn_) return;
        current = before_;
        currentCamera = before_ ? before_->cachedCamera() : nullptr;
        currentTouch = nullptr;
        currentTouchID = kNoPointer;
    }
    /// The object's own camera is the current one while it hears of the event.
    void SwitchCamera(const Node* object) {
        UICamera* camera = isOwn_ && object ? FindCameraForLayer(object->layer) : nullptr;
        if (!camera) return;
        current = camera;
        currentCamera = camera->cachedCamera();
    }

private:
    const bool isOwn_;
    const engine::Handle<UICamera> before_;
};

// ---- Hovered ----

engine::Node* UICamera::hoveredObject() {
    if (currentTouch && currentTouch->isDragStarted) return currentTouch->current.Get();
    if (!UITools::IsActive(mHoveredObject_.Get())) mHoveredObject_ = nullptr;
    return mHoveredObject_.Get();
}

void UICamera::SetHoveredObject(Node* object) {
    if (mHoveredObject_ == object) return;
    TemporaryPointer pointer;
    HideTooltip();
    const engine::Handle<Node> next = object, before = mHoveredObject_;
    if (mSelectedObject_ && currentScheme() == ControlScheme::eController) ChangeSelection(nullptr);
    if (before && !PointerPicker::IsForced(before.Get())) {
        NotifyObject(before.Get(), "OnHover", false);
        CallOnHover(before.Get(), false);
    }
    mHoveredObject_ = next;
    currentTouch->clickMode = ClickNotification::eNone;
    if (!next) return;
    if (controller->current != next && core::Ask<Controls>().IsNavigable(*next)) controller->current = next;
    pointer.SwitchCamera(next.Get());
    CallOnHover(next.Get(), true);
    NotifyObject(next.Get(), "OnHover", true);
}

// ---- Selected ----

engine::Node* UICamera::selectedObject() {
    if (!UITools::IsActive(mSelectedObject_.Get())) mSelectedObject_ = nullptr;
    return mSelectedObject_.Get();
}

void UICamera::SetSelectedObject(Node* object) {
    if (mSelectedObject_ == object) {
        SetHoveredObject(object);
        controller->current = object;
        return;
    }
    const engine::Handle<Node> next = object;
    HideTooltip();
    TemporaryPointer pointer;
    currentTouch->clickMode = ClickNotification::eNone;
    pointer.SwitchCamera(next.Get());
    ChangeSelection(next.Get());
}

void UICamera::ChangeSelection(Node* object) {
    const engine::Handle<Node> next = object, before = mSelectedObject_;
    mInputFocus_ = false;
    if (before) {
        NotifyObject(before.Get(), "OnSelect", false);
        Tell(onSelect, s_DicSelect, before.Get(), before.Get(), false);
    }
    mSelectedObject_ = next;
    if (!next) return;
    if (core::Ask<Controls>().IsNavigable(*next)) controller->current = next;
    mInputFocus_ = next->ActiveInHierarchy() && core::Ask<Controls>().IsTextField(*next);
    Tell(onSelect, s_DicSelect, next.Get(), next.Get(), true);
    NotifyObject(next.Get(), "OnSelect", true);
}

// ---- Where a controller stands ----

engine::Node* UICamera::controllerNavigationObject() {
    if (UITools::IsActive(controller->current.Get())) return controller->current.Get();
    controller->current = nullptr;
    if (currentScheme() != ControlScheme::eController || !current || !current->useController || ignoreControllerInput)
        return nullptr;
    const Controls& controls = core::Ask<Controls>();
    Node* start = controls.FirstNavigable(true);
    if (!start && !hoveredObject()) start = controls.FirstNavigable(false);
    if (!start) return nullptr;
    const engine::Handle<Node> kept = start;
    SetHoveredObject(start);
    controller->current = kept;
    return kept.Get();
}

void UICamera::SetControllerNavigationObject(Node* object) {
    const engine::Handle<Node> next = object, before = controller->current;
    if (before && before != next) {
        NotifyObject(before.Get(), "OnHover", false);
        CallOnHover(before.Get(), false);
        controller->current = nullptr;
    }
    SetHoveredObject(next.Get());
}

bool UICamera::disableController() {
    return mDisableController_ && !core::Ask<Controls>().OpenPopup().list;
}

// ---- Tooltip ----

bool UICamera::ShowTooltip(Node* object) {
    if (mTooltipObject_ == object || mCurrentKey_ == engine::Key::Mouse0 + 1) return false;
    const engine::Handle<Node> next = object, before = mTooltipObject_;
    if (before) {
        Tell(onTooltip, s_DicTooltipID, before.Get(), before.Get(), false);
        NotifyObject(before.Get(), "OnTooltip", false);
    }
    mTooltipObject_ = next;
    mTooltipTime_ = 0;
    if (next) {
        Tell(onTooltip, s_DicTooltipID, next.Get(), next.Get(), true);
        NotifyObject(next.Get(), "OnTooltip", true);
    }
    return true;
}

}  // namespace ui
