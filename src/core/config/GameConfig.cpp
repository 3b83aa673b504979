/*
 * Moves the frame clock on, switches settings that depend on each other, and judges the device.
 * UpdateFrameClock has to run once at the start of each frame, because the times, the frame rates
 * and OneFrameRestTime all rest on the moment that it stores. The device's level comes from the
 * table of known graphics devices, or else from processor and memory.
 */
#include "core/config/GameConfig.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "core/config/DeviceLevelTable.h"
#include "core/log/FrameworkLog.h"
#include "engine/host/Application.h"
#include "engine/host/Device.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"

namespace core {

void GameConfig::SetUseDebug(bool on) {
    useDebug_ = on;
    // Turning it off sets the level to 1 but leaves a level of 2 or more as it is.
    if (on)
        FrameworkLog::LogPassLevel = 0;
    else if (FrameworkLog::LogPassLevel < 2)
        FrameworkLog::LogPassLevel = 1;
}

void GameConfig::SetTargetFPS(int framesPerSecond) {
    targetFps_ = std::max(framesPerSecond, 30);
    targetFrameTime_ = 1 / static_cast<float>(targetFps_);
    engine::Frame::SetTargetFrameRate(targetFps_);
}

// Needs SetTargetFPS first: until then the target time is 0 and nothing is left of any frame.
float GameConfig::OneFrameRestTime() {
    return targetFrameTime_ - static_cast<float>(engine::Time::RealSeconds() - frameStart_);
}

void GameConfig::UpdateFrameClock() {
    frameStart_ = engine::Time::RealSeconds();
    // Read before deltaTime_ is renewed below, so this is the rate of the frame before: 0.02
    // seconds give 50. The lower bound avoids a division by 0 and caps the rate at 1000.
    fps_ = 1 / std::max(deltaTime_, 0.001f);
    // On the first call this makes the frame's length 0, not the whole time since the engine's
    // start, and keeps the average from climbing up from 0.
    if (time_ == 0) {
        time_ = frameStart_;
        averageFps_ = fps_;
    }
    ++frameCount_;
    deltaTime_ = static_cast<float>(frameStart_ - time_);
    time_ = frameStart_;

    auto wave = [](double angle, float& sine, float& cosine) {
        sine = static_cast<float>(std::sin(angle));
        cosine = static_cast<float>(std::cos(angle));
    };
    // The getters read time_ and deltaTime_, so the waves must follow their update. Angles are
    // radians.
    wave(Time(), SinTime, CosTime);
    wave(DTime(), DSinTime, DCosTime);
    wave(Time_Ms(), SinTime_ms, CosTime_ms);
    wave(DTime_Ms(), DSinTime_ms, DCosTime_ms);

    averageFps_ = (averageFps_ + fps_) / 2;
    maxFps_ = std::max(maxFps_, fps_);
    minFps_ = std::min(minFps_, fps_);
    s_fLoadTime = 0;
}

void GameConfig::SetUseRemoteFileServer(bool on) {
    s_bUseRemoteFileServer = on;
    if (on) s_bUseLocalCache = s_bUsePack = useDevelop_ = false;
}

void GameConfig::SetPhoneSafeArea(engine::Rect area) {
    const engine::Rect whole{0, 0, static_cast<float>(engine::Screen::Width()),
                             static_cast<float>(engine::Screen::Height())};
    safeArea_ = area;
    safeAreaSmaller_ = area != whole;
    s_bSafeAreaChanged = true;
}

int GameConfig::GetDeviceLevel() {
    const int memory = engine::Device::SystemMemory();
    // Stands before the return for known devices, so that they get a budget too. One that was set
    // earlier is kept.
    if (s_nMemoryBudget == 0) s_nMemoryBudget = memory > 1999 ? 60'000'000 : 30'000'000;
    // The table counts from low = 1, the result from weak = 0.
    if (DeviceLevel known = DeviceLevelTable::GetDeviceLevel(); known != DeviceLevel::unknowed)
        return static_cast<int>(known) - 1;
    const int frequency = engine::Device::ProcessorFrequency();
    if (frequency > 1999 && memory > 2499) return 2;
    return frequency > 1799 && memory > 1999 ? 1 : 0;
}

std::string GameConfig::GetSystemInfo() {
    return "\nDeviceModel:" + engine::Device::Model() + ",\nGraphicsDevice:" + engine::Device::GraphicsName() + ",";
}

std::string GameConfig::GetUpdateFolder() {
    const std::string& data = engine::Application::DataFolder();
    // Replaces the last part of the path: "/a/data" gives "/a/update".
    std::string folder = data.substr(0, data.rfind('/')) + "/update";
    std::error_code error;
    // The error code decides, since create_directories also returns false for a folder that
    // exists. The path is returned even after a failure.
    if (std::filesystem::create_directories(folder, error); error)
        engine::Log::Error("can't make " + folder + ": " + error.message());
    return folder;
}

void GameConfig::FreeMemory() {
    OnFreeMemory();
}

}  // namespace core
