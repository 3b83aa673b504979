#pragma once

#include <string>

/// Has the terminal show what goes wrong, and what the game's scripts print; all of the log goes to a file.
/// Throws engine::FileError where the file can't be written.
void StartConsole(const std::string& logFile);
/// From here on it shows errors alone: parts warn of what they close, which is nothing new when the program ends.
void CloseConsole();
