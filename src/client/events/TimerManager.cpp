/*
 * Wraps a call timer of its own for the framework's timers and adds a queue that other threads may
 * fill under a mutex. An update first drives the shared call timer, then its own timers, and last
 * the calls from the queue, so those run on the updating thread.
 */
#include "client/events/TimerManager.h"

#include <algorithm>
#include <utility>

#include "client/global/GameGlobal.h"
#include "engine/objects/Guard.h"

namespace client {

ENGINE_DEFINE(TimerManager, core::Singleton, "CCore.ITimer.TimerManager") {}

namespace {

// Drops the int that the call timer passes first, since these handlers take only the argument.
core::TimerArgCallback WithoutKey(TimerArgHandler handler) {
    return [handler = std::move(handler)](int, const engine::Value& argument) { handler(argument); };
}

}  // namespace

int TimerManager::AddTimer(TimerHandler handler, int interval, int repeatCount) {
    return timers_.AddTimer(std::move(handler), interval, repeatCount);
}
int TimerManager::AddTimerWithArg(TimerArgHandler handler, int interval, int repeatCount, engine::Value argument) {
    return timers_.AddTimerWithArg(WithoutKey(std::move(handler)), interval, repeatCount, std::move(argument));
}
int TimerManager::AddFrameTimer(TimerHandler handler, int interval, int repeatCount) {
    return timers_.AddFrameTimer(std::move(handler), interval, repeatCount);
}
int TimerManager::AddFrameTimerWithArg(TimerArgHandler handler, int interval, int repeatCount, engine::Value argument) {
    return timers_.AddFrameTimerWithArg(WithoutKey(std::move(handler)), interval, repeatCount, std::move(argument));
}

void TimerManager::CallNextFrameFromThread(TimerHandler handler) {
    if (handler == TimerHandler()) return;  // whether its target still lives is the main thread's to ask
    std::lock_guard lock(threadMutex_);
    if (std::ranges::find(threadCalls_, handler) == threadCalls_.end()) threadCalls_.push_back(std::move(handler));
}
void TimerManager::RemoveFromThread(const TimerHandler& handler) {
    // Reaches only calls that still wait in the queue; once an update has swapped them out, they
    // run.
    std::lock_guard lock(threadMutex_);
    std::erase(threadCalls_, handler);
}

void TimerManager::SingletonUpdate(float, float) {
    // Without a system timer no time passes, but the update still runs.
    const double passed = GameGlobal::SystemTimer ? GameGlobal::SystemTimer->getDistanceTime() : 0;
    core::CallTimer::Instance->SingletonUpdate(passed);
    timers_.PromoteNewTimers();  // those that handlers add wait for the next update
    timers_.UpdateWithoutPromote(passed);
    std::vector<TimerHandler> calls;
    {
        std::lock_guard lock(threadMutex_);
        // Swapping keeps the lock short and lets handlers run without it. A handler that queues
        // another call would otherwise lock the same mutex twice; its call now waits for the next
        // update.
        calls.swap(threadCalls_);
    }
    for (const TimerHandler& call : calls) engine::Guard("TimerManager", call);
}

}  // namespace client
