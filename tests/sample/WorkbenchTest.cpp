/*
 * Tries the developers' tools inside the running sample: the panels behind the version label, the
 * commands of the test driver, and the display mode that dresses figures. Tools are started as
 * their user would start them or called directly, and the outcome is read from the tools' own
 * text, the log, counts of figures and resources, or pixels. Many checks compare with a state
 * taken beforehand, so whatever could change that state in between has to be held still.
 */
#include <filesystem>

#include <gmock/gmock.h>

#include "Client.h"
#include "client/config/BuildConfig.h"
#include "client/global/GameGlobal.h"
#include "engine/render/RenderSettings.h"
#include "object/registry/DisplayObjectService.h"
#include "resource/items/ResourceItem.h"
#include "scene/maps/SceneEngine.h"
#include "script/state/LuaEngineBridge.h"
#include "tools/panels/DebugOverdraw.h"
#include "tools/panels/GameDebugInfo.h"
#include "tools/panels/LogConsole.h"
#include "tools/qa/EngineStarters.h"
#include "tools/qa/QATestDriver.h"
#include "ui/panel/UIPanel.h"

namespace sample {
namespace {

// Searches the entries the console shows, so a line it holds back doesn't count. The kind must
// match as well as the text.
bool Console(tools::LogConsole::Kind kind, const std::string& piece) {
    return std::ranges::any_of(tools::LogConsole::ShownEntries(), [&](const auto& entry) {
        return entry.first == kind && entry.second->message.find(piece) != piece.npos;
    });
}

TEST(Workbench, TellsWhatThereIsAndWhatWentWrong) {
    std::filesystem::remove_all("workbench");
    InOwnProcess([] {
        Client client(std::filesystem::absolute("workbench"), Game::kSources, [](Game&) {});
        const auto choose = [&](const char* tool) {
            // An open panel would cover the label that is tapped next, so it is put away before
            // each choice.
            if (tools::GameDebugInfo* panel = tools::GameDebugInfo::Inst())  // it lies over the title
                panel->SetShowType(tools::GameDebugShowType::eNone);
            client.Tap("RELEASE " + client::BuildConfig::versionStr);
            client.Tap(tool);
            client.Run(0.7);
        };
        ASSERT_TRUE(client.Enters());

        choose("Performance");
        ASSERT_TRUE(tools::GameDebugInfo::Inst());
        const auto tells = [&](const std::string& name, std::size_t number) {
            const std::string& text = tools::GameDebugInfo::Inst()->Text();
            // The line breaks on both sides make the number match whole: 6 is not found in a line
            // that ends in 60. They also mean that the line can't be the first or last of the
            // text.
            return text.find("\n" + name + std::to_string(number) + "\n") != text.npos;
        };
        // Ships and gulls come while it counts.
        EXPECT_TRUE(client.Until([&] {
            // Counted anew at each try and compared with the panel's text at the same moment,
            // since a number taken once would soon be out of date.
            const int figures = object::DisplayObjectService::Instance->DisplayObjectTskNums();
            return figures > 5 && tells("形象：", figures) &&
                   tells("UIPanel : ", engine::FindActiveComponents<ui::UIPanel>().size());
        })) << tools::GameDebugInfo::Inst()->Text();

        engine::Input::PlayTap({330, 671});  // folds it
        client.Run(0.3);
        choose("Log");
        EXPECT_LT(Client::Pixel(600, 490).b, 50) << "it covers the sky";
        // The error is raised from a timer, so it doesn't come out of DoString here but has to
        // find its own way to the console.
        script::LuaEngineBridge::Instance->lua()->DoString(
            "Timers.After(0, function() error 'the bell has a crack' end)");
        EXPECT_TRUE(client.Until([] { return Console(tools::LogConsole::kError, "the bell has a crack"); }));
        choose("In use");
        EXPECT_TRUE(Console(tools::LogConsole::kLog, ":keeper\n"));
        choose("Test server");
        EXPECT_FALSE(Console(tools::LogConsole::kError, "socket")) << "it is for the inner network only";

        const engine::Camera& camera = *engine::Camera::Main();
        // Sky, fog and a bluish pixel together tell the usual picture. It is asked before and
        // after Overdraw to see that the tool puts back what it changed.
        const auto isNight = [&] {
            return camera.clearFlags == engine::ClearFlags::Skybox && engine::RenderSettings::Get().fog &&
                   Client::Pixel(1000, 500).b > 60;
        };
        EXPECT_TRUE(isNight());
        choose("Overdraw");
        EXPECT_TRUE(tools::DebugOverdraw::Current());
        EXPECT_LT(Client::Pixel(1000, 500).b, 60) << "hardly anything is drawn there";
        const engine::Camera& windows = *ui::UICamera::first()->cachedCamera();
        // Kept for the comparison below: looking at the windows clears their camera to a plain
        // colour, and going over to the world must give the old setting back.
        const engine::ClearFlags before = windows.clearFlags;
        tools::DebugOverdraw::Current()->SwitchTo(tools::OverdrawMode::eUI);
        EXPECT_EQ(windows.clearFlags, engine::ClearFlags::SolidColor);
        tools::DebugOverdraw::Current()->SwitchTo(tools::OverdrawMode::eTrueWorld_Opaque);
        EXPECT_EQ(windows.clearFlags, before);
        // Choosing the tool a second time switches it off.
        choose("Overdraw");
        EXPECT_TRUE(isNight());
    });
}

TEST(Workbench, TheCatalogueTestsMapsFiguresAndWays) {
    std::filesystem::remove_all("catalogue");
    InOwnProcess([] {
        Client client(std::filesystem::absolute("catalogue"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Enters());
        std::vector<std::string> told;
        // Gathers everything but plain information, so an empty list means that a command had
        // nothing to complain of or report at a higher level.
        const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
            if (line.type != engine::LogType::Info) told.push_back(line.text);
        });
        tools::QATestDriver driver(client::GameGlobal::Engine);
        const auto run = [&](const std::string& method, const std::vector<std::string>& arguments = {}) {
            // Emptied before each command, so that tells and the check for an empty list speak of
            // the latest one alone.
            told.clear();
            driver.RunCommand("", 0, 0, method, arguments);
        };
        const auto tells = [&](const std::string& piece) {
            return std::ranges::any_of(told, [&](const auto& line) { return line.find(piece) != piece.npos; });
        };
        run("FlyAway");
        EXPECT_TRUE(tells("没有找到处理方法FlyAway"));
        run("FindPathLost");
        EXPECT_THAT(told, testing::IsEmpty()) << "there is no map yet";

        // The counts below are compared with before, and a passing ship would upset them.
        script::LuaEngineBridge::Instance->lua()->DoString("function Ships.Pass() end");  // none comes while it counts
        auto& figures = *object::DisplayObjectService::Instance;
        const int before = figures.DisplayObjectTskNums();
        run("LoadScene2", {"2"});
        ASSERT_TRUE(client.Until([] { return scene::SceneEngine::Instance->IsSceneLoaded(2); }));
        // The same role is loaded twice, yet the count may rise by one only.
        for (int i = 0; i < 2; ++i) run("LoadRole", {"5"});
        EXPECT_EQ(figures.DisplayObjectTskNums(), before + 1);
        run("FindPathBack", {"12.5"});
        EXPECT_TRUE(tells("寻路折返测试"));
        run("FindPathCrossBlock");
        EXPECT_TRUE(tells("寻路测试100次，没有找到穿梭阻挡的情况")) << testing::PrintToString(told);
        run("FindPathLost");
        EXPECT_TRUE(tells("寻路测试100次,其中A星寻路："));

        const auto bolts = [] {
            const auto& counts = resource::ResourceItem::InstanceCounts();
            const auto found = counts.find(509);
            // A resource without an entry counts as 0, so the lambda can be asked before the first
            // effect and after the last.
            return found == counts.end() ? 0 : found->second;
        };
        for (int i = 0; i < 2; ++i) run("PlayEffect2");
        EXPECT_TRUE(client.Until([&] { return bolts() == 2; }));
        // Two effects are there, and each command takes one away: 2 becomes 1, then 0. The third
        // finds none and must leave it at 0.
        for (int left : {1, 0, 0}) {
            run("RemoveEffect");
            EXPECT_EQ(bolts(), left);
        }
        // Brings the count back to what it was before the role was loaded.
        run("DestroyRole");
        EXPECT_TRUE(client.Until([&] { return figures.DisplayObjectTskNums() == before; }));
        engine::Log::RemoveListener(listener);
    });
}

TEST(Workbench, TheDisplayTestMakesFiguresAndDressesThem) {
    std::filesystem::remove_all("display");
    InOwnProcess([] {
        // A whole session first, in a process of its own. What it stores in the folder is what the
        // second process starts from, so the folder must not be emptied in between.
        Client client(std::filesystem::absolute("display"), Game::kSources, [](Game&) {});
        EXPECT_TRUE(client.Enters());  // the update brings the newest figures
    });
    InOwnProcess([] {
        // Same folder, but the game is told to start as the display test, so there is no harbour
        // to enter and IsShown is what to wait for.
        Client client(std::filesystem::absolute("display"), Game::kSources, [](Game& game) { game.isDisplay = true; });
        ASSERT_TRUE(client.Until([&] { return client.game.IsShown(); }));
        tools::Release& test = *engine::FindActiveComponents<tools::Release>().at(0);
        // Waits for the resource itself, since a figure can be counted before what it is made of
        // has been loaded.
        const auto shows = [&](int resource) {
            return client.Until([&] { return resource::ResourceItem::InstanceCounts().contains(resource); });
        };
        constexpr int kKeeper = 502, kOilskin = 510, kMate = 521;
        const auto& figures = *object::DisplayObjectService::Instance;
        // Pressed twice, it still has to leave a single figure; NewSuit below is held to the same
        // rule.
        for (int i = 0; i < 2; ++i) test.NPC();
        EXPECT_TRUE(shows(kMate));
        EXPECT_EQ(figures.DisplayObjectTskNums(), 1);
        test.DeleteNPC();
        EXPECT_TRUE(client.Until([&] { return figures.DisplayObjectTskNums() == 0; }));

        for (int i = 0; i < 2; ++i) test.NewSuit(test.suitModel);
        EXPECT_TRUE(shows(kKeeper));
        EXPECT_EQ(figures.DisplayObjectTskNums(), 1);
        // Dresses the figure that stands there, so the oilskin is looked for without a new figure
        // being made.
        test.ChangeBody();
        EXPECT_TRUE(shows(kOilskin));
        test.ShowWindow();
        const auto isOpen = [] { return engine::Node::Find("UIRoot/notice") != nullptr; };
        EXPECT_TRUE(client.Until(isOpen));
        // Gives the window time to settle before its X is touched at a fixed place.
        client.Run(0.5);
        engine::Input::PlayTap({860, 436});  // its X
        EXPECT_TRUE(client.Until([&] { return !isOpen(); })) << "without scripts";
    });
}

}  // namespace
}  // namespace sample
