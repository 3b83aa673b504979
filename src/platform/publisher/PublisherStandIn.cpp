/*
 * Answers calls to the phone's class by registering a handler with engine::Plugins for each row of
 * two constant tables. A row of kFacts hands its value straight back to the caller. A row of
 * kReplies hands back an empty value, and the outcome travels as a message instead: LoginPeltu,
 * for example, leads to ReceivedCallBackLogin with the text of kLogin. Another call of either kind
 * needs just another row.
 */
#include "platform/publisher/PublisherStandIn.h"

#include <string>

#include "engine/host/Application.h"
#include "engine/host/Plugins.h"
#include "engine/host/Screen.h"
#include "platform/phone/PhonePlugin.h"
#include "platform/publisher/PeltoSDK.h"

namespace platform {
namespace {

using engine::Value;

/// What the SDK answers later, to PhoneMsgReceiver and PeltoMsgReceiver.
struct Reply {
    // The call that sets it off, then the message and its text. All three point to string
    // literals, so a row owns nothing.
    const char *method, *message, *text;
};
// Success is told twice, by ResultCode outside and by return_code within. Some other texts spell
// the outer key result_code, so the two forms aren't interchangeable.
constexpr const char *kDone = R"({"ResultCode":1,"ErrorDescription":null,"Response":{"return_code":1}})",
                     *kLogin =
                         R"({"ResultCode":1,"Response":{"return_code":1,"game_account_no":1001,"login_token":"t"}})",
                     *kRefused = R"({"result_code":-1,"error_description":"there is no store"})";
// Buying and consuming are refused with -1, while the lists of products and of unconsumed
// purchases succeed and are empty.
constexpr Reply kReplies[] = {
    {"initKQSDK", "OnReceiveSdkInitStatus", "1"},
    {"InitializePeltu", "ReceivedCallBackInitialize", R"({"ResultCode":1,"ErrorDescription":null})"},
    {"PersistLoginPeltu", "ReceivedCallBackPersistLogin", kLogin},
    {"LoginPeltu", "ReceivedCallBackLogin", kLogin},
    {"LogoutPeltu", "ReceivedCallBackLogout", kDone},
    {"GetAccountInfoPeltu", "ReceivedCallBackGetAccountInfo",
     R"({"ResultCode":1,"Response":{"return_code":1,"auth_block":false}})"},
    {"DisconnectPeltu", "ReceivedCallBackDisconnect", kDone},
    {"ChangePartnerPeltu", "ReceivedCallBackChangePartner", kDone},
    {"GetPushNotificationPeltu", "ReceivedCallBackGetPushNotification", kDone},
    {"CheckMaintenanceInfoPeltu", "ReceivedCallBackCheckMaintenance", kDone},
    {"SetBillingStorePeltu", "ReceivedCallBackSetBillingStore", kDone},
    {"GetBillingProductsPeltu", "ReceivedCallBackGetBillingProduct",
     R"({"ResultCode":1,"Response":{"return_code":1,"total_count":0,"items":[]}})"},
    {"PurcaseProductPeltu", "ReceivedCallBackPurcaseProduct", kRefused},
    {"ConsumeProductPeltu", "ReceivedCallBackConsumeProduct", kRefused},
    {"UnconsumedProductsPeltu", "ReceivedCallBackUnconsumedProducts",
     R"({"result_code":1,"error_description":null,"unconsumed_list":[]})"},
    {"ForceConsumeAllProductsPeltu", "ReceivedCallBackForceConsumeAllProducts", kDone},
};

/// What the phone's class answers at once. Elsewhere its calls fail as on a phone that lacks them.
struct Fact {
    const char* method;
    // A plain function pointer, so the lambdas in the table must not capture anything.
    Value (*answer)(const Value::List& arguments);
};
// This is 2147483648, one more than a 32-bit int can hold. The LL makes the whole product 64 bits
// wide.
constexpr std::int64_t kMemory = 2048LL * 1024 * 1024;
constexpr Fact kFacts[] = {
    {"GetKQSDKInitStatus", [](const Value::List&) { return Value(1); }},
    {"getSdkId", [](const Value::List&) { return Value("x_1001_7_y"); }},
    {"GetCurrentNetType", [](const Value::List&) { return Value("WIFI"); }},
    {"ReportEvent", [](const Value::List&) { return Value(); }},
    {"GetScreenAdapationHeight", [](const Value::List&) { return Value(engine::Screen::SafeArea().x); }},
    {"GetSubMemoryLine", [](const Value::List&) { return Value(kMemory); }},
    {"GetCurUseMemorySize", [](const Value::List&) { return Value(kMemory); }},
    {"GetFreeDiskSpace", [](const Value::List&) { return Value(kMemory); }},
    {"GetTextFromClipboard", [](const Value::List&) { return Value(engine::Application::Clipboard()); }},
    {"CopyTextToClipboard",
     [](const Value::List& arguments) {
         engine::Application::SetClipboard(arguments.at(0).AsText());
         return Value();
     }},
    {"RestartApplication",
     [](const Value::List&) {
         engine::Application::Restart();
         return Value();
     }},
};

}  // namespace

void PublisherStandIn::SwitchOn() {
    const std::string phone(PhonePlugin::ClassName);
    for (const Fact& fact : kFacts) engine::Plugins::Register(phone, fact.method, fact.answer);
    // The handlers outlive this loop and keep a reference to their row. That holds because
    // kReplies has static storage; a local table would leave them dangling.
    for (const Reply& reply : kReplies)
        engine::Plugins::Register(phone, reply.method, [&reply](const Value::List&) {
            engine::Plugins::Reply("Game", reply.message, reply.text);
            return Value();
        });
    // Set last, when both tables are already registered.
    PeltoSDK::IsEverywhere = true;
}

}  // namespace platform
