#pragma once

#include "engine/objects/Handle.h"
#include "engine/scene/Component.h"

namespace startup {

/// The first component of the client, on its root node. It waits for the publisher's SDK and then brings in the
/// others, GameImpl above all.
class Game : public engine::Component {
    ENGINE_TYPE(Game);

public:
    static inline engine::Handle<Game> Instance;
    /// The scripts have the login screen open.
    static inline bool EngineStart = false;

    void Awake() override;
    void Update() override;

private:
    static inline bool sdkReadyHandled_ = false;
    std::string startTime_;
};

}  // namespace startup
