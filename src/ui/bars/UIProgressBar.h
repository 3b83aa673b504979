#pragma once

#include "engine/maths/Geometry.h"
#include "ui/base/CallbackList.h"
#include "ui/base/UIEnums.h"
#include "ui/base/UIWidgetContainer.h"
#include "ui/event/EventDelegate.h"
#include "ui/label/CurrentValue.h"

namespace engine {
class Camera;
}

namespace ui {

class UIWidget;

/// With the number under which the scripts know their callback for the widget, or 0.
using DragFinishedCallback = engine::Delegate<void(int id)>;

/// Shows a value from 0 to 1: cuts its foreground, or fills it where that is a filled sprite, and moves a thumb along.
///
///     EventDelegate::AddCallback(bar->onChange, {this, &ShopView::OnAmount});
///     bar->SetValue(0.25f);
///
/// While `onChange` runs, `current` is the bar, and labels among its targets can show the value by themselves. Main
/// thread only.
class UIProgressBar : public UIWidgetContainer {
    ENGINE_TYPE(UIProgressBar);

public:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    engine::Handle<engine::Transform> thumb;
    int numberOfSteps = 0;  ///< below 2 every value counts, else the nearest of so many
    EventDelegates onChange;

    static inline engine::Handle<UIProgressBar> current;

    // ---- The value ----

    /// That of the nearest step.
    float Value() const;
    void SetValue(float value) { Set(value, true); }
    /// Clamped. Nobody is told, and nothing is drawn, where the step stays the same.
    void Set(float value, bool notify);
    /// Takes the value as it is, and tells of it even when it was the same.
    void SetValueForce(float value, bool notify);

    // ---- Its look ----

    UIWidget* foregroundWidget() const;
    UIWidget* backgroundWidget() const;
    void SetForegroundWidget(UIWidget* widget);
    void SetBackgroundWidget(UIWidget* widget);
    ProgressFillDirection fillDirection() const { return fill_; }
    void SetFillDirection(ProgressFillDirection direction);
    bool isHorizontal() const { return fill_ < ProgressFillDirection::eBottomToTop; }
    bool isInverted() const;
    float alpha() const;
    /// What can't be seen can't be touched either.
    void SetAlpha(float alpha);
    /// Draws it anew, now.
    virtual void ForceUpdate();

    // ---- Fingers ----

    void RegistonDragFinished(const DragFinishedCallback& callback) { dragFinished_.Add(callback); }
    void RemoveonDragFinished(const DragFinishedCallback& callback) { dragFinished_.Remove(callback); }
    void CallonDragFinished();

    engine::Transform* cachedTransform() const { return &GetTransform(); }
    /// The one that draws the bar, or that saw the latest touch.
    engine::Camera* cachedCamera();
    /// Not clamped. The present value where the point misses the bar's plane.
    float ScreenPointToValue(Vector2 screenPoint);
    /// From a place in the bar's own space.
    virtual float LocalPointToValue(Vector2 point) const;
    /// The controller's stick.
    virtual void OnPan(Vector2 delta);

    void Awake() override;
    void Start() override;
    void Update() override;

protected:
    /// Takes over what older templates store.
    virtual void UpgradeLegacySettings() {}
    virtual void AfterStart() {}

    /// In the world.
    void PlaceThumb(Vector3 position);
    /// False when a callback destroyed the bar.
    bool TellOfChange();
    void SetDirty(bool isDirty = true) { isDirty_ = isDirty; }
    bool HasStarted() const { return hasStarted_; }

    engine::Handle<UIWidget> background_, foreground_;
    ProgressFillDirection fill_ = ProgressFillDirection::eLeftToRight;
    float value_ = 1;
    engine::Handle<engine::Camera> camera_;

private:
    void DrawForeground(UIWidget& widget) const;

    CallbackList<int> dragFinished_;
    bool hasStarted_ = false, isDirty_ = false;
};

/// Tells labels the value of the bar that changes. Popup lists derive from it and add theirs.
class CurrentBar : public CurrentValue {
public:
    std::optional<float> Progress() const override;
    std::optional<std::string> Selection() const override { return {}; }
};

}  // namespace ui
