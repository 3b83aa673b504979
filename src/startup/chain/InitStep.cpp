/*
 * Takes a step from Begin to Finish and reports both ends to the log and, unless it is silent, to
 * the click stream. Start runs inside Run, which turns an exception into the alert that the start
 * failed. Pass and Finish tell the queue through its handlers, and `passed` decides which of them
 * Finish calls.
 */
#include "startup/chain/InitStep.h"

#include "client/events/ClickStreamMgr.h"
#include "core/web/HttpUtils.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"

namespace startup {

void InitStep::Begin() {
    LogState(" Start ");
    if (type != kSilent) SendClick(1);
    Run([this] { Start(); });
}

void InitStep::Run(const std::function<void()>& work) {
    std::string cause = desc;
    auto attempt = [&] {
        try {
            work();
        } catch (const std::exception& error) {
            const std::string text = error.what();  // of a script: file, line and message, and then its callers
            // Cuts off the list of callers; a text without that mark is kept whole.
            if (FirstScreen::ShowCauses) cause = text.substr(0, text.find("\nstack traceback:"));
            // Thrown on so that Guard sees the failure too.
            throw;
        }
    };
    // The queue empties onFinish when it retires a step, so an exception after the end brings no
    // alert.
    if (!engine::Guard(desc, attempt) && onFinish) Screen().ShowStartFailedAlert(cause);
}

void InitStep::Pass() {
    if (passed) return;
    LogState(" Pass ");
    // The queue begins the next steps in the call, and one of them may finish this one.
    passed = bool(onPass);
    onPass(*this);
}

void InitStep::Finish() {
    // Reported before the handler, which may begin the next step in the same call.
    if (type != kSilent) SendClick(9999);
    LogState(passed ? "_PassFinish " : "_Finish ");
    (passed ? onPassFinish : onFinish)(*this);
}

engine::Node& InitStep::Root() {
    return core::HttpUtils::Instance->GetNode();
}

void InitStep::SendClick(int milestone) const {
    // A step of type 2000 reports 2001 at its beginning and 11999 at its end.
    client::ClickStreamMgr::SendClickStream(type + milestone);
}

void InitStep::LogState(const char* state) const {
    engine::Log::Info(desc + " —— Step " + std::to_string(stepId) + state +
                      engine::ToText(engine::Time::RealSeconds(), 3));
}

}  // namespace startup
