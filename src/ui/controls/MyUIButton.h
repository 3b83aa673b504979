#pragma once

#include "ui/controls/UIButton.h"

namespace ui {

class UILabel;

/// The button of most screens: it also restyles its caption and moves its background in each state.
class MyUIButton : public UIButton {
    ENGINE_TYPE(MyUIButton);

public:
    engine::Handle<UILabel> text;
    engine::Handle<UISprite> bgSprite;
    engine::Handle<UISprite> extraSprite;  ///< shows only while the button is disabled
    bool isHideBg = false;                 ///< the background shows only while it is pressed or disabled

    /// What each state changes. Places are counted from the normal ones, in units.
    bool hoverChange = false, pressChange = false, disabledChange = false;
    bool hoverBgChange = false, pressBgChange = false, disabledBgChange = false;
    Color textHover = engine::kBlack, textPressed = engine::kBlack, textDisabled{0.5f, 0.5f, 0.5f, 1};
    int textHoverOffsetX = 0, textPressedOffsetX = 0, textDisabledOffsetX = 0;
    int textHoverOffsetY = 0, textPressedOffsetY = 0, textDisabledOffsetY = 0;
    int bgHoverOffsetX = 0, bgPressedOffsetX = 0, bgDisabledOffsetX = 0;
    int bgHoverOffsetY = 0, bgPressedOffsetY = 0, bgDisabledOffsetY = 0;
    Color textEffectColorHover = engine::kBlack, textEffectColorPressed = engine::kBlack,
          textEffectColorDisabled = engine::kBlack;
    /// Kept for templates and scripts.
    int textEffectXHover = 0, textEffectYHover = 0, textEffectXPressed = 0, textEffectYPressed = 0,
        textEffectXDisabled = 0, textEffectYDisabled = 0;
    Color defaultTextColor{0, 0, 0, 0};  ///< the caption's own, once the button has started

    void SetText(const std::string& caption);
    /// Shows at once while the button is in its normal state.
    void UpdateDefaultTextColor(Color color);
    void SetState(ButtonState state, bool instant) override;

protected:
    void InitFromTarget() override;

private:
    struct Style {
        bool changesText, changesBackground;
        int textX, textY, backgroundX, backgroundY;
        Color color, effect;
    };
    Style StyleOf(ButtonState state) const;
    void ApplyText(const Style& style);

    engine::Vector3 defaultTextPos_, defaultBgPos_;
    Color defaultTextEffectColor_{0, 0, 0, 0};
    bool isFirstChange_ = true;
};

}  // namespace ui
