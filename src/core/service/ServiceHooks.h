#pragma once

#include "core/service/PostEffectKind.h"
#include "engine/base/Delegate.h"

namespace core {

/// What the services' frame and the quality settings ask of those that come later. Each fills its part
/// when it starts and empties it when it ends; an empty one does nothing and answers false.
struct ServiceHooks {
    /// Before and after the services' update, while scripts drive the game.
    static inline engine::Delegate<void()> ScriptUpdatePre, ScriptUpdate;
    static inline engine::Delegate<void(int level)> OnQualityLevelChange;
    /// For the cameras of the true world.
    static inline engine::Delegate<void(PostEffectKind, bool enabled)> SetEffectEnabled;
    /// In the client, not in tools, once all services are initialised.
    static inline engine::Delegate<void()> RegisterTables;
    static inline engine::Delegate<bool()> IsQuitting;
};

}  // namespace core
