#pragma once

#include <string>

/// Has the terminal show what goes wrong, and what the game's scripts print; all of the log goes to a file.
/// Throws engine::FileError where the file can't be written.
void StartConsole(const std::string& logFile);
