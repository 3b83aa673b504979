/*
 * Reduces the engine's runtime platform to the framework's own PlatformType and names the result.
 * Neither step fails: what isn't recognised becomes eErrorPlatform or "Error".
 */
#include "core/enums/Platform.h"

#include <iterator>

#include "engine/host/Application.h"

namespace core {

PlatformType PlatformTypeUtil::FromRuntime(engine::RuntimePlatform platform) {
    using engine::RuntimePlatform;
    switch (platform) {
        case RuntimePlatform::WindowsPlayer:
            return PlatformType::eWindows;
        case RuntimePlatform::IPhonePlayer:
            return PlatformType::eIOS;
        case RuntimePlatform::Android:
            return PlatformType::eAndroid;
        case RuntimePlatform::WebGLPlayer:
            // The other three WebGL kinds are never returned from here.
            return PlatformType::eWebGLVorn;
        default:
            return PlatformType::eErrorPlatform;
    }
}

std::string_view PlatformTypeUtil::ToName(PlatformType platform) {
    // Indexed by PlatformType. Index 3 makes eWindows read "Error", and the three kinds from 4 to
    // 6 share "TS", so a name can't always be turned back into its platform.
    static constexpr std::string_view kNames[] = {"Flash", "Android", "IOS", "Error", "TS", "TS", "TS", "WebGL"};
    // Unsigned, so a negative value becomes huge and one comparison rejects both ends.
    // eErrorPlatform, 8, is past the table as well.
    auto index = static_cast<unsigned>(platform);
    return index < std::size(kNames) ? kNames[index] : "Error";
}

}  // namespace core
