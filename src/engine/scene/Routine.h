#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

namespace engine {

/// A function that runs over several frames.
///
///     Routine ShopView::Open(std::string title) {      // parameters by value, never a lambda with captures
///         Seconds moment(0.2);                         // build the request on the line before
///         co_await moment;
///         co_await NextFrame();
///     }
///     StartRoutine(Open("Shop"));
///
/// It runs to its first wait inside the starting call, resumes at most once a frame, and ends with the
/// component that started it. An exception ends the routine: it reaches the routine that waits for
/// this one, or the log.
class Routine {
public:
    struct promise_type {
        std::exception_ptr error;
        double wakeAt = 0;
        int wakeFrame = 0;
        bool atEndOfFrame = false;
        std::function<bool()> ready;
        std::coroutine_handle<promise_type> inner;  ///< another routine that this one waits for

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_never initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
    };
    using Promise = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : promise_(std::exchange(other.promise_, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(promise_, other.promise_);
        return *this;
    }
    ~Routine() {
        if (promise_) promise_.destroy();
    }

    bool IsDone() const { return !promise_ || promise_.done(); }
    /// Goes on if what it waits for has come. Throws what the routine threw.
    void Resume(bool endOfFrame);

    // Waiting for another routine.
    bool await_ready() const { return IsDone(); }
    void await_suspend(Promise waiting) { waiting.promise().inner = promise_; }
    void await_resume();

private:
    explicit Routine(Promise promise) : promise_(promise) {}
    static void Step(Promise promise, bool endOfFrame);
    Promise promise_;
};

class NextFrame {
public:
    bool await_ready() const { return false; }
    void await_suspend(Routine::Promise waiting) const;
    void await_resume() const {}
};

/// The time when all cameras have drawn.
class EndOfFrame {
public:
    bool await_ready() const { return false; }
    void await_suspend(Routine::Promise waiting) const { waiting.promise().atEndOfFrame = true; }
    void await_resume() const {}
};

/// Game seconds; they stand still while the time scale is 0.
class Seconds {
public:
    explicit Seconds(double seconds) : seconds_(seconds) {}
    bool await_ready() const { return false; }
    void await_suspend(Routine::Promise waiting) const;
    void await_resume() const {}

private:
    double seconds_;
};

/// Asked once a frame until it is true.
class Until {
public:
    explicit Until(std::function<bool()> ready) : ready_(std::move(ready)) {}
    bool await_ready() const { return ready_(); }
    void await_suspend(Routine::Promise waiting) { waiting.promise().ready = ready_; }
    void await_resume() const {}

private:
    std::function<bool()> ready_;
};

}  // namespace engine
