#pragma once

#include <coroutine>
#include <exception>
#include <utility>

namespace resource {

/// Looks at the clock: the work goes on in its next step when the time of this one is up.
struct Pause {};

/// Long work in steps of limited time, written as one plain function.
///
///     Steps Loader::ReadNodes() {                  // what it refers to must live longer; never a lambda
///         for (int left = ReadCount(); left > 0; --left) {
///             ReadNode();
///             co_await Pause();
///         }
///         Steps meshes = ReadMeshes(left);         // on a line of its own
///         co_await meshes;                         // other work of the kind; throws what that throws
///     }
///     Steps work = ReadNodes();
///     while (!work.Run(RealTimer(), budget)) WaitForNextFrame();
///
/// One thread at a time. What isn't done when the object ends is dropped.
class Steps {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Steps(Steps&& other) noexcept : work_(std::exchange(other.work_, nullptr)) {}
    Steps& operator=(Steps&& other) noexcept {
        std::swap(work_, other.work_);
        return *this;
    }
    ~Steps() {
        if (work_) work_.destroy();
    }

    /// Goes on until `budget` seconds have passed since `start` in real time, but always up to the next Pause. True
    /// when all is done. Throws what the work throws, and then it is over.
    bool Run(double start, float budget);

private:
    explicit Steps(Handle work) : work_(work) {}
    Handle work_;
};

struct Steps::promise_type {
    /// Suspends the work that waits. Run goes on with the other, or not at all.
    struct Turn {
        bool isReady;
        Steps* inner;
        bool await_ready() const noexcept { return isReady; }
        void await_suspend(Handle waiting) const noexcept {
            promise_type& root = *waiting.promise().root;
            if (!inner) {
                root.isPaused = true;
                return;
            }
            inner->work_.promise().root = &root;
            inner->work_.promise().outer = waiting;
            root.current = inner->work_;
        }
        void await_resume() const {
            if (inner && inner->work_.promise().error) std::rethrow_exception(inner->work_.promise().error);
        }
    };
    struct End {
        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle ended) const noexcept {
            if (ended.promise().outer) ended.promise().root->current = ended.promise().outer;
        }
        void await_resume() const noexcept {}
    };

    Steps get_return_object() { return Steps(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    End final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    Turn await_transform(Pause) const { return {!root->IsTimeUp(), nullptr}; }
    Turn await_transform(Steps& inner) const { return {false, &inner}; }

    bool IsTimeUp() const;

    promise_type* root = this;  ///< of the work that others wait for
    Handle outer;               ///< waits for this one
    std::exception_ptr error;

    // Of the root.
    Handle current;
    double start = 0;
    float budget = 0;
    bool isPaused = false;
};

}  // namespace resource
