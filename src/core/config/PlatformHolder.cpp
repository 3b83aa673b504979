/*
 * Holds the platform that the framework runs as and derives it from the engine while none is set.
 * In the editor, the configuration's switches choose the platform, so they must be set before the
 * first question.
 */
#include "core/config/PlatformHolder.h"

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "engine/host/Application.h"
#include "engine/log/Log.h"

namespace core {
namespace {

PlatformType EnginePlatform() {
    engine::RuntimePlatform platform = engine::Application::Platform();
    if (!engine::Application::IsEditor()) return PlatformTypeUtil::FromRuntime(platform);
    if (GameConfig::s_bIsFlash) return PlatformType::eFlash;
    if (GameConfig::s_bIsWebGL) return PlatformType::eWebGLWindows;
    // A Mac editor counts as Windows when files come from the remote server, and as IOS otherwise.
    bool windows = platform != engine::RuntimePlatform::MacEditor || GameConfig::s_bUseRemoteFileServer;
    return windows ? PlatformType::eWindows : PlatformType::eIOS;
}

std::string Name(PlatformType platform) {
    // Indexed by the enum's value, so the names must keep its order.
    static constexpr const char* kNames[] = {"Flash",        "Android",  "IOS",   "Windows", "WebGLWindows",
                                             "WebGLAndroid", "WebGLIOS", "WebGL", "Error"};
    return kNames[static_cast<int>(platform)];
}

}  // namespace

PlatformType PlatformHolder::EngineRuntimePlatform() {
    // The error value means "not set yet". The derived platform is stored, so later calls return
    // it directly.
    if (platform_ == PlatformType::eErrorPlatform) {
        FrameworkLog::Warning("没有初kq始化当前平台，尝试从现kq有信息恢复");
        platform_ = EnginePlatform();
    }
    return platform_;
}

void PlatformHolder::SetEngineRuntimePlatform(PlatformType platform) {
    platform_ = platform;
    // The editor may pose as any platform, so a difference counts only outside it. The new
    // platform stays set either way.
    if (PlatformType real = EnginePlatform(); platform != real && !engine::Application::IsEditor())
        engine::Log::Error("设置的平台与引擎运行的平台不同，可能导致不可预料的错误：" + Name(platform) + "，" +
                           Name(real));
    if (platform == PlatformType::eFlash) GameConfig::s_bIsFlash = true;
    if (platform >= PlatformType::eWebGLWindows && platform <= PlatformType::eWebGLIOS) GameConfig::s_bIsWebGL = true;
}

}  // namespace core
