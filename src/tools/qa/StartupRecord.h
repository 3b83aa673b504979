#pragma once

#include <string>
#include <vector>

namespace tools {

/// How long each part of a start took. Whoever leads the start marks its stations; with the first scene a file in the
/// player's folder tells them all.
class StartupRecord {
public:
    static void MarkGameStart();
    static void MarkBridgeCreating() { AddEvent("准备创建EngineBridge对象"); }
    static void MarkBridgeReady() { AddEvent("EngineBridge对象初始化完成"); }
    static void MarkLoginUiCreating() { AddEvent("准备创建登陆界面"); }
    static void MarkLoginUiReady() { AddEvent("登陆界面创建完成"); }
    static void MarkRoleSelectUiCreating() { AddEvent("准备创建选角界面"); }
    static void MarkRoleSelectUiReady() { AddEvent("选角界面创建完成"); }
    static void MarkFirstSceneEntering() { AddEvent("准备第一次进入场景"); }
    static void MarkFirstSceneEntered();

    /// With the time since the event before.
    static void AddEvent(const std::string& text);
    static void Mark(const std::string& text);
    static void Log(const std::string& line);
    /// Writes the file and begins anew.
    static void FlushRecord();
    /// Throws engine::FileError where it can't.
    static void WriteRecordFile(const std::string& content);
    static const std::vector<std::string>& Events() { return events_; }

private:
    static inline std::vector<std::string> events_;
    static inline std::string record_;
    static inline double lastEvent_ = 0;  ///< real time
};

}  // namespace tools
