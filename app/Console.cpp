#include "Console.h"

#include <cstdio>
#include <filesystem>

#include "engine/base/Error.h"
#include "engine/base/LogWriter.h"

void StartConsole(const std::string& logFile) {
    std::filesystem::create_directories(std::filesystem::path(logFile).parent_path());
    std::FILE* file = std::fopen(logFile.c_str(), "w");  // open until the program ends
    if (!file) throw engine::FileError("can't write " + logFile);
    for (std::FILE* output : {file, stdout}) std::setvbuf(output, nullptr, _IOLBF, BUFSIZ);
    engine::Log::SetWriter([file](engine::LogType type, std::string_view line) {
        std::fwrite(line.data(), 1, line.size(), file);
        if (type != engine::LogType::Info) std::fwrite(line.data(), 1, line.size(), stderr);
    });
    std::printf("The whole log is in %s\n", logFile.c_str());
}
