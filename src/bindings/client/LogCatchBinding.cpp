#include "bindings/client/ClientBindings.h"
#include "client/events/ClickStreamType.h"
#include "client/events/LogCatch.h"
#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Routine.h"
#include "engine/web/WebRequest.h"
#include "script/binder/Binder.h"

namespace bindings {
namespace {

/// Waits for the end of a request and tells of it. The script that made it calls Resume once a frame until that gives
/// false.
class HttpBack {
public:
    HttpBack(std::shared_ptr<engine::WebRequest> request, std::string tag)
        : routine_(client::LogCatch::OnHttpBack(std::move(request), std::move(tag))) {}
    bool Resume() {
        routine_.Resume(false);
        return !routine_.IsDone();
    }

private:
    engine::Routine routine_;
};

std::shared_ptr<HttpBack> OnHttpBack(std::shared_ptr<engine::WebRequest> request, const std::string& tag) {
    if (!request) throw engine::NullReferenceError("WebRequest");
    return std::make_shared<HttpBack>(std::move(request), tag);
}

}  // namespace

void BindLogCatch(script::Binder& binder) {
    using client::LogCatch;
    auto c = binder.cls<LogCatch>(script::kNilIsFalse);
    c.var("Instance", &LogCatch::Instance);
    c.var("isHandlerLogNow", &LogCatch::isHandlerLogNow);
    c.var("logEnabled", &LogCatch::logEnabled);
    c.fn("OnHttpBack", &OnHttpBack);
    binder.cls<HttpBack>("CCore.Log.HttpBack").fn("Resume", &HttpBack::Resume);

    using client::ClickStreamType;
    auto t = binder.cls<ClickStreamType>("CCore.ClickStream.ClickStreamType", script::kNilIsFalse);
    t.ctor();
    for (const ClickStreamType::Step& step : ClickStreamType::Steps()) t.num(step.name, step.code);
    t.var("ToSdkId", &ClickStreamType::ToSdkId);
}

}  // namespace bindings
