#include "bindings/client/ClientBindings.h"
#include "bindings/client/Nilable.h"
#include "client/config/SplitPackageConst.h"
#include "engine/base/Convert.h"
#include "script/binder/Binder.h"

namespace bindings {

using S = client::SplitPackageConst;

namespace {

/// Scripts tell times as `os.time` does.
double KaoShiEndTime() {
    return static_cast<double>(S::KaoShiEndTime.time_since_epoch().count());
}
void SetKaoShiEndTime(double seconds) {
    S::KaoShiEndTime = std::chrono::sys_seconds(std::chrono::seconds(engine::Saturate<std::int64_t>(seconds)));
}

}  // namespace

void BindSplitPackage(script::Binder& binder) {
    auto c = binder.cls<S>("CCore.Config.SplitPackageConst");
    c.ctor();
    c.var("PACKAGE_NAME", &S::PACKAGE_NAME);
    c.var("PACKAGE_KEY", &S::PACKAGE_KEY);
    c.var("HTTPS_HOST", &std::as_const(S::HTTPS_HOST));
    c.var("QuorelCode", &S::QuorelCode);
    c.var("QuorelURL", &std::as_const(S::QuorelURL));
    c.var("BSD_URL", &std::as_const(S::BSD_URL));
    c.var("CLICK_URL", &std::as_const(S::CLICK_URL));
    c.var("IMEI_URL", &std::as_const(S::IMEI_URL));
    c.var("IMEI_KEY", &std::as_const(S::IMEI_KEY));
    c.var("IMEI_GAME_TISHEN", &S::IMEI_GAME_TISHEN);
    c.var("VOICE_SERVER_URL", &std::as_const(S::VOICE_SERVER_URL));
    c.var("VOICE_KEY", &std::as_const(S::VOICE_KEY));
    c.var("VOICE_SECRET_KEY", &std::as_const(S::VOICE_SECRET_KEY));
    c.var("UPLOAD_ERRO_URL", &S::UPLOAD_ERRO_URL);
    c.var("KaoShiServerVersion", &S::KaoShiServerVersion);
    c.num("IsMyMiniGame", S::IsMyMiniGame);

    c.var("STRKEY", &S::STRKEY);
    c.prop("KaoShiEndTime", &KaoShiEndTime, &SetKaoShiEndTime);
    c.var("IsMiniSplite", &S::IsMiniSplite);
    c.prop("LOADING_STRING", Nilable<&S::LOADING_STRING>::Get, Nilable<&S::LOADING_STRING>::Set);
}

}  // namespace bindings
