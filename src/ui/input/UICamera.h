#pragma once

#include "engine/objects/Value.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UICallbacks.h"
#include "ui/input/Focus.h"
#include "ui/input/InputHooks.h"
#include "ui/input/Keys.h"
#include "ui/input/Pointers.h"

namespace ui {

/// Stands on a camera that draws the interface, and makes events of what fingers, mouse, keys and controllers do.
///
/// All enabled ones are searched for what lies under a pointer, the one with the highest depth first. That one also
/// handles the input of all, once a frame, before any Update: scripts that hear of a touch can ask IsOverUIFinger
/// right away.
///
/// What all its parts know of lies in four classes that it is made of: Pointers, Focus, Keys and InputHooks.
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
class UICamera : public StreamDataBehaviour, public InputHooks, public Pointers, public Focus, public Keys {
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

    float clickStationaryMaxTime = 0.3f;  ///< seconds, up to the last frame that saw it; a longer press is no click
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
    static inline engine::Vector3 lastWorldPosition;

    // ---- Switches ----

    static inline bool ignoreAllEvents = false;
    /// Gets a copy of every message.
    static Node* genericEventHandler() { return genericHandler_.Get(); }
    static void SetGenericEventHandler(Node* object) { genericHandler_ = object; }
    /// What is pressed where there is nothing else. The interface's root, unless it was set.
    static inline engine::Handle<Node> fallThrough;

    // ---- For those who make events themselves ----

    /// Sends a message to an active node. Dropped where messages have caused each other ten times over.
    static void NotifyObject(Node* object, std::string_view message, const engine::Value& argument = {});
    /// Picks at the pointer's place, for `current` and `lastObject`.
    static void Raycast(TouchState& touch);
    /// False where nothing is there; then RayHitObject keeps what it was.
    static bool _Raycast(engine::Vector3 screenPos);
    static Node* RayHitObject() { return hit_.Get(); }
    /// No panel above the object cuts the place off.
    static bool IsVisible(engine::Vector3 worldPos, const Node& object);

    void ProcessTouches();
    void ProcessMouse();
    /// The left mouse button as finger 1.
    void ProcessMouseAsTouch();
    /// Of `currentTouch`, whose place and objects are up to date.
    void ProcessTouch(bool pressed, bool released);
    void ProcessOthers();

    /// Does nothing: the input was handled before anybody could call this.
    static void EngineCallCameraUpdate() {}

    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    friend class PointerPicker;
    /// Everything of one frame, before any Update.
    static void HandleInput();
    /// While nobody handles the input: what lifts is no longer the interface's. Its press ends with the next handling,
    /// also where the same finger is down again by then.
    static void LosePointers();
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

    static inline engine::Handle<Node> genericHandler_, hit_;
    /// The latest pointer was over something that lies above the interface.
    static inline bool isCovered_ = false;
    static inline int notifyDepth_ = 0;
    static inline bool usesFingers_ = true;
    static inline int screenWidth_ = 0, screenHeight_ = 0;
    static inline float pickRadius_ = 0;  ///< in the world

    engine::Handle<Camera> camera_;
    double nextRaycastTime_ = 0;
};

}  // namespace ui
