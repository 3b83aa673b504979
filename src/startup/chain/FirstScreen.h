#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Delegate.h"

namespace engine {
class Routine;
class WebRequest;
}  // namespace engine

namespace startup {

using AlertButtonHandler = engine::Delegate<void()>;
/// Gets the request as it ended. ErrorText tells whether it failed; take what you need before StopLoader.
using WebRequestDoneHandler = engine::Delegate<void(std::shared_ptr<engine::WebRequest>)>;

/// What the player sees during the start, and what its steps load and ask with. FirstMeet is the real one.
class FirstScreen {
public:
    /// The live one, made anew where the scripts have unloaded it. FirstMeet fills this in.
    static inline std::function<FirstScreen&()> Find;

    // ---- Progress ----

    /// Shows the screen with a text. The bar fills itself within that time, or is full at once in mode 1.
    virtual void ShowLoading(const std::string& text, int mode, float seconds) = 0;
    virtual void SetDesc(const std::string& text) = 0;
    virtual void SetProgress(float progress) = 0;
    virtual void StopTimedProgress() = 0;
    virtual void LoadDefaultBackground() = 0;
    /// Shows less while the client is under review.
    virtual void ApplyLayout() = 0;

    // ---- Downloads, one load at a time ----

    /// Gets a file into memory, from one content server after the other. `timeout` is seconds for each try, 0
    /// for none. The stamp in the address keeps caches out. While another load runs it is refused: logged, and
    /// never called back.
    virtual void StartLoader(std::string url, WebRequestDoneHandler onDone, int timeout, bool addTimestamp) = 0;
    /// Small texts, up to 1 MB, all at once. Each one calls back, until StopLoader, which has to end the load.
    virtual void StartLoaderWithMultiRequest(std::vector<std::string> urls, WebRequestDoneHandler onDone, int timeout,
                                             bool addTimestamp) = 0;
    /// What still runs never calls back.
    virtual void StopLoader() = 0;

    // ---- Questions ----

    /// Without `onCancel` there is one button.
    virtual void ShowAlert(const std::string& content, AlertButtonHandler onOk, AlertButtonHandler onCancel = {},
                           const std::string& okText = "重试", const std::string& cancelText = "取消") = 0;
    void ShowNetworkAlert(const std::string& errorCode, AlertButtonHandler onRetry);
    /// A file can't be stored. All that is left is to quit.
    void ShowSaveFailedAlert(const std::string& errorCode);
    /// Comes again and again.
    void ShowUnpackFailedAlert();
    void ShowRestartForUpdateAlert(AlertButtonHandler onOk);
    /// In development runs the player is told what was thrown, with file and line where a script did it.
    static inline bool ShowCauses = false;
    /// This start can't go on for that reason. A new one may: it repairs the files that were broken.
    void ShowStartFailedAlert(const std::string& reason);
    /// Goes on at once, or once the player agrees to a download of that size. Else it quits.
    void AskForDownload(std::int64_t bytes, AlertButtonHandler onGo);

    // ---- The end of the run ----

    static void QuitGame();
    /// In a second, after `onRestart`.
    void RestartSoon(AlertButtonHandler onRestart = {});

    /// Ends with the screen.
    virtual void RunRoutine(engine::Routine routine) = 0;

protected:
    ~FirstScreen() = default;
};

}  // namespace startup
