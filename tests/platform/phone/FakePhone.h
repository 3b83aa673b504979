/*
 * Plays the phone's native class by registering plugin handlers that note each call and give a
 * prepared answer, while a log listener gathers the console lines. The application, plugins, log
 * and phone helper are global, so the constructor sets them up and the destructor puts them back.
 * Two of these objects must not live at once.
 */
#pragma once

#include <algorithm>
#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include "engine/host/Application.h"
#include "engine/host/Plugins.h"
#include "engine/log/Log.h"
#include "platform/phone/PhoneHelper.h"
#include "platform/phone/PhonePlugin.h"

namespace platform {

/// An Android phone whose class knows only the methods that a test gives it, and the console beside it.
class FakePhone {
public:
    FakePhone() {
        // Emptied before the set-up, so that no file of an earlier test is found.
        std::filesystem::remove_all("phone");
        Use(engine::RuntimePlatform::Android);
        listener_ = engine::Log::AddListener([this](const auto& message) { console.push_back(message.text); });
    }
    ~FakePhone() {
        // The listener and the handlers hold this object's address, so both must go before it
        // does.
        engine::Log::RemoveListener(listener_);
        engine::Plugins::Clear();
        Use(engine::RuntimePlatform::WindowsPlayer);
    }
    void Use(engine::RuntimePlatform platform) {
        engine::Application::SetUp({.platform = platform, .persistentFolder = "phone", .cacheFolder = "phone"});
        PhoneHelper::SetPhoneInterface(nullptr);
    }

    void Answer(const std::string& method, engine::Value answer = {}) {
        // The handler keeps its own copies of the name and the answer.
        engine::Plugins::Register(PhonePlugin::ClassName, method, [=, this](const engine::Value::List& arguments) {
            calls.push_back(method + "(" + PhoneHelper::JoinArgs(arguments) + ")");
            return answer;
        });
    }
    std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }
    // Compares whole lines, so a trailing space counts.
    bool HasLogged(const std::string& line) const { return std::ranges::find(console, line) != console.end(); }

    std::vector<std::string> calls;  ///< such as "setBrightness(5 )"
    std::vector<std::string> console;

private:
    int listener_;
};

}  // namespace platform
