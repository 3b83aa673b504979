/*
 * Keeps the same services in two sorted lists: one by kind, for start, end and most events, the
 * other by update order, for the phases of a frame and its spare time. FrameUpdate first settles
 * whether this is a low-rate frame, then runs its phases with the script calls between them;
 * LateFrameUpdate runs the last two phases and relies on that decision.
 */
#include "core/service/SingletonManager.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/containers/PoolSingleton.h"
#include "core/log/FrameworkLog.h"
#include "core/service/CollectionWatch.h"
#include "core/service/ScriptFrame.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"

namespace core {
namespace {

using Shared = std::shared_ptr<Singleton>;

// Both lists are searched by these two values, so a service's kind and update order must not
// change while it is in them.
int Kind(const Shared& service) {
    return service->SingletonType();
}
int UpdateOrder(const Shared& service) {
    return service->SingletonUpdateType();
}

/// The copy keeps the service alive until its call returns.
template <class Call>
void Run(const Shared service, Call call) {
    engine::Guard(service->GetType().name, [&] { call(*service); });
}

/// Services that are added or removed meanwhile take part at once.
template <class Method, class... Arguments>
void ForAll(const std::vector<Shared>& services, Method method, Arguments... arguments) {
    // Goes by index, since a call may add a service and so move the vector's memory.
    for (std::size_t i = 0; i < services.size(); ++i)
        Run(services[i], [&](Singleton& service) { (service.*method)(arguments...); });
}

}  // namespace

void SingletonManager::RunPhase(auto phase) {
    const float time = static_cast<float>(GameConfig::Time());
    auto run = [&](Singleton& service) {
        // Phases come in two shapes, without arguments or with time and delta. A low-rate service
        // gets the time since the previous low-rate frame, so the frames it sat out aren't lost.
        if constexpr (requires { (service.*phase)(); })
            (service.*phase)();
        else
            (service.*phase)(time, service.IsLowRate() ? lowRateDelta_ : GameConfig::DTime());
    };
    for (std::size_t i = 0; i < byUpdateOrder_.size(); ++i)
        if (byUpdateOrder_[i]->IsAutoUpdate(lowRateFrame_)) Run(byUpdateOrder_[i], run);
}

bool SingletonManager::AddSingleton(Shared service) {
    if (!service || std::ranges::binary_search(byKind_, Kind(service), {}, Kind)) return false;
    byKind_.insert(std::ranges::upper_bound(byKind_, Kind(service), {}, Kind), service);
    // Goes behind services with the same update order, so these run in the order in which they
    // were added.
    byUpdateOrder_.insert(std::ranges::upper_bound(byUpdateOrder_, UpdateOrder(service), {}, UpdateOrder), service);
    return true;
}

void SingletonManager::RemoveSingleton(const Singleton* service) {
    auto isIt = [service](const Shared& other) { return other.get() == service; };
    std::erase_if(byUpdateOrder_, isIt);
    std::erase_if(byKind_, isIt);
}

void SingletonManager::DestroySingleton(const Singleton* service) {
    auto found = std::ranges::find(byKind_, service, &Shared::get);
    if (found == byKind_.end()) return;
    // Run holds its own copy of the pointer, so the service stays alive even if its
    // UnInitSingleton removes it from the lists. The iterator may be stale afterwards, hence the
    // removal by address.
    Run(*found, [](Singleton& service) { service.UnInitSingleton(); });
    RemoveSingleton(service);
}

void SingletonManager::InitSingleton() {
    if (!PoolSingleton::Instance) AddSingleton(std::make_shared<PoolSingleton>());
    // A service may add others meanwhile: always go on with the next lower kind.
    for (int kind = std::numeric_limits<int>::max();;) {
        // Finds the first service of at least this kind; the one before it is the next lower. With
        // kinds 2, 5 and 9, a 7 that is added while 9 starts gets its turn before 5, but an 11
        // added then isn't reached.
        auto next = std::ranges::lower_bound(byKind_, kind, {}, Kind);
        if (next == byKind_.begin()) break;
        const Shared service = *std::prev(next);
        kind = Kind(service);
        try {
            service->InitSingleton();
        } catch (const std::exception&) {
            engine::Log::Error(std::string(service->GetType().name) + " can't be initialised");
            throw;
        }
    }
    if (GameConfig::s_nRunMode == 0) RegisterTables();
}

void SingletonManager::UnInitSingleton() {
    CollectionWatch::Instance->Destroy();
    byUpdateOrder_.clear();
    // The others still give records back when they end, and when they are gone.
    Shared pools;
    if (auto found = std::ranges::find(byKind_, int{ePoolSingleton}, Kind); found != byKind_.end()) {
        pools = *found;
        byKind_.erase(found);
    }
    // The member list is emptied before the calls, so a service that removes itself or others
    // doesn't disturb the loop. This local is declared after the pools and so destroyed before
    // them, which keeps the pool service alive while the others go.
    const Services services = std::exchange(byKind_, {});
    const bool quitting = IsQuitting();
    for (auto service = services.rbegin(); service != services.rend(); ++service)
        if (!quitting || (*service)->UnInitOnQuit()) Run(*service, [](Singleton& s) { s.UnInitSingleton(); });
    if (pools) pools->UnInitSingleton();
}

void SingletonManager::FrameUpdate() {
    // The clock goes first, because the delta times below are read from it.
    GameConfig::UpdateFrameClock();
    if (ScreenConfig::ScreenSizeChanged())
        OnReSize(static_cast<float>(engine::Screen::Width()), static_cast<float>(engine::Screen::Height()));

    sinceLowRate_ += GameConfig::DTime();
    untilLowRate_ -= GameConfig::DTime();
    lowRateFrame_ = !GameConfig::s_bFrameThrottle;
    if (untilLowRate_ < 0) {
        // Slightly less than two frames, so that rounding doesn't delay it to the third. At a
        // target of 60 the wait is about 0.0317 s; two frames of 0.0167 s bring it below 0, so
        // every second frame is low-rate, unless the configured minimum is longer.
        untilLowRate_ = std::max(1.9f / static_cast<float>(GameConfig::TargetFPS()), GameConfig::s_fMinLowRateInterval);
        lowRateFrame_ = true;
    }
    if (lowRateFrame_) lowRateDelta_ = std::exchange(sinceLowRate_, 0.0f);

    RunPhase(&Singleton::QuestIOData);
    Singleton::s_CurFrameState = 0;
    RunPhase(&Singleton::UpdateForCreate);
    if (GameConfig::s_bUseLuaScript) engine::Guard("scripts", [] { Ask<ScriptFrame>().UpdatePre(); });
    Singleton::s_CurFrameState = 1;
    RunPhase(&Singleton::SingletonUpdate);
    if (GameConfig::s_bUseLuaScript) engine::Guard("scripts", [] { Ask<ScriptFrame>().Update(); });
    RunPhase(&Singleton::UpdateForDestroy);
}

void SingletonManager::LateFrameUpdate() {
    Singleton::s_CurFrameState = 2;
    RunPhase(&Singleton::WaitForSync);
    RunPhase(&Singleton::PrepareRender);
}

void SingletonManager::RestTimeUpdate() {
    for (std::size_t i = 0; i < byUpdateOrder_.size(); ++i) {
        // Read anew for each service, as the one before may have used the time up. Services late
        // in the order may get none.
        const float restTime = GameConfig::OneFrameRestTime();
        if (restTime <= 0) return;
        Run(byUpdateOrder_[i], [=](Singleton& service) { service.OnRestTime(restTime); });
    }
}

void SingletonManager::OnFrameTimeOut() {
    ForAll(byUpdateOrder_, &Singleton::OnFrameTimeOut);
}

void SingletonManager::OnReSize(float width, float height) {
    ScreenConfig::SetScreenSize(width, height);
    ForAll(byKind_, &Singleton::OnReSize, width, height);
}

void SingletonManager::OnEngineInitedAndProLoadResLoaded() {
    // By ascending kind, like the events below: the reverse of the order in which InitSingleton
    // starts the services.
    ForAll(byKind_, &Singleton::OnEngineInitedAndProLoadResLoaded);
}

void SingletonManager::OnEngineQualityLevelChange(int level) {
    ForAll(byKind_, &Singleton::OnEngineQualityLevelChange, level);
}

void SingletonManager::PauseSingleton(bool paused) {
    ForAll(byKind_, &Singleton::PauseSingleton, paused);
}

void SingletonManager::FocusSingleton(bool focused) {
    ForAll(byKind_, &Singleton::FocusSingleton, focused);
}

void SingletonManager::OnDeviceReCreate(RenderContext* context) {
    ForAll(byKind_, &Singleton::OnDeviceReCreate, context);
}

void SingletonManager::OnLowMemoryCallback() {
    FrameworkLog::Log("OnLowMemoryCallback", 2);
    ForAll(byKind_, &Singleton::OnLowMemoryCallback);
}

}  // namespace core
