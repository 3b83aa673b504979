#pragma once

#include "core/service/Provided.h"

namespace core {

/// The scripts' part in a frame of the services, while scripts drive the game.
class ScriptFrame {
public:
    /// Before and after the update of all services.
    virtual void UpdatePre() = 0;
    virtual void Update() = 0;

    static ScriptFrame& Nobody();

protected:
    ~ScriptFrame() = default;
};

}  // namespace core
