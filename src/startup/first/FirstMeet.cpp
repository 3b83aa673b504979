#include "startup/first/FirstMeet.h"

#include <filesystem>

#include "client/config/BuildConfig.h"
#include "client/config/SplitPackageConst.h"
#include "client/config/StartConfig.h"
#include "client/events/ClickStreamMgr.h"
#include "client/global/GameGlobal.h"
#include "client/log/CLog.h"
#include "client/log/LocalTime.h"
#include "core/web/HttpUtils.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/host/Input.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "net/link/HttpGetRequest.h"
#include "startup/first/FirstAlert.h"
#include "startup/first/FirstTemplates.h"

namespace startup {

using client::BuildConfig;
using client::ClickStreamMgr;
using client::CLog;
using client::GameGlobal;

ENGINE_DEFINE(FirstMeet, engine::Component, "CCore.Main.FirstMeet") {
    type.Stored("mCanvas", &FirstMeet::mCanvas).Stored("loadingview", &FirstMeet::loadingview);
}

// ---- Coming and going ----

namespace {

/// Null where there is no such file, or no screen in it.
FirstMeet* LoadScreen(const std::string& path) {
    if (!std::filesystem::exists(path)) return nullptr;
    engine::AssetBundle* bundle = engine::AssetBundle::LoadFromFile(path);
    if (!bundle) return nullptr;
    const auto* stored = bundle->LoadAsset<engine::Node>("firstmeet");
    engine::Node* node = stored ? stored->Clone() : nullptr;
    bundle->Unload(false);
    FirstMeet* screen = node ? node->GetComponent<FirstMeet>() : nullptr;
    if (screen && screen->loadingview) return screen;
    engine::Log::Error("there is no first screen in " + path);
    if (node) engine::DestroyImmediate(node);
    return nullptr;
}

}  // namespace

FirstMeet& FirstMeet::Find() {
    if (instance_) return *instance_;
    IsDestory = false;
    for (const char* ending : {"", "_v0"}) {
        const std::string path = BuildConfig::GetWritePath() + "/FirstLoading/firstmeet" + ending + ".assetbundle";
        try {
            instance_ = LoadScreen(path);
        } catch (const std::exception& error) {
            engine::Log::Exception(error, path);
        }
        if (instance_) return *instance_;
    }
    ClickStreamMgr::SendClickStream(600);
    instance_ = FirstTemplates::MakeFirstMeet()->GetComponent<FirstMeet>();
    return *instance_;
}

engine::Routine FirstMeet::WakeView(engine::Handle<FirstLoadingView> view) {
    engine::Seconds moment(0.6);
    co_await moment;
    view->GetNode().SetActive(true);
}

void FirstMeet::Awake() {
    FirstScreen::Find = []() -> FirstScreen& { return *FirstMeet::Instance; };
    if (!loadingview) return;
    loadingview->Prepare();
    loadingview->GetNode().SetActive(false);
    StartRoutine(WakeView(loadingview));
}

engine::Routine FirstMeet::Hide(FirstMeet* screen, double delay) {
    engine::Seconds moment(delay);
    co_await moment;
    screen->GetNode().SetActive(false);
}

void FirstMeet::HideView(float delay) {
    if (GetNode().ActiveInHierarchy()) StartRoutine(Hide(this, delay));
}

void FirstMeet::Unload() {
    ClickStreamMgr::SendClickStream(700);
    if (!instance_) return;
    FirstTemplates::DestroyWithAssets(instance_->GetNode());
    IsDestory = true;
}

// ---- What the steps show ----

void FirstMeet::ShowLoading(const std::string& text, int mode, float seconds) {
    SetDesc(text);
    if (mode == 1) {
        StopTimedProgress();
        SetProgress(1);
    } else {
        loadingview->StartTimedProgress(seconds);
    }
    GetNode().SetActive(true);
    ApplyLayout();
}

void FirstMeet::ApplyLayout() {
    if (client::StartConfig::IsKaoShiDefault())
        loadingview->ApplyReviewLayout();
    else
        loadingview->ApplyNormalLayout();
}

void FirstMeet::ShowAlert(const std::string& content, AlertButtonHandler onOk, AlertButtonHandler onCancel,
                          const std::string& okText, const std::string& cancelText) {
    FirstAlert::Show(content, std::move(onOk), std::move(onCancel), "提示", okText, cancelText);
}

// ---- Downloads ----

std::optional<std::string> FirstMeet::GetLoadingUrl() const {
    if (currentUrl_) return currentUrl_;
    if (!currentUrls_) return std::nullopt;
    return currentUrls_->empty() ? "urlerror" : currentUrls_->front();
}

std::optional<float> FirstMeet::DownloadProgress() {
    if (!instance_ || !instance_->webRequest_) return std::nullopt;
    return instance_->currentUrl_ ? instance_->webRequest_->downloadProgress() : 1;
}

std::shared_ptr<net::HttpGetRequest> FirstMeet::Load(const std::string& url, int timeout, WebRequestDoneHandler onDone,
                                                     std::optional<std::int64_t> bodyLimit) {
    const int tries = 3 * static_cast<int>(BuildConfig::cdnIpAddressList.size());
    auto request = net::HttpGetRequest::Get(url, tries, timeout);
    request->bodyLimit = bodyLimit;
    StartRoutine(request->SendRequest(std::move(onDone)));
    return request;
}

namespace {

std::string Stamped(std::string url, bool addTimestamp) {
    return addTimestamp ? url + "?" + client::LocalTime("%Y%m%d%I%M%S") : url;
}

}  // namespace

bool FirstMeet::IsBusy(const std::string& wanted) const {
    const auto running = GetLoadingUrl();
    if (running) engine::Log::Error("FirstLoader冲突！正在加载" + *running + "中，  无法加载：" + wanted);
    return running.has_value();
}

void FirstMeet::StartLoader(std::string url, WebRequestDoneHandler onDone, int timeout, bool addTimestamp) {
    StopTimedProgress();
    if (IsBusy(url)) return;
    currentUrl_ = Stamped(std::move(url), addTimestamp);
    CLog::Info("StartLoader " + *currentUrl_);
    webRequest_ = Load(*currentUrl_, timeout, [this, onDone](std::shared_ptr<engine::WebRequest> request) {
        currentUrl_.reset();  // the next load may begin in the call
        onDone(request);
    });
}

void FirstMeet::StartLoaderWithMultiRequest(std::vector<std::string> urls, WebRequestDoneHandler onDone, int timeout,
                                            bool addTimestamp) {
    std::string wanted;
    for (const std::string& url : urls) wanted += url + " ";
    if (IsBusy(wanted)) return;
    constexpr std::int64_t kLongestText = 1 << 20;
    for (std::string& url : urls) url = Stamped(std::move(url), addTimestamp);
    currentUrls_ = urls;
    for (const std::string& url : urls) {
        CLog::Info("StartLoaderWithMultiRequest=" + url);
        webRequests_.push_back(Load(url, timeout, onDone, kLongestText));
    }
}

void FirstMeet::StopLoader() {
    if (webRequest_) webRequest_->Dispose();
    for (const auto& request : webRequests_) request->Dispose();
    if (webRequest_ || currentUrls_) SetProgress(1);
    webRequest_ = nullptr;
    currentUrl_.reset();
    webRequests_.clear();
    currentUrls_.reset();
}

// ---- The log of a start that went wrong ----

void FirstMeet::Update() {
    if (GameGlobal::HasEnterSelectServer() || engine::Input::Touches().empty()) return;
    const double now = engine::Time::RealSeconds();
    constexpr double kWindow = 3;
    constexpr int kFrames = 4;
    if (now - lastTouchTime_ > kWindow) {
        touchCount_ = 1;
        lastTouchTime_ = now;
    } else if (++touchCount_ > kFrames) {
        touchCount_ = 0;
        lastTouchTime_ = now;
        UploadLog();
    }
}

void FirstMeet::UploadLog() {
    const std::string log = CLog::EarlyLogText();
    if (log.empty() || std::exchange(isUploading_, true)) return;
    engine::Log::Info("UpdateLoadClientCLog");
    const auto onSent = [screen = engine::Handle<FirstMeet>(this)](const std::string&, const std::string&) {
        if (screen) screen->isUploading_ = false;
    };
    core::HttpUtils::Instance->PostWebRequestAsync(client::SplitPackageConst::BSD_URL, log, onSent);
}

}  // namespace startup
