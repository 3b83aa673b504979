#include "bindings/client/ClientBindings.h"
#include "client/config/LoginBridge.h"
#include "client/config/StartConfig.h"
#include "script/binder/Binder.h"
#include "script/binder/Nilable.h"

namespace bindings {

using script::Need;
using script::Nilable;

namespace {

using client::StartConfig;
using Text = std::optional<std::string>;

bool CompareServerVersion(const Text& a, const Text& b) {
    return StartConfig::CompareServerVersion(Need(a), Need(b));
}

void BindStartConfig(script::Binder& binder) {
    auto c = binder.cls<StartConfig>("CCore.Config.StartConfig", script::kNilIsFalse);
    c.fn("CompareServerVersion", &CompareServerVersion);
    c.fn("IsKaoShi", &StartConfig::IsKaoShi);
    c.fn("IsKaoShiDefault", &StartConfig::IsKaoShiDefault);
    c.fn("InKaoShiTime", &StartConfig::InKaoShiTime);
    c.ctor();
    c.var("codeVersion", &StartConfig::codeVersion);
    c.var("natcppVersion", &StartConfig::natcodeVersion);
    c.var("csvVersion", &StartConfig::csvVersion);
    c.var("resVersion", &StartConfig::resVersion);
    c.var("luaVersion", &StartConfig::luaVersion);
    c.var("skinVersion", &StartConfig::skinVersion);
    Nilable<&StartConfig::appVersionStr>::Bind(c, "appVersionStr");
    Nilable<&StartConfig::minAppVersion>::Bind(c, "minAppVersion");
    Nilable<&StartConfig::serverVersion>::Bind(c, "serverVersion");
    Nilable<&StartConfig::content>::Bind(c, "content");
    Nilable<&StartConfig::language>::Bind(c, "language");
    c.var("tag", &StartConfig::tag);
    c.var("loadedConfig", &StartConfig::loadedConfig);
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
