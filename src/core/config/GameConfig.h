#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <optional>
#include <string>

#include "engine/base/Delegate.h"
#include "engine/base/Vector.h"

namespace core {

/// The settings that the whole client runs by, and the clock of its frames.
///
/// The start sets most switches once; the SingletonManager moves the clock on. Main thread only.
class GameConfig {
public:
    // ---- The game ----

    /// 0 2D, 1 2.5D, 2 3D, 3 3D with the terrain's heights, 4 2D with round colliders.
    static inline int s_nGameType = 2;
    static int GameType() { return s_nGameType; }
    static bool Is2DGame() { return s_nGameType == 0 || s_nGameType == 4; }
    static bool Is25DGame() { return s_nGameType == 1; }
    static bool Is3DGame() { return s_nGameType == 2 || s_nGameType == 3; }
    static bool Is2DTerrain() { return Is2DGame() || Is25DGame(); }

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

    /// The branch of the resources; empty on the main one.
    static inline std::string s_strBranch;
    static bool IsBranch() { return !s_strBranch.empty(); }

    // ---- Services ----

    /// Low-rate services run once an interval, not every frame.
    static inline bool s_bFrameThrottle = true;
    static inline float s_fMinLowRateInterval = 0.066f;  ///< seconds
    /// The start loads all tables at once, and they give their sources back.
    static inline bool s_bLoadAllCsv = true;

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

    // ---- Resources, downloads and versions ----

    /// Downloaded files are kept and found again.
    static inline bool s_bUseLocalCache = true;
    /// Resources may come out of unpacked packs.
    static inline bool s_bUsePack = true;
    static inline bool s_bUseRemoteFileServer = false;
    /// On, it also turns off development, packs and the local cache.
    static void SetUseRemoteFileServer(bool on);
    static inline bool s_bDelayQuestDownLoad = true;
    /// Resources lie in bundles of their own.
    static inline bool s_bSplitABRes = true;

    static inline int s_nResVersion = 1;
    static inline int s_nExtraPackVersion = 1;
    /// The versions of resources that were updated one by one, by id.
    static inline std::optional<std::map<int, int>> s_dicSingleResVersion;
    /// The package has an extension pack. Without one every resource counts as present.
    static inline bool s_bHasExtraPack = false;
    /// The extension pack has come, and its own updates are still to do.
    static inline bool s_bExtraPackFinished = false;
    static inline bool s_bExtraPackDownloaded = false;

    static inline std::int64_t s_nCacheFileLimit = std::int64_t{1} << 30;  ///< bytes
    /// So many versions of one resource stay in the cache.
    static inline int s_nCacheListMin = 1;
    /// Asks the cleaner of the cache to run. It takes the wish back.
    static inline bool s_bCleanCacheRequest = false;
    static inline bool s_bSkipPreloadAtStart = false;
    static inline bool s_bLoadKind4AtStart = true;
    /// A missing file is answered with the stand-in of its kind, not with nothing.
    static inline bool s_bMissingFileFallback = false;
    static inline int s_nDownloadSpeed = 0;  ///< bytes a second, 0 without a limit
    /// Unpacking checks the sums of the files, and rests after so many of them.
    static inline bool s_bVersionStepFlag = true;
    static inline int s_nVersionStepCount = 8;
    /// Shaders keep their bundle.
    static inline bool s_bKeepKindBundle = true;
    /// From 2 on, the texts of a binary table stand before its rows.
    static inline int s_nTableFormatVersion = 2;
    /// Binary tables are read cell by cell from their stream.
    static inline bool s_bTableStreamRead = false;

    // ---- Objects, caches and pictures ----

    /// From the services' start to their end, and from the moment that all is loaded.
    static inline bool s_bEngineInited = false;
    static inline bool s_bEngineStarted = false;

    static inline bool s_bCacheEffect = true, s_bCacheModel = true, s_bCacheUITex = true, s_bCacheAnim = true,
                       s_bCacheMaterial = true, s_bCacheMerger = true;
    /// With so much memory, caches of objects are twice as large.
    static inline float s_fBigMemoryMB = 2048;
    static inline int s_nModelCacheMax = 128;
    static inline int s_nEffectCacheMax = 64;
    static inline int s_nEquipResCacheMax = 20;
    static inline int s_nFloatTextMax = 120;

    static inline int s_nElementMax = 256;
    static inline float s_fElementFrameTime = 1 / 30.0f;  ///< seconds
    /// Elements wait for missing resources, look for them before they play, and log them.
    static inline bool s_bElementQueue = true, s_bElementCheckRes = true, s_bElementLogMissing = true;

    static inline bool s_bUseEquipCombine = false;
    static inline float s_fShadowHeight = 0;
    /// Also where no scene tells heights.
    static inline bool s_bBottomShadowAlways = false;
    static inline bool s_bUsePhotoStage = true;
    static inline bool s_bSmoothPath = true;
    /// Paths come from the grid, not from the scene's second path finder.
    static inline bool s_bGridPathSearch = false;

    static inline int s_nRenderObjectCount = 0;
    static inline int s_nLastCreatedObjectKind = -1;
    static inline bool s_bDisplayRefresh = false;

    static inline int s_nQualityLevel = 2;
    /// The level falls by itself when frames take long.
    static inline bool s_bQualityAuto = true;
    /// Set by the first GetDeviceLevel.
    static inline int s_nMemoryBudget = 0;

    // ---- User interface ----

    /// Light colliders of our own, not the engine's.
    static inline bool s_bUseColliderProxy = true;
    /// Fingers also press what lies a little beside them.
    static inline bool s_bPickByRadius = true;
    static inline bool s_bNoBoldFont = true;
    static inline bool s_bHDLabel = true;
    static inline bool s_bUIMerger = false;
    static inline bool s_bUIAlphaShader = true;
    /// Which of the two kinds of merged draw calls panels make.
    static inline bool s_bPanelFlag = true;

    /// Pixels.
    static engine::Rect PhoneSafeArea() { return safeArea_; }
    static void SetPhoneSafeArea(engine::Rect area);
    static bool IsSafeAreaSmaller() { return safeAreaSmaller_; }
    /// Raised by each SetPhoneSafeArea, until the camera that applies it clears it.
    static inline bool s_bSafeAreaChanged = false;

    // ---- Touches ----

    static inline float s_fDragStartSqr = 400;  ///< pixels, squared
    static inline float s_fMoveSqr = 4;
    static inline float s_fClickMaxTime = 0.3f;  ///< seconds
    static inline float s_fDoubleClickTime = 0.4f;
    static inline float s_fLongPressTime = 0.5f;

    // ---- Sound ----

    /// Banks and events, not plain clips.
    static inline bool s_bUseAudioEngine = true;
    static inline int s_nSampleRate = 48000;
    static inline int s_nMaxChannels = 64;
    static inline int s_nRealChannels = 128;
    static inline int s_eSpeakerMode = 0;
    static inline int s_eOutputType = 0;
    static inline bool s_bAudioLiveUpdate = true;
    static inline std::uint16_t s_nAudioPort = 9264;

    // ---- The device ----

    /// 0 weak, 1 medium, 2 strong.
    static int GetDeviceLevel();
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
