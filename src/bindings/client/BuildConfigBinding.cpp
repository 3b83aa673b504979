#include "bindings/client/ClientBindings.h"
#include "bindings/client/Nilable.h"
#include "client/config/BuildConfig.h"
#include "script/binder/Binder.h"
#include "script/binder/ScriptDelegate.h"

namespace bindings {

using B = client::BuildConfig;

namespace {

std::vector<int> ReadVersionConf() {
    const auto versions = B::ReadVersionConf();
    return {versions.begin(), versions.end()};
}

void BindFunctions(script::Class<B>& c) {
    c.fn("CacheNewResVersion", &B::CacheNewResVersion);
    c.fn("CacheNewCSVViersion", &B::CacheNewCSVViersion);
    c.fn("CacheNewCodeViersion", &B::CacheNewCodeViersion);
    c.fn("CacheNewNatcodeViersion", &B::CacheNewNatcodeViersion);
    c.fn("CacheCacheResBVersion", &B::CacheCacheResBVersion);
    c.fn("CacheNewSkinViersion", &B::CacheNewSkinViersion);
    c.fn("CacheNewLuaCodeViersion", &B::CacheNewLuaCodeViersion);
    c.fn("UpdateVersionStr", &B::UpdateVersionStr);
    c.fn("SetLuaCodeUnPackStatus", &B::SetLuaCodeUnPackStatus);
    c.fn("IsLuaCodeUnpack", &B::IsLuaCodeUnpack);
    c.fn("CheckSkeldaLocalIntegrity", &B::CheckVakreLocalIntegrity);
    c.fn("ReadVersionConf", &ReadVersionConf);

    c.fn("StaticInit", &B::StaticInit);
    c.fn("LoadConfig", &B::LoadConfig);
    c.fn("GetArgsValue", &B::GetArgsValue);
    c.fn("GetMSGFileName", &B::GetMSGFileName);
    c.fn("GetDllPath", &B::GetDllPath);
    c.fn("GetDllPath2", &B::GetDllPath2);
    c.fn("GetPCJittaDllPath", &B::GetPCJittaDllPath);
    c.fn("GetPCNatCodeDllPath", &B::GetPCNatCodeDllPath);
    c.fn("GetWritePath", &B::GetWritePath);
    c.fn("ReplaceNextResUrl", &B::ReplaceNextResUrl);
    c.fn("ToUrlPath", &B::ToUrlPath);
    c.fn("ToFilePath", &B::ToFilePath);

    c.fn("IsAndroid", &B::IsAndroid);
    c.fn("IsIos", &B::IsIos);
    c.fn("IsWindows", &B::IsWindows);
    c.fn("IsEditor", &B::IsEditor);
    c.fn("Is64", &B::Is64);
    c.fn("UseSysdk", &B::UseSysdk);
    c.fn("IsInnerNetWindows", &B::IsInnerNetWindows);
    c.fn("IsInnerNetWindowsUseLocalLua", &B::IsInnerNetWindowsUseLocalLua);
    c.fn("IsHuvoGame", &B::IsHuvoGame);
    c.fn("IsWifi", &B::IsWifi);
    c.fn("IsAlertJinHua", &B::IsAlertJinHua);
    c.fn("IsRuveVuv", &B::IsRuveVuv);
    c.fn("GetCurPackResKey", &B::GetCurPackResKey);
    c.fn("GetCurPackKey", &B::GetCurPackKey);
    c.fn("GetSplitPackageUrlAdd", &B::GetSplitPackageUrlAdd);
}

void BindTexts(script::Class<B>& c) {
    c.var("csvVersionPrefsKey", &B::csvVersionPrefsKey);
    c.var("codeVersionPrefsKey", &B::codeVersionPrefsKey);
    c.var("natcodeVersionPrefsKey", &B::natcodeVersionPrefsKey);
    c.var("luacodeVersionPrefsKey", &B::luacodeVersionPrefsKey);
    c.var("luacodeVersionUnpackPrefsKey", &B::luacodeVersionUnpackPrefsKey);
    c.var("cachResBKey", &B::cachResBKey);
    c.var("cachSkinVerKey", &B::cachSkinVerKey);
    c.var("MESSAGE_VER", &B::MESSAGE_VER);
    c.var("MESSAGE_DATA", &B::MESSAGE_DATA);
    c.var("CachePersistentDataPath", &B::CachePersistentDataPath);
    c.var("uploadLogUrl", &B::uploadLogUrl);
    c.var("resZLUrl", &B::resZLUrl);
    c.var("cdnIpResCatalog", &B::cdnIpResCatalog);
    c.var("CdnUrl", &B::CdnUrl);
    c.var("appVersion", &B::appVersion);
    c.var("appVersionStr", &B::appVersionStr);
    c.var("oriResVersion", &B::oriResVersion);
    c.var("fujiaResAKey", &B::fujiaResAKey);
    c.var("messageVersion", &B::messageVersion);
    c.var("importServerUrl", &B::importServerUrl);
    c.var("serversUrl", &B::serversUrl);
    c.var("rolesUrl", &B::rolesUrl);
    c.var("loginCheckUrl", &B::loginCheckUrl);
    c.var("noticeUrl", &B::noticeUrl);
    c.var("recommendServer", &B::recommendServer);
    c.var("zones", &B::zones);
    c.var("serverVersion", &B::serverVersion);
    c.var("internalImportServerUrl", &B::internalImportServerUrl);
    c.var("internalServersUrl", &B::internalServersUrl);
    c.var("internalRolesUrl", &B::internalRolesUrl);
    c.var("internalLoginCheckUrl", &B::internalLoginCheckUrl);
    c.var("internalNoticeUrl", &B::internalNoticeUrl);
    c.var("verConfigContent", &B::verConfigContent);
    c.var("hw_packageName", &B::hw_packageName);
    c.var("hw_serviceCode", &B::hw_serviceCode);
    c.var("Korea_PayTidReq", &B::Korea_PayTidReq);
    c.var("Korea_PayOrder", &B::Korea_PayOrder);
    c.var("Korea_Push", &B::Korea_Push);
    c.var("versionStr", &B::versionStr);
    c.var("LocalIP", &B::LocalIP);
    c.var("splitePackKey", &B::splitePackKey);
    c.var("splite_packreskey", &B::splite_packreskey);

    // Scripts ask whether these are there.
    c.prop("ZLUrl", Nilable<&B::ZLUrl>::Get, Nilable<&B::ZLUrl>::Set);
    c.prop("Pid", Nilable<&B::Pid>::Get, Nilable<&B::Pid>::Set);
    c.prop("Gid", Nilable<&B::Gid>::Get, Nilable<&B::Gid>::Set);
    Nilable<& B::ZLUrl>::isNil = Nilable<& B::Pid>::isNil = Nilable<& B::Gid>::isNil = true;
}

bool InKaoShiTime() {
    return B::InKaoShiTime;
}
void SetInKaoShiTime(bool on) {
    B::InKaoShiTime = on;
}

void BindSwitches(script::Class<B>& c) {
    c.var("isMicroend", &B::isMicroend);
    c.var("isInnerNet", &B::isInnerNet);
    c.var("isInnerServer", &B::isInnerServer);
    c.var("isCloud", &B::isCloud);
    c.var("is_gm", &B::is_gm);
    c.var("showLog", &B::showLog);
    c.var("is3rdParty", &B::is3rdParty);
    c.var("ios_unpack", &B::ios_unpack);
    c.var("isNatcpp", &B::isNatcpp);
    c.var("is_split_res", &B::is_split_res);
    c.var("fujiaResA", &B::fujiaResA);
    c.var("DoneB", &B::DoneB);
    c.var("fuhua", &B::fuhua);
    c.var("Is64Changed", &B::Is64Changed);
    c.var("isShowCommunityIcon", &B::isShowCommunityIcon);
    c.var("isShowCommunityQuestionnaire", &B::isShowCommunityQuestionnaire);
    c.var("Korea_IsAlpha", &B::Korea_IsAlpha);
    c.var("UseLongByte", &B::UseLongByte);
    c.var("UseProtoStringByteBuff", &B::UseProtoStringByteBuff);
    c.var("UseLuaCSArr", &B::UseLuaCSArr);
    c.var("ClearLuaChacheCase", &B::ClearLuaChacheCase);
    c.var("IosUseCopyAbFile", &B::IosUseCopyAbFile);
    c.var("IsMyMiniGame", &B::IsMyMiniGame);
    c.var("StartConfigKaoShi", &B::StartConfigKaoShi);
    c.var("StartConfigCeshi", &B::StartConfigCeshi);
    c.var("IOSKaoShi17", &B::IOSKaoShi17);
    c.prop("InKaoShiTime", &InKaoShiTime, &SetInKaoShiTime);
}

}  // namespace

void BindBuildConfig(script::Binder& binder) {
    auto c = binder.cls<B>("CCore.Config.BuildConfig");
    BindFunctions(c);
    BindTexts(c);
    BindSwitches(c);
    c.ctor();

    c.var("DOWNLOAD_NO_ALERT_SIZE", &B::DOWNLOAD_NO_ALERT_SIZE);
    c.var("pcUseLocalLua", &B::pcUseLocalLua);
    c.var("sdkType", &B::sdkType);
    c.var("_luaVersion", &B::_luaVersion);
    c.var("clickStreamType", &B::clickStreamType);
    c.var("CSVersion", &B::CSVersion);
    c.prop("cdnIpAddressList", Nilable<&B::cdnIpAddressList>::Get, Nilable<&B::cdnIpAddressList>::Set);
    c.prop("cdnIpPortList", Nilable<&B::cdnIpPortList>::Get, Nilable<&B::cdnIpPortList>::Set);
    c.prop("BuildArgs", Nilable<&B::BuildArgs>::Get, Nilable<&B::BuildArgs>::Set);

    c.prop("resVersion", &B::resVersion);
    c.prop("csv", &B::csv);
    c.prop("codeVersion", &B::codeVersion);
    c.prop("natcodeVersion", &B::natcodeVersion);
    c.prop("cacheResBVersion", &B::cacheResBVersion);
    c.prop("skinVersion", &B::skinVersion);
    c.prop("luaVersion", &B::luaVersion);
    c.prop("Is64Cache", &B::Is64Cache);
}

}  // namespace bindings
