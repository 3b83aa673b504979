#include "bindings/client/ClientBindings.h"
#include "client/config/SplitPackageConst.h"
#include "engine/strings/Convert.h"
#include "script/binder/Binder.h"
#include "script/binder/Nilable.h"

namespace bindings {

using client::SplitPackageConst;
using script::Nilable;

namespace {

/// Scripts tell times as `os.time` does.
double KaoShiEndTime() {
    return static_cast<double>(SplitPackageConst::KaoShiEndTime.time_since_epoch().count());
}
void SetKaoShiEndTime(double seconds) {
    SplitPackageConst::KaoShiEndTime =
        std::chrono::sys_seconds(std::chrono::seconds(engine::Saturate<std::int64_t>(seconds)));
}

}  // namespace

void BindSplitPackage(script::Binder& binder) {
    auto c = binder.cls<SplitPackageConst>("CCore.Config.SplitPackageConst");
    c.ctor();
    c.var("PACKAGE_NAME", &SplitPackageConst::PACKAGE_NAME);
    c.var("PACKAGE_KEY", &SplitPackageConst::PACKAGE_KEY);
    c.var("HTTPS_HOST", &std::as_const(SplitPackageConst::HTTPS_HOST));
    c.var("QuorelCode", &SplitPackageConst::QuorelCode);
    c.var("QuorelURL", &std::as_const(SplitPackageConst::QuorelURL));
    c.var("BSD_URL", &std::as_const(SplitPackageConst::BSD_URL));
    c.var("CLICK_URL", &std::as_const(SplitPackageConst::CLICK_URL));
    c.var("IMEI_URL", &std::as_const(SplitPackageConst::IMEI_URL));
    c.var("IMEI_KEY", &std::as_const(SplitPackageConst::IMEI_KEY));
    c.var("IMEI_GAME_TISHEN", &SplitPackageConst::IMEI_GAME_TISHEN);
    c.var("VOICE_SERVER_URL", &std::as_const(SplitPackageConst::VOICE_SERVER_URL));
    c.var("VOICE_KEY", &std::as_const(SplitPackageConst::VOICE_KEY));
    c.var("VOICE_SECRET_KEY", &std::as_const(SplitPackageConst::VOICE_SECRET_KEY));
    c.var("UPLOAD_ERRO_URL", &SplitPackageConst::UPLOAD_ERRO_URL);
    c.var("KaoShiServerVersion", &SplitPackageConst::KaoShiServerVersion);
    c.num("IsMyMiniGame", SplitPackageConst::IsMyMiniGame);

    c.var("STRKEY", &SplitPackageConst::STRKEY);
    c.prop("KaoShiEndTime", &KaoShiEndTime, &SetKaoShiEndTime);
    c.var("IsMiniSplite", &SplitPackageConst::IsMiniSplite);
    Nilable<&SplitPackageConst::LOADING_STRING>::Bind(c, "LOADING_STRING");
}

}  // namespace bindings
