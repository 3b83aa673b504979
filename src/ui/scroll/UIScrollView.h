#pragma once

#include "engine/maths/Geometry.h"
#include "ui/bars/UIProgressBar.h"
#include "ui/base/UIQuestions.h"
#include "ui/input/TouchState.h"

namespace ui {

class SpringPanel;
class UICenterOnChild;
class UIPanel;

/// With the way from the drag's start and the finger's place, in pixels, and the scripts' number for the view.
using DragMovingCallback = engine::Delegate<void(engine::Vector2 offset, engine::Vector2 position, int id)>;

/// Lets people scroll what lies in a panel. It stands on the panel's node, and moves that while the panel's rectangle
/// stays where it is on the screen.
///
/// What is to be dragged has a UIDragScrollView, which hands its presses and drags on. Content that is let go glides
/// on, slows down, and springs back into the rectangle; a press stops it. A drag belongs to the finger that began it:
/// others can't disturb it.
///
/// One gesture tells, in this order: drag started, moving for each move, drag finished, momentum for each frame of the
/// glide, stopped. Where a UICenterOnChild places the content, it takes the place of drag finished. Main thread only.
class UIScrollView : public StreamDataBehaviour, public PanelScroll {
    ENGINE_TYPE(UIScrollView);

public:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    // ---- Settings ----

    ScrollMovement movement = ScrollMovement::eHorizontal;
    DragEffect dragEffect = DragEffect::eMomentumAndSpring;
    bool restrictWithinPanel = true;
    bool constrainOnDrag = false;    ///< also while it is dragged, unless it springs back
    bool disableDragIfFits = false;  ///< content that fits stays where it is
    bool smoothDragStart = true;     ///< the way before the drag began doesn't count
    bool iOSDragEmulation = true;    ///< content resists where it leaves the rectangle
    float scrollWheelFactor = 0.8f;  ///< 0 for none
    float momentumAmount = 35;
    float dampenStrength = 9;  ///< 0 glides on for ever
    engine::Handle<UIProgressBar> horizontalScrollBar, verticalScrollBar;
    ScrollBarVisibility showScrollBars = ScrollBarVisibility::eOnlyIfNeeded;
    Vector2 customMovement{1, 0};          ///< of each axis, for eCustom
    Pivot contentPivot = Pivot::eTopLeft;  ///< where ResetPosition puts the content

    /// Of older templates. Not zero, the first decides `movement` when the view wakes, unless that is eCustom: a
    /// template of a vertical list stores (0, 1, 0) or zeros.
    Vector3 scale{1, 0, 0};
    Vector2 relativePositionOnReset;

    // ---- State ----

    UIPanel* panel() const;
    bool isDragging() const { return isPressed_ && hasDragStarted_; }
    bool canMoveHorizontally() const;
    bool canMoveVertically() const;
    /// What the finger that holds the view came down on. Null while none does.
    engine::Node* pressedObject() const;
    const TouchPtr& pointer() const { return pointer_; }
    /// Presses begin and end no more: what the finger holds gives way to something else.
    bool keepsPress = false;
    /// The content is larger than the rectangle.
    bool shouldMoveHorizontally();
    bool shouldMoveVertically();
    /// Drags and the wheel have an effect.
    virtual bool shouldMove();
    /// Of the content, in the view's own space. Measured once, until something calls InvalidateBounds.
    virtual engine::Bounds bounds();
    void InvalidateBounds() { areBoundsKnown_ = false; }
    Vector3 currentMomentum() const { return momentum_; }
    void SetCurrentMomentum(Vector3 momentum);

    // ---- Moving the content ----

    /// To its start, as `contentPivot` says.
    void ResetPosition();
    /// 0 shows the left or upper end, 1 the other.
    virtual void SetDragAmount(float x, float y, bool updateScrollbars);
    void SetDragAmountNoBars(float x, float y) { SetDragAmount(x, y, false); }
    void SetDragAmountAndUpdate(float x, float y);
    virtual void MoveRelative(Vector3 offset);
    void MoveByWorldOffset(Vector3 offset);
    /// Brings it back into the rectangle, at once or by a spring. False where it lies inside.
    bool RestrictWithinBounds(bool instant, bool horizontal, bool vertical);
    void StayWithContent() override {
        hasShrunk_ = true;
        shrunkTo_ = 0;
    }
    void DisableSpring();
    /// Ends whatever moves it without a finger.
    void Halt();
    /// Lets the view glide to a local place; along the one axis of a list only as far as its content reaches, without
    /// that much at its edges.
    void GlideTo(Vector3 place, Vector2 edges);
    /// The room that soft edges take, on each side.
    Vector2 SoftEdges() const;

    // ---- Scroll bars ----

    void UpdateScrollbars(bool recalculateBounds) override;
    /// To where the bars are.
    void UpdatePosition() override;
    void CheckScrollbars();
    void OnScrollBar(int id);

    // ---- Input, of the pointer whose event runs ----

    void Press(bool isPressed);
    void Drag();
    void Scroll(float delta);
    void OnPan(Vector2 delta);

    // ---- Events: register a callback, remove it (none removes all), and call them ----

    void RegistonDragStarted(const DragFinishedCallback& callback) { dragStarted_.Add(callback); }
    void RemoveonDragStarted(const DragFinishedCallback& callback) { dragStarted_.Remove(callback); }
    void CallonDragStarted();
    void RegistonDragFinished(const DragFinishedCallback& callback) { dragFinished_.Add(callback); }
    void RemoveonDragFinished(const DragFinishedCallback& callback) { dragFinished_.Remove(callback); }
    void CallonDragFinished();
    void RegistonDragingMoving(const DragMovingCallback& callback) { dragMoving_.Add(callback); }
    void RemoveonDragingMoving(const DragMovingCallback& callback) { dragMoving_.Remove(callback); }
    void CallonDragingMoving(Vector2 offset, Vector2 position);
    void RegistonMomentumMove(const DragFinishedCallback& callback) { momentumMove_.Add(callback); }
    void RemoveonMomentumMove(const DragFinishedCallback& callback) { momentumMove_.Remove(callback); }
    void CallonMomentumMove() { momentumMove_.Call(*this, "onMomentumMove", 0); }
    void RegistonStoppedMoving(const DragFinishedCallback& callback) { stoppedMoving_.Add(callback); }
    void RemoveonStoppedMoving(const DragFinishedCallback& callback) { stoppedMoving_.Remove(callback); }
    void CallonStoppedMoving() { stoppedMoving_.Call(*this, "onStoppedMoving", 0); }

    /// What centres the content after a drag, while it is enabled.
    engine::Handle<UICenterOnChild> centerOnChild;

    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void LateUpdate() override;
    void OnDisable() override;

    UIPanel* ScrolledPanel() const override { return panel(); }
    bool IsDragging() const override { return isDragging(); }

protected:
    /// Along one axis: the parts of the content that are hidden before and after what shows, and the sizes.
    struct Extent {
        float before = 0, after = 0, content = 0, view = 0;
    };
    virtual void UpdateOneScrollbar(UIProgressBar& bar, const Extent& extent, bool isInverted);
    /// Where a view stands between two hidden parts, 0 to 1.
    static float BarValue(float before, float after, bool isInverted);
    static void SetBarSize(UIProgressBar& bar, float size);
    /// The wheel, also for a view that is hidden.
    void AddScroll(float delta);

    engine::Bounds bounds_;
    bool areBoundsKnown_ = false;
    /// While the view moves its bars, or follows them.
    bool ignoresBars_ = false;

private:
    static constexpr int kNoTouch = -10;

    void UpgradeLegacySettings();
    void BeginPress();
    void EndPress();
    /// It lifted without a word, or what it pressed is gone.
    bool IsPointerLost() const;
    void MoveWithFinger(Vector3 offset);
    /// The part of an offset that the movement allows.
    Vector3 AllowedPart(Vector3 offset) const;
    /// By how much the content has to move to lie in the rectangle.
    Vector3 ConstrainOffset();
    bool IsRestricted() const;
    void FadeScrollbars(float deltaTime);
    void Glide(float deltaTime);
    void Settle();
    void ReturnToContent();
    void CheckScrollbar(UIProgressBar* bar, bool isNeeded);

    engine::Handle<UIPanel> panel_;
    CallbackList<int> dragStarted_, dragFinished_, momentumMove_, stoppedMoving_;
    CallbackList<Vector2, Vector2, int> dragMoving_;

    bool hasStarted_ = false, isPressed_ = false, hasDragStarted_ = false;
    bool hasShrunk_ = false;    ///< the content, and may lie out of sight
    float shrunkTo_ = 0;        ///< its largest size since, while it grows again
    double grewAt_ = 0;         ///< the latest piece came then
    bool wasCutShort_ = false;  ///< it was disabled under the finger, and the content may be anywhere
    bool mayMove_ = false;      ///< from a press or a turn of the wheel until everything is at rest
    TouchPtr pointer_;          ///< that presses it; none where a script does
    int dragId_ = kNoTouch;
    engine::Plane plane_;      ///< in which the finger moves
    Vector3 lastPosition_;     ///< of the finger on that plane
    Vector2 startPosition_;    ///< pixels
    Vector2 dragStartOffset_;  ///< the finger's way before the drag began
    Vector3 momentum_;         ///< in the world
    float scroll_ = 0;         ///< what the wheel still has to move
    Vector3 missing_;          ///< what the last step was too small for
};

}  // namespace ui
