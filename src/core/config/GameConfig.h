#pragma once

#include <limits>
#include <map>
#include <optional>
#include <string>

#include "core/enums/GameTypes.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Delegate.h"

namespace core {

/// The settings that the whole client runs by, and the clock of its frames. What one floor alone runs by lies
/// there: data::TableConfig, resource::ResourceConfig, object::ObjectConfig, ui::UIConfig.
///
/// The start sets most switches once; the SingletonManager moves the clock on. Main thread only.
class GameConfig {
public:
    // ---- The game ----

    /// One of GameTypes.
    static inline int s_nGameType = eGame3D;
    static int GameType() { return s_nGameType; }
    static bool Is2DGame() { return s_nGameType == eGame2D || s_nGameType == eRoundGame2D; }
    static bool Is25DGame() { return s_nGameType == eGame25D; }
    static bool Is3DGame() { return s_nGameType == eGame3D || s_nGameType == eTerrainGame3D; }
    static bool Is2DTerrain() { return Is2DGame() || Is25DGame(); }
    /// How far north a figure stands on the map. In 2D games the ground stands upright.
    static float NorthOf(engine::Vector3 place) { return Is2DGame() ? place.y : place.z; }

    static inline bool s_bIsFlash = false;
    static inline bool s_bIsWebGL = false;
    /// 0 in the client. Tools set other modes, in which the services register no tables.
    static inline int s_nRunMode = 0;
    /// Scripts drive the game.
    static inline bool s_bUseLuaScript = false;

    // ---- Development ----

    /// Loose files, editor paths and extra checks.
    static bool UseDevelop() { return useDevelop_; }
    static void SetUseDevelop(bool on) { useDevelop_ = on; }
    /// On, logs above level 0 pass; off, errors alone do.
    static bool UseDebug() { return useDebug_; }
    static void SetUseDebug(bool on);
    static void EnableDebug() { SetUseDebug(true); }

    // ---- Services ----

    /// Low-rate services run once an interval, not every frame.
    static inline bool s_bFrameThrottle = true;
    static inline float s_fMinLowRateInterval = 0.066f;  ///< seconds
    /// From the services' start to their end, and from the moment that all is loaded.
    static inline bool s_bEngineInited = false;
    static inline bool s_bEngineStarted = false;

    // ---- The clock ----

    /// Seconds; the same through the whole frame.
    static double Time() { return time_; }
    static float DTime() { return deltaTime_; }
    static double unscaledTime() { return time_; }
    static float unscaledDeltaTime() { return deltaTime_; }
    static double Time_Ms() { return time_ * 1000; }
    static float DTime_Ms() { return deltaTime_ * 1000; }
    static constexpr float TimeScale() { return 1; }
    static int FrameCount() { return frameCount_; }
    static inline float SinTime = 0, CosTime = 0, DSinTime = 0, DCosTime = 0;
    static inline float SinTime_ms = 0, CosTime_ms = 0, DSinTime_ms = 0, DCosTime_ms = 0;

    static float GetFps() { return fps_; }
    /// Each new frame counts for half.
    static float GetAverageFps() { return averageFps_; }
    static float GetMinFps() { return minFps_; }
    static float GetMaxFps() { return maxFps_; }

    static int TargetFPS() { return targetFps_; }
    /// At least 30.
    static void SetTargetFPS(int framesPerSecond);
    /// Seconds that are left of this frame; negative when it takes too long.
    static float OneFrameRestTime();
    /// Seconds that this frame has spent on loads that block it. The loads add to it.
    static inline float s_fLoadTime = 0;

    /// Starts a frame.
    static void UpdateFrameClock();

    // ---- Where resources come from, and which there are ----

    /// Downloaded files are kept and found again.
    static inline bool s_bUseLocalCache = true;
    /// Resources may come out of unpacked packs.
    static inline bool s_bUsePack = true;
    static inline bool s_bUseRemoteFileServer = false;
    /// On, it also turns off development, packs and the local cache.
    static void SetUseRemoteFileServer(bool on);
    /// Resources lie in bundles of their own.
    static inline bool s_bSplitABRes = true;

    static inline int s_nResVersion = 1;
    static inline int s_nExtraPackVersion = 1;
    static inline bool s_bExtraPackDownloaded = false;
    /// The versions of resources that were updated one by one, by id.
    static inline std::optional<std::map<int, int>> s_dicSingleResVersion;

    // ---- The device ----

    /// Pixels.
    static engine::Rect PhoneSafeArea() { return safeArea_; }
    static void SetPhoneSafeArea(engine::Rect area);
    static bool IsSafeAreaSmaller() { return safeAreaSmaller_; }
    /// Raised by each SetPhoneSafeArea, until the camera that applies it clears it.
    static inline bool s_bSafeAreaChanged = false;

    /// Banks and events, not plain clips.
    static inline bool s_bUseAudioEngine = true;

    static inline int s_nQualityLevel = 2;
    /// The level falls by itself when frames take long.
    static inline bool s_bQualityAuto = true;

    /// 0 weak, 1 medium, 2 strong.
    static int GetDeviceLevel();
    /// Bytes that caches may plan with, by the device's memory. 0 until GetDeviceLevel was asked.
    static inline int s_nMemoryBudget = 0;
    /// Model and graphics device, for logs.
    static std::string GetSystemInfo();
    /// Beside the program's data; made when it is missing.
    static std::string GetUpdateFolder();
    static std::string GetLegacyVersion() { return {}; }

    static void FreeMemory();
    /// Whoever counts the users of assets destroys those without any.
    static inline engine::Delegate<void()> OnFreeMemory;

private:
    static inline bool useDevelop_ = true, useDebug_ = true;
    static inline double time_ = 0, frameStart_ = 0;
    static inline float deltaTime_ = 0;
    static inline int frameCount_ = 0;
    static inline float fps_ = 0, averageFps_ = 0;
    static inline float minFps_ = std::numeric_limits<float>::max(), maxFps_ = std::numeric_limits<float>::lowest();
    static inline int targetFps_ = 60;
    static inline float targetFrameTime_ = 0;
    static inline engine::Rect safeArea_{0, 0, 512, 512};
    static inline bool safeAreaSmaller_ = false;
};

}  // namespace core
