/*
 * Listens to the engine's console and passes errors and exceptions to the client's log, the click
 * stream and, for at most the first three, the error reports. HandleLog counts messages over a
 * window of frames that Update clears; passing a limit ends logging. Update also watches for the
 * corner gesture that IsUpLoad counts. Uploads take their own path: the send methods build form
 * fields, Post sends them, and OnHttpBack waits for the answer and raises the end event.
 */
#include "client/events/LogCatch.h"

#include <algorithm>
#include <random>

#include "client/config/BuildConfig.h"
#include "client/events/ClickStreamMgr.h"
#include "client/global/GlobalEvent.h"
#include "client/log/CLog.h"
#include "core/web/HttpUtils.h"
#include "engine/files/File.h"
#include "engine/host/Input.h"
#include "engine/host/Screen.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Time.h"
#include "engine/web/WebRequest.h"

namespace client {

using engine::LogType;

ENGINE_DEFINE(LogCatch, engine::Component, "CCore.Log.LogCatch") {
    type.Member("checkLogFrameCount", &LogCatch::checkLogFrameCount)
        .Member("maxFrameLogNum", &LogCatch::maxFrameLogNum)
        .Member("maxFrameLogNumError", &LogCatch::maxFrameLogNumError)
        .Member("lastLogStrings", &LogCatch::lastLogStrings)
        .Member("maxSameLogNum", &LogCatch::maxSameLogNum)
        .Member("sameLogNum", &LogCatch::sameLogNum)
        .Member("_sameLogSetIdx", &LogCatch::_sameLogSetIdx)
        .Method("SetPlayerID", &LogCatch::SetPlayerID)
        .Method("SetPlayerName", &LogCatch::SetPlayerName)
        .Method("SendLog", &LogCatch::SendLog)
        .Method("RequestHttpLog", &LogCatch::RequestHttpLog)
        .Method("SendPlayerLog", &LogCatch::SendPlayerLog)
        .Method("IsUpLoad", &LogCatch::IsUpLoad);
}

void LogCatch::Awake() {
    Instance = this;
    sessionId_ = std::to_string(std::random_device()());
    listener_ = engine::Log::AddListener([this](const engine::Log::Message& message) { HandleLog(message); });
}

void LogCatch::OnDestroy() {
    engine::Log::RemoveListener(listener_);
}

void LogCatch::HandleLog(const engine::Log::Message& message) {
    if (!logEnabled || isHandlerLogNow) return;
    // The flag drops messages that the handlers log themselves, which would otherwise lead back in
    // here. The destructor clears it even when a handler throws.
    struct Handling {
        Handling() { isHandlerLogNow = true; }
        ~Handling() { isHandlerLogNow = false; }
    } handling;
    if (message.type == LogType::Error || message.type == LogType::Exception) {
        HandleError(message);
    } else if (message.type != LogType::Assert && ++messageCount_ > maxFrameLogNumError) {
        messageCount_ = 0;
        StopLogging();
        CLog::InfoNoLog("输出太频繁，现屏蔽输出。按OK后看下报什么错，要重开游戏");
    }
    ShowMessage(message);
}

void LogCatch::HandleError(const engine::Log::Message& message) {
    // Slots without a text match no message. Repeats need not be adjacent: A, B, A, B leaves
    // sameLogNum at 2, and an error that is not in the list sets it back to 0.
    if (std::ranges::find(lastLogStrings, message.text) != lastLogStrings.end()) {
        ++sameLogNum;
    } else {
        sameLogNum = 0;
        const auto size = static_cast<int>(lastLogStrings.size());  // scripts may change both
        if (_sameLogSetIdx >= 0 && _sameLogSetIdx < size)
            lastLogStrings[static_cast<std::size_t>(_sameLogSetIdx)] = message.text;
        // With three slots the index goes 0, 1, 2, 0, so the oldest text is overwritten. An empty
        // list keeps 0, as a remainder by zero is undefined.
        _sameLogSetIdx = size > 0 ? (_sameLogSetIdx + 1) % size : 0;
    }
    if (++errorCount_ > maxFrameLogNum || sameLogNum > maxSameLogNum) {
        errorCount_ = 0;
        StopLogging();
        CLog::ErrorNoLog("错误输出太频繁，现屏蔽输出。按OK后看下报什么错，要重开游戏");
    }
    CLog::ErrorNoLog(message.text);
    if (!message.stackTrace.empty()) CLog::ErrorNoLog(message.stackTrace);
    const std::string text = message.text + " strackTrace:" + message.stackTrace;
    ClickStreamMgr::AppedClickStreamStr(text);
    // The count rises first, so an error while the player is away uses up one of the three
    // ordinals too.
    if (++reportedErrorCount_ <= 3 && isFocus) ReportFirstError(text, reportedErrorCount_);
}

void LogCatch::StopLogging() {
    engine::Log::SetEnabled(false);
    logEnabled = false;
}

void LogCatch::Update() {
    if (++frameCounter_ > checkLogFrameCount) frameCounter_ = errorCount_ = messageCount_ = 0;
    const std::size_t touches = engine::Input::Touches().size();
    if (touches > 3 && gestureArmed_ && IsUpLoad()) {
        CLog::Pause pause;
        OpenUpLoadLogView(CLog::GetLogFiles());
    }
    if (touches == 0) gestureArmed_ = true;
}

bool LogCatch::IsUpLoad() {
    const auto width = static_cast<float>(engine::Screen::Width()),
               height = static_cast<float>(engine::Screen::Height());
    unsigned corners = 0;
    for (const engine::Touch& touch : engine::Input::Touches()) {
        const float x = touch.position.x / width, y = touch.position.y / height;
        // The right half adds 2 and the larger y adds 1, so x 0.9, y 0.1 sets bit 2. Only fingers
        // in four different corners give 0b1111.
        if ((x < 0.2f || x > 0.8f) && (y < 0.2f || y > 0.8f)) corners |= 1u << (2 * (x > 0.5f) + (y > 0.5f));
    }
    if (corners != 0b1111) return false;
    // Update asks again only after a frame without touches, so fingers that stay down count as one
    // press.
    gestureArmed_ = false;
    const double now = engine::Time::RealSeconds();
    if (gestureCount_ == 0) {
        gestureStartTime_ = now;
        gestureCount_ = 1;
        return false;
    }
    const bool isInTime = now - gestureStartTime_ < 2;
    // Within two seconds of the first press the count goes 1, 2, 0, and the return to 0 marks the
    // third. A late press sets 0 and is not taken as a new first one.
    gestureCount_ = isInTime ? (gestureCount_ + 1) % 3 : 0;
    return isInTime && gestureCount_ == 0;
}

void LogCatch::SendLog(const std::string& text) {
    RequestHttpLog(playerId_.empty() ? sessionId_ : playerId_, text);
}

void LogCatch::RequestHttpLog(const std::string& gid, const std::string& text) {
    Post({{"gid", gid}, {"key2", text}}, "SendLog");
}

void LogCatch::SendPlayerLog(const std::string& path) {
    // Without a separator, npos + 1 wraps to 0 and keeps the whole path. The name ends at its
    // first dot, so logs/a.b.txt gives "a".
    std::string name = path.substr(path.find_last_of("/\\") + 1);
    name = name.substr(0, name.find('.'));
    const std::string gid = core::HttpUtils::DeviceId() + "_" + playerName_ + "_" + playerId_ + "_" + name + "_" +
                            std::to_string(std::random_device()() % 10);
    engine::Log::Info("SendPlayerLog " + BuildConfig::uploadLogUrl + " " + path + " " + gid);
    std::string text;
    {
        CLog::Pause pause;
        text = engine::File::ReadText(path);
    }
    Post({{"gid", gid}, {"Log", std::move(text)}}, path);
}

void LogCatch::Post(std::vector<std::pair<std::string, std::string>> fields, std::string tag) {
    auto request = std::make_shared<engine::WebRequest>(engine::WebCall::PostForm(BuildConfig::uploadLogUrl, fields));
    request->Send();
    StartRoutine(OnHttpBack(std::move(request), std::move(tag)));
}

// Takes its arguments by value, as the coroutine outlives the call and references could dangle by
// the time the request is done.
engine::Routine LogCatch::OnHttpBack(std::shared_ptr<engine::WebRequest> request, std::string tag) {
    co_await request;
    if (request->ErrorText().empty()) {
        engine::Log::Info("SendPlayerLog OK " + request->call.url);
        engine::Log::Info(request->Text());
    } else {
        engine::Log::Error("SendPlayerLog Error " + request->call.url + " " + request->ErrorText());
    }
    if (GlobalEventManager::Instance) GlobalEventManager::Instance->RaiseEventString("SendPlayerLogEnd", tag);
}

}  // namespace client
