/*
 * Brings the engine layer up, paces its frames and takes it down again. Start registers the types
 * before it opens anything, and the window before it starts the graphics; Stop closes the window
 * last.
 */
#include "engine/program/Program.h"

#include <chrono>
#include <thread>

#include "engine/bundle/BundleLoad.h"
#include "engine/bundle/Types.h"
#include "engine/canvas/Types.h"
#include "engine/host/Host.h"
#include "engine/log/Log.h"
#include "engine/motion/Types.h"
#include "engine/particles/Types.h"
#include "engine/physics/Types.h"
#include "engine/render/Graphics.h"
#include "engine/render/Types.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Types.h"
#include "engine/sound/Device.h"
#include "engine/sound/Studio.h"
#include "engine/sound/Types.h"
#include "engine/text/Types.h"
#include "engine/video/Types.h"
#include "engine/web/Types.h"
#include "engine/web/Web.h"

namespace engine::Program {

void Start(const Options& options) {
    Log::SetMainThread();
    RegisterSceneTypes();
    RegisterWebTypes();
    RegisterBundleTypes();
    RegisterRenderTypes();
    RegisterTextTypes();
    RegisterCanvasTypes();
    RegisterParticleTypes();
    RegisterMotionTypes();
    RegisterPhysicsTypes();
    RegisterSoundTypes();
    RegisterVideoTypes();

    Application::SetUp(options.application);
    Window::Open(options.window);
    if (!options.silent) SoundDevice::Open();
    Host::Start();
    Graphics::Start();
}

void Run(const std::function<bool()>& go) {
    using Clock = std::chrono::steady_clock;
    Clock::time_point next = Clock::now();
    // The ending is tested first, so `go` isn't asked once the application has ended. If it says
    // no at once, no frame runs.
    while (Application::Ended() == Application::Ending::None && (!go || go())) {
        Frame::Run();
        int rate = Frame::TargetFrameRate();
        // Without a limit the next frame follows at once. `next` falls behind meanwhile, and the
        // max below catches that up when a rate returns.
        if (rate <= 0) continue;
        // A rate of 60 adds 16,666,666 ns to the planned time, not to the present one, so small
        // delays in waking don't add up.
        next += std::chrono::nanoseconds(1'000'000'000 / rate);
        // After a slow frame there is nothing to catch up with.
        next = std::max(next, Clock::now());
        std::this_thread::sleep_until(next);
    }
}

void Stop() {
    Host::Finish();
    Frame::Clear();
    Studio::Release();
    Graphics::Stop();
    Host::Stop();
    BundleLoad::Stop();
    Web::Stop();
    Window::Close();
}

}  // namespace engine::Program
