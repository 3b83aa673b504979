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
#include "ui/panel/UIRoot.h"
#include "ui/widget/UIMath.h"

namespace ui {
namespace {

using engine::Input::KeyHeld;
namespace Key = engine::Key;

constexpr int kOrthographicSorting = 2;

template <class Handler, class... A>
void CallAll(const HandlerList<Handler>& handlers, A... arguments) {
    handlers.ForEach([&](const Handler& handler) {
        engine::Guard("a handler of the input camera", [&] { handler(arguments...); });
    });
}

HandlerList<ScreenResizeHandler> s_screenResize;
HandlerList<SchemeChangeHandler> s_schemeChange;
HandlerList<StateEventHandler> s_hover;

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
    if (!mCachedCamera_) mCachedCamera_ = GetNode().GetComponent<Camera>();
    return mCachedCamera_.Get();
}

UICamera* UICamera::eventHandler() {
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
            return own ? own->eventType : UICameraEventType::eUI_3D;
        }
        ControlScheme Scheme() const override { return UICamera::currentScheme(); }
        void Add(engine::Node& node) override { node.GetOrAddComponent<UICamera>(); }
    } cameras;
    static const core::Provided<UICameras> provided(cameras);
}

// ---- Life ----

void UICamera::Awake() {
    ProvideCameras();
    // Handlers of touches elsewhere ask whether a finger is the interface's, so this comes before every Update.
    static const int step = engine::Frame::AddStep(engine::Phase::Start, &UICamera::HandleInput);
    static_cast<void>(step);
    mScreenWidth_ = engine::Screen::Width();
    mScreenHeight_ = engine::Screen::Height();
    SetCurrentScheme(ControlScheme::eTouch);
    mLastEventPos_ = engine::Input::MousePosition();
    for (const TouchPtr& mouse : mMouseStates_) mouse->pos = mouse->prevPos = mLastEventPos_;
}

void UICamera::OnEnable() {
    RememberScreenSize();
    list.push_back(this);
    SortList();
}

void UICamera::OnDisable() {
    std::erase(list, this);
}

void UICamera::Start() {
    SortList();
    ApplySafeArea();
    Camera* camera = cachedCamera();
    if (!camera) return engine::Log::Error("请设置场景UI，WorldUIRoot根节点!");
    if (eventType != UICameraEventType::eWorld_3D) camera->transparencySortMode = kOrthographicSorting;
    camera->eventMask = 0;
    if (fallThrough) return;
    const UIRoot* root = GetNode().GetComponentInParent<UIRoot>();
    fallThrough = root ? &root->GetNode() : &GetNode();
}

void UICamera::RememberScreenSize() {
    mScreenWidth_ = engine::Screen::Width();
    mScreenHeight_ = engine::Screen::Height();
    mPickRadius_ = touchFoucsRadius * 2 / static_cast<float>(std::max(mScreenHeight_, 1));
}

void UICamera::ApplySafeArea() {
    using core::GameConfig;
    Camera* camera = cachedCamera();
    if (!GameConfig::s_bSafeAreaChanged || !camera) return;
    const engine::Vector2 screen = UITools::GetScreenSize();
    camera->SetPixelRect(GameConfig::IsSafeAreaSmaller() ? GameConfig::PhoneSafeArea()
                                                         : engine::Rect{0, 0, screen.x, screen.y});
    GameConfig::s_bSafeAreaChanged = false;
}

// ---- Each frame ----

void UICamera::HandleInput() {
    if (!mReleaceFingerID_.empty()) {
        const core::TouchManager* touches = core::TouchManager::Instance;
        if (touches && !touches->IsAnyTouchDown())
            mIsOverFingerUI_.fill(false);
        else
            for (int finger : mReleaceFingerID_) mIsOverFingerUI_[static_cast<std::size_t>(finger)] = false;
        mIsOverUI_ = std::ranges::count(mIsOverFingerUI_, true) != 0;
        mReleaceFingerID_.clear();
    }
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
    if (mScreenWidth_ == engine::Screen::Width() && mScreenHeight_ == engine::Screen::Height()) return;
    RememberScreenSize();
    CallOnScreenResize();
}

void UICamera::ProcessInput() {
    const Scoped now(current, engine::Handle<UICamera>(this));
    const Scoped pointer(currentTouch, TouchPtr());
    const Scoped id(currentTouchID, kNoPointer);
    mPickRadius_ = touchFoucsRadius * 2 / static_cast<float>(std::max(mScreenHeight_, 1));
    if (debug != UIDebugOverlay::debugRaycast()) UIDebugOverlay::SetDebugRaycast(debug);

    if (useTouch)
        ProcessTouches();
    else if (useMouse)
        ProcessMouse();
    engine::Guard(*this, "onCustomInput", [] { onCustomInput(); });
    if ((useKeyboard || useController) && !disableController() && !ignoreControllerInput) ProcessOthers();
    if (controller->pressedObject && FindSubmitKey(&GetKey) == Key::None) ReleaseLost(controller, kNoPointer);

    if (useMouse && mHoveredObject_) ScrollAndShowTooltip();
    if (mTooltipObject_ && !UITools::IsActive(mTooltipObject_.Get())) HideTooltip();
}

void UICamera::ScrollAndShowTooltip() {
    if (const float scroll = scrollAxisName.empty() ? 0 : GetAxis(scrollAxisName); scroll != 0) {
        const engine::Handle<Node> object = mHoveredObject_;
        Tell(onScroll, s_DicScroll, object.Get(), object.Get(), scroll);
        NotifyObject(object.Get(), "OnScroll", scroll);
    }
    const bool isWaiting = mTooltipTime_ != 0 && showTooltips && currentScheme() == ControlScheme::eMouse &&
                           !mMouseStates_[0]->draggedObject && !core::Ask<Controls>().OpenPopup().list;
    const bool isTime = RealTime::time() > mTooltipTime_ || KeyHeld(Key::LeftShift) || KeyHeld(Key::RightShift);
    if (!isWaiting || !isTime) return;
    currentTouch = mMouseStates_[0];
    currentTouchID = -1;
    ShowTooltip(mHoveredObject_.Get());
}

// ---- What a person uses ----

ControlScheme UICamera::currentScheme() {
    if (mCurrentKey_ == Key::None) return ControlScheme::eTouch;
    if (mCurrentKey_ >= Key::Joystick0) return ControlScheme::eController;
    const bool isSubmit = current && mCurrentScheme_ == ControlScheme::eController &&
                          (mCurrentKey_ == current->submitKey0 || mCurrentKey_ == current->submitKey1);
    return isSubmit ? ControlScheme::eController : ControlScheme::eMouse;
}

void UICamera::SetCurrentScheme(ControlScheme scheme) {
    if (mCurrentScheme_ == scheme) return;
    SetCurrentKey(scheme == ControlScheme::eMouse   ? Key::Mouse0
                  : scheme == ControlScheme::eTouch ? Key::None
                                                    : Key::Joystick0);
    mCurrentScheme_ = scheme;
}

void UICamera::SetCurrentKey(int key) {
    if (mCurrentKey_ == key) return;
    mCurrentKey_ = key;
    const ControlScheme scheme = currentScheme();
    if (scheme == mCurrentScheme_) return;
    mCurrentScheme_ = scheme;
    HideTooltip();
    if (scheme == ControlScheme::eMouse) {
        engine::Input::SetCursorLocked(false);
        if (autoResetLockState) engine::Input::SetCursorVisible(true);
    } else if (current && current->autoHideCursor) {
        engine::Input::SetCursorVisible(false);
        engine::Input::SetCursorLocked(true);
        mMouseStates_[0]->skipDeltaFrames = 2;
    }
    CallOnSchemeChange();
}

// ---- Lists of handlers ----

void UICamera::RegistOnScreenResize(ScreenResizeHandler handler) {
    s_screenResize.Add(handler);
}
void UICamera::RemoveOnScreenResize(const ScreenResizeHandler& handler) {
    s_screenResize.Remove(handler);
}
void UICamera::CallOnScreenResize() {
    CallAll(s_screenResize);
}

void UICamera::RegistOnSchemeChange(SchemeChangeHandler handler) {
    s_schemeChange.Add(handler);
}
void UICamera::RemoveOnSchemeChange(const SchemeChangeHandler& handler) {
    s_schemeChange.Remove(handler);
}
void UICamera::CallOnSchemeChange() {
    CallAll(s_schemeChange);
}

void UICamera::RegistOnHover(StateEventHandler handler) {
    s_hover.Add(handler);
}
void UICamera::RemoveOnHover(const StateEventHandler& handler) {
    s_hover.Remove(handler);
}
void UICamera::CallOnHover(Node* object, bool state) {
    if (!s_hover.IsEmpty()) CallAll(s_hover, object, state, object ? TakeUserID(s_DicHover, *object) : 0);
}

// ---- Messages ----

void UICamera::NotifyObject(Node* object, std::string_view message, const engine::Value& argument) {
    if (mNotifyDepth_ > 10) return;
    if (currentScheme() == ControlScheme::eController)
        if (const Controls::Popup popup = core::Ask<Controls>().OpenPopup(); popup.list && popup.source == object)
            object = popup.list;
    if (!UITools::IsActive(object)) return;
    const Scoped depth(mNotifyDepth_, mNotifyDepth_ + 1);
    const engine::Handle<Node> generic = mGenericHandler_;
    object->SendMessage(message, argument);
    if (generic && generic != object) generic->SendMessage(message, argument);
}

// ---- Is a finger the interface's or the world's? ----

template <class F>
int UICamera::CountPointers(F&& test) {
    auto count = [&](const TouchPtr& touch) { return test(*touch) ? 1 : 0; };
    int sum = count(controller);
    for (const TouchPtr& mouse : mMouseStates_) sum += count(mouse);
    for (const ActiveTouch& active : activeTouches_) sum += count(active.state);
    return sum;
}

bool UICamera::IsPartOfUI(const Node* object) {
    return object && fallThrough != object && object->GetComponentInParent<UIRoot>(true);
}

bool TouchState::isOverUI() const {
    return UICamera::IsPartOfUI(current.Get());
}

float TouchState::deltaTime() const {
    return static_cast<float>(RealTime::time() - pressStartTime);
}

bool UICamera::isOverUI() {
    if (currentTouch) return currentTouch->isOverUI();
    if (mIsOverUI_) return true;
    return HoldsAnything();
}

bool UICamera::uiHasFocus() {
    if (inputHasFocus()) return true;
    return currentTouch ? currentTouch->isOverUI() : HoldsAnything();
}

bool UICamera::HoldsAnything() {
    return std::ranges::any_of(mMouseStates_, [](const TouchPtr& mouse) { return mouse->isOverUI(); }) ||
           CountPointers(
               [](const TouchState& touch) { return touch.isPressing && IsPartOfUI(touch.pressedObject.Get()); }) > 0;
}

bool UICamera::inputHasFocus() {
    return mInputFocus_ && UITools::IsActive(mSelectedObject_.Get());
}

bool UICamera::IsOverUIFinger(int fingerId) {
    if (fingerId < 0 || fingerId >= kFingers) return false;
    if (mIsOverFingerUI_[static_cast<std::size_t>(fingerId)]) return true;
    return std::ranges::any_of(activeTouches_, [&](const ActiveTouch& active) {
        return active.state->fingerId == fingerId && IsPartOfUI(active.state->pressedObject.Get());
    });
}

int UICamera::touchCount() {
    return CountPointers([](const TouchState& touch) { return static_cast<bool>(touch.pressedObject); });
}

int UICamera::dragCount() {
    return CountPointers([](const TouchState& touch) { return static_cast<bool>(touch.draggedObject); });
}

bool UICamera::IsObjectPressed(const Node* object) {
    return object && CountPointers([&](const TouchState& touch) { return touch.pressedObject == object; }) > 0;
}

// ---- Pointers ----

TouchPtr UICamera::GetMouseState(int button) {
    return button >= 0 && button < 3 ? mMouseStates_[static_cast<std::size_t>(button)] : nullptr;
}

TouchPtr UICamera::GetTouch(int id, bool createIfMissing) {
    if (id < 0) return GetMouseState(-id - 1);
    const auto found = std::ranges::find(activeTouches_, id, &ActiveTouch::id);
    if (found != activeTouches_.end()) return found->state;
    if (!createIfMissing) return nullptr;
    auto state = std::make_shared<TouchState>();
    state->pressStartTime = RealTime::time();
    activeTouches_.push_back({id, state});
    return state;
}

void UICamera::RemoveTouch(int id) {
    const auto found = std::ranges::find(activeTouches_, id, &ActiveTouch::id);
    if (found != activeTouches_.end()) activeTouches_.erase(found);
}

engine::Vector2 UICamera::lastEventPosition() {
    const Node* hovered = currentScheme() == ControlScheme::eController ? hoveredObject() : nullptr;
    const Camera* camera = hovered ? UITools::FindCameraForLayer(hovered->layer) : nullptr;
    if (!camera) return mLastEventPos_;
    const engine::Vector3 place =
        camera->WorldToScreenPoint(UIMath::CalculateWorldWidgetBounds(&hovered->GetTransform()).center);
    return {place.x, place.y};
}

engine::Ray UICamera::currentRay() {
    if (!currentCamera || !currentTouch) return {{}, {}};
    return currentCamera->ScreenPointToRay({currentTouch->pos.x, currentTouch->pos.y, 0});
}

}  // namespace ui
