/*
 * Takes the publisher SDK's answers, which arrive as named messages with one JSON text, and hands
 * them to the scripts through CsCallLuaMgr. The type definition ties message names to handlers. A
 * typical handler logs the text without its secrets, parses it, logs the outcome and calls the
 * scripts with the untouched text and the few values it has picked out. Two measures of success
 * are in use: the SDK's own, and IsGranted, which also wants return code 1. What scripts hear
 * after a failure differs by message, from empty values to nothing.
 */
#include "platform/publisher/PeltoMsgReceiver.h"

#include <string_view>
#include <utility>
#include <vector>

#include <nlohmann/json.hpp>

#include "client/events/ClickStreamMgr.h"
#include "client/log/CLog.h"
#include "core/log/Secrets.h"
#include "engine/log/Log.h"
#include "platform/publisher/PeltoResult.h"
#include "script/calls/CsCallLuaMgr.h"

namespace platform {

using script::CsCallLuaMgr;

namespace {

// The position in this list is the template argument of ReceivedCallBackKaKao, and the handlers
// are made from the list's size, so a new entry needs no other change. Each entry must begin with
// "Received", which is cut off before scripts see the name.
constexpr const char* kKakaoMessages[] = {"ReceivedCallBackKaKaoInit",           "ReceivedCallBackKaKaoSetProperty",
                                          "ReceivedCallBackKaKaoGetConnectInfo", "ReceivedCallBackKaKaoConnect",
                                          "ReceivedCallBackKaKaoSocialLogout",   "ReceivedCallBackKaKaoGuildChat",
                                          "ReceivedCallBackKaKaoLeaveGuildChat", "ReceivedCallBackKaKaoDeleteGuildChat",
                                          "ReceivedCallBackKaKaoGetProviderInfo"};

/// Nobody waits for these.
constexpr const char* kIgnoredMessages[] = {"ReceivedCallBackShowCoupon",
                                            "ReceivedCallBackShowCouponProperty",
                                            "ReceivedCallBackShowNotice",
                                            "ReceivedCallBackShowEvent",
                                            "ReceivedCallBackShowCS",
                                            "ReceivedCallBackShowFAQ",
                                            "ReceivedCallBackShowPostBox",
                                            "ReceivedCallBackShowOverlayCommunity",
                                            "ReceivedCallBackUploadBinary",
                                            "ReceivedCallBackDeleteDevice",
                                            "ReceivedCallBackRegistDevice",
                                            "ReceivedCallBackRegistTag",
                                            "ReceivedCallBackDeleteTag",
                                            "ReceivedCallBackSetPushNotification",
                                            "ReceivedCallBackUpdatePushNotification",
                                            "ReceivedCallBackSetLocalPushNotification",
                                            "ReceivedCallBackCancelLocalPushNotification",
                                            "ReceivedCallBackLocalPushIDList",
                                            "ReceivedCallBackLoadAchievements",
                                            "ReceivedCallBackAddPartner",
                                            "ReceivedCallBackLoadPartner",
                                            "ReceivedCallBackOverwritePartner",
                                            "ReceivedCallBackCancelPartner",
                                            "ReceivedCallBackGetADID"};

// Returns the reference it was given, so it can be wrapped around the argument of a parser.
// Secrets are taken out of the log line only; the caller goes on with the full text.
const std::string& LogArgs(const char* message, const std::string& text) {
    engine::Log::Info(std::string(message) + " args = " + core::WithoutSecrets(text));
    return text;
}

// Gives `success` back, so that it can stand inside a condition.
bool LogResult(const char* message, bool success) {
    engine::Log::Info(std::string(message) + " result = " + (success ? "True" : "False"));
    return success;
}

/// Both the SDK and the service behind it are content.
bool IsGranted(const PeltoResult& result) {
    // The return code counts only once the SDK reports success.
    return result.IsSuccess() && result.ReturnCode() == 1;
}

using LoginCall =
    CsCallLuaMgr::Call<void(const std::string& text, bool success, int account, const std::string& token)>;

// Shared by both logins. `message` is handed in because __func__ in here would name this helper
// and not the message.
void TakeLogin(const char* message, const std::string& text, const LoginCall& toScripts) {
    const PeltoResult result(LogArgs(message, text));
    // Scripts are told of a failure too, with account 0 and an empty token, and can find the
    // reason in the text.
    if (!LogResult(message, IsGranted(result))) return toScripts(text, false, 0, "");
    const PeltoJson response = result.Response();
    const int account = response["game_account_no"].ToInt();
    toScripts(text, true, account, response["login_token"].ToStringOrEmpty());
}

/// Scripts hear of success only.
void TakeStore(const char* message, const std::string& text,
               const CsCallLuaMgr::Call<void(const std::string&)>& toScripts) {
    // Goes by the SDK's success alone and doesn't look at the return code. A failure ends in the
    // log, so a script that waits for this callback gets no answer then.
    const PeltoResult result(LogArgs(message, text));
    if (LogResult(message, result.IsSuccess()))
        toScripts(text);
    else
        client::CLog::Info(std::string(message) + " Defeat args : " + core::WithoutSecrets(text));
}

}  // namespace

ENGINE_DEFINE(PeltoMsgReceiver, engine::Component, "CCore.PhoneHelper.Pelto.PeltoMsgReceiver") {
    using Self = PeltoMsgReceiver;
    // Messages are matched by these strings, so their spelling, "Purcase" included, must stay even
    // if a method is renamed. PassOn takes the script callback as its template argument, which
    // spares a method for messages that need no handling of their own.
    type.Method("ReceivedCallBackInitialize", &Self::ReceivedCallBackInitialize)
        .Method("ReceivedCallBackPersistLogin", &Self::ReceivedCallBackPersistLogin)
        .Method("ReceivedCallBackLogin", &Self::ReceivedCallBackLogin)
        .Method("ReceivedCallBackLogout", &Self::PassOn<CsCallLuaMgr::CallBackPeltoLogout>)
        .Method("ReceivedCallBackGetAccountInfo", &Self::ReceivedCallBackGetAccountInfo)
        .Method("ReceivedCallBackDisconnect", &Self::ReceivedCallBackDisconnect)
        .Method("ReceivedCallBackChangePartner", &Self::ReceivedCallBackChangePartner)
        .Method("ReceivedCallBackGetBillingProduct", &Self::ReceivedCallBackGetBillingProduct)
        .Method("ReceivedCallBackPurcaseProduct", &Self::ReceivedCallBackPurcaseProduct)
        .Method("ReceivedCallBackConsumeProduct", &Self::ReceivedCallBackConsumeProduct)
        .Method("ReceivedCallBackUnconsumedProducts", &Self::ReceivedCallBackUnconsumedProducts)
        .Method("ReceivedCallBackForceConsumeAllProducts", &Self::ReceivedCallBackForceConsumeAllProducts)
        .Method("ReceivedCallBackSetBillingStore", &Self::ReceivedCallBackSetBillingStore)
        .Method("ReceivedCallBackInitializeBillingStore", &Self::ReceivedCallBackInitializeBillingStore)
        .Method("ReceivedCallBackGameCenterUserStatusChange", &Self::ReceivedCallBackGameCenterUserStatusChange)
        .Method("ReceivedCallBackGetPushNotification", &Self::ReceivedCallBackGetPushNotification)
        .Method("ReceivedCallBackDeepLink", &Self::PassOn<CsCallLuaMgr::CallBackPeltoDeepLink>)
        .Method("ReceivedCallBackCheckMaintenance", &Self::PassOn<CsCallLuaMgr::CallBackCheckMaintenance>)
        .Method("ReceivedCallBackConnectPlayGameService",
                &Self::PassOn<CsCallLuaMgr::CallBackPeltoConnectPlayGameService>)
        .Method("ReceivedCallBackDisconnectPlayGameService",
                &Self::PassOn<CsCallLuaMgr::CallBackPeltoConnectPlayGameService>)
        .Method("ReceivedCallBackOnBackPressed", &Self::ReceivedCallBackOnBackPressed)
        .Method("ReceivedCallBackShowBanner", &Self::ReceivedCallBackShowBanner)
        .Method("ReceivedCallBackShowCommunity", &Self::ReceivedCallBackShowCommunity)
        .Method("ReceivedCallBackShowUrlView", &Self::ReceivedCallBackShowUrlView);
    // A lambda called on the spot, to get the indices 0 to 8 as compile-time constants. The fold
    // registers one instantiation of the handler for each name, since the handler gets just the
    // text and couldn't tell otherwise which message came.
    [&]<std::size_t... Index>(std::index_sequence<Index...>) {
        (type.Method(kKakaoMessages[Index], &Self::ReceivedCallBackKaKao<Index>), ...);
    }
    (std::make_index_sequence<std::size(kKakaoMessages)>());
    // These names all share one handler.
    for (const char* message : kIgnoredMessages) type.Method(message, &Self::Ignore);
}

void PeltoMsgReceiver::ReceivedCallBackInitialize(const std::string& text) {
    const PeltoResult result(LogArgs(__func__, text));
    // Only the SDK's own success counts here, unlike in the logins, which use IsGranted.
    const bool success = LogResult(__func__, result.IsSuccess());
    // Sent before the scripts are called, and for both outcomes.
    client::ClickStreamMgr::SendClickStream(success ? 200 : 403);
    CsCallLuaMgr::CallBackPeltoInitialize(text, success, result.ErrorDescription());
}

void PeltoMsgReceiver::ReceivedCallBackPersistLogin(const std::string& text) {
    TakeLogin(__func__, text, CsCallLuaMgr::CallBackPeltoPersistLogin);
}

void PeltoMsgReceiver::ReceivedCallBackLogin(const std::string& text) {
    TakeLogin(__func__, text, CsCallLuaMgr::CallBackPeltoLogin);
}

void PeltoMsgReceiver::ReceivedCallBackGetAccountInfo(const std::string& text) {
    const PeltoResult result(LogArgs(__func__, text));
    // The outcome is only logged. Scripts get the text and the auth_block flag whether or not the
    // request was granted.
    LogResult(__func__, IsGranted(result));
    CsCallLuaMgr::CallBackPeltoGetAccountInfo(text, result.Response()["auth_block"].ToBool());
}

void PeltoMsgReceiver::ReceivedCallBackDisconnect(const std::string& text) {
    // The innermost call runs first, so the line with the arguments comes before the one with the
    // result. The result stays in the log; scripts have to read the outcome from the text.
    LogResult(__func__, IsGranted(PeltoResult(LogArgs(__func__, text))));
    CsCallLuaMgr::CallBackPeltoDisconnect(text);
}

void PeltoMsgReceiver::ReceivedCallBackChangePartner(const std::string& text) {
    const PeltoResult result(LogArgs(__func__, text));
    const bool success = LogResult(__func__, IsGranted(result));
    // The last value is the service's refusal code. Granted gives true and 0; an SDK success with
    // return code 5 gives false and 5; an SDK failure gives false and 0, so there the 0 means that
    // no code applies.
    CsCallLuaMgr::CallBackPeltoChangePartner(text, success, !success && result.IsSuccess() ? result.ReturnCode() : 0);
}

void PeltoMsgReceiver::ReceivedCallBackGetBillingProduct(const std::string& text) {
    const PeltoResult result(LogArgs(__func__, text));
    // Stays empty when the request wasn't granted or total_count is 0, so scripts can take an
    // empty text as "no products".
    std::string products;
    if (LogResult(__func__, IsGranted(result)) && result.Response()["total_count"].ToInt() > 0) {
        nlohmann::json ids = nlohmann::json::array();
        for (const PeltoJson& item : result.Response()["items"].Elements())
            ids.push_back(item["product_id"].ToStringOrEmpty());
        // The double braces make an object with one key. Items with the ids "a" and "b" become
        // {"product_id_list":["a","b"]}.
        products = nlohmann::json{{"product_id_list", std::move(ids)}}.dump();
    }
    CsCallLuaMgr::CallBackPeltoGetBillingProduct(text, products);
}

void PeltoMsgReceiver::ReceivedCallBackPurcaseProduct(const std::string& text) {
    const PeltoPurchase purchase(LogArgs(__func__, text));
    // Scripts get no flag of their own here: an empty product id stands for a purchase that
    // failed.
    CsCallLuaMgr::CallBackPeltoPurcaseProduct(text,
                                              LogResult(__func__, purchase.IsSuccess()) ? purchase.ProductId() : "");
}

void PeltoMsgReceiver::ReceivedCallBackConsumeProduct(const std::string& text) {
    const PeltoPurchase purchase(LogArgs(__func__, text));
    // Like the purchase, but with the transaction's id; again an empty one stands for failure.
    CsCallLuaMgr::CallBackConsumeProduct(text,
                                         LogResult(__func__, purchase.IsSuccess()) ? purchase.TransactionId() : "");
}

void PeltoMsgReceiver::ReceivedCallBackUnconsumedProducts(const std::string& text) {
    const PeltoUnconsumedResult result(LogArgs(__func__, text));
    std::vector<std::string> products;
    // Any other code leaves the list empty, so scripts can't tell a failure from "nothing left to
    // consume" by the list and need the text for that. Each product is passed as its own JSON
    // text, in the order of the answer.
    if (result.ResultCode == 1)
        for (const PeltoPurchase& product : result.UnconsumedProducts) products.push_back(product.json.ToJsonText());
    CsCallLuaMgr::CallBackUnconsumedProducts(text, products);
}

void PeltoMsgReceiver::ReceivedCallBackForceConsumeAllProducts(const std::string& text) {
    // Nothing is parsed or judged here; LogArgs returns the text, which goes straight on.
    CsCallLuaMgr::CallBackForceConsumeAllProducts(LogArgs(__func__, text));
}

void PeltoMsgReceiver::ReceivedCallBackSetBillingStore(const std::string& text) {
    // Scripts are called after a success only; see TakeStore.
    TakeStore(__func__, text, CsCallLuaMgr::CallBackPeltoSetBillingStore);
}

void PeltoMsgReceiver::ReceivedCallBackInitializeBillingStore(const std::string& text) {
    TakeStore(__func__, text, CsCallLuaMgr::CallBackInitializeBillingStore);
}

void PeltoMsgReceiver::ReceivedCallBackGameCenterUserStatusChange(const std::string& text) {
    // Read as plain JSON and not as a PeltoResult, so no success is judged, and nothing is logged
    // here.
    CsCallLuaMgr::CallBackPeltoGameCenterUserStatusChange(text, PeltoJson(text)["is_logout"].ToBool());
}

void PeltoMsgReceiver::ReceivedCallBackGetPushNotification(const std::string& text) {
    // As with the disconnect, the outcome is for the log, and scripts are called either way.
    LogResult(__func__, IsGranted(PeltoResult(LogArgs(__func__, text))));
    CsCallLuaMgr::CallBackGetPushNotification(text);
}

void PeltoMsgReceiver::ReceivedCallBackOnBackPressed(const std::string& /*text*/) {
    // The message itself is the whole news, so its text is dropped.
    CsCallLuaMgr::CallBackOnBackPressed();
}

void PeltoMsgReceiver::ReceivedCallBackShowBanner(const std::string& text) {
    // This message and the next two end in the log; scripts aren't told of them.
    LogArgs(__func__, text);
}

void PeltoMsgReceiver::ReceivedCallBackShowCommunity(const std::string& text) {
    LogArgs(__func__, text);
}

void PeltoMsgReceiver::ReceivedCallBackShowUrlView(const std::string& text) {
    LogArgs(__func__, text);
}

// One instantiation for each entry of kKakaoMessages; Index is the only thing that tells which
// message it serves.
template <std::size_t Index>
void PeltoMsgReceiver::ReceivedCallBackKaKao(const std::string& text) {
    constexpr std::string_view kPrefix = "Received";
    // Moves the pointer past the eight letters of the prefix, so "ReceivedCallBackKaKaoConnect"
    // reaches scripts as "CallBackKaKaoConnect". The prefix isn't checked, so an entry without it
    // would lose its first eight letters.
    CsCallLuaMgr::CallBackKakao(kKakaoMessages[Index] + kPrefix.size(), text);
}

}  // namespace platform
