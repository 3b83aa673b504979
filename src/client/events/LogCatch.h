#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/log/Log.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Handle.h"
#include "engine/scene/Component.h"

namespace engine {
class WebRequest;
}

namespace client {

/// Takes errors from the engine's console to the client's log, the click stream and the error reports, and
/// uploads logs to the address of the build configuration.
///
/// Lives on the root node. A flood of messages ends the console and the capture for the rest of the run.
/// Three presses with a finger in each corner of the screen, within two seconds, open the scripts' view for
/// uploads.
class LogCatch : public engine::Component {
    ENGINE_TYPE(LogCatch);

public:
    static inline engine::Handle<LogCatch> Instance;
    static inline bool logEnabled = true, isHandlerLogNow = false;
    /// Errors are reported only while the player is at the client. Whoever hears of the focus sets it.
    static inline bool isFocus = true;

    static inline engine::Delegate<void(const std::vector<std::string>& paths)> OpenUpLoadLogView;
    /// For the first three errors of a run: the text, and 1 to 3.
    static inline engine::Delegate<void(const std::string& text, int ordinal)> ReportFirstError;
    /// Every message, for the developers' panel.
    static inline engine::Delegate<void(const engine::Log::Message&)> ShowMessage;

    void SetPlayerID(const std::string& id) { playerId_ = id; }
    void SetPlayerName(const std::string& name) { playerName_ = name; }

    // The global event "SendPlayerLogEnd" tells of the end of each upload, whatever the outcome, with
    // "SendLog" or the file's path.

    void SendLog(const std::string& text);
    void RequestHttpLog(const std::string& gid, const std::string& text);
    /// Throws engine::FileError where the file can't be read.
    void SendPlayerLog(const std::string& path);
    /// What follows a request of the scripts' own, too.
    static engine::Routine OnHttpBack(std::shared_ptr<engine::WebRequest> request, std::string tag);

    /// Counts the presses: true for the third one.
    bool IsUpLoad();

    /// A window is one frame longer than this.
    int checkLogFrameCount = 10;
    int maxFrameLogNum = 100;        ///< errors in a window
    int maxFrameLogNumError = 2000;  ///< other messages in a window
    int maxSameLogNum = 30;          ///< repeats of recent errors
    int sameLogNum = 0;
    std::vector<std::optional<std::string>> lastLogStrings{3};
    int _sameLogSetIdx = 0;  ///< the one that the next new error replaces

    void Awake() override;
    void Update() override;
    void OnDestroy() override;

private:
    void HandleLog(const engine::Log::Message& message);
    void HandleError(const engine::Log::Message& message);
    void Post(std::vector<std::pair<std::string, std::string>> fields, std::string tag);
    /// The console has said too much.
    static void StopLogging();

    std::string playerId_, playerName_, sessionId_;
    int listener_ = 0;
    int frameCounter_ = 0, errorCount_ = 0, messageCount_ = 0, reportedErrorCount_ = 0;
    bool gestureArmed_ = true;
    int gestureCount_ = 0;
    double gestureStartTime_ = 0;
};

}  // namespace client
