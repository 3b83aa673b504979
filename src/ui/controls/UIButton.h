#pragma once

#include "ui/controls/UIButtonColor.h"
#include "ui/event/EventDelegate.h"

namespace engine {
class Sprite;
}

namespace ui {

class UI2DSprite;
class UISprite;

/// Something to click. It can show another picture in each state, and is disabled by way of its collider.
///
///     EventDelegate::AddCallback(button->onClick, {this, &ShopView::OnBuy});
///
/// One button's callbacks can't click another one.
class UIButton : public UIButtonColor {
    ENGINE_TYPE(UIButton);

public:
    /// The one whose `onClick` runs. None otherwise.
    static inline engine::Handle<UIButton> current;

    /// What is dragged over it presses it too, wherever the finger came down.
    bool dragHighlight = false;
    /// Names in the atlas of the target's sprite. An empty one leaves the picture as it is; on hover it means the
    /// normal one.
    std::string hoverSprite, pressedSprite, disabledSprite;
    /// The same for a target that shows 2D sprites.
    engine::Handle<engine::Sprite> hoverSprite2D, pressedSprite2D, disabledSprite2D;
    bool pixelSnap = false;  ///< each picture has its own size
    EventDelegates onClick;

    const std::string& normalSprite();
    void SetNormalSprite(const std::string& name);
    engine::Sprite* normalSprite2D();
    void SetNormalSprite2D(engine::Sprite* sprite);

    /// Fingers find it.
    bool GetIsEnabled() const override;
    /// Switches its collider, and with it all buttons of the node. Without a collider, the button itself.
    void SetIsEnabled(bool enabled) override;
    void SetState(ButtonState state, bool instant) override;

    /// Counts for a finger and the first mouse button alone.
    virtual void OnClick();
    void OnDragOver() override;
    void OnDragOut() override;

    void OnEnable() override;

protected:
    void InitFromTarget() override;

private:
    bool FollowsDrag() const;
    void SetSprite(const std::string& name);
    void SetSprite2D(engine::Sprite* sprite);

    engine::Handle<UISprite> sprite_;
    engine::Handle<UI2DSprite> sprite2D_;
    std::string normalSprite_;
    engine::Handle<engine::Sprite> normalSprite2D_;
};

}  // namespace ui
