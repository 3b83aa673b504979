#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <utility>

#include <malloc.h>

#include "Console.h"
#include "Options.h"
#include "client/log/CrashLog.h"
#include "core/parallel/WorkerGroup.h"
#include "engine/files/File.h"
#include "engine/graphics/Texture.h"
#include "engine/host/Input.h"
#include "engine/host/Screen.h"
#include "engine/log/Error.h"
#include "engine/objects/Guard.h"
#include "engine/program/Program.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "host/Game.h"
#include "packer/FolderLock.h"

namespace {

void SavePicture(const std::string& path) {
    engine::Handle<engine::Texture2D> picture = engine::Graphics::Capture();
    engine::File::Write(path, picture->EncodePng());
    engine::DestroyImmediate(picture);
    std::printf("The picture is in %s\n", path.c_str());
}

/// False where the start needs an answer, and nobody is there to give one, or doesn't come to an end.
bool WaitFor(const Options& options, const sample::Game& game) {
    constexpr double kSlowestStart = 120;  // what goes wrong then can be seen in the picture
    const double latest = engine::Time::RealSeconds() + kSlowestStart;
    const auto isStuck = [&] { return options.headless && game.IsAsking(); };
    engine::Program::Run([&] { return !game.IsShown() && !isStuck() && engine::Time::RealSeconds() < latest; });
    return !isStuck() && engine::Time::RealSeconds() < latest;
}

/// It and RunFrames give false where something went wrong.
bool PlayOn(const Options& options, const sample::Game& game) {
    const double begin = engine::Time::RealSeconds();
    auto tap = options.taps.begin();
    const auto isStuck = [&] { return options.headless && tap == options.taps.end() && game.IsAsking(); };
    engine::Program::Run([&] {
        const double seconds = engine::Time::RealSeconds() - begin;
        for (; tap != options.taps.end() && tap->seconds <= seconds; ++tap)
            engine::Input::PlayTap({tap->x, static_cast<float>(engine::Screen::Height()) - tap->y});
        return !isStuck() && (!options.seconds || seconds < *options.seconds);
    });
    return !isStuck();
}

/// The picture can only be read until the window shows it, so it is taken within the last frame.
bool RunFrames(const Options& options, const sample::Game& game) {
    const bool waits = options.seconds && !options.shot.empty();
    bool isWell = (!waits || WaitFor(options, game)) && PlayOn(options, game);
    if (options.shot.empty()) return isWell;
    engine::Frame::AddStep(engine::Phase::EndOfFrame, [&] {
        isWell = engine::Guard("the picture", [&] { SavePicture(options.shot); }) && isWell;
    });
    engine::Frame::Run();
    return isWell;
}

/// Beside the program, which may have been built anew since it started.
std::string GameFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "game";
}

/// What one frame gives back, the next one needs again: the system would take it and clear it each time.
void KeepMemory() {
    mallopt(M_TRIM_THRESHOLD, 32 << 20);
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
}

}  // namespace

int main(int count, char** arguments) {
    Options options;
    try {
        options = ReadOptions(count, arguments);
    } catch (const engine::ArgumentError& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), kUsage);
        return 2;
    }
    if (options.help) {
        std::fputs(kUsage, stdout);
        return 0;
    }
    int result = 0;
    try {
        const std::string folder = options.folder.empty() ? GameFolder() : options.folder;
        sample::LockFolder(folder);
        KeepMemory();
        StartConsole(folder + "/log.txt");
        client::CrashLog crashes;
        sample::Game game(folder);
        engine::Program::Options program;
        program.window = {"The Lighthouse", options.width, options.height, options.headless};
        program.application.platform = options.platform;
        game.ReadySettings(program.application);
        engine::Program::Start(program);
        if (engine::Window::IsHeadless() && !std::exchange(options.headless, true))
            std::puts("There is no display here, so the game is drawn off-screen, as with --headless.");
        // Nobody can close a window that isn't there.
        if (options.headless && !options.shot.empty() && !options.seconds) options.seconds = 5;
        game.isWatched = !options.headless;
        game.isChart = options.chart;
        game.isDisplay = options.display;
        game.Start();
        result = RunFrames(options, game) ? 0 : 1;
        CloseConsole();
        engine::Program::Stop();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The client can't run: %s\n", error.what());
        std::fflush(nullptr);
        std::_Exit(1);  // its threads may still run, and must not see the program taken apart
    }
    const bool idle = core::WorkerGroup::JoinAbandoned(5);
    if (engine::Application::Ended() == engine::Application::Ending::Restart) engine::Application::Relaunch();
    if (!idle) std::_Exit(result);  // a job that still runs must not see the program taken apart
    return result;
}
