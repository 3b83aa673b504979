#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/objects/Value.h"
#include "platform/phone/PhoneHelper.h"

namespace platform {

/// What the client and its scripts ask of the publisher's SDK: accounts, payments, push messages, pages, the
/// phone's game service.
///
/// Only an Android phone has the SDK; elsewhere nothing is called and questions give an empty text, false or
/// 0. So do failures, which are logged. What takes time is answered later, by a message to PeltoMsgReceiver.
/// Main thread only.
class PeltoSDK {
public:
    /// For development: calls the phone's class on every platform.
    static inline bool IsEverywhere = false;
    static bool isAndroid() { return IsEverywhere || PhoneHelper::isAndroid(); }

    /// Whether this package is one of the publisher's, and which: 0 none, 1 the main one, 2 another.
    static bool IsPeltoChannel() { return GetPeltoChannelKind() != 0; }
    static int GetPeltoChannelKind();

    // ---- Any method of the phone's class ----

    static void CallStatic(const std::string& method, const engine::Value::List& arguments);
    static void CallStaticParm(const std::string& method, const engine::Value& value) { CallStatic(method, {value}); }

    // ---- Accounts ----

    static void Initialize(const std::string& text) { Tell("InitializePeltu", text); }
    static void PersistLogin() { Tell("PersistLoginPeltu"); }
    static void Login(const std::string& text) { Tell("LoginPeltu", text); }
    static void Logout(int number, const std::string& text) { Call("LogoutPeltu", number, text); }
    static void GetAccountInfo(int number) { Call("GetAccountInfoPeltu", number); }
    static void Disconnect(int number) { Call("DisconnectPeltu", number); }
    static void ChangePartner(const std::string& partner) { Call("ChangePartnerPeltu", partner); }
    static void AddPartner(const std::string& partner) { Call("AddPartnerPeltu", partner); }
    static void OverwritePartner() { Call("OverwritePartnerPeltu"); }
    static void LoadPartner(int number) { Call("LoadPartnerPeltu", number); }
    static void CancelPartner() { Call("CancelPartnerPeltu"); }

    // ---- Push messages ----

    static void RegistDevice() { Call("RegistDevicePeltu"); }
    static void DeleteDevice() { Call("DeleteDevicePeltu"); }
    static void RegistTag(const std::string& tag) { Call("RegistTagPeltu", tag); }
    static void DeleteTag(const std::string& tag) { Call("DeleteTagPeltu", tag); }
    static void SetPushNotification(bool first, bool second, bool third, bool fourth) {
        Call("SetPushNotificationPeltu", first, second, third, fourth);
    }
    static void UpdatePushNotification(const std::string& text) { Call("UpdatePushNotificationPeltu", text); }
    static void GetPushNotification(const std::string& text) { Call("GetPushNotificationPeltu", text); }
    static void SetLocalPushNotification(const std::string& first, const std::string& second, const std::string& third,
                                         int number, const std::string& fourth) {
        Call("SetLocalPushNotificationPeltu", first, second, third, number, fourth);
    }
    static void CancelLocalPushNotification(const std::string& text) { Call("CancelLocalPushNotificationPeltu", text); }
    static void LocalPushIDList() { Call("LocalPushIDListPeltu"); }
    static void SetPushWakeUpDurationTime(int time) { Call("SetPushWakeUpDurationTimePeltu", time); }

    // ---- Payments ----

    static void SetBillingStore(const std::string& store) { Tell("SetBillingStorePeltu", store); }
    /// Only logs: SetBillingStore does it.
    static void InitializeBilingStore(const std::string& store);
    static void GetBillingProducts() { Call("GetBillingProductsPeltu"); }
    static void PurcaseProduct(const std::string& first, const std::string& second, const std::string& third) {
        Tell("PurcaseProductPeltu", first, second, third);
    }
    static void ConsumeProduct(const std::string& text) { Tell("ConsumeProductPeltu", text); }
    static void UnconsumedProducts() { Tell("UnconsumedProductsPeltu"); }
    static void ForceConsumeAllProducts() { Tell("ForceConsumeAllProductsPeltu"); }
    /// Asks the publisher's billing service for the id of a new payment and waits for it: for worker threads.
    /// Empty where the service refuses. Throws engine::Error where it can't be reached or understood.
    static std::string RequestBillingTransactionId(const std::string& body);
    static inline std::string BillingHost = "billing.vemra.example";

    // ---- Pages. Properties are a JSON object in a text ----

    static void ShowNotice() { ShowWebView("notice", "{}"); }
    static void ShowEvent() { ShowWebView("event", "{}"); }
    static void ShowCS() { ShowWebView("cs", "{}"); }
    static void ShowFAQ() { ShowWebView("faq", "{}"); }
    static void ShowPostBox() { ShowWebView("post", "{}"); }
    static void ShowCoupon(const std::optional<std::string>& properties) {
        ShowWebView("coupon", properties.value_or("{}"));
    }
    static void ShowCommunity(const std::optional<std::string>& properties) {
        ShowWebView("community", properties.value_or("{}"));
    }
    static void ShowOverlayCommunity(const std::string& text) { Call("ShowOverlayCommunityPeltu", text); }
    static void ShowEventWithOpenOptions(bool first, bool second, bool third) {
        Call("ShowEventWithOpenOptionsPeltu", first, second, third);
    }
    static void ShowBanner(bool flag) { Call("ShowBannerPeltu", flag); }
    static void RegisterDeepLinkHandler() { Call("RegisterDeepLinkHandlerPeltu"); }
    static void CheckMaintenanceInfo() { Call("CheckMaintenanceInfoPeltu"); }
    /// Of PeltoKeys::ServicePolicy or PrivacyPolicy.
    static std::string GetPolicyUrl(const std::string& kind) { return Ask("GetPolicyUrlPeltu", {kind}); }

    // ---- The device and the SDK ----

    static std::string GetSDKVersion() { return Ask("GetSDKVersionPeltu"); }
    static std::string GetAppVersion() { return Ask("GetAppVersionPeltu"); }
    static std::string GetOSType() { return Ask("GetOSTypePeltu"); }
    static std::string GetOSVersion() { return Ask("GetOSVersionPeltu"); }
    static std::string GetUUID() { return Ask("GetUUIDPeltu"); }
    static std::string GetADID() { return Ask("GetADIDPeltu"); }
    static void GetADIDAsync() {}
    static std::string GetCountryCode() { return Ask("GetCountryCodePeltu"); }
    static std::string GetLanguageCode() { return Ask("GetLanguageCodePeltu"); }
    static std::string GetTimezone() { return Ask("GetTimezonePeltu"); }
    static std::string GetLocalTime() { return Ask("GetLocalTimePeltu"); }
    static std::string GetClientIP() { return Ask("GetClientIPPeltu"); }
    static std::string GetDeviceToken() { return Ask("GetDeviceTokenPeltu"); }
    static std::string GetLastLoginProvider() { return Ask("GetLastLoginProviderPeltu"); }
    static std::string GetModelName() { return Ask("GetModelNamePeltu"); }

    // ---- The phone's game service ----

    static void RegisterGameCenterUserStatusChangeHandler() { Call("RegisterGameCenterUserStatusChangeHandlerPeltu"); }
    static void ConnectPlayGameService() { Call("ConnectPlayGameServicePeltu"); }
    static void DisconnectPlayGameService() { Call("DisconnectPlayGameServicePeltu"); }
    static bool IsConnectedPlayGameService();
    /// A PlayGameServiceState.
    static int GetPlayGameService();
    static void DisplayAchievements() { Call("DisplayAchievementsPeltu"); }
    static void LoadAchievements() { Call("LoadAchievementsPeltu"); }
    static void ResetGameCenterAchievements() {}
    static void UnlockAchievement(const std::string& id) { Call("UnlockAchievementPeltu", id); }
    static void IncrementAchievement(const std::string& id, int steps) { Call("IncrementAchievementPeltu", id, steps); }
    /// The SDK takes neither.
    static void SetAchievement(const std::string& /*id*/, float /*value*/) { Call("SetAchievementPeltu"); }
    static void SubmitLeaderboardScore(const std::string& id, std::int64_t score) {
        Call("SubmitLeaderboardScorePeltu", id, score);
    }
    /// The SDK chooses the time itself.
    static void DisplayLeaderboard(const std::string& id, int /*timeScope*/) { Call("DisplayLeaderboardPeltu", id); }

    // ---- Logs, crash reports and attribution ----

    static void WriteGameLog(const std::string& first, const std::string& second, const std::string& third) {
        Call("WriteGameLogPeltu", first, second, third);
    }
    static void UploadBinary(const std::string& first, const std::string& second) {
        Call("UploadBinaryPeltu", first, second);
    }
    static void InitInOmbrel(const std::string& text) { Call("InitInOmbrel", text); }
    static void ForceCrashExceptionInOmbrel() { Call("ForceCrashExceptionInOmbrel"); }
    static void SetUsernameInOmbrel(const std::string& name) { Call("SetUserNameInOmbrel", name); }
    static void SetAttributeInOmbrel(const std::string& key, const std::string& value) {
        Call("SetAttributeInOmbrel", key, value);
    }
    static void RemoveAttributeInOmbrel(const std::string& key) { Call("RemoveAttributeInOmbrel", key); }
    static void NetworkReportInOmbrel(const std::string& first, const std::string& second, int number,
                                      std::int64_t value) {
        Call("NetworkReportInOmbrel", first, second, number, value);
    }
    static void SendAdjustEvent(const std::string& code);

private:
    template <class... A>
    static void Call(const char* method, const A&... arguments) {
        CallStatic(method, {engine::Value(arguments)...});
    }
    /// The same, and the log names the method on every platform.
    template <class... A>
    static void Tell(const char* method, const A&... arguments) {
        Log(method);
        Call(method, arguments...);
    }
    static void Log(const std::string& line);
    static std::string Ask(const char* method, const engine::Value::List& arguments = {});
    static void ShowWebView(const char* kind, std::string properties);
};

/// As scripts know it.
using PeltoSDKBridge = PeltoSDK;

}  // namespace platform
