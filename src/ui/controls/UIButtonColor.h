#pragma once

#include "ui/base/UIEnums.h"
#include "ui/base/UIWidgetContainer.h"
#include "ui/widget/UIWidget.h"

namespace ui {

/// Colours something by what the pointer does: nothing, hovers, presses, or finds it disabled.
///
/// The input camera's messages change the state. Without a target nothing shows.
class UIButtonColor : public UIWidgetContainer {
    ENGINE_TYPE(UIButtonColor);

public:
    using Node = engine::Node;
    using Color = engine::Color;

    /// What is coloured: the widget on it, or else its renderer or its light.
    engine::Handle<Node> tweenTarget;
    Color hover{225 / 255.f, 200 / 255.f, 150 / 255.f, 1};
    Color pressed{183 / 255.f, 163 / 255.f, 123 / 255.f, 1};
    Color disabledColor{0.5f, 0.5f, 0.5f, 1};
    /// Seconds from one colour to the next. Only without them do the gray states count.
    float duration = 0;
    bool hoverGray = false, pressGray = false, disabledGray = false;
    bool mNormalGray = false;

    bool normalGray() const { return mNormalGray; }
    void SetNormalGray(bool gray);
    /// Of the normal state. At first what the target had when it was made.
    Color defaultColor();
    void SetDefaultColor(Color color);
    void ResetDefaultColor();
    void CacheDefaultColor() { Prepare(); }

    virtual bool GetIsEnabled() const { return IsEnabled(); }
    virtual void SetIsEnabled(bool enabled) { SetEnabled(enabled); }
    ButtonState state() const { return state_; }
    /// `instant` leaves out the way from colour to colour.
    virtual void SetState(ButtonState state, bool instant);
    /// Shows the colour of the state that it is in.
    void UpdateColor(bool instant);

    // The messages.
    virtual void OnHover(bool isOver);
    virtual void OnPress(bool isPressed);
    virtual void OnDragOver();
    virtual void OnDragOut();

    void Start() override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    /// Looks at the target, once, before anything changes it.
    virtual void InitFromTarget();
    bool IsPrepared() const { return initDone_; }
    void Prepare();
    UIWidget* TargetWidget() const { return widget_.Get(); }

private:
    struct Look {
        Color color;
        bool gray;
    };
    Look LookOf(ButtonState state) const;
    void ApplyStateColor();
    void Change(ButtonState state);

    engine::Handle<UIWidget> widget_;
    Color startingColor_ = engine::kWhite, defaultColor_ = engine::kWhite;
    ButtonState state_ = ButtonState::eNormal;
    bool initDone_ = false;
};

}  // namespace ui
