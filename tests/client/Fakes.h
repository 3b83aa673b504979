#pragma once

#include <functional>
#include <string>

#include "client/global/PhoneProxy.h"
#include "client/global/ScriptProxy.h"
#include "engine/objects/Value.h"

namespace client {

/// Scripts that hand on what they are asked. They answer while they live.
struct FakeScripts final : ScriptProxy {
    std::function<void(const std::string& event, const engine::Value& value)> onEvent = [](auto&, auto&) {};
    std::function<void(float time, float deltaTime)> onTimers = [](float, float) {};
    std::function<void(const std::string& json)> onPrivate = [](auto&) {};

private:
    void RaiseEvent(const std::string& event, const engine::Value& value) override { onEvent(event, value); }
    void CallTimers(float time, float deltaTime) override { onTimers(time, deltaTime); }
    void AddPrivateByJson(const std::string& json) override { onPrivate(json); }

    core::Provided<ScriptProxy> provided_{*this};
};

/// A phone with an SDK, while it lives.
struct FakeDevice final : NoPhone {
    NetType net = NetType::WIFI;
    std::string gid = "0";
    std::string events;  ///< what was reported
    int restarts = 0;

private:
    NetType GetCurNetType() override { return net; }
    std::string GetGid() override { return gid; }
    void ReportEvent(const std::string& category, const std::string& id, const std::string&,
                     const std::string&) override {
        events += category + " " + id + "\n";
    }
    void RestartApplication() override { ++restarts; }

    core::Provided<PhoneProxy> provided_{*this};
};

}  // namespace client
