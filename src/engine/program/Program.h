#pragma once

#include <functional>

#include "engine/host/Application.h"
#include "engine/window/Window.h"

/// The whole engine layer as one thing that starts, runs frames and stops.
namespace engine::Program {

struct Options {
    Application::Settings application;
    Window::Options window;
    bool silent = false;  ///< sound is worked out but not heard: SoundDevice::LastPlayed has it
};

/// Makes all engine classes known, opens window and sound, and connects input and drawing with the frames.
/// Throws Error where no picture can be drawn.
void Start(const Options& options);

/// Runs frames at the target rate until the application wants to end or `go` says so.
void Run(const std::function<bool()>& go = nullptr);

/// Tells everyone that the client ends, unless that has happened, then destroys all objects and joins all
/// threads of the engine layer. It can be started again.
void Stop();

}  // namespace engine::Program
