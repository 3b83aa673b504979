/*
 * Puts two platform classes before scripts: the phone helper, with its queries and actions, and
 * the receiver, through which scripts set what is to be told of incoming messages. Functions are
 * bound by address with no adapters, so scripts meet the bridge's own parameter and result types.
 * One member, isFocus, is bound as a variable instead. The two classes are registered one after
 * the other and share nothing here but the binder.
 */
#include "bindings/platform/PlatformBindings.h"
#include "platform/phone/PhoneHelperBridge.h"
#include "platform/phone/PhoneMsgReceiver.h"
#include "script/binder/Binder.h"

namespace bindings {

// Binding only records addresses, so none of the phone functions run here. All entries are
// registered whatever the platform, with no conditional compilation, so every bridge function
// named below has to exist in each build that includes this code.
void BindPhone(script::Binder& binder) {
    using P = platform::PhoneHelperBridge;
    // The text is the full name of the class for scripts and is independent of the C++ namespace.
    // Moving or renaming the C++ class leaves scripts working as long as this text stays.
    auto c = binder.cls<P>("luaBridge.phonebridge.PhoneHelperBridge");
    c.fn("isIos", &P::isIos);
    c.fn("isAndroid", &P::isAndroid);
    c.fn("isWindows", &P::isWindows);
    c.fn("IsEditor", &P::IsEditor);
    c.fn("GetKQSDKInitStatus", &P::GetKQSDKInitStatus);
    c.fn("RestartApplication", &P::RestartApplication);
    c.fn("Exit", &P::Exit);
    c.fn("GetBattery", &P::GetBattery);
    c.fn("GetDeviceId", &P::GetDeviceId);
    c.fn("GetDeviceName", &P::GetDeviceName);
    c.fn("GetCurNetType", &P::GetCurNetType);
    c.fn("GetPhoneBrandVersion", &P::GetPhoneBrandVersion);
    c.fn("GetVersion", &P::GetVersion);
    c.fn("GetPackageName", &P::GetPackageName);
    c.fn("GetPackageVersion", &P::GetPackageVersion);
    c.fn("GetSignalStr", &P::GetSignalStr);
    c.fn("GetIMEI", &P::GetIMEI);
    c.fn("GetMSAInfo", &P::GetMSAInfo);
    c.fn("GetAndroidID", &P::GetAndroidID);
    c.fn("GetPhoneName", &P::GetPhoneName);
    c.fn("GetAndroidSdkVersion", &P::GetAndroidSdkVersion);
    c.fn("GetSubMemoryLine", &P::GetSubMemoryLine);
    c.fn("GetCurUseMemorySize", &P::GetCurUseMemorySize);
    c.fn("GetFreeDiskSpace", &P::GetFreeDiskSpace);
    c.fn("GetFreeDiskSpaceCommon", &P::GetFreeDiskSpaceCommon);
    c.fn("GetToltalDiskSpace", &P::GetToltalDiskSpace);
    c.fn("isAutoBrightness", &P::isAutoBrightness);
    c.fn("getScreenBrightness", &P::getScreenBrightness);
    c.fn("setBrightness", &P::setBrightness);
    c.fn("stopAutoBrightness", &P::stopAutoBrightness);
    c.fn("startAutoBrightness", &P::startAutoBrightness);
    c.fn("GetSafeAreaBottom", &P::GetSafeAreaBottom);
    c.fn("GetScreenWidth", &P::GetScreenWidth);
    c.fn("GetScreenHeight", &P::GetScreenHeight);
    c.fn("saveBrightness", &P::saveBrightness);
    c.fn("GetScreenAdapationHeight", &P::GetScreenAdapationHeight);
    c.fn("GetScreenAdapationHeightFromSDK", &P::GetScreenAdapationHeightFromSDK);
    c.fn("HasCamera", &P::HasCamera);
    c.fn("IsCameraCanUse", &P::IsCameraCanUse);
    c.fn("IsHasSomePermission", &P::IsHasSomePermission);
    c.fn("IsHasWriteSettingsPermission", &P::IsHasWriteSettingsPermission);
    c.fn("RequestCameraPermission", &P::RequestCameraPermission);
    c.fn("RequestRecordPermission", &P::RequestRecordPermission);
    c.fn("RequestPermission", &P::RequestPermission);
    c.fn("IsHasRecordPermission", &P::IsHasRecordPermission);
    c.fn("OpenPhoneCamrea", &P::OpenPhoneCamrea);
    c.fn("OpenCamera", &P::OpenCamera);
    c.fn("CopyTextToClipboard", &P::CopyTextToClipboard);
    c.fn("showKZWebDialog", &P::showKZWebDialog);
    c.fn("ShowKZWebDialogByUrl", &P::ShowKZWebDialogByUrl);
    c.fn("GetTextFromClipboard", &P::GetTextFromClipboard);
    c.fn("InstallApk", &P::InstallApk);
    c.fn("OpenUrl", &P::OpenUrl);
    c.fn("OpenMovie", &P::OpenMovie);
    // The two numbers behind the address are handed to the binder along with the function; they
    // are no arguments of a call made here. Take care to keep them when editing the entry, as it
    // would still look complete without them.
    c.fn("ShareImageByBitMap", &P::ShareImageByBitMap, 2, 2);
    c.fn("ReportEvent", &P::ReportEvent);
    c.fn("CallStaticParm", &P::CallStaticParm);
    // Unlike CallStaticParm above, this entry also hands the binder a null pointer, so the two
    // lines can't be merged into one pattern.
    c.fn("CallStaticParmReturn", &P::CallStaticParmReturn, nullptr);
    c.fn("CallStatic", &P::CallStatic);
    c.fn("CurCallError", &P::CurCallError);
    c.fn("Login", &P::Login);
    c.fn("SDKLogout", &P::SDKLogout);
    c.fn("SDKKe", &P::SDKKe);
    c.fn("GetUIInit", &P::GetUIInit);
    c.fn("GetGetUICid", &P::GetGetUICid);
    c.fn("GetGetUICurCid", &P::GetGetUICurCid);
    c.fn("CallWinSDKInfoValue", &P::CallWinSDKInfoValue);
    c.fn("GetSDKAttributeStrValue", &P::GetSDKAttributeStrValue);
    c.ctor();
    // Bound with var and not fn, so scripts see a value under this name and not something to call.
    c.var("isFocus", &P::isFocus);

    using R = platform::PhoneReceiverBridge;
    // A second, separate class with its own constructor entry. What is added to r doesn't appear
    // on the helper class above.
    auto r = binder.cls<R>("luaBridge.phonebridge.PhoneReceiverBridge");
    r.fn("setOnReceiveGeTuiCid", &R::setOnReceiveGeTuiCid);
    r.fn("setOnReceiveLoginData", &R::setOnReceiveLoginData);
    r.fn("setReceiveCommon", &R::setReceiveCommon);
    r.ctor();
}

}  // namespace bindings
