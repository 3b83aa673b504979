#pragma once

#include "ui/base/UIWidgetContainer.h"
#include "ui/event/EventDelegate.h"

namespace engine {
class Animation;
class Animator;
}  // namespace engine

namespace ui {

class UISprite;
class UITweener;
class UIWidget;

/// A check box; of several with one group, at most one is on.
///
///     EventDelegate::AddCallback(toggle->onChange, {this, &LampView::OnSwitched});    // asks UIToggle::current
///
/// At its start it tells of its first state.
class UIToggle : public UIWidgetContainer {
    ENGINE_TYPE(UIToggle);

public:
    using Validate = engine::Delegate<bool(bool state)>;

    /// Those that are enabled.
    static const std::vector<engine::Handle<UIToggle>>& list() { return s_list; }
    /// The one that tells of its change. None otherwise; a change that another one's listener makes isn't told.
    static inline engine::Handle<UIToggle> current;
    /// The first of the group that is on. Null where none is.
    static UIToggle* GetActiveToggle(int group);

    int group = 0;                          ///< 0 stands alone
    engine::Handle<UIWidget> activeSprite;  ///< the check mark
    bool invertSpriteState = false;         ///< the mark shows while it is off
    /// The first one there is plays forwards when it is switched on, and backwards when off.
    engine::Handle<engine::Animator> animator;
    engine::Handle<engine::Animation> activeAnimation;
    engine::Handle<UITweener> tween;  ///< with all of the same tween group below its node
    bool startsActive = false;
    bool instantTween = false;
    bool optionCanBeNone = false;  ///< a click can switch off the one of a group that is on
    EventDelegates onChange;
    Validate validator;  ///< may refuse a state

    // Of older templates.
    engine::Handle<UISprite> checkSprite;
    engine::Handle<engine::Animation> checkAnimation;
    engine::Handle<engine::Node> evenReceiver;  ///< gets the message where `onChange` has nobody
    std::string functionName = "OnActivate";
    bool startsChecked = false;

    bool value() const { return started_ ? isActive_ : startsActive; }
    /// What a click does: one of a group can't be switched off, unless `optionCanBeNone`.
    void SetValue(bool value);
    bool isChecked() const { return value(); }
    void SetIsChecked(bool checked) { SetValue(checked); }
    bool isColliderEnabled() const;
    void Set(bool state, bool notify = true);

    void OnClick();

    void OnEnable() override;
    void Start() override;
    void OnDisable() override;

private:
    void SwitchOthersOff();
    void SwitchHiddenOff();
    void ShowMark();
    void Tell();
    void PlayChange();
    void PlayTweens(bool instantly);
    bool IsInstant() const;

    static inline std::vector<engine::Handle<UIToggle>> s_list;
    bool isActive_ = true, started_ = false;
    engine::Handle<UITweener> fade_;  ///< of its mark
};

/// Enables components while the toggle beside it is on, and others while it is off.
class UIToggledComponents : public StreamDataBehaviour {
    ENGINE_TYPE(UIToggledComponents);

public:
    std::vector<engine::Handle<engine::Component>> activate, deactivate;
    std::vector<int> activateIdsTsk, deactivateIdsTsk;  ///< kept for templates
    engine::Handle<engine::Component> target;           ///< of older templates, for one of the lists
    bool inverse = false;                               ///< `target` belongs to `deactivate`

    void Awake() override;

private:
    void Toggle(int id);
};

}  // namespace ui
