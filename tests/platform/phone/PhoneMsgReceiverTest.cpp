/*
 * Delivers phone messages by name to a PhoneMsgReceiver and checks the script calls, global flags,
 * log lines and phone calls that follow. FakePhone supplies the platform's answers and records the
 * calls made to it, while ListeningScripts passes a message on through Send and returns what the
 * scripts heard. Delayed effects are checked by letting seconds go by with Pass, so the order of
 * Send, Pass and TakeCalls is part of each expectation. Callback ids, flags and measured sizes are
 * static, and the fixture's destructor puts them back.
 */
#include <gmock/gmock.h>

#include "client/config/BuildConfig.h"
#include "client/global/GameGlobal.h"
#include "engine/host/Screen.h"
#include "engine/web/Web.h"
#include "platform/phone/FakePhone.h"
#include "platform/phone/InterfaceAnchors.h"
#include "platform/phone/ListeningScripts.h"
#include "platform/phone/PhoneMsgReceiver.h"
#include "platform/phone/ScreenAdapter.h"

namespace platform {
namespace {

using client::BuildConfig;
using client::GameGlobal;
using testing::ElementsAre;

class PhoneMsgReceiverTest : public testing::Test {
protected:
    PhoneMsgReceiverTest() {
        engine::Web::MapAddress("*", 0, 1);  // nobody is there for reports
    }
    // The values reset here are static and outlive the fixture. A callback id left at 3 or 8 would
    // let a later test hear messages that nobody asked for there.
    ~PhoneMsgReceiverTest() override {
        engine::Web::Stop();
        engine::Web::ClearAddresses();
        PhoneReceiverBridge::setOnReceiveGeTuiCid(0);
        PhoneReceiverBridge::setReceiveCommon(0);
        GameGlobal::HasEnterMap = GameGlobal::LowBrightnessWhenSaveEnergy = BuildConfig::isInnerNet = false;
        ScreenAdapter::originSizeInited = ScreenAdapter::hasGetDeviceScreen = false;
    }
    FakePhone phone;
    ListeningScripts<PhoneMsgReceiver> scripts;
};

TEST_F(PhoneMsgReceiverTest, MessagesReachTheScripts) {
    EXPECT_EQ(scripts.Send("OnReceiveGeTuiCid", "early"), "") << "nobody has asked";
    PhoneReceiverBridge::setOnReceiveGeTuiCid(3);
    PhoneReceiverBridge::setReceiveCommon(8);
    // The cid goes to callback 3, the common messages to callback 8 with their own name in front.
    // OnReceiveCommonCallBack takes the name from its text instead, so "Name" alone is heard as
    // "8:Name " with the blank before an empty rest. Some messages reach scripts under another
    // name, and an empty third column means that nothing may be heard.
    const struct {
        const char *message, *text, *heard;
    } cases[] = {{"OnReceiveGeTuiCid", "cid", "3:cid"},
                 {"OnReceiveLoginData", "data", ""},
                 {"OnReceiveNetChange", "true", "8:OnReceiveNetChange true"},
                 {"OnReceiveCameraResult", "a.png", "8:OnReceiveCameraResult a.png"},
                 {"OnReceiveCommonCallBack", "Name the whole rest", "8:Name the whole rest"},
                 {"OnReceiveCommonCallBack", "Name", "8:Name "},
                 {"OnKeResult", "paid", "OnPayResult(paid)"},
                 {"OnPayResult", "paid", "OnPayResult(paid)"},
                 {"OnReceiveChangeAccount", "who", "OnReceiveSwitchAccount(who)"},
                 {"OnReceiveCancelLogin", "", "OnBackToGameLogin()"},
                 {"OnWebUrl", "https://a.example", "OnWebUrl(https://a.example)"},
                 {"OnReceiveAudioPermission", "1", "OnReceiveAudioState(1)"},
                 {"OnReceiveNetState", "2", ""},
                 {"OnReceiveScanResult", "code", ""}};
    for (const auto& c : cases) EXPECT_EQ(scripts.Send(c.message, c.text), c.heard) << c.message;

    // The same message with the same text was silent in the table above. The flag alone makes the
    // difference.
    GameGlobal::HasEnterMap = true;
    EXPECT_EQ(scripts.Send("OnReceiveNetState", "2"), "OnReceiveNetState(2)");
    // Text that is no number is dropped even inside the map, rather than being passed on as 0.
    for (const char* text : {"", "two"}) EXPECT_EQ(scripts.Send("OnReceiveNetState", text), "");
    // Send carries a single text, so the method with two arguments is called on the component
    // itself.
    scripts.root->GetComponent<PhoneMsgReceiver>()->OnReciveWinSDKEntrustEvent("a", "b");
    EXPECT_EQ(scripts.Heard(), "OnReciveWinSDKEntrustEvent(a, b)");
    // Id 0 takes the subscription back, which returns the common messages to silence.
    PhoneReceiverBridge::setReceiveCommon(0);
    EXPECT_EQ(scripts.Send("OnReceiveNetChange", "true"), "");
}

TEST_F(PhoneMsgReceiverTest, BrightnessMayOnlyChangeWithPermission) {
    // The refusals come first, while the flag is still false. They show that nothing but "1" among
    // these answers grants permission, not that a later "0" would withdraw it.
    for (const char* answer : {"0", "", "yes"}) scripts.Send("OnReceiveBrightnessPermission", answer);
    EXPECT_FALSE(GameGlobal::LowBrightnessWhenSaveEnergy);
    scripts.Send("OnReceiveBrightnessPermission", "1");
    EXPECT_TRUE(GameGlobal::LowBrightnessWhenSaveEnergy);
}

// Follows one login through a failed and a successful initialisation. The request has to survive
// the failure, be carried out once, and then be forgotten.
TEST_F(PhoneMsgReceiverTest, ALoginWaitsUntilTheSdkIsInitialised) {
    for (const char* method : {"initKQSDK", "SDKLogin"}) phone.Answer(method);
    engine::Plugins::Register(PhonePlugin::ClassName, "GetKQSDKInitStatus", [](const auto&) { return 0; });
    // With status 0 the login turns into a request for initialisation, and SDKLogin stays out of
    // the recorded calls.
    PhoneHelper::Login();
    EXPECT_THAT(phone.TakeCalls(), ElementsAre("initKQSDK()"));

    scripts.Send("OnReceiveSdkInitStatus", "0");
    EXPECT_TRUE(phone.HasLogged("ClickStream 403"));
    // The retry is due between 1.4 and 1.6 seconds after the failure. The two passes enclose that
    // moment without fixing it exactly.
    scripts.Pass(1.4);
    EXPECT_THAT(phone.TakeCalls(), ElementsAre());
    scripts.Pass(0.2);
    EXPECT_THAT(phone.TakeCalls(), ElementsAre("initKQSDK()"));

    engine::Plugins::Register(PhonePlugin::ClassName, "GetKQSDKInitStatus", [](const auto&) { return 1; });
    // Success is reported twice, yet a single SDKLogin may follow: the first report uses up the
    // waiting login.
    for (int i = 0; i < 2; ++i) scripts.Send("OnReceiveSdkInitStatus", "1");
    EXPECT_TRUE(phone.HasLogged("ClickStream 200"));
    scripts.Pass(1.6);
    EXPECT_THAT(phone.TakeCalls(), ElementsAre("SDKLogin()"));
    EXPECT_TRUE(phone.HasLogged("ClickStream 260050"));

    scripts.Send("OnReceiveSdkInitStatus", "1");
    BuildConfig::isInnerNet = true;
    // On the inner net a failure must not start the retry seen earlier. Two seconds are well
    // beyond the 1.6 after which it came before.
    scripts.Send("OnReceiveSdkInitStatus", "0");
    scripts.Pass(2);
    EXPECT_THAT(phone.calls, ElementsAre()) << "no login waits, and nobody retries inside the company";
}

TEST_F(PhoneMsgReceiverTest, AChangedScreenIsMeasuredAgain) {
    struct : InterfaceAnchors {
        std::string moved;
        bool CanOpAnchors() const override { return true; }
        void MoveAnchors() override { moved += "move"; }
        void ResetScreenInitInfo() override { moved += "reset "; }
        void UpdateAnchorsWhenFocus() override {}
        core::Provided<InterfaceAnchors> provided_{*this};
    } anchors;
    phone.Answer("GetScreenWidth", 1600);
    phone.Answer("GetScreenHeight", 1200);
    scripts.Send("OnConfigurationChanged", "");
    EXPECT_EQ(GameGlobal::ScreenSize.x, 1600);
    // The picture is 1280 wide here, so a 1600 by 1200 screen gives 1280 * 1200 / 1600 = 960 rows.
    EXPECT_EQ(engine::Screen::Height(), 960);
    // The size changes at once but the anchors follow later: nothing after 0.1 seconds, then the
    // reset and the move by 0.3.
    scripts.Pass(0.1);
    EXPECT_EQ(anchors.moved, "");
    scripts.Pass(0.2);
    EXPECT_EQ(anchors.moved, "reset move");
}

}  // namespace
}  // namespace platform
