/*
 * Checks how PeltoMsgReceiver turns JSON answers of the publisher's SDK into script calls, and how
 * PublisherStandIn gives such answers where no SDK is present. A message goes in through
 * ListeningScripts::Send, is logged, read, and passed to scripts as the original text followed by
 * the values taken from it. Unreadable text must end in the log and reach no script. The desktop
 * test runs the other way round: requests go out through PeltoSDK, and their answers come back
 * through the same receiver a frame later.
 */
#include <gmock/gmock.h>

#include "engine/host/Screen.h"
#include "engine/web/Web.h"
#include "platform/phone/FakePhone.h"
#include "platform/phone/ListeningScripts.h"
#include "platform/publisher/PeltoMsgReceiver.h"
#include "platform/publisher/PeltoSDK.h"
#include "platform/publisher/PublisherStandIn.h"

namespace platform {
namespace {

class PeltoMsgReceiverTest : public testing::Test {
protected:
    PeltoMsgReceiverTest() {
        engine::Web::MapAddress("*", 0, 1);  // nobody is there for reports
    }
    // IsEverywhere is static like the address map, so it would otherwise still hold in the next
    // test.
    ~PeltoMsgReceiverTest() override {
        engine::Web::Stop();
        engine::Web::ClearAddresses();
        PeltoSDK::IsEverywhere = false;
    }
    FakePhone phone;
    ListeningScripts<PeltoMsgReceiver> scripts;
};

// A login succeeds when both ResultCode and return_code are 1; otherwise scripts get false,
// account 0 and an empty token. ChangePartner hands on the inner code, here 5, provided that the
// outer one is 1, and 0 in the other cases. GetAccountInfo reports auth_block even beside
// ResultCode 0. A null string becomes an empty one.
TEST_F(PeltoMsgReceiverTest, ScriptsGetTheTextAndWhatItSays) {
    // "@" stands for the message's text.
    const struct {
        // Lists are rewritten for the scripts. Product ids are gathered into a new object, while
        // unconsumed items keep the order of their keys, lose their blanks and are joined by "|"
        // instead of a comma, as in [{"z":1,"a":"中"}|{"b":[2.5,null]}]. A refused request gives
        // "[]" even if its text contains items.
        const char *message, *text, *heard;
    } cases[] = {
        {"Initialize", R"({"ResultCode":1,"ErrorDescription":null})", "CallBackPeltoInitialize(@, true, )"},
        {"Initialize", R"({"ResultCode":90001,"ErrorDescription":"off"})", "CallBackPeltoInitialize(@, false, off)"},
        {"Login", R"({"ResultCode":1,"Response":{"return_code":1,"game_account_no":1001,"login_token":"t"}})",
         "CallBackPeltoLogin(@, true, 1001, t)"},
        {"PersistLogin", R"({"ResultCode":1,"Response":{"return_code":1,"game_account_no":7,"login_token":null}})",
         "CallBackPeltoPersistLogin(@, true, 7, )"},
        {"Login", R"({"ResultCode":1,"Response":{"return_code":5}})", "CallBackPeltoLogin(@, false, 0, )"},
        {"Login", R"({"ResultCode":1})", "CallBackPeltoLogin(@, false, 0, )"},
        {"ChangePartner", R"({"ResultCode":1,"Response":{"return_code":5}})",
         "CallBackPeltoChangePartner(@, false, 5)"},
        {"ChangePartner", R"({"ResultCode":2,"Response":{"return_code":5}})",
         "CallBackPeltoChangePartner(@, false, 0)"},
        {"ChangePartner", R"({"ResultCode":1,"Response":{"return_code":1}})", "CallBackPeltoChangePartner(@, true, 0)"},
        {"GetAccountInfo", R"({"ResultCode":0,"Response":{"auth_block":true}})",
         "CallBackPeltoGetAccountInfo(@, true)"},
        {"GetBillingProduct",
         R"({"ResultCode":1,"Response":{"return_code":1,"total_count":2,"items":[{"product_id":"b"},{"product_id":null}]}})",
         R"(CallBackPeltoGetBillingProduct(@, {"product_id_list":["b",""]}))"},
        {"GetBillingProduct", R"({"ResultCode":1,"Response":{"return_code":1,"total_count":0}})",
         "CallBackPeltoGetBillingProduct(@, )"},
        {"PurcaseProduct", R"({"result_code":1,"product_id":"gold"})", "CallBackPeltoPurcaseProduct(@, gold)"},
        {"PurcaseProduct", R"({"result_code":2,"product_id":"gold"})", "CallBackPeltoPurcaseProduct(@, )"},
        {"ConsumeProduct", R"({"result_code":1,"transaction_id":"T"})", "CallBackConsumeProduct(@, T)"},
        {"UnconsumedProducts",
         R"({"result_code":1,"error_description":null,"unconsumed_list":[{"z":1,"a":"中"},{"b":[2.5, null]}]})",
         R"(CallBackUnconsumedProducts(@, [{"z":1,"a":"中"}|{"b":[2.5,null]}]))"},
        {"UnconsumedProducts", R"({"result_code":2,"error_description":"","unconsumed_list":[{"z":1}]})",
         "CallBackUnconsumedProducts(@, [])"},
        {"SetBillingStore", R"({"ResultCode":1})", "CallBackPeltoSetBillingStore(@)"},
        {"SetBillingStore", R"({"ResultCode":0})", ""},
        {"GameCenterUserStatusChange", R"({"is_logout":true})", "CallBackPeltoGameCenterUserStatusChange(@, true)"},
        {"Logout", "any", "CallBackPeltoLogout(@)"},
        {"DisconnectPlayGameService", "any", "CallBackPeltoConnectPlayGameService(@)"},
        {"OnBackPressed", "any", "CallBackOnBackPressed()"},
        {"KaKaoGuildChat", "any", "CallBackKakao(CallBackKaKaoGuildChat, @)"},
        {"ShowCoupon", "any", ""},
    };
    for (const auto& c : cases) {
        std::string heard = c.heard;
        // The first "@" alone is replaced. Rows without one, such as OnBackPressed, state that the
        // text is not passed on.
        if (const std::size_t at = heard.find('@'); at != std::string::npos) heard.replace(at, 1, c.text);
        EXPECT_EQ(scripts.Send(std::string("ReceivedCallBack") + c.message, c.text), heard) << c.message;
    }
    // A refused SetBillingStore is silent towards the scripts, so the log is the one place where
    // it shows.
    EXPECT_TRUE(phone.HasLogged(R"(ReceivedCallBackSetBillingStore Defeat args : {"ResultCode":0})"));
    // The table holds successes as well as refusals, so both codes must have been reported by its
    // end. The check does not tie them to particular rows.
    EXPECT_TRUE(phone.HasLogged("ClickStream 200"));
    EXPECT_TRUE(phone.HasLogged("ClickStream 403"));
}

// The texts fail at different depths: no JSON, no object, a missing field, a string in place of a
// number, a success without an account. The last two hold numbers that are too large: 4294967297
// is 2^32 + 1 and would turn into account 1 if cut to 32 bits, and 18446744073709551615 would turn
// into -1 as a signed 64-bit value.
TEST_F(PeltoMsgReceiverTest, UnreadableAnswersEndWithTheLog) {
    for (
        const char* text :
        {"", "no JSON", "[]", "{}", R"({"ResultCode":"1"})", R"({"ResultCode":1,"Response":{"return_code":1}})",
         R"({"ResultCode":1,"Response":{"return_code":1,"game_account_no":4294967297,"login_token":"t"}})",
         R"({"ResultCode":1,"Response":{"return_code":1,"game_account_no":18446744073709551615,"login_token":"t"}})"}) {
        // Emptied for each text, so that front() below is the line written for this message and
        // not one from the round before.
        phone.console.clear();
        EXPECT_EQ(scripts.Send("ReceivedCallBackLogin", text), "") << text;
        EXPECT_EQ(phone.console.front().find("ReceivedCallBackLogin args = "), 0u);
        // The first line repeats the arguments. At least one more has to follow, since scripts are
        // told nothing.
        EXPECT_GE(phone.console.size(), 2u) << text;
    }
}

// The token is written to be awkward: a blank before the colon and an escaped quote inside.
// Masking that stopped at the first quote would leave "secret" readable. The text around the token
// must stay exactly as it came, blank included.
TEST_F(PeltoMsgReceiverTest, LoginTokensStayOutOfTheLog) {
    scripts.Send("ReceivedCallBackLogin",
                 R"({"ResultCode":1,"Response":{"return_code":1,"login_token" : "a\"secret","game_account_no":1}})");
    EXPECT_TRUE(
        phone.HasLogged(R"(ReceivedCallBackLogin args = )"
                        R"({"ResultCode":1,"Response":{"return_code":1,"login_token" : "***","game_account_no":1}})"));
}

TEST_F(PeltoMsgReceiverTest, ADesktopLogsInThroughTheStandIn) {
    phone.Use(engine::RuntimePlatform::WindowsPlayer);
    PeltoSDKBridge::Login("");
    scripts.Pass(0.1);
    EXPECT_EQ(scripts.Heard(), "");

    PublisherStandIn::SwitchOn();
    PeltoSDKBridge::Initialize("");
    PeltoSDKBridge::Login("");
    EXPECT_EQ(scripts.Heard(), "") << "answers take a frame";
    // One pass delivers both answers, in the order of the requests: the heard text begins with the
    // initialisation and ends with the login.
    scripts.Pass(0.1);
    EXPECT_THAT(scripts.Heard(),
                testing::AllOf(testing::StartsWith("CallBackPeltoInitialize("), testing::EndsWith(", true, 1001, t)")));

    // Whatever else scripts wait for is answered in a form that can be read.
    void (*const requests[])() = {PeltoSDK::PersistLogin,
                                  [] { PeltoSDK::Logout(0, ""); },
                                  [] { PeltoSDK::GetAccountInfo(0); },
                                  [] { PeltoSDK::Disconnect(0); },
                                  [] { PeltoSDK::ChangePartner(""); },
                                  [] { PeltoSDK::GetPushNotification(""); },
                                  PeltoSDK::CheckMaintenanceInfo,
                                  [] { PeltoSDK::SetBillingStore(""); },
                                  PeltoSDK::GetBillingProducts,
                                  [] { PeltoSDK::PurcaseProduct("", "", ""); },
                                  [] { PeltoSDK::ConsumeProduct(""); },
                                  PeltoSDK::UnconsumedProducts,
                                  PeltoSDK::ForceConsumeAllProducts};
    // The requests go out one at a time with a pass after each, so an answer can be matched to its
    // request. The index names the failing entry.
    for (std::size_t i = 0; i < std::size(requests); ++i) {
        requests[i]();
        scripts.Pass(0.1);
        EXPECT_NE(scripts.Heard(), "") << i;
    }

    phone.Use(engine::RuntimePlatform::Android);
    EXPECT_TRUE(PhoneHelper::GetKQSDKInitStatus());
    // The area begins 90 columns from the left, and that gap is returned as the height of the
    // notch.
    engine::Screen::SetSafeArea(engine::Rect{90, 0, 1190, 720});
    EXPECT_EQ(PhoneHelper::GetScreenAdapationHeight(), 90);
    // The safe area belongs to the engine, not to the fixture, so the test empties it by hand.
    engine::Screen::SetSafeArea({});
    EXPECT_EQ(PhoneHelper::GetGid() + " " + PhoneHelper::GetPid(), "1001 7");
}

}  // namespace
}  // namespace platform
