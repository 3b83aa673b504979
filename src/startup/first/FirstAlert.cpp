#include "startup/first/FirstAlert.h"

#include <utility>

#include "engine/canvas/RectTransform.h"
#include "engine/scene/Node.h"
#include "startup/first/FirstMeet.h"
#include "startup/first/FirstTemplates.h"

namespace startup {

ENGINE_DEFINE(FirstAlert, engine::Component, "CCore.Main.FirstAlert") {
    type.Stored("lab_title", &FirstAlert::lab_title)
        .Stored("lab_content", &FirstAlert::lab_content)
        .Stored("lab_ok_text", &FirstAlert::lab_ok_text)
        .Stored("lab_cancel_text", &FirstAlert::lab_cancel_text)
        .Stored("btn_ok", &FirstAlert::btn_ok)
        .Stored("btn_cancel", &FirstAlert::btn_cancel);
}

void FirstAlert::Awake() {
    btn_ok->onClick = [this] { OnButton(onOk_); };
    btn_cancel->onClick = [this] { OnButton(onCancel_); };
}

void FirstAlert::OnButton(AlertCallback callback) {
    Close();
    callback();
}

void FirstAlert::Close() {
    engine::DestroyImmediate(&GetNode());
}

void FirstAlert::Show(const std::string& content, AlertCallback onOk, AlertCallback onCancel, const std::string& title,
                      const std::string& okText, const std::string& cancelText) {
    // Once the game has taken over, an alert must not bring the first screen back.
    const bool hasScreen = FirstMeet::HasInstance() && FirstMeet::Instance->GetNode().ActiveInHierarchy();
    engine::Transform* parent = hasScreen ? &FirstMeet::Instance->GetTransform() : nullptr;
    FirstAlert* alert = FirstTemplates::MakeFirstAlert(parent)->GetComponent<FirstAlert>();
    Instance = alert;
    alert->lab_title->text = title;
    alert->lab_content->text = content;
    alert->lab_ok_text->text = okText;
    alert->lab_cancel_text->text = cancelText;
    alert->btn_cancel->GetNode().SetActive(bool(onCancel));
    alert->btn_ok->GetNode().GetComponent<engine::RectTransform>()->position = {onCancel ? 139.0f : 0, -100};
    alert->onOk_ = std::move(onOk);
    alert->onCancel_ = std::move(onCancel);
}

}  // namespace startup
