#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include <gmock/gmock.h>

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "core/parallel/Waiting.h"
#include "engine/host/Application.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"
#include "engine/web/WebRequest.h"
#include "startup/chain/InitCommandQueue.h"

namespace startup {

/// Notes what steps show, and lets a test answer downloads and press buttons.
class FakeScreen : public FirstScreen {
public:
    void ShowLoading(const std::string& text, int, float) override { shown = text; }
    void SetDesc(const std::string& text) override { shown = text; }
    void SetProgress(float) override {}
    void StopTimedProgress() override {}
    void LoadDefaultBackground() override {}
    void ApplyLayout() override {}

    void StartLoader(std::string url, WebRequestDoneHandler onDone, int timeout, bool addTimestamp) override {
        StartLoaderWithMultiRequest({std::move(url)}, std::move(onDone), timeout, addTimestamp);
    }
    void StartLoaderWithMultiRequest(std::vector<std::string> wanted, WebRequestDoneHandler onDone, int,
                                     bool) override {
        ASSERT_THAT(urls, testing::IsEmpty()) << "another load still runs";
        urls = std::move(wanted);
        onAnswer = std::move(onDone);
    }
    void StopLoader() override {
        urls.clear();
        onAnswer = {};
    }
    void ShowAlert(const std::string& content, AlertButtonHandler onOkay, AlertButtonHandler onCancelled,
                   const std::string&, const std::string&) override {
        alert = content;
        onOk = std::move(onOkay);
        onCancel = std::move(onCancelled);
    }
    void RunRoutine(engine::Routine routine) override { routines.push_back(std::move(routine)); }

    /// A missing file is a failure.
    void Answer(const std::string& file) {
        auto request = std::make_shared<engine::WebRequest>(std::filesystem::absolute(file).string());
        request->Send();
        while (!request->IsDone()) engine::Frame::Run();
        onAnswer(request);
    }
    /// Presses the alert's button and gives the text that it had.
    std::string PressOk() {
        std::exchange(onOk, {})();
        return std::exchange(alert, {});
    }

    std::string shown, alert;
    AlertButtonHandler onOk, onCancel;
    std::vector<std::string> urls;
    WebRequestDoneHandler onAnswer;
    std::vector<engine::Routine> routines;
};

/// A client whose reports only go to the log.
class StepsFixture : public testing::Test {
protected:
    StepsFixture() {
        std::filesystem::remove_all("w");
        engine::Application::SetUp({.persistentFolder = std::filesystem::absolute("w")});
        client::BuildConfig::isInnerNet = true;
        client::BuildConfig::fuhua = true;
        FirstScreen::Find = [this]() -> FirstScreen& { return screen; };
        queue.onAllComplete = [this] { ++completed; };
    }
    ~StepsFixture() override { client::BuildConfig::isInnerNet = client::BuildConfig::fuhua = false; }

    /// The codes that were reported, and the queue's own lines.
    std::string Take() {
        std::string text;
        for (const std::string& line : log.Take()) {
            constexpr std::string_view kClick = "ClickStream3 ", kQueue = "InitCommandQueue ";
            if (line.starts_with(kClick)) text += line.substr(kClick.size()) + " ";
            if (line.starts_with(kQueue)) text += line.substr(kQueue.size()) + " ";
        }
        return text;
    }

    core::LogLines log;
    FakeScreen screen;
    InitCommandQueue queue;
    int completed = 0;
};

}  // namespace startup
