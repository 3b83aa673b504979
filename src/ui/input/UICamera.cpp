/*
 * Runs the interface's input once a frame and keeps the enabled cameras sorted by depth.
 * HandleInput runs before any Update, forgets lifted fingers and picks the first active camera of
 * the list, which then runs ProcessInput at once or in its LateUpdate. ProcessInput takes touches
 * or mouse first, then custom input, then keys and controller, and ends with scrolling and
 * tooltips. The list, the pointers and the screen size are shared by all cameras, while thresholds
 * and switches come from the one that handles the input.
 */
#include "ui/input/UICamera.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/input/TouchManager.h"
#include "core/service/Provided.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "ui/base/HandlerList.h"
#include "ui/base/UIQuestions.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/input/Controls.h"
#include "ui/input/EventCalls.h"
#include "ui/input/PointerPicker.h"
#include "ui/input/Types.h"
#include "ui/input/UIDebugOverlay.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIRoot.h"

namespace ui {
namespace {

using engine::Input::KeyHeld;
namespace Key = engine::Key;

constexpr int kOrthographicSorting = 2;

// Highest depth first. Cameras of equal depth keep their order in the list, and an entry without a
// camera counts as depth 0.
void SortList() {
    std::ranges::stable_sort(UICamera::list, std::greater(), [](const engine::Handle<UICamera>& camera) {
        const engine::Camera* eye = camera ? camera->cachedCamera() : nullptr;
        return eye ? eye->depth : 0;
    });
}

}  // namespace

ENGINE_DEFINE(UICamera, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UICamera") {
    type.Stored("eventType", &UICamera::eventType)
        .Stored("evtsGoToColliders", &UICamera::evtsGoToColliders)
        .Stored("evtReceiverMask", &UICamera::evtReceiverMask)
        .Stored("processEventsIn", &UICamera::processEventsIn)
        .Stored("debug", &UICamera::debug)
        .Stored("useMouse", &UICamera::useMouse)
        .Stored("useTouch", &UICamera::useTouch)
        .Stored("allowMultiTouch", &UICamera::allowMultiTouch)
        .Stored("useKeyboard", &UICamera::useKeyboard)
        .Stored("useController", &UICamera::useController)
        .Stored("stickyTooltip", &UICamera::stickyTooltip)
        .Stored("tooltipDelay", &UICamera::tooltipDelay)
        .Stored("longPressTooltip", &UICamera::longPressTooltip)
        .Stored("clickStationaryMaxTime", &UICamera::clickStationaryMaxTime)
        .Stored("doubleClickInterval", &UICamera::doubleClickInterval)
        .Stored("mouseDragThreshold", &UICamera::mouseDragThreshold)
        .Stored("mouseClickThreshold", &UICamera::mouseClickThreshold)
        .Stored("touchDragThreshold", &UICamera::touchDragThreshold)
        .Stored("touchClickThreshold", &UICamera::touchClickThreshold)
        .Stored("rangeDistance", &UICamera::rangeDistance)
        .Stored("touchFoucsRadius", &UICamera::touchFoucsRadius)
        .Stored("horizontalAxisName", &UICamera::horizontalAxisName)
        .Stored("verticalAxisName", &UICamera::verticalAxisName)
        .Stored("horizontalPanAxisName", &UICamera::horizontalPanAxisName)
        .Stored("verticalPanAxisName", &UICamera::verticalPanAxisName)
        .Stored("scrollAxisName", &UICamera::scrollAxisName)
        .Stored("commandClick", &UICamera::commandClick)
        .Stored("submitKey0", &UICamera::submitKey0)
        .Stored("submitKey1", &UICamera::submitKey1)
        .Stored("cancelKey0", &UICamera::cancelKey0)
        .Stored("cancelKey1", &UICamera::cancelKey1)
        .Stored("autoHideCursor", &UICamera::autoHideCursor);
}

// ---- All cameras ----

engine::Camera* UICamera::cachedCamera() {
    // Looked up at the first use, and again whenever the handle is empty.
    if (!camera_) camera_ = GetNode().GetComponent<Camera>();
    return camera_.Get();
}

UICamera* UICamera::eventHandler() {
    // The list is sorted, so the first active entry is the one with the highest depth.
    for (const engine::Handle<UICamera>& camera : list)
        if (UITools::GetActive(camera.Get())) return camera.Get();
    return nullptr;
}

engine::Camera* UICamera::mainCamera() {
    UICamera* handler = eventHandler();
    return handler ? handler->cachedCamera() : nullptr;
}

UICamera* UICamera::first() {
    return list.empty() ? nullptr : list[0].Get();
}

UICamera* UICamera::FindCameraForLayer(int layer) {
    for (const engine::Handle<UICamera>& camera : list) {
        const Camera* eye = camera ? camera->cachedCamera() : nullptr;
        // Layer 5 tests bit 5 of the mask, which is 32. The & 31 keeps the shift within the mask's
        // bits.
        if (eye && eye->cullingMask & 1 << (layer & 31)) return camera.Get();
    }
    return nullptr;
}

void ProvideCameras() {
    static struct : UICameras {
        engine::Camera* FindForLayer(int layer) const override {
            UICamera* camera = UICamera::FindCameraForLayer(layer);
            return camera ? camera->cachedCamera() : nullptr;
        }
        UICameraEventType EventType(const engine::Camera& camera) const override {
            const auto* own = camera.GetNode().GetComponent<UICamera>();
            // A camera without a UICamera counts as eUI_3D.
            return own ? own->eventType : UICameraEventType::eUI_3D;
        }
        ControlScheme Scheme() const override { return UICamera::currentScheme(); }
        void Add(engine::Node& node) override { node.GetOrAddComponent<UICamera>(); }
    } cameras;
    // Both statics are made in the first call, so calling this from Awake of every camera and from
    // the start registers the answers once.
    static const core::Provided<UICameras> provided(cameras);
}

// ---- Life ----

void UICamera::Awake() {
    ProvideCameras();
    // Handlers of touches elsewhere ask whether a finger is the interface's, so this comes before every Update.
    static const int step = engine::Frame::AddStep(engine::Phase::Start, &UICamera::HandleInput);
    static_cast<void>(step);
    screenWidth_ = engine::Screen::Width();
    screenHeight_ = engine::Screen::Height();
    SetCurrentScheme(ControlScheme::eTouch);
    lastEventPosition_ = engine::Input::MousePosition();
    // Setting both places keeps the first frame from seeing a jump from zero to the mouse.
    for (const TouchPtr& mouse : mouse_) mouse->pos = mouse->prevPos = lastEventPosition_;
}

void UICamera::OnEnable() {
    RememberScreenSize();
    list.push_back(this);
    SortList();
}

void UICamera::OnDisable() {
    // Erasing keeps the order of the rest, so no sorting is needed.
    std::erase(list, this);
}

void UICamera::Start() {
    // Takes in a depth that was set after OnEnable had sorted.
    SortList();
    ApplySafeArea();
    Camera* camera = cachedCamera();
    if (!camera) return engine::Log::Error("请设置场景UI，WorldUIRoot根节点!");
    if (eventType != UICameraEventType::eWorld_3D) camera->transparencySortMode = kOrthographicSorting;
    camera->eventMask = 0;
    // The first camera to get here sets the node for all; one that was set before stays.
    if (fallThrough) return;
    const UIRoot* root = GetNode().GetComponentInParent<UIRoot>();
    fallThrough = root ? &root->GetNode() : &GetNode();
}

void UICamera::RememberScreenSize() {
    screenWidth_ = engine::Screen::Width();
    screenHeight_ = engine::Screen::Height();
    // The screen's height counts as 2 units: 5 pixels on a screen 1000 high give 10 / 1000 = 0.01.
    // The max avoids a division by zero.
    pickRadius_ = touchFoucsRadius * 2 / static_cast<float>(std::max(screenHeight_, 1));
}

void UICamera::ApplySafeArea() {
    using core::GameConfig;
    Camera* camera = cachedCamera();
    // Without a camera the flag stays up, so that a later call can still apply the area.
    if (!GameConfig::s_bSafeAreaChanged || !camera) return;
    const engine::Vector2 screen = UITools::GetScreenSize();
    camera->SetPixelRect(GameConfig::IsSafeAreaSmaller() ? GameConfig::PhoneSafeArea()
                                                         : engine::Rect{0, 0, screen.x, screen.y});
    GameConfig::s_bSafeAreaChanged = false;
}

// ---- Each frame ----

void UICamera::HandleInput() {
    // Must come before the new input. Afterwards it would also clear the fingers that lift in this
    // frame, and Updates that ask about them would take them for the world's.
    ForgetReleased();
    // ignoreAllEvents is treated like having no camera, so pointers that lift meanwhile are still
    // noted as lost.
    UICamera* handler = ignoreAllEvents ? nullptr : eventHandler();
    if (!handler)
        LosePointers();
    else if (handler->processEventsIn == EventProcessPhase::eUpdate)
        handler->ProcessInput();
}

void UICamera::LateUpdate() {
    if (!handlesEvents()) return;
    ApplySafeArea();
    if (processEventsIn == EventProcessPhase::eLateUpdate) ProcessInput();
    if (screenWidth_ == engine::Screen::Width() && screenHeight_ == engine::Screen::Height()) return;
    // The new size is stored before the hooks run, so one change is told once.
    RememberScreenSize();
    CallOnScreenResize();
}

void UICamera::ProcessInput() {
    // These three hold the previous values and put them back at the end. Methods called below,
    // such as ScrollAndShowTooltip, can therefore set currentTouch and leave it set.
    const Scoped now(current, engine::Handle<UICamera>(this));
    const Scoped pointer(currentTouch, TouchPtr());
    const Scoped id(currentTouchID, kNoPointer);
    // Worked out again in each handling, because the radius is shared and another camera's
    // OnEnable may have stored one from its own setting.
    pickRadius_ = touchFoucsRadius * 2 / static_cast<float>(std::max(screenHeight_, 1));
    if (debug != UIDebugOverlay::debugRaycast()) UIDebugOverlay::SetDebugRaycast(debug);

    // With useTouch set, ProcessMouse isn't called here, even where useMouse is set too.
    if (useTouch)
        ProcessTouches();
    else if (useMouse)
        ProcessMouse();
    engine::Guard(*this, "onCustomInput", [] { onCustomInput(); });
    if ((useKeyboard || useController) && !disableController() && !ignoreControllerInput) ProcessOthers();
    // ProcessOthers may have been skipped while the key was let go. Without this the controller
    // would go on pressing its object.
    if (controller->pressedObject && FindSubmitKey(&GetKey) == Key::None) ReleaseLost(controller, kNoPointer);

    if (useMouse && hovered_) ScrollAndShowTooltip();
    if (tooltip_ && !UITools::IsActive(tooltip_.Get())) HideTooltip();
}

void UICamera::ScrollAndShowTooltip() {
    if (const float scroll = scrollAxisName.empty() ? 0 : GetAxis(scrollAxisName); scroll != 0) {
        // A copy, because the hook may change hovered_ or destroy the node. The handle is asked
        // again before the message goes out.
        const engine::Handle<Node> object = hovered_;
        Tell(onScroll, s_DicScroll, object.Get(), object.Get(), scroll);
        NotifyObject(object.Get(), "OnScroll", scroll);
    }
    // A tooltipTime_ of 0 means that no tooltip is due. A drag with the left button or an open
    // popup list holds it back.
    const bool isWaiting = tooltipTime_ != 0 && showTooltips && currentScheme() == ControlScheme::eMouse &&
                           !mouse_[0]->draggedObject && !core::Ask<Controls>().OpenPopup().list;
    // Either Shift key shows it without the delay.
    const bool isTime = RealTime::time() > tooltipTime_ || KeyHeld(Key::LeftShift) || KeyHeld(Key::RightShift);
    if (!isWaiting || !isTime) return;
    // The tooltip's hooks see the left button as the pointer; -1 is its id.
    currentTouch = mouse_[0];
    currentTouchID = -1;
    ShowTooltip(hovered_.Get());
}

// ---- Messages ----

void UICamera::NotifyObject(Node* object, std::string_view message, const engine::Value& argument) {
    // The outermost message runs at depth 0 and one at depth 10 still goes out. The next one
    // inside it finds 11 and is dropped, which ends endless loops between handlers.
    if (notifyDepth_ > 10) return;
    if (currentScheme() == ControlScheme::eController)
        if (const Controls::Popup popup = core::Ask<Controls>().OpenPopup(); popup.list && popup.source == object)
            object = popup.list;
    // Tested after the switch to the list. An inactive target also keeps the copy from the generic
    // handler.
    if (!UITools::IsActive(object)) return;
    const Scoped depth(notifyDepth_, notifyDepth_ + 1);
    // Taken before sending, since a receiver may set another handler or destroy this one.
    // Afterwards object is compared but no longer used, as it may be gone.
    const engine::Handle<Node> generic = genericHandler_;
    object->SendMessage(message, argument);
    if (generic && generic != object) generic->SendMessage(message, argument);
}

}  // namespace ui
