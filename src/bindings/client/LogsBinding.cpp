#include <filesystem>
#include <optional>

#include "bindings/client/ClientBindings.h"
#include "client/log/BridgeDebuger.h"
#include "client/log/CLog.h"
#include "client/log/CLogger.h"
#include "engine/scene/Routine.h"
#include "script/binder/Binder.h"
#include "script/binder/ScriptDelegate.h"

namespace bindings {

using client::CLog;

namespace {

/// What scripts learn of a log file.
class LogFile {
public:
    explicit LogFile(const std::string& path) : path_(path) {}
    std::string FullName() const { return path_; }
    std::string Name() const { return path_.filename(); }
    double Length() const {
        std::error_code none;
        return std::filesystem::exists(path_, none) ? static_cast<double>(std::filesystem::file_size(path_, none)) : 0;
    }

private:
    std::filesystem::path path_;
};

std::vector<std::shared_ptr<LogFile>> GetLogFiles() {
    std::vector<std::shared_ptr<LogFile>> files;
    for (const std::string& path : CLog::GetLogFiles()) files.push_back(std::make_shared<LogFile>(path));
    return files;
}

/// An upload of the log files that a script drives: it calls Resume once a frame until that gives false.
class LogUpload {
public:
    using Handler = engine::Delegate<void()>;
    LogUpload(std::string url, std::string prefix, Handler onSuccess, Handler onFail)
        : url_(std::move(url)),
          prefix_(std::move(prefix)),
          onSuccess_(std::move(onSuccess)),
          onFail_(std::move(onFail)) {}

    bool Resume() {
        if (routine_)
            routine_->Resume(false);
        else
            routine_ = CLog::UploadFiles(url_, prefix_, onSuccess_, onFail_);
        return !routine_->IsDone();
    }

private:
    const std::string url_, prefix_;
    const Handler onSuccess_, onFail_;
    std::optional<engine::Routine> routine_;
};

std::shared_ptr<LogUpload> UploadFiles(const std::string& url, const std::string& prefix,
                                       const LogUpload::Handler& onSuccess, const LogUpload::Handler& onFail) {
    return std::make_shared<LogUpload>(url, prefix, onSuccess, onFail);
}

}  // namespace

void BindLogs(script::Binder& binder) {
    auto c = binder.cls<CLog>("CCore.Log.CLogLib.CLog");
    c.fn("Debug", &CLog::Debug).fn("Info", &CLog::Info).fn("Warn", &CLog::Warn).fn("Error", &CLog::Error);
    c.fn("SDebug", &CLog::SDebug).fn("SInfo", &CLog::SInfo).fn("SWarn", &CLog::SWarn).fn("SError", &CLog::SError);
    c.fn("InfoU", &CLog::InfoU).fn("InfoNoLog", &CLog::InfoNoLog).fn("ErrorNoLog", &CLog::ErrorNoLog);
    c.fn("GetLogFiles", &GetLogFiles);
    c.fn("UploadFiles", &UploadFiles, nullptr, nullptr);
    c.fn("Dispose", &CLog::Dispose);
    c.ctor();
    c.prop("logger", &CLog::logger);
    binder.cls<client::CLogger>("CCore.Log.CLogLib.CLogger");
    auto f = binder.cls<LogFile>("CCore.Log.CLogLib.LogFile");
    f.fn("ToString", &LogFile::FullName);
    f.prop("FullName", &LogFile::FullName).prop("Name", &LogFile::Name).prop("Length", &LogFile::Length);
    binder.cls<LogUpload>("CCore.Log.CLogLib.LogUpload").fn("Resume", &LogUpload::Resume);

    using D = client::BridgeDebuger;
    auto d = binder.cls<D>("luaBridge.log.BridgeDebuger");
    d.fn("Log", &D::Log).fn("LogError", &D::LogError);
    d.fn("LogWarning", &D::LogWarning).fn("LogEditWarning", &D::LogEditWarning);
    d.fn("SetVexelLoggerEnable", &D::SetEngineLoggerEnable);
    d.ctor();
    d.var("EnableLog", &D::EnableLog).var("LOG_MESSAGE", &D::LOG_MESSAGE);
}

}  // namespace bindings
