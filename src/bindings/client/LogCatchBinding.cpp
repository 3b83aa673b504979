#include "bindings/client/ClientBindings.h"
#include "client/events/ClickStreamType.h"
#include "client/log/LogCatch.h"
#include "engine/objects/Kinds.h"
#include "script/binder/Binder.h"

namespace bindings {

void BindLogCatch(script::Binder& binder) {
    using client::LogCatch;
    auto c = binder.cls<LogCatch>(script::kNilIsFalse);
    c.var("Instance", &LogCatch::Instance);
    c.var("isHandlerLogNow", &LogCatch::isHandlerLogNow);
    c.var("logEnabled", &LogCatch::logEnabled);

    using client::ClickStreamType;
    auto t = binder.cls<ClickStreamType>("CCore.ClickStream.ClickStreamType", script::kNilIsFalse);
    t.ctor();
    for (const ClickStreamType::Step& step : ClickStreamType::Steps()) t.num(step.name, step.code);
    t.var("ToSdkId", &ClickStreamType::ToSdkId);
}

}  // namespace bindings
