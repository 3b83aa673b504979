#pragma once

#include <string>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"

namespace startup {

using AlertCallback = engine::Delegate<void()>;

/// A question over everything else, with one or two buttons. A button closes it and then calls back.
class FirstAlert : public engine::Component {
    ENGINE_TYPE(FirstAlert);

public:
    /// The latest one.
    static inline engine::Handle<FirstAlert> Instance;

    /// Without `onCancel` there is only the other button, in the middle.
    static void Show(const std::string& content, AlertCallback onOk, AlertCallback onCancel, const std::string& title,
                     const std::string& okText, const std::string& cancelText);
    void Close();

    // The template fills these.
    engine::Handle<engine::Text> lab_title, lab_content, lab_ok_text, lab_cancel_text;
    engine::Handle<engine::Button> btn_ok, btn_cancel;

    void Awake() override;

private:
    void OnButton(AlertCallback callback);

    AlertCallback onOk_, onCancel_;
};

}  // namespace startup
