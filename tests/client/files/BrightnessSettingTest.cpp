#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/files/BrightnessSetting.h"
#include "engine/host/Host.h"
#include "engine/host/Plugins.h"
#include "engine/scene/Frame.h"

namespace client {
namespace {

TEST(BrightnessSetting, AsksThePhoneAndHearsOfChanges) {
    constexpr const char* kPlugin = "com.tessark.engineplugin.Brightness";
    BrightnessSetting& setting = *BrightnessSetting::Instance;
    setting.SetBrightness(0.25f);  // no phone: it is remembered
    EXPECT_EQ(setting.GetBrightness(), 0.25f);

    double own = -1;
    std::string node;
    engine::Plugins::Register(kPlugin, "getScreenBrightness", [&](const auto&) { return own; });
    engine::Plugins::Register(kPlugin, "getSystemBrightness", [](const auto&) { return 0.75; });
    engine::Plugins::Register(kPlugin, "setScreenBrightness", [&](const auto& a) { return own = a[0].AsNumber(); });
    engine::Plugins::Register(kPlugin, "registerBrightnessChange", [&](const auto& a) { return node = a[0].AsText(); });
    EXPECT_EQ(setting.GetBrightness(), 0.75f);
    setting.SetBrightness(0.5f);

    engine::Host::Start();
    std::vector<float> heard;
    setting.RegisterBrightnessChange([&](float brightness) { heard.push_back(brightness); });
    for (int i = 0; i < 2; ++i) {
        engine::Plugins::Reply(node, "OnBrightnessChanged", "");
        engine::Frame::Run();
        setting.UnregisterBrightnessChange();
    }
    EXPECT_THAT(heard, testing::ElementsAre(0.5f));
    engine::Host::Stop();
    engine::Plugins::Clear();
    engine::Frame::Clear();
}

}  // namespace
}  // namespace client
