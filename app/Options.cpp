/*
 * Reads the arguments in one pass from left to right: a later option overwrites an earlier one of
 * its name, while taps add up. Two lambdas share the loop's index and the current name: one
 * fetches the option's value, the other turns text into a number with a lower bound. Whatever
 * can't be used leaves by an exception, so the caller gets either complete options or none. The
 * taps are put in order last, when all are known.
 */
#include "Options.h"

#include <algorithm>
#include <filesystem>
#include <sstream>
#include <string_view>

#include "engine/log/Error.h"
#include "engine/strings/Convert.h"

const char* const kUsage =
    "client [--headless] [--shot FILE] [--seconds N] [--tap SECONDS,X,Y] [--size WIDTHxHEIGHT]\n"
    "       [--platform NAME] [--folder DIR] [--chart] [--scene display]\n"
    "  --headless     draws off-screen\n"
    "  --shot FILE    saves a picture of the last frame; off-screen that is after 5 seconds\n"
    "  --seconds N    ends by itself; with --shot they begin with the game's first screen\n"
    "  --tap S,X,Y    touches the picture's pixel X,Y after S seconds, from when --seconds begin; as often as given\n"
    "  --size WxH     size of the window or picture, 1280x720 unless given\n"
    "  --platform P   what the client is told that it runs on: windows, or android, where the picture becomes as large\n"
    "                 as the game was designed for\n"
    "  --folder DIR   for the game's packs and what the player keeps, \"game\" beside the program unless given\n"
    "  --chart        the sea chart, a flat game of its own\n"
    "  --scene display  buttons that make figures and dress them, for developers, in place of the game\n";

Options ReadOptions(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        std::string_view name = arguments[i];
        // Moves the loop's own index, so that the loop doesn't take the value for an option next.
        // With "--seconds" as the last word the index reaches count, and it throws before anything
        // is read there.
        auto value = [&]() -> std::string_view {
            if (++i == count) throw engine::ArgumentError(std::string(name) + " needs a value");
            return arguments[i];
        };
        // The bound also chooses the type: 0.0 reads a double, 0.0f a float and 1 an int.
        auto number = [&]<class T>(std::string_view text, T least) {
            std::optional<T> read = engine::ParseNumber<T>(text);
            // Written as "not at least" because comparisons with NaN are false: this refuses NaN,
            // where "less than least" would let it pass.
            if (!read || !(*read >= least))
                throw engine::ArgumentError(std::string(name) + " can't be " + std::string(text));
            return *read;
        };
        if (name == "--headless") {
            options.headless = true;
        } else if (name == "--chart") {
            options.chart = true;
        } else if (name == "--scene") {
            if (std::string_view scene = value(); scene != "display")
                throw engine::ArgumentError("there is no scene " + std::string(scene));
            options.display = true;
        } else if (name == "--shot") {
            options.shot = value();
            // Made absolute first, since a bare "a.png" has an empty parent path, which is no
            // directory.
            const auto folder = std::filesystem::absolute(options.shot).parent_path();
            if (!std::filesystem::is_directory(folder))
                throw engine::ArgumentError("there is no folder " + folder.string());
        } else if (name == "--folder") {
            options.folder = std::filesystem::absolute(value());  // files are also named by address
        } else if (name == "--platform") {
            std::string_view platform = value();
            if (platform != "windows" && platform != "android")
                throw engine::ArgumentError("there is no platform " + std::string(platform));
            options.platform =
                platform == "android" ? engine::RuntimePlatform::Android : engine::RuntimePlatform::WindowsPlayer;
        } else if (name == "--seconds") {
            options.seconds = number(value(), 0.0);
        } else if (name == "--tap") {
            const std::string tap(value());
            std::istringstream all(tap);
            std::string seconds, x, y;
            // "2.5,640,360" gives 2.5 seconds, x 640 and y 360. The last getline has no separator,
            // so whatever follows the second comma lands in y; where commas are lacking, the later
            // texts stay empty and go to number() like that.
            std::getline(std::getline(std::getline(all, seconds, ','), x, ','), y);
            options.taps.push_back({number(seconds, 0.0), number(x, 0.0f), number(y, 0.0f)});
        } else if (name == "--size") {
            std::string_view size = value();
            // Without an x, find gives npos and the last index takes its place, which keeps cross
            // + 1 within the text, so substr can't throw. "800" thus becomes the width "80" and an
            // empty height.
            std::size_t cross = std::min(size.find('x'), size.size() - 1);
            options.width = number(size.substr(0, cross), 1);
            options.height = number(size.substr(cross + 1), 1);
        } else if (name == "--help" || name == "-h") {
            options.help = true;
        } else {
            throw engine::ArgumentError("there is no option " + std::string(name));
        }
    }
    // PlayOn walks the taps with an iterator that only moves forward, so an early tap behind a
    // late one would have to wait for it. The sort is stable: taps of the same time stay as they
    // were typed.
    std::ranges::stable_sort(options.taps, {}, &Options::Tap::seconds);
    return options;
}
