#pragma once

#include <map>
#include <unordered_map>
#include <utility>
#include <vector>

#include "core/objects/OnDemand.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"

namespace core {

using TimerCallback = engine::Delegate<void()>;
using TimerArgCallback = engine::Delegate<void(int key, const engine::Value& argument)>;

/// Calls callbacks after a time or a number of updates.
///
/// Real time, not game time, and only as exact as the updates. A callback that throws is logged and
/// its timer goes on. Main thread only.
class CallTimer {
public:
    /// The one that framework code shares. Whoever measures the frames updates it.
    static constexpr OnDemand<CallTimer> Instance{};

    /// Delays are milliseconds, or updates for the frame timers. A timer fires at most once an update
    /// and repeats `repeatCount` times, -1 for ever. Its key is never below 1.
    int AddTimer(TimerCallback callback, int delay, int repeatCount);
    int AddTimerWithArg(TimerArgCallback callback, int delay, int repeatCount, engine::Value argument = {});
    int AddFrameTimer(TimerCallback callback, int updates, int repeatCount);
    int AddFrameTimerWithArg(TimerArgCallback callback, int updates, int repeatCount, engine::Value argument = {});
    /// Ignores unknown keys. Allowed inside callbacks too, also for the timer that runs.
    void RemoveTimer(int key);
    /// -1 where there is no such timer.
    double GetRemainingTime(int key) const;
    engine::Value GetTimerArg(int key) const;

    /// Once, after the timers of the next update. Equal callbacks count as one.
    void CallNextFrame(TimerCallback callback);
    void Remove(const TimerCallback& callback);

    /// One update, with the milliseconds since the last one.
    void SingletonUpdate(double milliseconds);
    /// A new timer counts from the next promotion on. SingletonUpdate promotes at its end.
    void UpdateWithoutPromote(double milliseconds);
    void PromoteNewTimers() { ++promotions_; }

private:
    struct Timer {
        TimerCallback callback;
        TimerArgCallback argCallback;
        engine::Value argument;
        int delay, repeatCount;
        bool frameBased;
        long long addedAt = 0;  ///< the promotions before it
        double elapsed = 0;
        int firedCount = 0;
        bool stopped = false;

        bool IsTimerOut(double milliseconds);
        void Stop();
    };
    int Add(Timer timer);
    const Timer* Find(int key) const;

    std::map<int, Timer> timers_;  ///< by key, which is the order of adding; stopped ones go with the next update
    std::vector<TimerCallback> nextFrameCalls_;
    long long promotions_ = 0;
    int lastKey_ = 1;
};

/// One call after a delay, which starts anew with each request.
class DelayedCall {
public:
    void Invoke(TimerCallback callback, int milliseconds);
    void Stop();
    bool IsWaiting() const { return CallTimer::Instance->GetRemainingTime(key_) >= 0; }

private:
    int key_ = -1;
};

/// A DelayedCall for each callback.
class DelayedCallTable {
public:
    void Invoke(const TimerCallback& callback, int milliseconds);
    /// A frame counts as 33 milliseconds.
    void CallAfterFrames(const TimerCallback& callback, int frames) { Invoke(callback, frames * 33); }
    void Stop(const TimerCallback& callback);
    void Clear();

private:
    std::unordered_map<TimerCallback, DelayedCall, TimerCallback::Hash> calls_;
    std::size_t sweepAt_ = 16;  ///< how many there may be before those that have fired go
};

}  // namespace core
