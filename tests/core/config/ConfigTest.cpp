/*
 * Checks the frame clock and switches of GameConfig, the rating of devices, the view factors of
 * the screen and the choice of servers. Nearly everything here is static and outlives a test, so
 * tests set the values they depend on, and some put them back. Two sources are replaced:
 * engine::Time::SetClock supplies a time the test moves by hand, and Pretend supplies facts about
 * the device.
 */
#include <cmath>
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/config/DeviceLevelTable.h"
#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/config/ServerConfig.h"
#include "core/log/FrameworkLog.h"
#include "engine/host/Application.h"
#include "engine/host/Device.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

using namespace core;
using engine::Vector3;
using engine::Device::Pretend;

TEST(GameConfig, ClockStepsWithTheFrames) {
    double now = 100;
    engine::Time::SetClock([&] { return now; });
    // The engine's time may differ from the given clock by a fixed amount, which is measured here
    // so that absolute times can be compared.
    const double offset = engine::Time::RealSeconds() - now;
    GameConfig::SetTargetFPS(20);
    // A rate of 20 is raised to 30, and the engine's frame loop gets the raised value too.
    EXPECT_EQ(GameConfig::TargetFPS(), 30);
    EXPECT_EQ(engine::Frame::TargetFrameRate(), 30);

    GameConfig::UpdateFrameClock();
    EXPECT_DOUBLE_EQ(GameConfig::Time(), now + offset);
    // The first update has no earlier frame to measure from.
    EXPECT_EQ(GameConfig::DTime(), 0);

    now += 0.02;
    GameConfig::s_fLoadTime = 3;
    GameConfig::UpdateFrameClock();
    EXPECT_FLOAT_EQ(GameConfig::DTime(), 0.02f);
    EXPECT_FLOAT_EQ(GameConfig::GetFps(), 1000) << "tells about the frame before";
    // The load time belongs to one frame, and the update resets it.
    EXPECT_EQ(GameConfig::s_fLoadTime, 0);

    now += 0.01;
    // A frame at 30 per second lasts 1/30, of which 0.01 has passed since the update.
    EXPECT_NEAR(GameConfig::OneFrameRestTime(), 1 / 30.0 - 0.01, 1e-5);
    GameConfig::UpdateFrameClock();
    // The frame of 0.02 counts only now and gives 50. The average with the 1000 before it is (1000
    // + 50) / 2 = 525.
    EXPECT_NEAR(GameConfig::GetFps(), 50, 0.01);
    EXPECT_NEAR(GameConfig::GetAverageFps(), 525, 0.01);
    EXPECT_NEAR(GameConfig::GetMinFps(), 50, 0.01);
    EXPECT_FLOAT_EQ(GameConfig::SinTime_ms, static_cast<float>(std::sin(GameConfig::Time() * 1000)));
    // Counts the updates of the whole process, so the clock must not have been stepped before this
    // test.
    EXPECT_EQ(GameConfig::FrameCount(), 3);

    // Near 40000 a float can only step by about 0.004, so the difference has to be taken in
    // double; otherwise the 0.016 below would be far off.
    now += 40000 - 0.01;  // a night later, a frame still is as long as it is
    GameConfig::UpdateFrameClock();
    now += 0.016;
    GameConfig::UpdateFrameClock();
    EXPECT_NEAR(GameConfig::DTime(), 0.016, 1e-6);
    engine::Time::SetClock(nullptr);
}

TEST(GameConfig, SwitchesThatSetOthers) {
    GameConfig::SetUseDebug(false);
    EXPECT_EQ(FrameworkLog::LogPassLevel, 1);
    // Switching debug off only raises the level to at least 1: a stricter 3 stays, while
    // EnableDebug goes back to 0.
    FrameworkLog::LogPassLevel = 3;
    GameConfig::SetUseDebug(false);
    EXPECT_EQ(FrameworkLog::LogPassLevel, 3);
    GameConfig::EnableDebug();
    EXPECT_EQ(FrameworkLog::LogPassLevel, 0);

    GameConfig::SetUseRemoteFileServer(true);
    // Switching the remote server off must leave none of these flags set, whatever switching it on
    // changed.
    GameConfig::SetUseRemoteFileServer(false);
    EXPECT_FALSE(GameConfig::s_bUseRemoteFileServer || GameConfig::s_bUsePack || GameConfig::s_bUseLocalCache ||
                 GameConfig::UseDevelop());

    GameConfig::SetPhoneSafeArea({0, 0, 1280, 720});
    EXPECT_FALSE(GameConfig::IsSafeAreaSmaller());
    EXPECT_TRUE(GameConfig::s_bSafeAreaChanged);
    GameConfig::SetPhoneSafeArea({40, 0, 1200, 720});
    EXPECT_TRUE(GameConfig::IsSafeAreaSmaller());
}

TEST(GameConfig, UpdateFolderLiesBesideTheData) {
    engine::Application::SetUp({.dataFolder = std::filesystem::current_path() / "client" / "data"});
    // The folder is the neighbor of the data folder, and asking for it also creates it.
    EXPECT_EQ(GameConfig::GetUpdateFolder(), std::filesystem::current_path() / "client" / "update");
    EXPECT_TRUE(std::filesystem::is_directory("client/update"));
}

TEST(DeviceLevel, OfDevicesByNameElseByStrength) {
    std::string logged;
    int listener = engine::Log::AddListener([&](const auto& message) { logged += message.text + "\n"; });
    // The name of the graphics device decides first: Mali-T760 stays low in spite of 3000 and
    // 8000. A name that gives no level leaves it to frequency and memory: 2000 with 2600 is 2,
    // 1800 with 2000 is 1, and 1799 falls to 0. Some names get a level and are still logged as
    // unknown, so `unknown` is separate from `listed`.
    struct {
        const char* graphics;
        int frequency, memory;
        DeviceLevel listed;
        int level;
        bool unknown;
    } cases[] = {
        {"Adreno (TM) 640", 0, 0, DeviceLevel::high, 2, false},
        {"Mali-T760 MP8", 3000, 8000, DeviceLevel::low, 0, true},
        {"Mali-G710", 0, 0, DeviceLevel::normal, 1, true},
        {"", 2000, 2600, DeviceLevel::unknowed, 2, true},
        {"Voodoo", 1800, 2000, DeviceLevel::unknowed, 1, true},
        {"Voodoo", 1799, 2000, DeviceLevel::unknowed, 0, true},
    };
    // The budget is filled in only while it is 0, so the first device sets it and the weaker ones
    // after it don't change it.
    GameConfig::s_nMemoryBudget = 0;
    for (const auto& device : cases) {
        Pretend("graphicsDeviceName", device.graphics);
        Pretend("processorFrequency", device.frequency);
        Pretend("systemMemorySize", device.memory);
        logged.clear();
        EXPECT_EQ(DeviceLevelTable::GetDeviceLevel(), device.listed) << device.graphics;
        EXPECT_EQ(logged, device.unknown ? "unknowed graphic device name:" + std::string(device.graphics) + "\n" : "");
        EXPECT_EQ(GameConfig::GetDeviceLevel(), device.level) << device.graphics;
    }
    EXPECT_EQ(GameConfig::s_nMemoryBudget, 30'000'000) << "as the first device had it";
    logged.clear();
    Pretend("deviceModel", "iPhone9,4");
    EXPECT_EQ(DeviceLevelTable::GetModelLevel(), DeviceLevel::normal);
    Pretend("deviceModel", "iPhone9");
    // The model has to match in full; the beginning of a listed name isn't enough.
    EXPECT_EQ(DeviceLevelTable::GetModelLevel(), DeviceLevel::unknowed);
    EXPECT_EQ(logged, "unknowed model name:iPhone9\n");
    engine::Log::RemoveListener(listener);
}

TEST(DeviceLevel, ReportNamesEveryFact) {
    Pretend("batteryLevel", 0.85f);
    Pretend("systemMemorySize", 100000);
    const std::string report = DeviceLevelTable::GetSystemInfo();
    EXPECT_THAT(report, testing::StartsWith("supportsRawShadowDepthSampling:True|supportsMotionVectors:False|"));
    EXPECT_THAT(report, testing::HasSubstr("|batteryLevel:0.85|"));
    EXPECT_THAT(report, testing::HasSubstr("|systemMemorySize:100000|"));
    EXPECT_THAT(report, testing::EndsWith("|supportsETC2_RGBA8:True"));
    // Bars stand only between the facts, so 51 of them mean 52 facts.
    EXPECT_EQ(std::ranges::count(report, '|'), 51);
}

TEST(ScreenConfig, ViewFactorsOfEachGameType) {
    struct {
        int gameType;
        Vector3 scaled;
    } cases[] = {{2, {2, 2, 2}}, {0, {2, 2, 2}}, {1, {2 * std::sqrt(0.5f), 2, 2}}};
    // Only game type 1 narrows the view, by the root of 0.5 along x. Removing the scale must lead
    // back to the direction from before.
    for (const auto& game : cases) {
        GameConfig::s_nGameType = game.gameType;
        ScreenConfig::SetScreenSize(1920, 1080);
        Vector3 direction{2, 2, 2};
        ScreenConfig::ApplyViewScale(direction);
        EXPECT_LT(Distance(direction, game.scaled), 1e-5) << game.gameType;
        ScreenConfig::RemoveViewScale(direction);
        EXPECT_LT(Distance(direction, {2, 2, 2}), 1e-5) << game.gameType;
    }
    GameConfig::s_nGameType = 2;
    EXPECT_EQ(ScreenConfig::GetScreenSizeText(), "1920_1080");
    EXPECT_FLOAT_EQ(ScreenConfig::Aspect(), 16 / 9.0f);
    EXPECT_TRUE(ScreenConfig::ScreenSizeChanged());
    ScreenConfig::SetScreenSize(1280, 0);
    // A height of 0 gives 1 instead of a division by zero.
    EXPECT_EQ(ScreenConfig::Aspect(), 1);
}

TEST(ScreenConfig, PlacesCameraOnAnOrbit) {
    engine::Node* node = engine::Create<engine::Node>("camera");
    engine::Transform& camera = node->GetTransform();
    // The arguments are the target, the distance and two angles. 90 in the first lifts the camera
    // straight above the target, from (1, 0, 0) to (1, 10, 0).
    ScreenConfig::PlaceCamera(camera, {1, 0, 0}, 10, 90, 0);
    EXPECT_LT(Distance(camera.Position(), {1, 10, 0}), 1e-4) << "rolled up from the right";
    ScreenConfig::PlaceCamera(camera, {1, 0, 0}, 10, 0, 90);
    EXPECT_LT(Distance(camera.Position(), {1, 0, -10}), 1e-4) << "turned to the front";
    // The camera stands at z = -10 and must look back at its target, along +z.
    EXPECT_LT(Distance(camera.Forward(), {0, 0, 1}), 1e-4);
    engine::DestroyImmediate(node);
}

TEST(ServerConfig, AddressesAndTheirKinds) {
    for (const char* address : {"10.0.0.1", "::1", "[::1]"}) EXPECT_TRUE(ServerConfig::IsIPAddress(address)) << address;
    // A port makes it no longer a plain address, with or without brackets, and 300 doesn't fit
    // into a byte.
    for (const char* name : {"", "res.example.com", "10.0.0.300", "10.0.0.1:80", "[::1]:80"})
        EXPECT_FALSE(ServerConfig::IsIPAddress(name)) << name;

    // With an empty list there is nothing to step through, so the index must stay at 0.
    ServerConfig::NextServerAddress();
    EXPECT_EQ(ServerConfig::s_nCurUseHttpUrl, 0) << "no addresses";
    ServerConfig::s_cdnAddressList = {"a", "b"};
    ServerConfig::NextServerAddress();
    EXPECT_EQ(ServerConfig::s_nCurUseHttpUrl, 1);
    // Behind the last address the index returns to the first: with two of them, 1 is followed by
    // 0.
    ServerConfig::NextServerAddress();
    EXPECT_EQ(ServerConfig::s_nCurUseHttpUrl, 0);
}
