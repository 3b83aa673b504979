/*
 * Decides whether a waiting coroutine goes on: awaiters leave a frame, time, test or inner routine
 * in its promise, and Step checks these from the innermost routine outwards.
 */
#include "engine/scene/Routine.h"

#include "engine/scene/Time.h"

namespace engine {

void NextFrame::await_suspend(Routine::Promise waiting) const {
    waiting.promise().wakeFrame = Time::FrameCount() + 1;
}

void Seconds::await_suspend(Routine::Promise waiting) const {
    // Both limits must pass, so even Seconds(0) waits for the next frame.
    waiting.promise().wakeFrame = Time::FrameCount() + 1;
    waiting.promise().wakeAt = Time::Now() + seconds_;
}

void Routine::Step(Promise promise, bool endOfFrame) {
    promise_type& state = promise.promise();
    if (state.inner) {
        if (!state.inner.done()) {
            Step(state.inner, endOfFrame);
            if (!state.inner.done()) return;
        }
        // An inner routine that has just ended lets the outer one go on in the same call, where
        // await_resume rethrows its error.
        state.inner = nullptr;
    } else {
        if (state.atEndOfFrame != endOfFrame) return;
        if (state.wakeFrame > Time::FrameCount() || state.wakeAt > Time::Now()) return;
        if (state.ready) {
            if (!state.ready()) return;
            state.ready = nullptr;
        }
        state.wakeAt = 0;
        state.atEndOfFrame = false;
    }
    promise.resume();
}

void Routine::Resume(bool endOfFrame) {
    if (!IsDone()) Step(promise_, endOfFrame);
    if (IsDone()) await_resume();
}

void Routine::await_resume() {
    // Emptied on the way out, so an error is thrown once.
    if (promise_ && promise_.promise().error) std::rethrow_exception(std::exchange(promise_.promise().error, nullptr));
}

}  // namespace engine
