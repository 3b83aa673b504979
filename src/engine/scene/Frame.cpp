/*
 * Runs the game frame by frame and keeps its time. Run moves the clock on, then goes through the
 * phases in a fixed order: in most of them World calls the components' hooks or routines first,
 * and the steps added from outside follow. A Stopwatch measures each phase, and its numbers are
 * published when the frame ends. Frame rates, visibility and listeners live in one shared Hooks
 * object, the times in s_clock.
 */
#include "engine/scene/Frame.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "engine/log/Log.h"
#include "engine/objects/Listeners.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

struct Clock {
    int frameCount = 0;
    double now = 0, unscaledNow = 0, fixedNow = 0;
    double delta = 0, unscaledDelta = 0;
    double lastReal = 0;
    bool running = false;
    float scale = 1, fixedDelta = 0.02f;
    /// A long stop, such as a blocking load, costs this much game time at most.
    static constexpr double kLongestStep = 1.0 / 3;
};
Clock s_clock;

std::mutex s_readerMutex;
std::function<double()> s_reader;  // none: the monotonic clock
// Lets RealSeconds pass by the mutex while no other clock is set.
std::atomic<bool> s_hasReader = false;

struct Hooks {
    Listeners<> steps[static_cast<int>(Phase::Count)];
    Listeners<Frame::Event, bool> listeners;
    int targetFrameRate = 60, pictureRate = 0;
    bool isHidden = false, isShown = true;
    double lastShown = 0;  ///< in real seconds
};
Hooks& GetHooks() {
    static Hooks& hooks = *new Hooks;
    return hooks;
}

bool IsPictureDue() {
    Hooks& hooks = GetHooks();
    if (hooks.isHidden) return false;
    const double now = Time::RealSeconds();
    // A time before lastShown means that the clock was changed. Without that test there would be
    // no picture until the new clock had caught up.
    if (hooks.pictureRate > 0 && now >= hooks.lastShown && now < hooks.lastShown + 1.0 / hooks.pictureRate)
        return false;
    hooks.lastShown = now;
    return true;
}

void RunSteps(Phase phase) {
    GetHooks().steps[static_cast<int>(phase)].Tell("a step of the frame");
}

FrameCosts s_costs, s_running;  // of the last whole frame, and of the one that runs

/// Measures one frame by the machine's own clock, whatever the game's says.
class Stopwatch {
public:
    Stopwatch() {
        s_running = {};
        // last_ already holds this frame's start, as members are set before the body runs. The
        // first frame has none before it and gets 0.
        s_running.interval = s_lastStart ? Milliseconds(last_ - *s_lastStart) : 0;
        s_lastStart = last_;
    }
    // Published only here, so Costs never shows a frame that is half done.
    ~Stopwatch() { s_costs = s_running; }

    // Measures from the previous End, or from the start, so the phases leave no gaps and add up to
    // work. Each call belongs right behind its phase.
    void End(Phase phase) {
        const Monotonic::time_point now = Monotonic::now();
        const float passed = Milliseconds(now - last_);
        s_running.phases[static_cast<std::size_t>(phase)] = passed;
        s_running.work += passed;
        last_ = now;
    }

private:
    using Monotonic = std::chrono::steady_clock;
    static float Milliseconds(Monotonic::duration time) {
        return std::chrono::duration<float, std::milli>(time).count();
    }

    Monotonic::time_point last_ = Monotonic::now();
    static inline std::optional<Monotonic::time_point> s_lastStart;
};

void Advance() {
    double real = Time::RealSeconds();
    // The first frame, and the first after SetClock, passes no time; nor does one whose clock went
    // back.
    double passed = s_clock.running ? std::max(0.0, real - s_clock.lastReal) : 0;
    s_clock.running = true;
    s_clock.lastReal = real;
    ++s_clock.frameCount;
    s_clock.unscaledDelta = passed;
    s_clock.unscaledNow += passed;
    // The limit applies before the scale, and to game time alone. After a stop of 2 s, at scale
    // 0.5, the game moves on by a sixth of a second and the unscaled time by 2 s.
    s_clock.delta = std::min(passed, Clock::kLongestStep) * s_clock.scale;
    s_clock.now += s_clock.delta;
}

}  // namespace

namespace Time {

int FrameCount() {
    return s_clock.frameCount;
}
double Now() {
    return s_clock.now;
}
float DeltaTime() {
    return static_cast<float>(s_clock.delta);
}
double UnscaledNow() {
    return s_clock.unscaledNow;
}
float UnscaledDeltaTime() {
    return static_cast<float>(s_clock.unscaledDelta);
}
float TimeScale() {
    return s_clock.scale;
}
void SetTimeScale(float scale) {
    // Negative numbers and NaN both stop the game time, which therefore never runs backwards.
    s_clock.scale = scale > 0 ? scale : 0;
}
float FixedDeltaTime() {
    return s_clock.fixedDelta;
}

double RealSeconds() {
    if (s_hasReader) {
        std::lock_guard lock(s_readerMutex);
        // Asked again under the lock, since SetClock may have taken the reader away in between. It
        // runs with the mutex held, so a reader must not call RealSeconds or SetClock itself.
        if (s_reader) return s_reader();
    }
    using Monotonic = std::chrono::steady_clock;
    static const Monotonic::time_point start = Monotonic::now();
    return std::chrono::duration<double>(Monotonic::now() - start).count();
}

void SetClock(std::function<double()> clock) {
    std::lock_guard lock(s_readerMutex);
    s_hasReader = static_cast<bool>(clock);
    s_reader = std::move(clock);
    s_clock.running = false;  // the next frame starts from the new clock
}

}  // namespace Time

namespace Frame {

void Run() {
    // Declared first and so destroyed last, after the final phase has been measured.
    Stopwatch watch;
    World& world = World::Get();
    Advance();
    Log::Deliver();
    RunSteps(Phase::Input);
    watch.End(Phase::Input);
    // Before the fixed steps, because Start has to come before a component's first FixedUpdate.
    world.RunStarts();
    RunSteps(Phase::Start);
    watch.End(Phase::Start);
    // Catches up in whole steps and leaves the rest for later frames. With steps of 0.02 s, a
    // first 0.05 s gives two, at 0.02 and 0.04, and 0.01 s is left over. Many frames have no step;
    // the limit in Advance keeps a long stop from causing a flood of them.
    while (s_clock.fixedNow + s_clock.fixedDelta <= s_clock.now) {
        s_clock.fixedNow += s_clock.fixedDelta;
        world.RunHooks(World::kFixed);
        RunSteps(Phase::Fixed);
    }
    watch.End(Phase::Fixed);
    world.RunHooks(World::kUpdate);
    RunSteps(Phase::Update);
    watch.End(Phase::Update);
    world.RunRoutines(false);
    RunSteps(Phase::Routines);
    watch.End(Phase::Routines);
    RunSteps(Phase::Animation);
    watch.End(Phase::Animation);
    world.RunHooks(World::kLate);
    world.RunStarts();  // what woke in these hooks belongs to this frame's picture
    RunSteps(Phase::LateUpdate);
    watch.End(Phase::LateUpdate);
    // Decided once for the frame, so that IsShown gives the same answer until NeedPicture changes
    // it.
    GetHooks().isShown = IsPictureDue();
    if (IsShown()) RunSteps(Phase::Cameras);
    watch.End(Phase::Cameras);
    world.RunRoutines(true);
    RunSteps(Phase::EndOfFrame);
    ObjectStore::EndFrame(Time::Now());
    watch.End(Phase::EndOfFrame);
}

const FrameCosts& Costs() {
    return s_costs;
}
void CountDrawn(int drawCalls, int triangles) {
    // Added to the running frame, which the Stopwatch sets to zero at its start.
    s_running.drawCalls += drawCalls;
    s_running.triangles += triangles;
}

int AddStep(Phase phase, Delegate<void()> step, int order) {
    return GetHooks().steps[static_cast<int>(phase)].Add(std::move(step), order);
}

void RemoveStep(int id) {
    // The id does not tell the phase, so each list is asked.
    for (Listeners<>& steps : GetHooks().steps) steps.Remove(id);
}

void SetTargetFrameRate(int framesPerSecond) {
    GetHooks().targetFrameRate = std::max(framesPerSecond, 0);
}
int TargetFrameRate() {
    return GetHooks().targetFrameRate;
}

void SetPictureRate(int picturesPerSecond) {
    GetHooks().pictureRate = picturesPerSecond;
}
void SetHidden(bool hidden) {
    GetHooks().isHidden = hidden;
}
bool IsShown() {
    return GetHooks().isShown;
}
void NeedPicture() {
    // Draws at once if this frame was to go without a picture. The exchange sets the flag before
    // the steps run, so a further call, even from one of them, does nothing.
    if (!std::exchange(GetHooks().isShown, true)) RunSteps(Phase::Cameras);
}

void Send(Event event, bool value) {
    // Collected first, since a hook may add or destroy components. The handle of one that is gone
    // tests as empty and is passed over below.
    std::vector<Handle<Component>> components;
    // Components have no hook for low memory, so that event goes to the listeners alone.
    if (event != Event::LowMemory)
        for (Component* component : FindActiveComponents<Component>()) components.emplace_back(component);
    for (const Handle<Component>& component : components) {
        if (!component) continue;
        Guard(*component, "application event", [&] {
            if (event == Event::Focus) component->OnApplicationFocus(value);
            if (event == Event::Pause) component->OnApplicationPause(value);
            if (event == Event::Quit) component->OnApplicationQuit();
        });
    }
    GetHooks().listeners.Tell("a listener", event, value);
}

int AddListener(Delegate<void(Event, bool)> listener) {
    return GetHooks().listeners.Add(std::move(listener));
}
void RemoveListener(int id) {
    GetHooks().listeners.Remove(id);
}

void Clear() {
    ObjectStore::Clear();
}

}  // namespace Frame
}  // namespace engine
