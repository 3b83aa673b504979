#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "Console.h"
#include "Options.h"
#include "core/parallel/WorkerGroup.h"
#include "engine/files/File.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Error.h"
#include "engine/program/Program.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "host/Game.h"

namespace {

void SavePicture(const std::string& path) {
    engine::Handle<engine::Texture2D> picture = engine::Graphics::Capture();
    engine::File::Write(path, picture->EncodePng());
    engine::DestroyImmediate(picture);
    std::printf("The picture is in %s\n", path.c_str());
}

/// The picture can only be read until the window shows it, so it is taken within the last frame.
void RunFrames(const Options& options) {
    double end = options.seconds ? engine::Time::RealSeconds() + *options.seconds : 0;
    engine::Program::Run([&] { return !options.seconds || engine::Time::RealSeconds() < end; });
    if (options.shot.empty()) return;
    engine::Frame::AddStep(engine::Phase::EndOfFrame, [&] { SavePicture(options.shot); });
    engine::Frame::Run();
}

/// Beside the program.
std::string GameFolder() {
    return std::filesystem::canonical("/proc/self/exe").parent_path() / "game";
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
    try {
        const std::string folder = options.folder.empty() ? GameFolder() : options.folder;
        StartConsole(folder + "/log.txt");
        sample::Game game(folder);
        game.isWatched = !options.headless;
        engine::Program::Options program;
        program.window = {"The Lighthouse", options.width, options.height, options.headless};
        program.application.platform = options.platform;
        game.ReadySettings(program.application);
        engine::Program::Start(program);
        game.Start();
        RunFrames(options);
        CloseConsole();
        engine::Program::Stop();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The client can't run: %s\n", error.what());
        std::fflush(nullptr);
        std::_Exit(1);  // its threads may still run, and must not see the program taken apart
    }
    const bool idle = core::WorkerGroup::JoinAbandoned(5);
    if (engine::Application::Ended() == engine::Application::Ending::Restart) engine::Application::Relaunch();
    if (!idle) std::_Exit(0);  // a job that still runs must not see the program taken apart
}
