/*
 * Puts one logger that lives as long as the program behind static calls, and sends the log's files
 * to a server. A line goes to the logger first and then, for Info, to the console. An upload
 * closes the log, reads and sends the files in turn, reopens the log and reports the outcome once.
 */
#include "client/log/CLog.h"

#include <filesystem>
#include <optional>

#include "client/global/GameGlobal.h"
#include "client/log/CLogger.h"
#include "core/files/ClientLog.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/web/WebRequest.h"

namespace client {

const std::shared_ptr<CLogger>& CLog::logger() {
    static const auto& logger =
        *new auto(std::make_shared<CLogger>("clog"));  // what ends with the statics may still log
    return logger;
}

void CLog::Log(std::string_view level, std::string_view message, bool withStack) {
    logger()->Log(level, message, withStack);
}

void CLog::Info(std::string_view message) {
    Log(LevelInfo, message);
    // InKaoShiTime silences the console only; the line has gone to the logger already.
    if (!GameGlobal::InKaoShiTime) engine::Log::Info(message);
}

void CLog::Dispose() {
    logger()->Close();
}
CLog::Pause::~Pause() {
    logger()->Reopen();
}
std::vector<std::string> CLog::GetLogFiles() {
    return logger()->GetLogFiles();
}
std::string CLog::EarlyLogText() {
    return logger()->EarlyLogText();
}

void CLog::Serve() {
    core::ClientLog::OnInfo = &InfoU;
    core::ClientLog::OnWarning = &Warn;
}

engine::Routine CLog::UploadFiles(std::string url, std::string prefix, engine::Delegate<void()> onSuccess,
                                  engine::Delegate<void()> onFail) {
    // An optional, so the pause can end before the callbacks instead of with the routine.
    std::optional<Pause> pause(std::in_place);
    bool hasFailed = false;
    try {
        // Without files nothing is sent and onSuccess runs; a folder that can't be read throws and
        // ends in onFail.
        for (const std::string& path : GetLogFiles()) {
            const std::string name = std::filesystem::path(path).filename();
            engine::WebCall call(url);
            call.parts.push_back({"file_name", prefix + "_" + name, "", ""});
            call.parts.push_back({"file", engine::File::ReadText(path), name, "application/octet-stream"});
            auto request = std::make_shared<engine::WebRequest>(std::move(call));
            request->Send();
            co_await request;
            hasFailed = !request->ErrorText().empty();
            if (hasFailed) break;
        }
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "the upload of the log");
        hasFailed = true;
    }
    // Reopens the log first, so what the callbacks log is kept.
    pause.reset();
    if (hasFailed)
        onFail();
    else
        onSuccess();
}

}  // namespace client
