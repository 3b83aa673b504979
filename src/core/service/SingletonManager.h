#pragma once

#include <memory>
#include <vector>

#include "core/objects/Singleton.h"
#include "engine/objects/Delegate.h"

namespace core {

/// Initialises the services, runs their frames, hands them the engine's events, and ends them.
///
/// Whoever starts the client makes the one manager. A service that throws costs a log entry; the others
/// go on. The phases walk the list as it is: a service that is added or removed meanwhile takes part
/// at once, and may make its neighbour run twice or not at all in that phase. Main thread only.
class SingletonManager {
public:
    /// In the client, not in tools, once all services are initialised.
    static inline engine::Delegate<void()> RegisterTables;
    /// Whether the program ends, and with it what services would tidy up.
    static inline engine::Delegate<bool()> IsQuitting;

    /// False for none and for a second one of its kind. Doesn't initialise it.
    bool AddSingleton(std::shared_ptr<Singleton> service);
    /// Doesn't uninitialise it.
    void RemoveSingleton(const Singleton* service);
    void DestroySingleton(const Singleton* service);

    /// By descending kind, after the shared pools were made. An exception ends it and reaches the caller.
    void InitSingleton();
    /// By descending kind, then the pools. Afterwards the manager is empty.
    void UnInitSingleton();

    /// A frame: moves the game's clock, then runs the phases by ascending update order.
    void FrameUpdate();
    void LateFrameUpdate();
    /// Gives the frame's spare time away, while there is some.
    void RestTimeUpdate();

    void OnFrameTimeOut();
    void OnReSize(float width, float height);
    void OnEngineInitedAndProLoadResLoaded();
    void OnEngineQualityLevelChange(int level);
    void PauseSingleton(bool paused);
    void FocusSingleton(bool focused);
    void OnDeviceReCreate(RenderContext* context);
    void OnLowMemoryCallback();

private:
    using Services = std::vector<std::shared_ptr<Singleton>>;
    /// Runs it on every service that takes part in this frame.
    void RunPhase(auto phase);

    Services byKind_, byUpdateOrder_;
    float untilLowRate_ = -1;  ///< seconds; the first frame is one of low rate
    bool lowRateFrame_ = false;
    float sinceLowRate_ = 0, lowRateDelta_ = 0;  ///< seconds since the last frame of low rate, and up to this one
};

}  // namespace core
