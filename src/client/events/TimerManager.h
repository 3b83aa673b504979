#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "core/objects/OnDemand.h"
#include "core/objects/Singleton.h"
#include "core/parallel/CallTimer.h"

namespace client {

using TimerHandler = core::TimerCallback;
using TimerArgHandler = engine::Delegate<void(const engine::Value& argument)>;

/// The framework's timers. They count real time, in the updates of a low-rate service.
///
/// A handler that throws is logged, and its timer goes on. Main thread only, except what says otherwise.
class TimerManager : public core::Singleton {
    ENGINE_TYPE(TimerManager);

public:
    TimerManager() : Singleton(true, 64, 64) {}
    static constexpr core::OnDemand<TimerManager> Instance{};

    /// Intervals are milliseconds, or updates for the frame timers. A timer fires at most once an update
    /// and `repeatCount` times, -1 until it is killed. The id is above 0.
    int AddTimer(TimerHandler handler, int interval, int repeatCount);
    int AddTimerWithArg(TimerArgHandler handler, int interval, int repeatCount, engine::Value argument);
    int AddFrameTimer(TimerHandler handler, int interval, int repeatCount);
    int AddFrameTimerWithArg(TimerArgHandler handler, int interval, int repeatCount, engine::Value argument);
    /// Ignores ids without a timer. Allowed in handlers too.
    void KillTimer(int id) { timers_.RemoveTimer(id); }
    void StopTimer(int id) { KillTimer(id); }

    /// Once, after the timers of the next update. Equal handlers count as one.
    void CallNextFrame(TimerHandler handler) { timers_.CallNextFrame(std::move(handler)); }
    void Remove(const TimerHandler& handler) { timers_.Remove(handler); }
    /// The same for any thread. The handler runs on the main one.
    void CallNextFrameFromThread(TimerHandler handler);
    void RemoveFromThread(const TimerHandler& handler);

    void InitSingleton() override {}
    void UnInitSingleton() override {}
    void SingletonUpdate(float time, float deltaTime) override;

private:
    core::CallTimer timers_;
    std::mutex threadMutex_;
    std::vector<TimerHandler> threadCalls_;
};

}  // namespace client
