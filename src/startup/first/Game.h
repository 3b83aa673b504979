#pragma once

#include <string>

#include "engine/objects/Handle.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace startup {

/// The first component of the client, on its root node. It waits for the publisher's SDK and then brings in the
/// others, GameImpl above all.
class Game : public engine::Component {
    ENGINE_TYPE(Game);

public:
    static inline engine::Handle<Game> Instance;
    /// The scripts have the login screen open.
    static inline bool EngineStart = false;
    /// Settings of the first scene, for whoever asks. The client itself goes by its build configuration.
    bool UseLuaScript = true, DevelopModel = true, CsvDataLoadByMainThread = false, UseCenterData = false;
    std::string CenterDataUrl;

    void Awake() override;
    void Update() override;
    /// As platform::PhoneMsgReceiver, which comes only after the SDK: without a network the phone's first try fails.
    void OnReceiveSdkInitStatus(const std::string& result);

private:
    static engine::Routine InitSdkSoon();

    static inline bool sdkReadyHandled_ = false;
    std::string startTime_;
};

}  // namespace startup
