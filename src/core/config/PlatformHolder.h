#pragma once

#include "core/enums/Platform.h"

namespace core {

/// The platform that the framework runs as, which need not be the engine's: folders, file extensions
/// and skins follow it. The start sets it once. Main thread only.
class PlatformHolder {
public:
    /// Taken from the engine, with a warning, where nobody has set it.
    static PlatformType EngineRuntimePlatform();
    /// Logs an error where the engine runs on another one. Turns on the configuration's switch for web or
    /// Flash platforms, never off.
    static void SetEngineRuntimePlatform(PlatformType platform);

private:
    static inline PlatformType platform_ = PlatformType::eErrorPlatform;
};

}  // namespace core
