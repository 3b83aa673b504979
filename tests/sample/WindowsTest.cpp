/*
 * Drives whole sessions through the windows of the sample, by touches at fixed places, by taps on
 * shown words and by Lua calls, and reads the result from the screen. The first test walks through
 * harbours, languages, photo, settings, the back key, a narrow screen and the book, while a
 * listener gathers errors from beginning to end. The second breaks the login and then the line to
 * the server, and checks that what the player has written outlives it. Each step starts from the
 * windows the one before has left open, so steps can't be moved freely.
 */
#include <filesystem>

#include <gmock/gmock.h>

#include "Client.h"
#include "engine/host/Plugins.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/render/MeshRenderer.h"
#include "platform/phone/PhonePlugin.h"
#include "script/state/LuaEngineBridge.h"
#include "ui/sprite/UISprite.h"

namespace sample {
namespace {

// Compares the name of the picture a sprite shows at this moment, so polling it catches a single
// picture of a moving face.
bool ShowsPicture(const std::string& name) {
    return std::ranges::any_of(engine::FindActiveComponents<ui::UISprite>(),
                               [&](const ui::UISprite* sprite) { return sprite->mSpriteName == name; });
}

bool ShowsFog() {
    // Visible counts besides active: a fog renderer that is there but not drawn is no fog to the
    // player.
    return std::ranges::any_of(engine::FindActiveComponents<engine::MeshRenderer>(), [](const auto* renderer) {
        return renderer->IsVisible() && renderer->SharedMaterial()->name == "fog";
    });
}

TEST(Windows, ShowHarboursLanguagesPhotosAndFaces) {
    std::filesystem::remove_all("windows");
    InOwnProcess([] {
        constexpr engine::Vector2 kHarbours{1150, 674}, kLanguage{1072, 674}, kPhoto{994, 674}, kSounds{1228, 674};
        constexpr engine::Vector2 kClose{918, 594}, kBeside{200, 30}, kField{600, 148}, kSadFace{444, 74};
        std::vector<std::string> errors;
        // Added before the client exists, so that errors during its start are gathered as well. It
        // writes into errors by reference and therefore has to be removed while that vector still
        // lives.
        const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
            if (line.type == engine::LogType::Error || line.type == engine::LogType::Exception)
                errors.push_back(line.text);
        });
        Client client(std::filesystem::absolute("windows"), Game::kSources, [](Game&) {});
        // Touches a bare place, for buttons without words, and gives the window 0.8 to open or
        // close before the next step.
        const auto touch = [&](engine::Vector2 place) {
            engine::Input::PlayTap(place);
            client.Run(0.8);
        };
        ASSERT_TRUE(client.Enters("5 ships are due"));
        client.Run(0.5);

        touch(kHarbours);
        client.Tap("Port Ember  (2 due)");
        EXPECT_TRUE(client.UntilShows("Sea Thrift with wool"));
        client.Tap("The ember coast");
        // Port Ember goes when another coast is chosen, and the ship listed under it has to go
        // with it.
        EXPECT_TRUE(client.Until([] { return !Client::Shows("Port Ember  (2 due)"); }));
        EXPECT_FALSE(Client::Shows("Sea Thrift with wool"));
        touch(kClose);

        touch(kLanguage);
        EXPECT_TRUE(client.UntilShows("有5艘船将到")) << "what has been told already changes too";
        EXPECT_TRUE(client.UntilShows("敲钟"));
        // The same button leads back, and the rest of the test needs this, for it looks for
        // English words.
        touch(kLanguage);
        EXPECT_TRUE(client.UntilShows("Ring the bell"));

        const auto isTower = [] { return Client::Pixel(442, 346).r > 150; };
        // The spot must not be bright beforehand, or the check after the touch would prove nothing
        // about the photo.
        EXPECT_FALSE(isTower());
        touch(kPhoto);
        EXPECT_TRUE(client.Until(isTower)) << "the photo shows it smaller";
        touch(kBeside);

        EXPECT_TRUE(client.Until(ShowsFog));
        touch(kSounds);
        client.Tap("Fog, and haze at the lamp");
        EXPECT_TRUE(client.Until([] { return !ShowsFog(); })) << "a plain picture does without";
        client.Tap("Fog, and haze at the lamp");
        EXPECT_TRUE(client.Until(ShowsFog));
        // Switches the fog off behind the back of the box. The tap that follows must switch it on;
        // a box that trusted its own last state would switch it off instead.
        script::LuaEngineBridge::Instance->lua()->DoString("Quality.SetFine(false)");
        client.Run(0.5);
        client.Tap("Fog, and haze at the lamp");
        EXPECT_TRUE(client.Until(ShowsFog)) << "the box knows when somebody else has switched it off";

        const auto goBack = [&] {
            engine::Input::Play({engine::InputEvent::KeyDown, engine::Key::Escape});
            engine::Input::Play({engine::InputEvent::KeyUp, engine::Key::Escape}, 2);
            client.Run(0.8);
        };
        // Three steps back do three things: the first closes the open window without asking to
        // leave, the second asks, and the third takes the question away.
        goBack();
        EXPECT_FALSE(Client::Shows("The keeper hums"));
        EXPECT_FALSE(Client::Shows("Leave the game?"));
        goBack();
        EXPECT_TRUE(client.UntilShows("Leave the game?"));
        goBack();
        EXPECT_FALSE(Client::Shows("Leave the game?"));

        // Turns the screen upright, where it is 450 wide. Each text must stand between 20 and 430,
        // so one that is cut off at the side or not found at x 0 fails.
        engine::Screen::SetResolution(450, 800, false);
        client.Run(1);
        for (const char* text : {"Harbour book", "Put the lamp out", "In the strait tonight"}) {
            const float x = Client::PlaceOf(text).x;
            EXPECT_TRUE(x > 20 && x < 430) << text << " stands at " << x;
        }
        client.Tap("Ring the bell");
        EXPECT_TRUE(client.UntilShows("Strokes of the bell tonight: 1."));
        // The places touched from here on need the wide screen: kField has x 600, which lies
        // outside a width of 450.
        engine::Screen::SetResolution(1280, 720, false);
        client.Run(1);

        client.Tap("Harbour book");
        client.Run(0.8);
        touch(kField);
        client.Type("Fog");
        touch(kSadFace);
        client.Tap("Write it down");
        client.Run(0.8);
        client.Tap("Yes");
        EXPECT_TRUE(client.UntilShows("Old Barnabas: Fog      ")) << "there is room for the face";
        // The face is made of several pictures, so waiting for this one shows that it goes on from
        // picture to picture.
        EXPECT_TRUE(client.Until([] { return ShowsPicture("f302"); })) << "it moves";

        // Hands out the lines still waiting, so that the listener has had them before errors is
        // looked at.
        engine::Log::Deliver();
        EXPECT_THAT(errors, testing::IsEmpty());
        engine::Log::RemoveListener(listener);
    });
}

// Takes one session through a refused login, a silent one and a late one, then through two losses
// of the line, the second with an entry under way. The book is filled before the client's process
// starts, so that the client finds a long one.
TEST(Windows, TellOfALostLineAndKeepWhatIsWritten) {
    std::filesystem::remove_all("lost");
    HarbourBook book("lost/book.txt");  // as long as a keeper gets it
    for (int i = 0; i < 200; ++i) book.Write({"Red Finn", "Fog lifts"});
    InOwnProcess([] {
        constexpr engine::Vector2 kBell{495, 310}, kBoat{900, 190}, kField{600, 148};
        constexpr const char* kLateLogin =
            R"({"ResultCode":1,"Response":{"return_code":1,"game_account_no":7,"login_token":"t"}})";
        Client client(std::filesystem::absolute("lost"), Game::kSources, [](Game&) {});
        const auto play = [](const char* call) { script::LuaEngineBridge::Instance->lua()->DoString(call); };
        const auto write = [&](const char* text) {
            engine::Input::PlayTap(kField);
            client.Run(0.4);
            client.Type(text);
        };
        const std::string phone(platform::PhonePlugin::ClassName);
        // Stands in for the phone's login and must be registered before the client enters. It
        // answers with a failure from within the call itself.
        engine::Plugins::Register(phone, "LoginPeltu", [](const auto&) {
            engine::Plugins::Reply("Game", "ReceivedCallBackLogin", R"({"ResultCode":-1,"ErrorDescription":null})");
            return engine::Value();
        });
        ASSERT_TRUE(client.Enters("Try again?")) << "he has closed the publisher's window";
        // Takes the place of the handler above and never replies, so the next attempt has to run
        // out of time.
        engine::Plugins::Register(phone, "LoginPeltu", [](const auto&) { return engine::Value(); });
        client.Tap("No");
        ASSERT_TRUE(client.Until([] { return !Client::Shows("Try again?"); }));
        engine::Input::PlayTap(kBell);
        client.Tap("Yes");
        ASSERT_TRUE(client.UntilShows("Looking for your name"));
        // Moves the timer on by a step of 10, so that the test needn't sit through the wait.
        play("CallTimer.SingletonUpdate(0, 10)");
        ASSERT_TRUE(client.UntilShows("The publisher doesn't answer."));
        ASSERT_TRUE(client.UntilShows("Try again?"));
        // The answer comes after the player has been told there is none, and comes twice. It must
        // still let him in, and the doubled one must do no harm.
        for (int i = 0; i < 2; ++i) engine::Plugins::Reply("Game", "ReceivedCallBackLogin", kLateLogin);
        ASSERT_TRUE(client.UntilShows("Ring the bell")) << "he answers late, and twice";
        EXPECT_TRUE(client.Until([] { return !Client::Shows("Try again?"); }));
        client.Run(0.5);
        engine::Input::PlayTap(kBell);
        // Counts at the server, so that one touch is seen to send one message.
        EXPECT_TRUE(client.Until([&] { return client.Heard("Ring") == 1; }));
        client.Run(0.4);
        EXPECT_FALSE(Client::Shows("Strokes of the bell")) << "he is still on his way";
        EXPECT_TRUE(client.UntilShows("Strokes of the bell tonight: 1."));
        play("Lighthouse.Hint 'empty' Lighthouse.Hint 'empty'");
        EXPECT_FALSE(Client::Shows("The lamp is empty.")) << "what is said again blinks";
        EXPECT_TRUE(client.UntilShows("The lamp is empty."));

        // Muted before the lines are dropped, so that the client gets no answer when it tries to
        // come back.
        client.game.server->SetMute(true);
        client.game.server->DropLines();
        ASSERT_TRUE(client.UntilShows("The line is lost."));
        // Four ways to ask something of the server, two by their words and two by place. The list
        // is made once, before the first touch; x tells which of them failed.
        for (const engine::Vector2 place :
             {Client::PlaceOf("Ring the bell"), Client::PlaceOf("Put the lamp out"), kBell, kBoat}) {
            engine::Input::PlayTap(place);
            EXPECT_TRUE(client.UntilShows("That has to wait")) << place.x;
            client.Run(0.6);
            // Clears the hint; otherwise the one from this touch could satisfy the check of the
            // next.
            play("Lighthouse.Hint()");
        }
        play("Evening.Return()");
        client.Run(0.3);
        EXPECT_FALSE(Client::Shows("Take the boat.")) << "what the evening asks waits too";
        client.Tap("Harbour book");
        client.Run(0.8);
        write("Fog");
        // Touches the field again and adds to what is there: "Fog" and " lifts" make the "Fog
        // lifts" looked for below.
        write(" lifts");
        client.Tap("Write it down");
        EXPECT_TRUE(client.UntilShows("Your words wait here."));

        client.game.server->SetMute(false);
        client.game.server->DropLines();
        EXPECT_TRUE(client.Until([] { return !Client::Shows("Your words wait here."); }));
        EXPECT_GT(Client::PlaceOf("Fog lifts").x, 0);
        // Swallows what the server sends while keeping the real function in hear. The entry
        // reaches the server, but the client can't learn of it.
        play("hear = SocketManager.ReceiveSocketMessage SocketManager.ReceiveSocketMessage = function() end");
        client.Tap("Write it down");
        client.Run(0.8);
        client.Tap("Yes");
        EXPECT_TRUE(client.UntilShows("Your words are on their way..."));
        EXPECT_TRUE(client.Until([&] { return client.Heard("Write") == 1; }));
        // Has to be back before the line drops, or the messages after the new connection would be
        // swallowed too.
        play("SocketManager.ReceiveSocketMessage = hear");
        client.game.server->DropLines();
        EXPECT_TRUE(client.UntilShows("10201 entries"));
        EXPECT_TRUE(client.Until([] { return Client::PlaceOf("Fog lifts").x == 0; })) << "only the answer was lost";
        EXPECT_FALSE(Client::Shows("Your words"));
        write("As much as the harbour book takes in one line");
        EXPECT_TRUE(client.UntilShows("The line is full."));

        // Moves the book away from its newest entries. When another keeper writes, the count goes
        // from 10201 to 10202 but the view must stay where it is.
        client.Fling({600, 500}, {600, 200});
        client.Run(1);
        const OtherKeeper other(*client.game.server, 2);
        other.Send("Write", {"Land ahoy"});
        EXPECT_TRUE(client.UntilShows("10202 entries"));
        client.Run(0.2);
        EXPECT_FALSE(Client::Shows("Land ahoy")) << "who reads farther up goes on reading";
    });
}

}  // namespace
}  // namespace sample
