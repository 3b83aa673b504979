#include "core/parallel/CallTimer.h"

#include <algorithm>
#include <limits>

#include "engine/objects/Guard.h"

namespace core {

int CallTimer::Add(Timer timer) {
    do {
        if (++lastKey_ == std::numeric_limits<int>::max()) lastKey_ = 1;
    } while (timers_.contains(lastKey_));
    timer.addedAt = promotions_;
    timers_.emplace(lastKey_, std::move(timer));
    return lastKey_;
}

int CallTimer::AddTimer(TimerCallback callback, int delay, int repeatCount) {
    return Add({std::move(callback), nullptr, {}, delay, repeatCount, false});
}

int CallTimer::AddTimerWithArg(TimerArgCallback callback, int delay, int repeatCount, engine::Value argument) {
    return Add({nullptr, std::move(callback), std::move(argument), delay, repeatCount, false});
}

int CallTimer::AddFrameTimer(TimerCallback callback, int updates, int repeatCount) {
    return Add({std::move(callback), nullptr, {}, updates, repeatCount, true});
}

int CallTimer::AddFrameTimerWithArg(TimerArgCallback callback, int updates, int repeatCount, engine::Value argument) {
    return Add({nullptr, std::move(callback), std::move(argument), updates, repeatCount, true});
}

const CallTimer::Timer* CallTimer::Find(int key) const {
    auto found = timers_.find(key);
    return found == timers_.end() || found->second.stopped ? nullptr : &found->second;
}

void CallTimer::RemoveTimer(int key) {
    auto found = timers_.find(key);
    if (found != timers_.end()) found->second.Stop();
}

double CallTimer::GetRemainingTime(int key) const {
    const Timer* timer = Find(key);
    return timer ? std::max(0.0, timer->delay - timer->elapsed) : -1;
}

engine::Value CallTimer::GetTimerArg(int key) const {
    const Timer* timer = Find(key);
    return timer ? timer->argument : engine::Value();
}

void CallTimer::CallNextFrame(TimerCallback callback) {
    if (callback && std::find(nextFrameCalls_.begin(), nextFrameCalls_.end(), callback) == nextFrameCalls_.end())
        nextFrameCalls_.push_back(std::move(callback));
}

void CallTimer::Remove(const TimerCallback& callback) {
    std::erase(nextFrameCalls_, callback);
}

bool CallTimer::Timer::IsTimerOut(double milliseconds) {
    elapsed += frameBased ? 1 : milliseconds;
    if (elapsed < delay) return false;
    elapsed = frameBased ? 0 : elapsed - delay;
    return true;
}

void CallTimer::Timer::Stop() {
    stopped = true;
    callback = nullptr;
    argCallback = nullptr;
    argument = {};
}

void CallTimer::UpdateWithoutPromote(double milliseconds) {
    for (auto next = timers_.begin(); next != timers_.end();) {
        auto& [key, timer] = *next;
        if (!timer.stopped && (timer.addedAt == promotions_ || !timer.IsTimerOut(milliseconds))) {
            ++next;
            continue;
        }
        if (!timer.stopped) {
            engine::Guard("CallTimer", [key = key, timer = &timer] {
                engine::Value argument = timer->argument;  // the callback may remove its timer
                timer->argCallback ? timer->argCallback(key, argument) : timer->callback();
            });
            ++timer.firedCount;
        }
        bool stays = !timer.stopped && (timer.repeatCount == -1 || timer.firedCount < timer.repeatCount);
        next = stays ? std::next(next) : timers_.erase(next);
    }
    for (const TimerCallback& call : std::exchange(nextFrameCalls_, {})) engine::Guard("CallTimer", call);
}

void CallTimer::SingletonUpdate(double milliseconds) {
    UpdateWithoutPromote(milliseconds);
    PromoteNewTimers();
}

void DelayedCall::Invoke(TimerCallback callback, int milliseconds) {
    Stop();
    key_ = CallTimer::Instance->AddTimer(std::move(callback), milliseconds, 1);
}

void DelayedCall::Stop() {
    CallTimer::Instance->RemoveTimer(std::exchange(key_, -1));
}

void DelayedCallTable::Invoke(const TimerCallback& callback, int milliseconds) {
    if (calls_.size() >= sweepAt_) {
        std::erase_if(calls_, [](const auto& entry) { return !entry.second.IsWaiting(); });
        sweepAt_ = 2 * calls_.size() + 16;
    }
    calls_[callback].Invoke(callback, milliseconds);
}

void DelayedCallTable::Stop(const TimerCallback& callback) {
    const auto known = calls_.find(callback);
    if (known == calls_.end()) return;
    known->second.Stop();
    calls_.erase(known);
}

void DelayedCallTable::Clear() {
    for (auto& entry : calls_) entry.second.Stop();
    calls_.clear();
}

}  // namespace core
