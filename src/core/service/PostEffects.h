#pragma once

#include <string>

#include "core/service/PostEffectKind.h"
#include "core/service/Provided.h"

namespace core {

/// What the quality settings and the data of scenes ask of the cameras' image effects.
class PostEffects {
public:
    /// In the true world.
    virtual void SetEnabled(PostEffectKind kind, bool enabled) = 0;
    /// A parameter by its name. World and kind are the numbers that scenes store; an unknown kind throws.
    virtual void SetFloat(int world, int kind, const std::string& name, float value) = 0;

    static PostEffects& Nobody();

protected:
    ~PostEffects() = default;
};

}  // namespace core
