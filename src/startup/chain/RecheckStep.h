#pragma once

#include "startup/chain/InitStep.h"

namespace startup {

/// While the game runs: offers a restart where the servers have something newer than what is installed, since
/// updates are loaded at the start.
class RecheckStep : public InitStep {
protected:
    virtual bool HasNews() const = 0;
    void Start() override;
    /// The player agreed.
    virtual void OnRestart();
};

class ReCheckCodeStep : public RecheckStep {
    bool HasNews() const override;
    void OnRestart() override;
};

class ReCheckResStep : public RecheckStep {
    bool HasNews() const override;
};

class ReCheckLuaStep : public RecheckStep {
    bool HasNews() const override;
};

}  // namespace startup
