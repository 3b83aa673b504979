#pragma once

#include <array>

#include "engine/objects/Value.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UICallbacks.h"
#include "ui/input/TouchState.h"

namespace ui {

/// Stands on a camera that draws the interface, and makes events of what fingers, mouse, keys and controllers do.
///
/// All enabled ones are searched for what lies under a pointer, the one with the highest depth first. That one also
/// handles the input of all, once a frame, before any Update: scripts that hear of a touch can ask IsOverUIFinger
/// right away.
///
/// A node hears of an event by a message, such as "OnClick" or "OnPress", and needs a described method of that name
/// on one of its components. Beside each message a hook is called, for those who want all events of a kind. Hooks may
/// throw, destroy anything and send further events. Alerts and developers' panels lie above the interface: what they
/// catch presses nothing here.
///
/// | message | argument | who gets it | hook |
/// |---|---|---|---|
/// | OnHover | bool | what the mouse enters or leaves | RegistOnHover |
/// | OnSelect | bool | what was pressed last | onSelect |
/// | OnPress | bool | what a finger comes down on; false when it lifts, wherever that is | onPress |
/// | OnClick, OnDoubleClick | | the same, where the finger hardly moved and lifts soon | onClick, onDoubleClick |
/// | OnLongPress | | the same, after `tooltipDelay` | |
/// | OnDragStart, OnDragEnd | | what is dragged | onDragStart, onDragEnd |
/// | OnDrag | Vector2, pixels | what is dragged | onDrag |
/// | OnDragOver, OnDragOut, OnDrop | what is dragged | what lies below it | onDragOver, onDragOut, onDrop |
/// | OnScroll | float | what the mouse is over | onScroll |
/// | OnTooltip | bool | what the mouse rests on | onTooltip |
/// | OnNavigate | key | where the controller stands | onNavigate |
/// | OnPan | Vector2 | the same | onPan |
///
/// Main thread only.
class UICamera : public StreamDataBehaviour {
    ENGINE_TYPE(UICamera);

public:
    using Node = engine::Node;
    using Camera = engine::Camera;

    // ---- Settings of each ----

    UICameraEventType eventType = UICameraEventType::eUI_3D;
    bool evtsGoToColliders = false;  ///< kept for scripts
    int evtReceiverMask = -1;        ///< layers that can be picked, of those that the camera draws
    EventProcessPhase processEventsIn = EventProcessPhase::eUpdate;
    bool debug = false;
    bool useMouse = true, useTouch = true, useKeyboard = true, useController = true;
    /// Off, the first finger counts alone, as number 1.
    bool allowMultiTouch = true;

    bool stickyTooltip = true;  ///< it stays while the mouse moves over the same object
    float tooltipDelay = 1;     ///< seconds, also for long presses
    bool longPressTooltip = false;

    float clickStationaryMaxTime = 0.3f;  ///< seconds; a longer press is no click
    float doubleClickInterval = 0.35f;    ///< seconds from click to click
    /// Pixels that start a drag, and pixels that still allow a click.
    float mouseDragThreshold = 4, mouseClickThreshold = 10;
    float touchDragThreshold = 40, touchClickThreshold = 40;
    float rangeDistance = -1;    ///< kept for scripts
    float touchFoucsRadius = 5;  ///< pixels around a finger that it touches too

    std::string horizontalAxisName = "Horizontal", verticalAxisName = "Vertical";
    std::string horizontalPanAxisName, verticalPanAxisName;
    std::string scrollAxisName = "Mouse ScrollWheel";
    bool commandClick = true;  ///< kept for scripts
    int submitKey0 = engine::Key::Return, submitKey1 = engine::Key::Joystick0;
    int cancelKey0 = engine::Key::Escape, cancelKey1 = engine::Key::Joystick0 + 1;  ///< kept for scripts
    bool autoHideCursor = true;                                                     ///< while a controller is used

    /// Null where the node has none.
    Camera* cachedCamera();
    bool handlesEvents() const { return eventHandler() == this; }
    bool stickyPress() const { return true; }

    // ---- All cameras ----

    /// The enabled ones, by falling depth of their cameras.
    static inline std::vector<engine::Handle<UICamera>> list;
    /// The one that handles the input. Null where there is none.
    static UICamera* eventHandler();
    static Camera* mainCamera();
    static UICamera* first();
    /// The first that draws the layer, or null.
    static UICamera* FindCameraForLayer(int layer);

    // ---- What happens now ----

    /// Set while input is handled and while hooks run.
    static inline engine::Handle<UICamera> current;
    static inline engine::Handle<Camera> currentCamera;
    /// -1 to -3 for the mouse's buttons, the number of a finger, or -100.
    static inline int currentTouchID = -100;
    /// Null between two events.
    static inline TouchPtr currentTouch;
    static inline bool isDragging = false;  ///< while events of a drag are told
    static inline engine::Vector3 lastWorldPosition;

    /// What a person uses, as the last key or finger tells.
    static ControlScheme currentScheme();
    static void SetCurrentScheme(ControlScheme scheme);
    static int currentKey() { return mCurrentKey_; }
    static void SetCurrentKey(int key);

    static Node* hoveredObject();
    static void SetHoveredObject(Node* object);
    static Node* selectedObject();
    static void SetSelectedObject(Node* object);
    static Node* controllerNavigationObject();
    static void SetControllerNavigationObject(Node* object);
    static bool IsHovered(const Node* object) { return hoveredObject() == object; }

    static Node* tooltipObject() { return mTooltipObject_.Get(); }
    /// False where it is shown already, and while the right mouse button is used. Null hides it.
    static bool ShowTooltip(Node* object);
    static bool HideTooltip() { return ShowTooltip(nullptr); }
    static void CancelNextTooltip() { mTooltipTime_ = 0; }

    static engine::Vector2 lastEventPosition();
    static void SetLastEventPosition(engine::Vector2 position) { mLastEventPos_ = position; }
    static engine::Vector2 lastClickPosition() { return mLastClickPos_; }
    /// All zero between two events.
    static engine::Ray currentRay();

    // ---- Is a finger the interface's or the world's? ----

    /// The node lies below a UIRoot and isn't `fallThrough`.
    static bool IsPartOfUI(const Node* object);
    static bool isOverUI();
    /// From the press until the frame after it lifts. False for numbers outside 0 to 7.
    static bool IsOverUIFinger(int fingerId);
    static bool uiHasFocus();
    /// A text field is selected.
    static bool inputHasFocus();

    // ---- Pointers ----

    /// Fingers, mouse buttons and controller that press or drag something.
    static int CountInputSources() { return touchCount(); }
    static int touchCount();
    static int dragCount();
    static bool IsObjectPressed(const Node* object);
    static const TouchPtr& mouse0() { return mMouseStates_[0]; }
    static const TouchPtr& mouse1() { return mMouseStates_[1]; }
    static const TouchPtr& mouse2() { return mMouseStates_[2]; }
    /// Null where there is no such button.
    static TouchPtr GetMouseState(int button);
    static inline const TouchPtr controller = std::make_shared<TouchState>();
    /// Negative ids mean mouse buttons, see `currentTouchID`. Null where there is none.
    static TouchPtr GetTouch(int id, bool createIfMissing = false);
    static void RemoveTouch(int id);

    // ---- Hooks ----

    static inline CustomInputHandler onCustomInput;  ///< in each frame, after fingers and mouse
    static inline ClickEventHandler onClick, onDoubleClick, onDragStart, onDragEnd;
    static inline StateEventHandler onPress, onSelect, onTooltip;
    static inline ScrollEventHandler onScroll;
    static inline engine::Delegate<void(engine::Vector2 delta, engine::Vector2 position, int id)> onDrag;
    static inline DragDropHandler onDragOver, onDragOut, onDrop;
    static inline KeyEventHandler onKey, onNavigate;  ///< the first is never called
    static inline DragListener onPan;
    static inline MouseMoveHandler onMouseMove;
    /// Stand in for the engine's own touches and keys.
    static inline TouchCountFunc GetInputTouchCount;
    static inline TouchGetter GetInputTouch;
    static inline AnyKeyDownFunc GetAnyKeyDown;

    /// Lists of handlers. Each handler is there once; removing none removes all.
    static void RegistOnScreenResize(ScreenResizeHandler handler);
    static void RemoveOnScreenResize(const ScreenResizeHandler& handler);
    static void CallOnScreenResize();
    static void RegistOnSchemeChange(SchemeChangeHandler handler);
    static void RemoveOnSchemeChange(const SchemeChangeHandler& handler);
    static void CallOnSchemeChange();
    static void RegistOnHover(StateEventHandler handler);
    static void RemoveOnHover(const StateEventHandler& handler);
    static void CallOnHover(Node* object, bool state);

    // ---- Switches ----

    static inline bool showTooltips = true;
    static inline bool ignoreAllEvents = false;
    static inline bool ignoreControllerInput = false;
    static inline bool autoResetLockState = true;
    /// Never while a popup list is open.
    static bool disableController();
    static void SetDisableController(bool disable) { mDisableController_ = disable; }
    /// Gets a copy of every message.
    static Node* genericEventHandler() { return mGenericHandler_.Get(); }
    static void SetGenericEventHandler(Node* object) { mGenericHandler_ = object; }
    /// What is pressed where there is nothing else. The interface's root, unless it was set.
    static inline engine::Handle<Node> fallThrough;

    // ---- For those who make events themselves ----

    /// Sends a message to an active node. Dropped where messages have caused each other ten times over.
    static void NotifyObject(Node* object, std::string_view message, const engine::Value& argument = {});
    /// Picks at the pointer's place, for `current` and `lastObject`.
    static void Raycast(TouchState& touch);
    /// False where nothing is there; then RayHitObject keeps what it was.
    static bool _Raycast(engine::Vector3 screenPos);
    static Node* RayHitObject() { return mRayHitObject_.Get(); }
    /// No panel above the object cuts the place off.
    static bool IsVisible(engine::Vector3 worldPos, const Node& object);

    void ProcessTouches();
    void ProcessMouse();
    /// The left mouse button as finger 1.
    void ProcessMouseAsTouch();
    /// Of `currentTouch`, whose place and objects are up to date.
    void ProcessTouch(bool pressed, bool released);
    void ProcessOthers();

    // Keys and axes; those of controllers are idle while `ignoreControllerInput`.
    static bool GetKeyDownFiltered(int key);
    static bool GetKeyUp(int key);
    static bool GetKey(int key);
    static float GetAxis(const std::string& name);
    /// -1, 0 or 1. An axis that is held answers every quarter of a second.
    static int GetDirection(const std::string& axisName);
    static int GetKeyDirection(int upKey, int downKey) { return GetKeyDirection(upKey, upKey, downKey, downKey); }
    static int GetKeyDirection(int upKey0, int upKey1, int downKey0, int downKey1);

    /// Does nothing: the input was handled before anybody could call this.
    static void EngineCallCameraUpdate() {}

    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    friend class PointerPicker;
    struct ActiveTouch {
        int id;
        TouchPtr state;
    };
    /// Where no pointer is at work, the controller takes part in an event that the program itself makes.
    class TemporaryPointer;

    /// Everything of one frame, before any Update.
    static void HandleInput();
    /// While nobody handles the input: what lifts is no longer the interface's. Its press ends with the next handling,
    /// also where the same finger is down again by then.
    static void LosePointers();
    static bool HoldsAnything();
    void ProcessInput();
    void ScrollAndShowTooltip();
    static std::vector<InputTouch> ReadTouches(bool allowMultiTouch);
    void ProcessFinger(const InputTouch& touch);
    /// Reads where the mouse is. True where it has moved.
    bool MoveMouse();
    void ProcessMouseButton(int button);
    /// Of a pointer that went away while nobody looked, or that the system took: no click and no drop.
    void ReleaseLost(const TouchPtr& touch, int id);
    void HandlePress();
    void HandleDrag(float clickThreshold, float dragThreshold);
    void HandleRelease(bool isMouse, float clickThreshold, float dragThreshold);
    void HandleClick(TouchState& touch);
    void Navigate(const std::string& axisName, int forwardKey, int backKey);
    void Pan();
    /// The one that passes the test, or none.
    int FindSubmitKey(bool (*test)(int key)) const;
    /// Where the controller stands, now that it is used.
    static Node* EnterController();
    void ApplySafeArea();
    void RememberScreenSize();
    static void ChangeSelection(Node* object);
    template <class F>
    static int CountPointers(F&& test);

    static constexpr int kFingers = 8;
    static constexpr int kNoPointer = -100;
    static inline bool mIsOverUI_ = false;
    static inline std::array<bool, kFingers> mIsOverFingerUI_{};
    static inline std::vector<int> mReleaceFingerID_;

    static inline int mCurrentKey_ = engine::Key::Digit0;
    static inline ControlScheme mCurrentScheme_ = ControlScheme::eMouse;
    static inline bool mDisableController_ = false, mInputFocus_ = false;
    static inline engine::Vector2 mLastEventPos_, mLastClickPos_;
    static inline engine::Handle<Node> mGenericHandler_, mTooltipObject_, mRayHitObject_, mHoveredObject_,
        mSelectedObject_;
    /// The latest pointer was over something that lies above the interface.
    static inline bool mIsCovered_ = false;
    static inline double mTooltipTime_ = 0;  ///< 0 while none is to come
    static inline double mNextAxisTime_ = 0;
    static inline int mNotifyDepth_ = 0;
    static inline bool mUsingTouchEvents_ = true;
    static inline const std::array<TouchPtr, 3> mMouseStates_{
        std::make_shared<TouchState>(), std::make_shared<TouchState>(), std::make_shared<TouchState>()};
    static inline std::vector<ActiveTouch> activeTouches_;
    static inline int mScreenWidth_ = 0, mScreenHeight_ = 0;
    static inline float mPickRadius_ = 0;  ///< in the world

    engine::Handle<Camera> mCachedCamera_;
    double mNextRaycastTime_ = 0;
};

}  // namespace ui
