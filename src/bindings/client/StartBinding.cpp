#include "bindings/client/ClientBindings.h"
#include "bindings/client/Nilable.h"
#include "client/config/LoginBridge.h"
#include "client/config/StartConfig.h"
#include "script/binder/Binder.h"

namespace bindings {

namespace {

using S = client::StartConfig;
using Text = std::optional<std::string>;

bool CompareServerVersion(const Text& a, const Text& b) {
    return S::CompareServerVersion(Need(a), Need(b));
}

void BindStartConfig(script::Binder& binder) {
    auto c = binder.cls<S>("CCore.Config.StartConfig", script::kNilIsFalse);
    c.fn("CompareServerVersion", &CompareServerVersion);
    c.fn("IsKaoShi", &S::IsKaoShi);
    c.fn("IsKaoShiDefault", &S::IsKaoShiDefault);
    c.fn("InKaoShiTime", &S::InKaoShiTime);
    c.ctor();
    c.var("codeVersion", &S::codeVersion);
    c.var("natcppVersion", &S::natcodeVersion);
    c.var("csvVersion", &S::csvVersion);
    c.var("resVersion", &S::resVersion);
    c.var("luaVersion", &S::luaVersion);
    c.var("skinVersion", &S::skinVersion);
    c.prop("appVersionStr", Nilable<&S::appVersionStr>::Get, Nilable<&S::appVersionStr>::Set);
    c.prop("minAppVersion", Nilable<&S::minAppVersion>::Get, Nilable<&S::minAppVersion>::Set);
    c.prop("serverVersion", Nilable<&S::serverVersion>::Get, Nilable<&S::serverVersion>::Set);
    c.prop("content", Nilable<&S::content>::Get, Nilable<&S::content>::Set);
    c.prop("language", Nilable<&S::language>::Get, Nilable<&S::language>::Set);
    c.var("tag", &S::tag);
    c.var("loadedConfig", &S::loadedConfig);
}

struct LoginBridgeObject {};

void BindLoginBridge(script::Binder& binder) {
    namespace L = client::LoginBridge;
    auto c = binder.cls<LoginBridgeObject>("CCore.Login.LoginBridge", script::kNilIsFalse);
    c.fn("GetLocalIp", &L::GetLocalIp);
    c.fn("LoadSavedInfo", &L::LoadSavedInfo);
    c.fn("AppendInfo", &L::AppendInfo);
    c.fn("SaveInfo", &L::SaveInfo);
    c.fn("DeleteFile", &L::DeleteFile);
    c.fn("SetStringPlayerPrefs", &L::SetStringPlayerPrefs);
    c.fn("GetStringPlayerPrefs", &L::GetStringPlayerPrefs);
    c.fn("ClearAllPrefs", &L::ClearAllPrefs);
    c.ctor();
}

}  // namespace

void BindStart(script::Binder& binder) {
    BindStartConfig(binder);
    BindLoginBridge(binder);
}

}  // namespace bindings
