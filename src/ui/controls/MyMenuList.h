#pragma once

#include <memory>

#include "core/input/TouchState.h"
#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UIGrid;
class UISprite;

/// A menu that opens where a finger was, and closes with the next click beside it. The click that opened it doesn't
/// count.
class MyMenuList : public StreamDataBehaviour {
    ENGINE_TYPE(MyMenuList);

public:
    using Vector3 = engine::Vector3;

    engine::Handle<UIGrid> myUIGrid;                       ///< the entries
    std::vector<engine::Handle<engine::Node>> triggerObj;  ///< a click on one of them moves the menu there
    engine::Handle<engine::Node> targetMenu;
    bool isAutoCreatePos = true;  ///< off, it stays where it is
    bool isAutoAdjustBG = true;   ///< the background fits the entries
    engine::Handle<UISprite> BG;
    bool curState = false;  ///< it is open

    void SetMenuActive(bool show);
    /// At a place in pixels.
    void SetMenuActiveAt(bool show, float x, float y, float z);
    void ToggleMenuAt(float x, float y, float z) { SetMenuActiveAt(!curState, x, y, z); }

    void Update() override;
    void OnDestroy() override { UnRegTouchState(); }

private:
    void OnTouchClick(core::TouchState& touch, Vector3 last, Vector3 position, float time, float deltaTime);
    void HandleTouchAt(Vector3 position, bool hitsTrigger);
    void Show(bool show);
    void FitBackground();
    void RegisterTouch();
    void UnRegTouchState();
    /// Where a place on the screen lies in the space of the menu's parent.
    Vector3 ToLocal(Vector3 screenPosition) const;
    Vector3 MeasureEntries() const;

    std::shared_ptr<core::TouchState> touch_;
    std::uint32_t touchId_ = 0;
    bool ignoresClick_ = false;  ///< of the fingers that were there when it opened
};

}  // namespace ui
