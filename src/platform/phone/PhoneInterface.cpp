#include "platform/phone/PhoneInterface.h"

#include "engine/host/Application.h"
#include "engine/host/Screen.h"
#include "engine/log/Error.h"

namespace platform {

int IPhoneInterface::GetScreenWidth() {
    return engine::Screen::Width();
}

int IPhoneInterface::GetScreenHeight() {
    return engine::Screen::Height();
}

void IPhoneInterface::RestartApplication() {
    engine::Application::Restart();
}

void IPhoneInterface::CopyTextToClipboard(const std::string& text) {
    engine::Application::SetClipboard(text);
}

std::string IPhoneInterface::GetTextFromClipboard() {
    return engine::Application::Clipboard();
}

void IPhoneInterface::CallStatic(const std::string& method, const engine::Value::List& /*arguments*/) {
    if (method == "ThrowException") throw engine::Error("ThrowException");
}

}  // namespace platform
