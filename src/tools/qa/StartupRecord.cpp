#include "tools/qa/StartupRecord.h"

#include "client/log/LocalTime.h"
#include "core/log/FrameworkLog.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Log.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"

namespace tools {
namespace {

std::string Now() {
    return engine::ToText(static_cast<float>(engine::Time::UnscaledNow()));
}

/// The local time's numbers in a row, without zeros before them.
std::string Stamp() {
    std::string stamp;
    for (const char* part : {"%Y", "%m", "%d", "%H", "%M", "%S"})
        stamp += std::to_string(std::stoi(client::LocalTime(part)));
    return stamp;
}

}  // namespace

void StartupRecord::MarkGameStart() {
    lastEvent_ = engine::Time::RealSeconds();
    AddEvent("游戏开始启动");
}

void StartupRecord::MarkFirstSceneEntered() {
    AddEvent("第一次进入场景完成");
    FlushRecord();
}

void StartupRecord::AddEvent(const std::string& text) {
    const double now = engine::Time::RealSeconds();
    const auto elapsed = static_cast<int>((now - std::exchange(lastEvent_, now)) * 1000);
    events_.push_back("*************time=" + Now() + " :" + text + " elapsedMsec=" + std::to_string(elapsed));
    Log(events_.back());
}

void StartupRecord::Mark(const std::string& text) {
    Log("*time=" + Now() + " :" + text);
}

void StartupRecord::Log(const std::string& line) {
    core::FrameworkLog::Warning(line);
    record_ += line + "\n";
}

void StartupRecord::FlushRecord() {
    WriteRecordFile(std::exchange(record_, {}));
}

void StartupRecord::WriteRecordFile(const std::string& content) {
    const std::string path = engine::Application::PersistentFolder() + "/runtime_record_" + Stamp() + ".txt";
    engine::Log::Info("runtime log path = " + path);
    engine::File::Write(path, content);
}

}  // namespace tools
