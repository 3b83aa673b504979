/*
 * Runs one web request and watches it from a frame step. The request's own answer and a wait that
 * Watch finds too long both lead to End, which stores the error and calls the owner back. The step
 * stays until the destructor, so Watch does nothing once End has run.
 */
#include "resource/fetch/WWWEx.h"

#include <utility>

#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/strings/Utf8.h"
#include "engine/web/WebRequest.h"

namespace resource {

WWWEx::WWWEx(const std::string& url, Limits limits, engine::Delegate<void()> onComplete)
    : url_(url),
      limits_(limits),
      onComplete_(std::move(onComplete)),
      request_(std::make_shared<engine::WebRequest>(url)) {
    request_->call.isHttp10 = engine::ToLower(url.substr(0, 5)) == "https";
    request_->stallLimit = 0;
    request_->bodyLimit = limits.bytes;
    request_->Send({this, &WWWEx::OnAnswer});
    step_ = engine::Frame::AddStep(engine::Phase::Input, {this, &WWWEx::Watch});
}

WWWEx::~WWWEx() {
    engine::Frame::RemoveStep(step_);
    request_->Dispose();
}

/// The request looks after itself earlier in the frame, so whatever came during a long one counts.
void WWWEx::Watch() {
    if (isDone_) return;
    const bool hasAnswer = request_->Status() != 0;
    const std::int64_t received = request_->Received();
    if (hasAnswer != hasAnswer_ || received != received_) lastMove_ = Clock::now();
    hasAnswer_ = hasAnswer;
    received_ = received;
    const auto limit = !hasAnswer ? limits_.response : received == 0 ? limits_.firstRead : limits_.read;
    const Clock::time_point now = Clock::now();
    // With the default limits, an answer at 1 s without a body passes its 3 s at 4 s, but ends
    // only at 5 s from the start. An answer at 4 s has until 7 s.
    if (now - lastMove_ < limit || (received == 0 && now - start_ < limits_.response)) return;
    engine::Log::Error("TimeoutCallback " + url_);
    request_->Dispose();
    End(hasAnswer ? "read timeout" : "resp timeout");
}

void WWWEx::OnAnswer(std::shared_ptr<engine::WebRequest> request) {
    End(request->ErrorText());
}

void WWWEx::End(std::string error) {
    isDone_ = true;
    error_ = std::move(error);
    // The delegate is taken out first, so it runs from a temporary and can't run twice. Nothing
    // here touches a member after it.
    std::exchange(onComplete_, {})();
}

float WWWEx::progress() const {
    return request_->Progress();
}
std::int64_t WWWEx::totalSize() const {
    return request_->ContentLength();
}

core::Bytes WWWEx::TakeBytes() {
    if (isDone_ && error_.empty()) return request_->TakeBytes();
    engine::Log::Error("wwwex bytes is null " + url_);
    return {};
}

}  // namespace resource
