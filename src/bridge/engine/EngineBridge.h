#pragma once

#include <memory>
#include <string>

#include "bridge/engine/EngineLimits.h"
#include "bridge/engine/EngineMaps.h"
#include "bridge/engine/EngineObjects.h"
#include "bridge/engine/EnginePreloads.h"
#include "bridge/engine/EngineUpdates.h"
#include "bridge/engine/EngineView.h"
#include "core/enums/ServiceTypes.h"
#include "engine/objects/Handle.h"

namespace core {
class RenderContext;
class SingletonManager;
}  // namespace core
namespace engine {
class Node;
}
namespace script {
class LuaEngineBridge;
}

namespace bridge {

class StartLoads;
using EngineInitCallback = engine::Delegate<void()>;
using EngineState = core::InitState;

/// Makes the framework's services, starts them, drives them each frame and ends them.
///
///     GameGlobal::Engine = std::make_shared<EngineBridge>(GetNode(), EngineInitCallback(this, &Step::OnInited));
///     GameGlobal::Engine->BeginAddSingleton();
///     GameGlobal::Engine->AddSingleton(voices);   // what the client brings itself
///     GameGlobal::Engine->EndAddSingleton();      // the engine starts; `onInited` comes in a later frame
///
/// The root behaviour calls UpdateFrame and LateUpdateFrame each frame, hands on focus and pause, and calls
/// Shutdown at the end. After that nothing here does anything. EngineServices says which services there are.
///
/// What else can be done through the bridge stands in its bases, a file for each family of operations. What a service
/// does by itself is asked of the service. Main thread only.
class EngineBridge final : public EnginePreloads,
                           public EngineUpdates,
                           public EngineView,
                           public EngineObjects,
                           public EngineMaps,
                           public EngineLimits {
public:
    /// `root` carries the components of the services. Without `loadResources`, for tools, the engine has started
    /// when EndAddSingleton returns.
    explicit EngineBridge(engine::Node& root, EngineInitCallback onInited = {}, bool loadResources = true);
    EngineBridge(const EngineBridge&) = delete;
    ~EngineBridge();

    // ---- Services ----

    void BeginAddSingleton();
    /// False for none, for a second one of its kind and after the end. Once the engine has started, nobody
    /// initialises it.
    bool AddSingleton(std::shared_ptr<core::Singleton> service);
    /// Ends it too.
    void RemoveSingleton(const core::Singleton* service);
    void EndAddSingleton();
    /// Called with the name of a resource that can't be loaded. The engine then never starts.
    engine::Delegate<void(const std::string& resource)> onBroken;

    EngineState State() const { return state_; }
    void SetEngineState(EngineState state) { state_ = state; }
    /// Pixels.
    void SetPhoneSafeArea(float x, float y, float width, float height);

    // ---- The game's tables ----

    /// Brings their pack, which stays loaded. 1 when it is there, also in a game without tables; 0 when it can't be
    /// had.
    void LoadBaseData(engine::Delegate<void(int result)> onResult);
    /// Reads all that nobody has read yet, and those with these names. False without a pack.
    bool LoadAllCsv();
    bool LoadCsvList(const std::vector<std::string>& names);

    // ---- The frame ----

    void UpdateFrame();
    void LateUpdateFrame();
    /// After the picture: the services share what is left of the frame's time.
    void UpdateRestTime();
    static inline int FrameCount = 0;
    /// Of 2D bodies. A new bridge sets it.
    static inline engine::Vector2 Gravity2D = {0, -9.81f};

    // ---- Events ----

    void PauseSingleton(bool paused);
    void OnFocus(bool focused);
    void OnDeviceReCreate(core::RenderContext* context);
    void OnLowMemoryCallback();

    // ---- Quality ----

    /// 0 low, 1 middle, 2 high; others count as the nearest of them.
    void SetQualityLevel(int level);
    void SetGameQuality(int level) { SetQualityLevel(level); }
    /// Tells the services of a level without setting it.
    void NotifyQualityLevelChange(int level);

    /// Ends the scripts, then all services. Never throws; a second call changes nothing. When the program quits,
    /// the scripts' state stays open until the bridge itself goes.
    void Shutdown();

private:
    /// Goes on with the start, from eListenAdded to eInited.
    void UpdateInit();
    void OnEngineInited();

    /// None after the end. Whoever calls it holds it: the call may end the engine.
    std::shared_ptr<core::SingletonManager> services_;
    /// Where one couldn't be initialised: they exist, and nobody runs or ends them.
    std::shared_ptr<core::SingletonManager> stalled_;
    std::shared_ptr<script::LuaEngineBridge> scripts_;  ///< none in a game without
    std::unique_ptr<StartLoads> loads_;
    EngineInitCallback onInited_;
    bool loadResources_, isBroken_ = false;
    EngineState state_ = EngineState::eUnInit, loggedState_ = EngineState::eUnInit;
    int lowMemoryListener_ = 0;
};

}  // namespace bridge
