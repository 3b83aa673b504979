#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/OnDemand.h"
#include "engine/canvas/Canvas.h"
#include "startup/chain/InitCommandQueue.h"
#include "startup/first/FirstLoadingView.h"

namespace net {
class HttpGetRequest;
}

namespace startup {

/// The client's first screen, and the driver of its start: it runs the steps, and then the scripts take over.
///
/// Made at its first use, from a downloaded template or the built-in one. The scripts hide it, and unload it in
/// the end; the next use makes a new one.
class FirstMeet : public engine::Component, public FirstScreen {
    ENGINE_TYPE(FirstMeet);

private:
    static FirstMeet& Find();

public:
    static constexpr core::OnDemand<FirstMeet, &Find> Instance{};
    static bool HasInstance() { return bool(instance_); }
    /// Nobody has used it since the last Unload.
    static inline bool IsDestory = false;

    /// Once in a run.
    void StartChain();
    /// Looks for updates while the game runs. It takes the place of a chain that still runs.
    void ReCheckJinHua();
    /// Forgets the steps that are left, and ends their downloads.
    void StopChain();

    void HideView(float delay);
    static void Unload();

    void ShowLoading(const std::string& text, int mode, float seconds) override;
    void SetDesc(const std::string& text) override { loadingview->SetDesc(text); }
    void SetProgress(float progress) override { loadingview->SetProgress(progress); }
    void StopTimedProgress() override { loadingview->StopTimedProgress(); }
    void LoadDefaultBackground() override { loadingview->LoadDefaultBackground(); }
    void ApplyLayout() override;

    void StartLoader(std::string url, WebRequestDoneHandler onDone, int timeout, bool addTimestamp) override;
    void StartLoaderWithMultiRequest(std::vector<std::string> urls, WebRequestDoneHandler onDone, int timeout,
                                     bool addTimestamp) override;
    void StopLoader() override;
    /// Of the load that runs. One with several addresses runs until it is stopped.
    std::optional<std::string> GetLoadingUrl() const;
    /// Of the single download, 1 when it is done; none without one.
    static std::optional<float> DownloadProgress();

    void ShowAlert(const std::string& content, AlertButtonHandler onOk, AlertButtonHandler onCancel,
                   const std::string& okText, const std::string& cancelText) override;
    void RunRoutine(engine::Routine routine) override { StartRoutine(std::move(routine)); }

    // The template fills these.
    engine::Handle<engine::Canvas> mCanvas;
    engine::Handle<FirstLoadingView> loadingview;

    void Awake() override;
    /// A finger that stays for a moment sends the log, until the player has come to the choice of servers.
    void Update() override;

private:
    static engine::Routine WakeView(engine::Handle<FirstLoadingView> view);
    static engine::Routine Hide(FirstMeet* screen, double delay);
    std::shared_ptr<net::HttpGetRequest> Load(const std::string& url, int timeout, WebRequestDoneHandler onDone,
                                              std::optional<std::int64_t> bodyLimit = {});
    /// Logs which load is in the way.
    bool IsBusy(const std::string& wanted) const;
    void UploadLog();

    static inline engine::Handle<FirstMeet> instance_;
    InitCommandQueue commandQueue_;
    std::shared_ptr<net::HttpGetRequest> webRequest_;
    std::optional<std::string> currentUrl_;  ///< until the download is done
    std::vector<std::shared_ptr<net::HttpGetRequest>> webRequests_;
    std::optional<std::vector<std::string>> currentUrls_;
    int touchCount_ = 0;
    double lastTouchTime_ = 0;
    bool isUploading_ = false;
};

}  // namespace startup
