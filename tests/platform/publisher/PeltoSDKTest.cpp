/*
 * Checks the outgoing side of PeltoSDK: the conversion of enums and names, the calls that arrive
 * at the phone with their arguments as text, and the request for a transaction id over a secure
 * connection. FakePhone records a call together with its arguments, so names and formatting are
 * compared as strings. Calls without an answer or on another platform must give neutral values
 * instead of errors. The billing test redirects the real host to a local SecureServer.
 */
#include <gmock/gmock.h>

#include "client/config/BuildConfig.h"
#include "engine/log/Error.h"
#include "engine/web/SecureServer.h"
#include "engine/web/Web.h"
#include "platform/phone/FakePhone.h"
#include "platform/publisher/PeltoSDK.h"
#include "platform/publisher/PeltoSettings.h"

namespace platform {
namespace {

using testing::ElementsAre;

TEST(PeltoConvertTest, NamesAndNumbersFitTheSdk) {
    using enum LoginProviderType;
    using namespace PeltoConvert;
    EXPECT_EQ(PartnerCodeOf(DORVIK), "PTN001");
    EXPECT_EQ(PartnerCodeOf(DORVIK_CBT), "PTN000");
    EXPECT_EQ(PartnerCodeOf(APPLE_GAMECENTER), "PTN009");
    EXPECT_EQ(PartnerCodeOf(APPLE), "PTN015");
    // A provider without a code is an error of the caller and throws, whether it is the named NONE
    // or a number cast to the type.
    EXPECT_THROW(PartnerCodeOf(NONE), engine::ArgumentError);
    EXPECT_THROW(PartnerCodeOf(LoginProviderType{17}), engine::ArgumentError);
    // This direction uses the SDK's own spelling, which differs from the enumerators: "KAKAO" is
    // known, "KAKAOTALK" is not. Case counts too, and an unknown name gives NONE where the
    // opposite direction throws.
    EXPECT_EQ(ProviderTypeOf("KAKAO"), KAKAOTALK);
    EXPECT_EQ(ProviderTypeOf("APPLEGAMECENTER"), APPLE_GAMECENTER);
    EXPECT_EQ(ProviderTypeOf("APPLE"), APPLE);
    for (const char* name : {"KAKAOTALK", "dorvik", "APPLE_GAMECENTER", ""}) EXPECT_EQ(ProviderTypeOf(name), NONE);
    EXPECT_EQ(StoreNameOf(StoreType::ONE_STORE), "onestore");
    EXPECT_EQ(StoreNameOf(StoreType::APPLE_APPSTORE), "appstore");
    // Even a proper enumerator throws if no store name belongs to it.
    EXPECT_THROW(StoreNameOf(StoreType::NAVER_NSTORE), engine::ArgumentError);
    EXPECT_EQ(PlayGameServiceStateOf(2), PlayGameServiceState::UserCanceled);
    // Numbers below the range and just past UserCanceled, which is 2, become Null instead of an
    // invalid enum value.
    for (int number : {-5, 3}) EXPECT_EQ(PlayGameServiceStateOf(number), PlayGameServiceState::Null);
}

class PeltoSDKTest : public testing::Test {
protected:
    FakePhone phone;
};

TEST_F(PeltoSDKTest, CallsReachThePhoneUnderItsNames) {
    // The methods need an answer before they are called, since a call to an unknown one counts as
    // a failure, as the next test shows.
    for (const char* method : {"LogoutPeltu", "SetUserNameInOmbrel", "DisplayLeaderboardPeltu", "SetAchievementPeltu",
                               "SubmitLeaderboardScorePeltu", "SetPushNotificationPeltu", "GetPolicyUrlPeltu"})
        phone.Answer(method, "answer");
    PeltoSDKBridge::Logout(3, "text");
    PeltoSDK::SetUsernameInOmbrel("name");
    PeltoSDK::DisplayLeaderboard("board", 2);
    PeltoSDK::SetAchievement("first", 0.5f);
    // Five billion does not fit into 32 bits, so the score has to stay a 64-bit number all the way
    // to its text.
    PeltoSDK::SubmitLeaderboardScore("board", 5'000'000'000);
    PeltoSDK::SetPushNotification(true, false, true, false);
    EXPECT_EQ(PeltoSDK::GetPolicyUrl("privacyPolicy"), "answer");
    // Arguments are joined with a blank after each, including the last, and bools are written with
    // a capital letter. A changed separator would show up here first.
    EXPECT_THAT(phone.TakeCalls(),
                ElementsAre("LogoutPeltu(3 text )", "SetUserNameInOmbrel(name )", "DisplayLeaderboardPeltu(board )",
                            "SetAchievementPeltu()", "SubmitLeaderboardScorePeltu(board 5000000000 )",
                            "SetPushNotificationPeltu(True False True False )", "GetPolicyUrlPeltu(privacyPolicy )"));
}

// No answers are registered, so these calls fail inside the phone layer. The caller sees an empty
// string or false, and the prefix in the log tells calls that return a value from those that do
// not.
TEST_F(PeltoSDKTest, FailuresAreLoggedAndNeutral) {
    EXPECT_EQ(PeltoSDK::GetUUID(), "");
    EXPECT_THAT(phone.console.back(), testing::StartsWith("phonehelper GetUUIDPeltu:"));
    PeltoSDK::CallStaticParm("Nothing", 1);
    EXPECT_THAT(phone.console.back(), testing::StartsWith("android phonehelper Nothing:"));
    EXPECT_FALSE(PeltoSDK::IsConnectedPlayGameService());
}

TEST_F(PeltoSDKTest, OnlyAnAndroidPhoneIsCalled) {
    phone.Use(engine::RuntimePlatform::WindowsPlayer);
    // The methods are given answers on purpose. Since they could succeed, the empty list of calls
    // at the end shows that the platform alone held them back.
    for (const char* method : {"LoginPeltu", "GetSDKVersionPeltu", "GetPlayGameServicePeltu"}) phone.Answer(method, 1);
    PeltoSDK::Login("text");
    EXPECT_TRUE(phone.HasLogged("LoginPeltu"));
    EXPECT_EQ(PeltoSDK::GetSDKVersion(), "");
    EXPECT_EQ(PeltoSDK::GetPlayGameService(), 0);
    EXPECT_THAT(phone.calls, ElementsAre());
}

// A missing argument becomes an object with just the language. In a given one, closing braces are
// replaced by the language entry and a brace, so "{'a':{}} " receives it twice, once for the inner
// object and once for the outer, and keeps its trailing blank.
TEST_F(PeltoSDKTest, PagesAreAskedForInALanguage) {
    phone.Answer("ShowWebViewPeltu");
    PeltoSDK::ShowNotice();
    PeltoSDK::ShowCoupon({});
    PeltoSDK::ShowCoupon("{'a':1}");
    PeltoSDK::ShowCommunity("{'a':{}} ");
    EXPECT_THAT(phone.calls, ElementsAre("ShowWebViewPeltu(notice {'language':'en'} )",
                                         "ShowWebViewPeltu(coupon {'language':'en'} )",
                                         "ShowWebViewPeltu(coupon {'a':1;'language':'en'} )",
                                         "ShowWebViewPeltu(community {'a':{;'language':'en'};'language':'en'}  )"));
}

// The name decides the kind and sdkType 0 switches it off: "hanguo" is kind 1 with type 1 and kind
// 0 with type 0. Endings such as "_cbt" or "_3rd" still give kind 2, while "dn", a mere beginning
// of "dny", gives none.
TEST_F(PeltoSDKTest, ChannelsAreKnownByTheirPackages) {
    using client::BuildConfig;
    const struct {
        int sdkType;
        const char* name;
        int kind;
    } cases[] = {{1, "hanguo", 1}, {1, "hanguo_cbt", 2}, {2, "dny", 2}, {1, "dny_3rd", 2},
                 {0, "hanguo", 0}, {1, "", 0},           {1, "dn", 0}};
    for (const auto& c : cases) {
        BuildConfig::sdkType = c.sdkType;
        BuildConfig::hw_packageName = c.name;
        EXPECT_EQ(PeltoSDK::GetPeltoChannelKind(), c.kind) << c.name;
        EXPECT_EQ(PeltoSDK::IsPeltoChannel(), c.kind != 0) << c.name;
    }
    // The configuration is static, so the values of the last row must not reach other tests.
    BuildConfig::sdkType = 1;
    BuildConfig::hw_packageName.clear();
}

TEST_F(PeltoSDKTest, TheBillingServiceNamesPayments) {
    // The first answer contains a line break, which must not disturb the reading. A null id and a
    // refusal with code 7 look the same to the caller: an empty string.
    const struct {
        const char *answer, *id;
    } cases[] = {{R"({"return_code":1,
                      "transaction_id":"T-1"})",
                  "T-1"},
                 {R"({"return_code":1,"transaction_id":null})", ""},
                 {R"({"return_code":7})", ""}};
    for (const auto& c : cases) {
        // The server comes first because the mapping below needs the port it was given.
        SecureServer server(PeltoSDK::BillingHost, "authority.pem", c.answer);
        engine::Web::SetAuthorityFile("authority.pem");
        // PeltoSDK still asks for its usual host and port 443; the mapping leads that connection
        // to the local server.
        engine::Web::MapAddress(PeltoSDK::BillingHost, 443, server.Port());
        EXPECT_EQ(PeltoSDK::RequestBillingTransactionId("{}"), c.id);
        // The next row starts another server with its own port, so the old mapping has to go
        // before that.
        engine::Web::ClearAddresses();
    }
    engine::Web::SetAuthorityFile({});
}

}  // namespace
}  // namespace platform
