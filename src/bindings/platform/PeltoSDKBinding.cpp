/*
 * Puts the publisher's SDK bridge on a single script class, one entry per function. Scripts look
 * an entry up by its text, and the binder leads them from there to the bridge function. Nearly all
 * entries hold the bridge function itself. The two that carry a 64-bit number go through adapters
 * in the unnamed namespace, which take the number out of its script-side wrapper and then forward
 * everything else as it came. No state is kept here, and binding calls none of the SDK functions.
 */
#include "bindings/platform/PlatformBindings.h"
#include "platform/publisher/PeltoSDK.h"
#include "script/binder/Binder.h"
#include "script/binder/ScriptKinds.h"

namespace bindings {

using P = platform::PeltoSDKBridge;
using script::Long8;

namespace {

// Scripts hand over the score as a Long8, while the bridge takes the bare 64-bit value. A score
// sent as a plain Lua number could lose its last digits above 2^53, where a double no longer holds
// every whole number.
void SubmitLeaderboardScore(const std::string& id, Long8 score) {
    P::SubmitLeaderboardScore(id, score.value);
}
// Only the last argument needs unwrapping. The two texts and the int go on unchanged and in the
// same order, so this parameter list must stay in step with the bridge's.
void NetworkReportInOmbrel(const std::string& first, const std::string& second, int number, Long8 value) {
    P::NetworkReportInOmbrel(first, second, number, value.value);
}

}  // namespace

// The order of the entries carries no meaning, since each one stands for itself. To add a
// function, give the binder its text and address; write an adapter above only if an argument or
// result has another form in scripts.
void BindPeltoSDK(script::Binder& binder) {
    auto c = binder.cls<P>("luaBridge.phonebridge.PeltoSDKBridge");
    c.fn("Initialize", &P::Initialize);
    c.fn("PersistLogin", &P::PersistLogin);
    c.fn("Login", &P::Login);
    c.fn("Logout", &P::Logout);
    c.fn("GetAccountInfo", &P::GetAccountInfo);
    c.fn("Disconnect", &P::Disconnect);
    c.fn("ChangePartner", &P::ChangePartner);
    c.fn("AddPartner", &P::AddPartner);
    c.fn("OverwritePartner", &P::OverwritePartner);
    c.fn("LoadPartner", &P::LoadPartner);
    c.fn("CancelPartner", &P::CancelPartner);
    c.fn("RegistDevice", &P::RegistDevice);
    c.fn("DeleteDevice", &P::DeleteDevice);
    c.fn("RegistTag", &P::RegistTag);
    c.fn("DeleteTag", &P::DeleteTag);
    c.fn("SetPushNotification", &P::SetPushNotification);
    c.fn("UpdatePushNotification", &P::UpdatePushNotification);
    c.fn("GetPushNotification", &P::GetPushNotification);
    c.fn("SetLocalPushNotification", &P::SetLocalPushNotification);
    c.fn("CancelLocalPushNotification", &P::CancelLocalPushNotification);
    c.fn("LocalPushIDList", &P::LocalPushIDList);
    c.fn("SetPushWakeUpDurationTime", &P::SetPushWakeUpDurationTime);
    c.fn("SetBillingStore", &P::SetBillingStore);
    // The text is spelled exactly like the member. The compiler notices when the member is renamed
    // but not when the text changes, and scripts that still ask for the old text would no longer
    // find it.
    c.fn("InitializeBilingStore", &P::InitializeBilingStore);
    c.fn("GetBillingProducts", &P::GetBillingProducts);
    c.fn("PurcaseProduct", &P::PurcaseProduct);
    c.fn("ConsumeProduct", &P::ConsumeProduct);
    c.fn("UnconsumedProducts", &P::UnconsumedProducts);
    c.fn("ForceConsumeAllProducts", &P::ForceConsumeAllProducts);
    c.fn("ShowCoupon", &P::ShowCoupon);
    c.fn("ShowNotice", &P::ShowNotice);
    c.fn("ShowEvent", &P::ShowEvent);
    c.fn("ShowEventWithOpenOptions", &P::ShowEventWithOpenOptions);
    c.fn("ShowCS", &P::ShowCS);
    c.fn("ShowFAQ", &P::ShowFAQ);
    c.fn("ShowBanner", &P::ShowBanner);
    c.fn("ShowPostBox", &P::ShowPostBox);
    c.fn("ShowCommunity", &P::ShowCommunity);
    c.fn("ShowOverlayCommunity", &P::ShowOverlayCommunity);
    c.fn("RegisterDeepLinkHandler", &P::RegisterDeepLinkHandler);
    c.fn("CheckMaintenanceInfo", &P::CheckMaintenanceInfo);
    c.fn("GetPolicyUrl", &P::GetPolicyUrl);
    c.fn("WriteGameLog", &P::WriteGameLog);
    c.fn("UploadBinary", &P::UploadBinary);
    c.fn("GetSDKVersion", &P::GetSDKVersion);
    c.fn("GetAppVersion", &P::GetAppVersion);
    c.fn("GetOSType", &P::GetOSType);
    c.fn("GetOSVersion", &P::GetOSVersion);
    c.fn("GetUUID", &P::GetUUID);
    c.fn("GetADID", &P::GetADID);
    c.fn("GetADIDAsync", &P::GetADIDAsync);
    c.fn("GetCountryCode", &P::GetCountryCode);
    c.fn("GetLanguageCode", &P::GetLanguageCode);
    c.fn("GetTimezone", &P::GetTimezone);
    c.fn("GetLocalTime", &P::GetLocalTime);
    c.fn("GetClientIP", &P::GetClientIP);
    c.fn("GetDeviceToken", &P::GetDeviceToken);
    c.fn("GetLastLoginProvider", &P::GetLastLoginProvider);
    c.fn("GetModelName", &P::GetModelName);
    c.fn("RegisterGameCenterUserStatusChangeHandler", &P::RegisterGameCenterUserStatusChangeHandler);
    c.fn("ConnectPlayGameService", &P::ConnectPlayGameService);
    c.fn("DisconnectPlayGameService", &P::DisconnectPlayGameService);
    c.fn("IsConnectedPlayGameService", &P::IsConnectedPlayGameService);
    c.fn("GetPlayGameService", &P::GetPlayGameService);
    c.fn("DisplayLeaderboard", &P::DisplayLeaderboard);
    c.fn("SetAchievement", &P::SetAchievement);
    c.fn("DisplayAchievements", &P::DisplayAchievements);
    c.fn("UnlockAchievement", &P::UnlockAchievement);
    c.fn("IncrementAchievement", &P::IncrementAchievement);
    // This is the adapter above, not the bridge function of the same name. Writing P:: in front
    // would bypass the Long8 unwrapping.
    c.fn("SubmitLeaderboardScore", &SubmitLeaderboardScore);
    c.fn("LoadAchievements", &P::LoadAchievements);
    c.fn("ResetGameCenterAchievements", &P::ResetGameCenterAchievements);
    c.fn("InitInOmbrel", &P::InitInOmbrel);
    c.fn("ForceCrashExceptionInOmbrel", &P::ForceCrashExceptionInOmbrel);
    c.fn("SetUsernameInOmbrel", &P::SetUsernameInOmbrel);
    // Also the local adapter, for the 64-bit last argument.
    c.fn("NetworkReportInOmbrel", &NetworkReportInOmbrel);
    c.fn("SetAttributeInOmbrel", &P::SetAttributeInOmbrel);
    c.fn("RemoveAttributeInOmbrel", &P::RemoveAttributeInOmbrel);
    c.fn("SendAdjustEvent", &P::SendAdjustEvent);
    c.fn("CallStaticParm", &P::CallStaticParm);
    c.ctor();
}

}  // namespace bindings
