/*
 * Makes the settings of client::BuildConfig available to scripts as one class. BindBuildConfig
 * creates the class and passes it by reference to three helpers, which add functions, nilable
 * values and switches; then it adds the constructor and the rest itself. Plain variables are bound
 * by their address, those that may be nil go through Nilable, and properties through c.prop. The
 * bindings copy no logic: apart from two small adapters they lead straight to the members of
 * BuildConfig.
 */
#include "bindings/client/ClientBindings.h"
#include "client/config/BuildConfig.h"
#include "script/binder/Binder.h"
#include "script/binder/Nilable.h"
#include "script/binder/ScriptDelegate.h"

namespace bindings {

using script::Nilable;

using B = client::BuildConfig;

namespace {

// Gives scripts the versions as a std::vector<int>, whatever container BuildConfig returns. The
// result is held in a local first, because begin and end must come from the same container and two
// calls would give two. The iterators aren't ints, so the braces copy the range and don't make a
// list of two elements. The B:: is needed as well: without it the function would call itself.
std::vector<int> ReadVersionConf() {
    const auto versions = B::ReadVersionConf();
    return {versions.begin(), versions.end()};
}

// The text is the name that scripts use, and the address is what runs. The compiler checks only
// the address, so a name like CacheNewCSVViersion must keep its spelling here for as long as a
// script calls it, even if the C++ member is renamed.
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
    // Here the two names differ: scripts call CheckSkeldaLocalIntegrity and reach
    // CheckVakreLocalIntegrity. A search for one of them alone misses the other side.
    c.fn("CheckSkeldaLocalIntegrity", &B::CheckVakreLocalIntegrity);
    // This is the adapter above and not the member of the same name, which would hand over its own
    // container.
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

// Nilable takes the address of a variable as its template argument, so each variable has a class
// of its own with its own isNil flag beside the value. That is how a nil can be told from a value
// that is merely empty. A variable bound with c.var has no such flag here.
void BindTexts(script::Class<B>& c) {
    Nilable<&B::csvVersionPrefsKey>::Bind(c, "csvVersionPrefsKey");
    Nilable<&B::codeVersionPrefsKey>::Bind(c, "codeVersionPrefsKey");
    Nilable<&B::natcodeVersionPrefsKey>::Bind(c, "natcodeVersionPrefsKey");
    Nilable<&B::luacodeVersionPrefsKey>::Bind(c, "luacodeVersionPrefsKey");
    Nilable<&B::luacodeVersionUnpackPrefsKey>::Bind(c, "luacodeVersionUnpackPrefsKey");
    Nilable<&B::cachResBKey>::Bind(c, "cachResBKey");
    Nilable<&B::cachSkinVerKey>::Bind(c, "cachSkinVerKey");
    Nilable<&B::MESSAGE_VER>::Bind(c, "MESSAGE_VER");
    Nilable<&B::MESSAGE_DATA>::Bind(c, "MESSAGE_DATA");
    Nilable<&B::CachePersistentDataPath>::Bind(c, "CachePersistentDataPath");
    Nilable<&B::uploadLogUrl>::Bind(c, "uploadLogUrl");
    Nilable<&B::resZLUrl>::Bind(c, "resZLUrl");
    Nilable<&B::cdnIpResCatalog>::Bind(c, "cdnIpResCatalog");
    Nilable<&B::CdnUrl>::Bind(c, "CdnUrl");
    Nilable<&B::appVersion>::Bind(c, "appVersion");
    Nilable<&B::appVersionStr>::Bind(c, "appVersionStr");
    Nilable<&B::oriResVersion>::Bind(c, "oriResVersion");
    Nilable<&B::fujiaResAKey>::Bind(c, "fujiaResAKey");
    Nilable<&B::messageVersion>::Bind(c, "messageVersion");
    Nilable<&B::importServerUrl>::Bind(c, "importServerUrl");
    Nilable<&B::serversUrl>::Bind(c, "serversUrl");
    Nilable<&B::rolesUrl>::Bind(c, "rolesUrl");
    Nilable<&B::loginCheckUrl>::Bind(c, "loginCheckUrl");
    Nilable<&B::noticeUrl>::Bind(c, "noticeUrl");
    Nilable<&B::recommendServer>::Bind(c, "recommendServer");
    Nilable<&B::zones>::Bind(c, "zones");
    Nilable<&B::serverVersion>::Bind(c, "serverVersion");
    Nilable<&B::internalImportServerUrl>::Bind(c, "internalImportServerUrl");
    Nilable<&B::internalServersUrl>::Bind(c, "internalServersUrl");
    Nilable<&B::internalRolesUrl>::Bind(c, "internalRolesUrl");
    Nilable<&B::internalLoginCheckUrl>::Bind(c, "internalLoginCheckUrl");
    Nilable<&B::internalNoticeUrl>::Bind(c, "internalNoticeUrl");
    Nilable<&B::verConfigContent>::Bind(c, "verConfigContent");
    Nilable<&B::hw_packageName>::Bind(c, "hw_packageName");
    Nilable<&B::hw_serviceCode>::Bind(c, "hw_serviceCode");
    Nilable<&B::Korea_PayTidReq>::Bind(c, "Korea_PayTidReq");
    Nilable<&B::Korea_PayOrder>::Bind(c, "Korea_PayOrder");
    Nilable<&B::Korea_Push>::Bind(c, "Korea_Push");
    Nilable<&B::versionStr>::Bind(c, "versionStr");
    Nilable<&B::LocalIP>::Bind(c, "LocalIP");
    Nilable<&B::splitePackKey>::Bind(c, "splitePackKey");
    Nilable<&B::splite_packreskey>::Bind(c, "splite_packreskey");

    // The flags of these three are set to true at the end, after they are bound, whatever C++ may
    // have put into the variables before. Calling the binding a second time would set them again,
    // so it belongs before the scripts and the code that fills these values.
    Nilable<&B::ZLUrl>::Bind(c, "ZLUrl");
    Nilable<&B::Pid>::Bind(c, "Pid");
    Nilable<&B::Gid>::Bind(c, "Gid");

    // Scripts ask whether these are there.
    for (bool* isNil : {&Nilable<&B::ZLUrl>::isNil, &Nilable<&B::Pid>::isNil, &Nilable<&B::Gid>::isNil}) *isNil = true;
}

// This switch is bound by a pair of functions in place of an address. The reader returns a plain
// bool and the writer takes one, so scripts deal with a bool and the variable's own type stays on
// the C++ side.
bool InKaoShiTime() {
    return B::InKaoShiTime;
}
void SetInKaoShiTime(bool on) {
    B::InKaoShiTime = on;
}

// c.var gets the address of each switch and not the value that it has now, so the order of binding
// and loading the configuration doesn't fix what scripts will see. InKaoShiTime at the end is the
// exception and goes through its two functions.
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

// The class must exist before anything is added to it, and the helpers all work on this one c.
// Scripts know it by the full dotted name, which is independent of the C++ namespace. A new
// setting needs a line in one of the groups, or scripts won't find it under this class.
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
    // These go through Nilable like the ones in BindTexts, each with its own flag, though none of
    // them is set to nil here.
    Nilable<&B::cdnIpAddressList>::Bind(c, "cdnIpAddressList");
    Nilable<&B::cdnIpPortList>::Bind(c, "cdnIpPortList");
    Nilable<&B::BuildArgs>::Bind(c, "BuildArgs");

    // Each of these passes a single member to c.prop, where InKaoShiTime passes a reader and a
    // writer.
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
