/*
 * Checks that script calls to the phone and SDK bridges arrive at a fake phone under the right
 * method names with converted arguments, and that its answers come back to the script. The fake
 * records each call as text, with a space after every argument. Calls with a wrong number of
 * arguments have to come to nothing.
 */
#include "bindings/BindingsFixture.h"
#include "bindings/platform/PlatformBindings.h"
#include "platform/phone/FakePhone.h"
#include "platform/phone/PhoneMsgReceiver.h"

namespace bindings {
namespace {

using testing::ElementsAre;

TEST_F(BindingsFixture, ScriptsReachThePhoneAndTheSdk) {
    platform::FakePhone phone;
    // These are the names the phone side knows. They differ from the script names for the SDK:
    // S.Logout arrives as LogoutPeltu.
    for (const char* method : {"setBrightness", "GetVersion", "LogoutPeltu", "SubmitLeaderboardScorePeltu"})
        phone.Answer(method, "answer");
    Bind({BindPhone, BindPeltoSDK});
    state->DoString(
        "H, S, R = luaBridge.phonebridge.PhoneHelperBridge, luaBridge.phonebridge.PeltoSDKBridge,"
        " luaBridge.phonebridge.PhoneReceiverBridge");
    // Fractions are dropped towards zero, so 80.6 arrives as 80 and -2.9 as -2. The score is a
    // long in eight bytes, lowest first: a 1 in the last byte is 2^56, or 72057594037927936.
    state->DoString(
        "H.setBrightness(80.6) S.Logout(-2.9, 'bye') R.setReceiveCommon(5)"
        " S.SubmitLeaderboardScore('board', '\\0\\0\\0\\0\\0\\0\\0\\1')");
    // Compared before the next Eval, which makes the phone calls of its own. setReceiveCommon
    // leaves no entry here, as it only sets the static id checked below.
    EXPECT_THAT(phone.calls, ElementsAre("setBrightness(80 )", "LogoutPeltu(-2 bye )",
                                         "SubmitLeaderboardScorePeltu(board 72057594037927936 )"));
    EXPECT_EQ(platform::PhoneMsgReceiver::cbReceiveCommonId, 5);
    // isFocus is read as a variable, without parentheses, while isAndroid is called.
    EXPECT_EQ(Eval("H.CallStaticParmReturn('GetVersion'), H.isAndroid(), H.isFocus"), "answer,true,true");
    // GetScreenWidth belongs to an object, which counts as its one argument. Called with a dot and
    // no object it gets '0' arguments and is refused, whereas the colon calls on H.new() below
    // pass the object along.
    EXPECT_EQ(Eval("H.GetScreenWidth()"), "");
    EXPECT_THAT(log, testing::HasSubstr("'0' arguments"));
    EXPECT_EQ(Eval("H.new():GetScreenWidth() == H.new():GetScreenWidth()"), "true");
    // SetPushNotification takes four arguments, so three give no result.
    EXPECT_EQ(Eval("S.SetPushNotification(true, true, true)"), "");
    // The id is static and would otherwise still be 5 for tests that run later in the same
    // process.
    platform::PhoneMsgReceiver::cbReceiveCommonId = 0;
}

}  // namespace
}  // namespace bindings
