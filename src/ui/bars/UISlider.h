#pragma once

#include "ui/bars/UIProgressBar.h"

namespace ui {

class UIEventListener;

/// A bar whose value fingers change: they press or drag on its background, or take the thumb along.
class UISlider : public UIProgressBar {
    ENGINE_TYPE(UISlider);

public:
    // Of older templates: used at the start unless `direction` is eUpgraded.
    engine::Handle<engine::Transform> foreground;
    float rawValue = 1;
    SliderDirection direction = SliderDirection::eUpgraded;
    bool mInverted = false;

    float sliderValue() const { return Value(); }
    void SetSliderValue(float value) { SetValue(value); }
    bool inverted() const { return isInverted(); }
    void SetInverted(bool /*inverted*/) {}  ///< kept for scripts; `fillDirection` decides
    bool isColliderEnabled() const;

    void OnPan(Vector2 delta) override;
    void OnBackgroundPress(engine::Node* node, bool isPressed, int id);
    void OnBackgroundDrag(engine::Node* node, Vector2 delta, int id);
    void OnThumbPress(engine::Node* node, bool isPressed, int id);
    void OnThumbDrag(engine::Node* node, Vector2 delta, int id);

    void OnDestroy() override;

protected:
    void UpgradeLegacySettings() override;
    void AfterStart() override;
    /// Gives the listener that tells of the node's presses and drags as those of the thumb.
    UIEventListener* ListenToThumb(engine::Node& node);
    void StopListening(UIEventListener* listener);

private:
    /// The latest event's point as a value. None while a controller is used.
    std::optional<float> ReadTouch();

    engine::Handle<UIEventListener> trackListener_, thumbListener_;
    float offset_ = 0;  ///< from the finger's value to the thumb's
};

}  // namespace ui
