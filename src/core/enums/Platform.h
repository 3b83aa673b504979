#pragma once

#include <string_view>

namespace engine {
enum class RuntimePlatform;
}

namespace core {

/// The platforms as the framework counts them: they choose folders, file extensions and skins.
enum class PlatformType : int {
    eFlash = 0,
    eAndroid = 1,
    eIOS = 2,
    eWindows = 3,
    eWebGLWindows = 4,
    eWebGLAndroid = 5,
    eWebGLIOS = 6,
    eWebGLVorn = 7,
    eWebGLEngine = eWebGLVorn,
    eErrorPlatform = 8,
};
using EnginePlatformKind = PlatformType;

namespace PlatformTypeUtil {
PlatformType FromRuntime(engine::RuntimePlatform platform);
std::string_view ToName(PlatformType platform);
}  // namespace PlatformTypeUtil

}  // namespace core
