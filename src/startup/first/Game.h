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

/// Makes the classes of all floors known and connects the floors with each other. Tests of the framework without the
/// client's own start need no more.
void PrepareClient();
/// The same, and makes the root node, from which everything else follows. The program calls it once, after
/// Program::Start.
void StartClient();

}  // namespace startup
