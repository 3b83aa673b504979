#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/host/Application.h"

/// What the command line says.
struct Options {
    bool headless = false;
    std::string shot;               ///< file for a picture of the last frame, in a folder that exists
    std::optional<double> seconds;  ///< the run ends after them
    struct Tap {
        double seconds = 0;
        float x = 0, y = 0;  ///< from the picture's upper left
    };
    std::vector<Tap> taps;  ///< of a finger, by their times
    int width = 1280, height = 720;
    std::string folder;  ///< for all files of the game; empty for the usual one
    engine::RuntimePlatform platform = engine::RuntimePlatform::WindowsPlayer;
    bool chart = false;    ///< the sea chart in place of the harbour
    bool display = false;  ///< the developers' buttons for figures in place of the game
    bool help = false;
};

/// Throws engine::ArgumentError with a line for the person at the keyboard.
Options ReadOptions(int count, char** arguments);
extern const char* const kUsage;
