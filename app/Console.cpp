/*
 * Sends the log to two places: the writer puts each line it gets into the file, and repeats on
 * stderr those that aren't routine. For an error without a traceback a listener adds the script
 * functions that are running. StartConsole installs both, and they keep the file's handle;
 * CloseConsole only sets a flag that the writer reads at each line, so it takes effect from the
 * next line on.
 */
#include "Console.h"

#include <cstdio>
#include <filesystem>
#include <sstream>

#include "engine/log/Error.h"
#include "engine/log/LogWriter.h"
#include "script/calls/CsCallLuaMgr.h"

namespace {

bool s_isClosing = false;

/// The scripts' functions that are running, a line each.
std::string CallingScripts() {
    std::istringstream track(script::CsCallLuaMgr::GetTrack());
    std::string callers;
    // Lua begins a traceback with a heading that has no tab, so that falls away here, as do the
    // frames of C functions.
    for (std::string line; std::getline(track, line);)
        if (line.starts_with('\t') && !line.starts_with("\t[C]")) callers += line + "\n";
    return callers;
}

}  // namespace

void StartConsole(const std::string& logFile) {
    std::filesystem::create_directories(std::filesystem::path(logFile).parent_path());
    std::FILE* file = std::fopen(logFile.c_str(), "w");  // open until the program ends
    if (!file) throw engine::FileError("can't write " + logFile);
    // With line buffering a finished line is handed on at once, so a crash loses at most the line
    // being written. It has to come before the first write to the file.
    for (std::FILE* output : {file, stdout}) std::setvbuf(output, nullptr, _IOLBF, BUFSIZ);
    engine::Log::SetWriter([file](engine::LogType type, std::string_view line) {
        std::fwrite(line.data(), 1, line.size(), file);
        const bool isRoutine = type == engine::LogType::Info || (type == engine::LogType::Warning && s_isClosing);
        if (!isRoutine) std::fwrite(line.data(), 1, line.size(), stderr);
    });
    engine::Log::AddListener([file](const engine::Log::Message& message) {
        // An error that brings its own traceback would otherwise list its callers twice.
        if (message.type != engine::LogType::Error || message.text.find("stack traceback:") != message.text.npos)
            return;
        const std::string callers = CallingScripts();
        for (std::FILE* output : {file, stderr}) std::fputs(callers.c_str(), output);
    });
    std::printf("The whole log is in %s\n", logFile.c_str());
}

void CloseConsole() {
    s_isClosing = true;
}
