#pragma once

#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

namespace ui {

/// Sends a message when something happens to its node. The argument is that node.
class UIButtonMessage : public StreamDataBehaviour {
    ENGINE_TYPE(UIButtonMessage);

public:
    engine::Handle<engine::Node> target;  ///< the own node for none
    std::string functionName;
    ButtonMessageTrigger trigger = ButtonMessageTrigger::eOnClick;
    bool includeChildren = false;

    void Send();

    void OnHover(bool isOver);
    void OnPress(bool isPressed);
    void OnSelect(bool isSelected);
    void OnClick();
    void OnDoubleClick();

    void OnEnable() override;
    void Start() override { hasStarted_ = true; }

private:
    void SendFor(ButtonMessageTrigger happened);
    bool hasStarted_ = false;
};

}  // namespace ui
