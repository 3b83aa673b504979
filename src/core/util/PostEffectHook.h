#pragma once

#include <string>

#include "engine/base/Delegate.h"

namespace core {

/// How scene data sets the numbers of post effects. Their manager takes the calls when it starts; until
/// then they do nothing.
struct PostEffectHook {
    static inline engine::Delegate<void(int effectKind, int pass, const std::string& property, float value)> OnSetFloat;
};

}  // namespace core
