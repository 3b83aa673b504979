#pragma once

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <string>
#include <string_view>
#include <vector>

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

#include "core/config/GameConfig.h"
#include "core/parallel/WorkerGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Text.h"
#include "engine/files/File.h"
#include "engine/graphics/Texture.h"
#include "engine/host/Device.h"
#include "engine/host/Input.h"
#include "engine/log/LogWriter.h"
#include "engine/program/Program.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "host/Game.h"
#include "server/Lighthouse.h"
#include "startup/first/FirstAlert.h"
#include "ui/input/UICamera.h"
#include "ui/label/UILabel.h"
#include "ui/text/TextLayout.h"

namespace sample {

/// The game's clock runs like the world's, but waits for a busy machine: no frame takes longer than kLongestFrame.
class GameClock {
public:
    static void GoOn(double now) {
        Follow(now);
        engine::Time::SetClock(&Read);
    }
    static void BeginFrame() { Follow(Read()); }

private:
    static constexpr double kLongestFrame = 0.05;

    static double Read() { return std::min(World() - s_lost, s_longest.load()); }
    static double World() {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    }
    /// Other threads may read between these lines, and see no jump.
    static void Follow(double now) {
        s_lost = World() - now;
        s_longest = now + kLongestFrame;
    }

    static inline std::atomic<double> s_lost, s_longest;
};

/// The client with the whole game, off-screen, as a person would start it.
class Client {
public:
    /// `ready` may spoil what the servers offer.
    template <class Ready>
    Client(const std::string& folder, const std::string& sources, Ready ready) : game(folder, sources) {
        game.isWatched = false;
        ready(game);
        core::GameConfig::s_bQualityAuto = false;  // or busy machines would show less
        engine::Program::Options options;
        options.window.headless = true;
        options.silent = true;
        game.ReadySettings(options.application);
        engine::Program::Start(options);
        GameClock::GoOn(engine::Time::RealSeconds());
        engine::Frame::AddStep(engine::Phase::Input, &GameClock::BeginFrame);
        engine::Device::Pretend("hasNetwork", false);  // the game runs on a machine of its own too
        Lighthouse::s_clock = [] {
            using Clock = std::chrono::steady_clock;
            const std::chrono::duration<double> now(engine::Time::RealSeconds());
            return Clock::time_point(std::chrono::duration_cast<Clock::duration>(now));
        };
        game.Start();
    }
    ~Client() { engine::Program::Stop(); }

    Game game;

    /// Runs frames until it holds, if only for one; false where it doesn't within a minute of the game.
    template <class Condition>
    bool Until(Condition holds) {
        const double end = engine::Time::RealSeconds() + 60;
        bool held = false;
        engine::Program::Run([&] { return !(held = holds()) && engine::Time::RealSeconds() < end; });
        return held || holds();  // what ends the program is seen after it
    }
    /// Some text on the screen has this in it.
    static bool Shows(const std::string& piece) {
        const auto has = [&](const std::string& text) { return text.find(piece) != piece.npos; };
        return std::ranges::any_of(engine::FindActiveComponents<engine::Text>(), has, &engine::Text::text) ||
               std::ranges::any_of(engine::FindActiveComponents<ui::UILabel>(), has, &ui::UILabel::text);
    }
    bool UntilShows(const std::string& piece) {
        return Until([&] { return Shows(piece); });
    }
    /// Sends the keeper of last time up without waiting, and gives whether the game shows this then.
    bool Enters(const std::string& piece = "Old Barnabas keeps it tonight.") {
        if (!Until([] { return PlaceOf("Go up").x > 0; })) return false;
        Tap("Go up");
        return UntilShows(piece);
    }

    /// Where something that says this can be seen, in pixels from the window's lower left.
    static engine::Vector2 PlaceOf(const std::string& text) {
        for (ui::UILabel* label : engine::FindActiveComponents<ui::UILabel>()) {
            if (ui::TextLayout::StripSymbols(label->text()) != text || !label->isVisible()) continue;
            const auto* camera = ui::UICamera::first()->GetNode().GetComponent<engine::Camera>();
            const engine::Vector3 place = camera->WorldToScreenPoint(label->worldCenter());
            return {place.x, place.y};
        }
        for (engine::Text* line : engine::FindActiveComponents<engine::Text>()) {
            if (line->text != text) continue;
            const engine::Vector2 middle = line->GetNode().GetComponent<engine::RectTransform>()->GetRect().Center();
            const engine::Vector3 place = line->GetTransform().TransformPoint({middle.x, middle.y, 0});
            return {place.x, place.y};
        }
        return {};
    }
    /// A finger touches what says this, once it can be seen and stands still. During the start not each frame has a
    /// picture, and things find their place with the next one.
    void Tap(const std::string& text) {
        engine::Vector2 place;
        const auto stands = [&] {
            if (!engine::Frame::IsShown()) return false;
            const engine::Vector2 before = place;
            place = PlaceOf(text);
            return place.x > 0 && place == before;
        };
        if (!Until(stands)) ADD_FAILURE() << "nothing says " << text;
        engine::Input::PlayTap(place);
    }

    /// A finger pulls what is there, and lets it go in motion.
    static void Swipe(engine::Vector2 from, engine::Vector2 to) {
        constexpr int kFrames = 6;
        engine::Input::Play({engine::InputEvent::FingerDown, 0, from});
        for (int i = 1; i <= kFrames; ++i)
            engine::Input::Play({engine::InputEvent::FingerMove, 0, from + (to - from) * (1.0f * i / kFrames)}, 1 + i);
        engine::Input::Play({engine::InputEvent::FingerUp, 0, to}, 2 + kFrames);
    }
    /// The same as fast as a person does it, however busy the machine is.
    static void Fling(engine::Vector2 from, engine::Vector2 to) {
        Swipe(from, to);
        Pass(12, 1 / 60.0);
    }
    /// Frames that take so many seconds for the client, however long they really do.
    static void Pass(int frames, double seconds) {
        std::atomic<double> now = engine::Time::RealSeconds();
        engine::Time::SetClock([&] { return now.load(); });
        while (frames-- > 0) {
            now = now + seconds;
            engine::Frame::Run();
        }
        GameClock::GoOn(now);
    }
    void Type(const std::string& text) {
        engine::Input::Play({engine::InputEvent::Text, 0, {}, text});
        Run(0.1);
    }
    void Run(double seconds) {
        const double end = engine::Time::RealSeconds() + seconds;
        engine::Program::Run([&] { return engine::Time::RealSeconds() < end; });
    }

    /// Of the window, from its lower left.
    static engine::Color32 Pixel(int x, int y) {
        engine::Color32 color;
        const int step = engine::Frame::AddStep(engine::Phase::EndOfFrame, [&] {
            engine::Handle<engine::Texture2D> picture = engine::Graphics::Capture();
            color = picture->GetPixel(x, y);
            engine::DestroyImmediate(picture);
        });
        engine::Frame::Run();
        engine::Frame::RemoveStep(step);
        return color;
    }

    /// How often the client has asked the web servers for something with this in its address.
    auto Visits(const std::string& piece) const {
        return std::ranges::count_if(game.web->Visits(), [&](const WebServer::Visit& visit) {
            return visit.path.find(piece) != visit.path.npos;
        });
    }
    auto Heard(const std::string& request) const {
        return std::ranges::count(game.server->Heard(), request, &Protocol::Heard::message);
    }
};

/// Another keeper, as the server knows those of other clients.
class OtherKeeper {
public:
    OtherKeeper(const GameServer& server, int account)
        : protocol_(engine::File::ReadText(std::string(Game::kSources) + "/game/messages.txt")),
          socket_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<std::uint16_t>(server.Port()));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        EXPECT_EQ(connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        Send("Login", {account, "t", 2});
    }
    ~OtherKeeper() { close(socket_); }
    OtherKeeper(const OtherKeeper&) = delete;

    void Send(const std::string& message, const engine::Value::List& values) const {
        const core::Bytes frame = protocol_.Write(message, values);
        EXPECT_EQ(send(socket_, frame.data(), frame.size(), 0), std::ssize(frame));
    }
    /// The server has told him something with this in it.
    bool Hears(const std::string& piece) {
        char bytes[4096];
        for (ssize_t count = 0; (count = recv(socket_, bytes, sizeof bytes, MSG_DONTWAIT)) > 0;)
            heard_.append(bytes, static_cast<std::size_t>(count));
        return heard_.find(piece) != heard_.npos;
    }

private:
    const Protocol protocol_;
    const int socket_;
    std::string heard_;
};

/// The last lines of a file.
inline std::string EndOf(const std::string& path, int lines) {
    const std::string text = engine::File::ReadText(path);
    std::size_t begin = text.size();
    while (begin != text.npos && begin > 0 && lines-- >= 0) begin = text.rfind('\n', begin - 1);
    return begin == text.npos ? text : text.substr(begin);
}

/// At its end a program finds them by itself, but may stumble over threads of the driver that end just then.
inline void FindLeaks() {
#ifdef __SANITIZE_ADDRESS__
    __lsan_do_leak_check();
#endif
}

/// Of the test that runs. A process begins with those of the one that started it.
inline int CountFailures() {
    return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count();
}

/// Each start of the client is a process, as it is for players. Its log is long: it goes to a file, and only what
/// came last is shown where something failed.
template <class Body>
void InOwnProcess(Body body) {
    static constexpr const char* kLog = "log.txt";
    std::fflush(nullptr);
    const pid_t child = fork();
    if (child == 0) {
        std::FILE* log = std::fopen(kLog, "w");  // open until the process ends
        std::setvbuf(log, nullptr, _IOLBF, BUFSIZ);
        engine::Log::SetWriter(
            [log](engine::LogType, std::string_view line) { std::fwrite(line.data(), 1, line.size(), log); });
        const int before = CountFailures();
        try {
            body();
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
        const bool failed = CountFailures() > before;
        if (!core::WorkerGroup::JoinAbandoned(5)) std::_Exit(failed);  // as the desktop program ends
        FindLeaks();
        std::exit(failed);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0) << "its log ended so:" << EndOf(kLog, 40);
}

}  // namespace sample
