/*
 * Plays signals from script on a clock that the test moves by hand, and checks that once they are
 * over there are as many nodes, sounds, things and idle records as before. Harbour carries this:
 * its constructor loads the script stubs, Begin takes over the clock and registers a record pool
 * that can be counted, Frames moves time on, and Rest lets all end before Count is compared. The
 * client must exist before Harbour, as the stubs run in the Lua state behind LuaEngineBridge, and
 * Count needs Begin, which sets the pool it reads.
 */
#include <atomic>
#include <filesystem>

#include <gmock/gmock.h>

#include "Client.h"
#include "core/containers/PoolSingleton.h"
#include "element/manager/ElementCombineManager.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "media/sound/SoundSingleton.h"
#include "object/registry/DisplayObjectService.h"
#include "script/state/LuaEngineBridge.h"

namespace sample {
namespace {

/// One ship lies before the pier, and nothing else comes or goes.
constexpr const char* kCalm = R"(
local pass = Ships.Pass
function Ships.Pass() end
function Weather.Begin() end

Test = { heard = "" }
function Test.Begin()
    local ship = pass(0.001, 3)
    Ships.Nearest = function() return ship end
    Signals.Switch()
end
function Test.Flare()
    Keeper.Raise(function(keeper)
        keeper:Cast(1, Ships.Nearest(), function(track, kind) Test.heard = Test.heard .. track .. ":" .. kind .. " " end)
    end)
end
function Test.Ghost()
    local ship = Ships.Nearest()
    return { ship.handle, ship:Cast(8, ship) }
end
)";

class Harbour {
public:
    explicit Harbour(Client& client) : client_(client) { Do(kCalm); }
    // The clock set in Begin captures this, so it has to go before now_ does.
    ~Harbour() { engine::Time::SetClock(nullptr); }

    /// From now on time passes only in Frames.
    void Begin() {
        // Starting from the real time keeps the clock from leaping when it changes hands.
        now_ = engine::Time::RealSeconds();
        engine::Time::SetClock([this] { return now_.load(); });
        auto pool = core::MakePool<element::ElementCombineParam>(512);
        // Taken before the move, since the registry owns the pool afterwards and Count still has
        // to read it.
        params_ = pool.get();
        core::PoolSingleton::Instance->RegisterPool(core::PoolObjectType::eElementLocation, std::move(pool));
        engine::Screen::SetResolution(320, 180, false);  // most of the time goes into pictures
        Do("Test.Begin()");
        Frames(10);
    }
    engine::Value Do(const std::string& call) {
        return script::LuaEngineBridge::Instance->lua()->DoString(call, "signals");
    }
    void Frames(int count, double seconds = 0.2) {
        while (count-- > 0) {
            now_ = now_ + seconds;
            engine::Frame::Run();
        }
    }
    /// All signals are over, and what sleeps has gone.
    void Rest() {
        // Fifty frames of 0.2 s are ten seconds of game time.
        Frames(50);
        // Sounds load in real time, so they may have begun late.
        for (int i = 0; i < 1000 && Count().sounds > kSurf; ++i) Frames(5);
        EXPECT_EQ(element::ElementCombineManager::Instance->GetLiveCount(), 0);
        for (int i = 0; i < 2; ++i) {
            engine::Frame::Send(engine::Frame::Event::LowMemory);
            Frames(4);
        }
    }

    struct Books {
        std::size_t nodes = 0, sounds = 0;
        int things = 0, params = 0;
        friend bool operator==(const Books&, const Books&) = default;
        friend std::ostream& operator<<(std::ostream& out, const Books& books) {
            return out << books.nodes << " nodes, " << books.sounds << " sounds, " << books.things << " things, "
                       << books.params << " idle records";
        }
    };
    Books Count() const {
        std::size_t sounds = 0;
        // Tries each handle from 1 to 4999 in turn; a sound with a higher handle would not be
        // counted.
        for (int handle = 1; handle < 5000; ++handle)
            sounds += media::SoundSingleton::Instance->FindPlayingSound(handle, false) != nullptr;
        return {.nodes = engine::FindObjects<engine::Node>().size(),
                .sounds = sounds,
                .things = object::DisplayObjectService::Instance->ObjectNums(),
                .params = params_->Count()};
    }

private:
    Client& client_;
    core::ObjectPool* params_ = nullptr;
    static constexpr std::size_t kSurf = 1;  ///< the sound that always plays
    std::atomic<double> now_ = 0;
};

TEST(Signals, AreGivenAndLeaveNothingBehind) {
    std::filesystem::remove_all("signals");
    InOwnProcess([] {
        std::vector<std::string> errors;
        const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
            if (line.type == engine::LogType::Error || line.type == engine::LogType::Exception)
                errors.push_back(line.text);
        });
        Client client(std::filesystem::absolute("signals"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Until([] { return Client::PlaceOf("Go up").x > 0; }));
        // Declared after the client, so it is destroyed first and the clock is given back while
        // the client still lives.
        Harbour harbour(client);
        ASSERT_TRUE(client.Enters());
        client.Run(1);
        harbour.Begin();

        harbour.Do("Test.Flare()");
        harbour.Frames(25);
        EXPECT_EQ(harbour.Do("return Test.heard").AsText(), "2:44 ") << "the second track is a flight of the kind 44";

        // Deleted halfway, an element gives back what it has hidden.
        const engine::Value ghost = harbour.Do("return Test.Ghost()");
        const script::ScriptTable handles(ghost);
        const auto ship = object::DisplayObjectService::Instance->GetDisplayObject(
            static_cast<std::uint32_t>(handles.Ref()->GetNumber(1)));
        // Waits up to 30 frames, six seconds, and stops as soon as the ship is hidden, so that the
        // deletion falls in the middle of the element.
        for (int i = 0; i < 30 && ship->IsShow(); ++i) harbour.Frames(1);
        EXPECT_FALSE(ship->IsShow());
        // The cast drops the decimals that std::to_string would write for a double: "12", not
        // "12.000000".
        const std::string handle = std::to_string(static_cast<std::uint32_t>(handles.Ref()->GetNumber(2)));
        harbour.Do("luaBridge.manager.ElementBridgeManager.DeleteElementCombine(" + handle + ", true)");
        EXPECT_TRUE(ship->IsShow());

        const int signals = static_cast<int>(harbour.Do("return Signals.Count()").AsNumber());
        const auto give = [&](int number) { harbour.Do("Signals.Give(" + std::to_string(number) + ")"); };
        // Gives each signal once before counting, so that what stays loaded after a first use is
        // already in the books.
        for (int i = 1; i <= signals; ++i) give(i), harbour.Frames(10);
        harbour.Rest();
        const Harbour::Books before = harbour.Count();
        // Steps through the signals by sevens, 0.2 s apart, so that they overlap. With 10 signals
        // the order begins 1, 8, 5, 2.
        for (int i = 0; i < 200; ++i) give(1 + i * 7 % signals), harbour.Frames(1);
        harbour.Rest();
        EXPECT_EQ(harbour.Count(), before);

        // The callback must run once in each frame, even when a frame lasts only 0.01 s.
        harbour.Do("Test.frames = 0 Timers.EachFrame(function() Test.frames = Test.frames + 1 end)");
        harbour.Frames(10, 0.01);
        EXPECT_EQ(harbour.Do("return Test.frames").AsNumber(), 10) << "gulls and fog glide";
        engine::Log::Deliver();
        EXPECT_THAT(errors, testing::IsEmpty());
        engine::Log::RemoveListener(listener);
    });
}

}  // namespace
}  // namespace sample
