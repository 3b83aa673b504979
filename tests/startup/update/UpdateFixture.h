#pragma once

#include "client/config/SettingBridge.h"
#include "engine/files/File.h"
#include "engine/scene/Node.h"
#include "engine/web/LocalServer.h"
#include "startup/chain/FakeScreen.h"

namespace startup {

/// Really loads what the steps ask for, with one try each.
class LoadingScreen : public FakeScreen {
public:
    void StartLoader(std::string url, WebRequestDoneHandler onDone, int timeout, bool) override {
        ASSERT_FALSE(request) << "another load still runs";
        loaded += url.substr(url.rfind('/') + 1) + " ";
        if (!silentHost.empty() && url.find(silentHost) != url.npos) {
            url = client::BuildConfig::ReplaceNextResUrl(url);
            ++silences;
        }
        request = std::make_shared<engine::WebRequest>(url);
        request->timeout = timeout;
        request->Send(std::move(onDone));
    }
    void StopLoader() override {
        if (request) request->Dispose();
        request = nullptr;
    }
    std::string TakeLoaded() { return std::exchange(loaded, {}); }

    std::string loaded, silentHost;
    int silences = 0;  ///< loads that had to turn to the next host

private:
    std::shared_ptr<engine::WebRequest> request;
};

/// A device below "w", the package in "package", and a content server that offers the folder "server". Of a file
/// with another one beside it called "<name>.cut", the server sends the first half and hangs up. Who asks it by the
/// name "localhost" gets the files of that folder, where it has them.
class UpdateFixture : public StepsFixture {
protected:
    UpdateFixture() {
        for (const char* folder : {"package", "server", "localhost"}) {
            std::filesystem::remove_all(folder);
            std::filesystem::create_directory(folder);
        }
        SetPlatform(engine::RuntimePlatform::Android);
        FirstScreen::Find = [this]() -> FirstScreen& { return screen; };
        client::SettingBridge::Forget();
        client::BuildConfig::CdnUrl = server.Url("");
        client::BuildConfig::_luaVersion = 0;
    }
    ~UpdateFixture() override { client::BuildConfig::CachePersistentDataPath.clear(); }

    static void SetPlatform(engine::RuntimePlatform platform) {
        using std::filesystem::absolute;
        engine::Application::SetUp({.platform = platform,
                                    .dataFolder = absolute("w/data"),
                                    .packageFolder = absolute("package"),
                                    .persistentFolder = absolute("w")});
        client::BuildConfig::StaticInit();
    }

    template <class Step>
    void Begin(int type) {
        auto step = std::make_shared<Step>();
        step->type = type;
        step->onPass = [](InitStep&) {};
        step->onFinish = step->onPassFinish = [this](InitStep&) { ++completed; };
        completed = 0;
        screen.alert.clear();
        step->Begin();
        Wait();
    }
    /// Until the step has finished, asks something, or restarts the client.
    void Wait() {
        EXPECT_TRUE(core::Until([&] {
            engine::Frame::Run();
            return completed > 0 || !screen.alert.empty() || !screen.routines.empty();
        }));
    }
    /// Gives the text of the question, presses its button and waits again.
    std::string Retry() {
        std::string question = screen.PressOk();
        Wait();
        return question;
    }

    LoadingScreen screen;

private:
    static void Serve(const LocalServer::Visit& visit) {
        const bool isOther =
            visit.Header("Host").starts_with("localhost") && std::filesystem::exists("localhost" + visit.Path());
        const std::string path = (isOther ? "localhost" : "server") + visit.Path();
        if (!std::filesystem::is_regular_file(path)) return visit.Answer("no such file", "404 Not Found");
        const std::string file = engine::File::ReadText(path);
        const bool isHead = visit.request.starts_with("HEAD"), isCut = std::filesystem::exists(path + ".cut");
        visit.Say("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(file.size()) +
                  "\r\n\r\n");
        if (!isHead) visit.Say(file.substr(0, isCut ? file.size() / 2 : file.size()));
    }
    LocalServer server{Serve};
};

}  // namespace startup
