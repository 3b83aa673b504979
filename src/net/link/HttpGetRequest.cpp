#include "net/link/HttpGetRequest.h"

#include <algorithm>

#include "client/config/BuildConfig.h"
#include "engine/log/Log.h"
#include "engine/scene/Time.h"

namespace net {

std::shared_ptr<HttpGetRequest> HttpGetRequest::Get(std::string url, int maxTry, int timeout) {
    auto request = std::make_shared<HttpGetRequest>();
    request->url_ = std::move(url);
    request->maxTry_ = maxTry;
    request->timeout_ = timeout;
    return request;
}

engine::Routine HttpGetRequest::SendRequest(RequestDoneCallback callback) {
    return Run(shared_from_this(), std::move(callback));
}

void HttpGetRequest::Dispose() {
    disposed_ = true;
    if (request_) request_->Dispose();
}

engine::Routine HttpGetRequest::Run(std::shared_ptr<HttpGetRequest> self, RequestDoneCallback callback) {
    while (true) {
        if (self->tryNum_ > 0) {
            co_await engine::NextFrame();
            co_await engine::NextFrame();
        }
        if (self->disposed_) co_return;
        if (self->request_) self->request_->Dispose();
        auto request = std::make_shared<engine::WebRequest>(self->url_);
        self->request_ = request;
        request->timeout = std::max(self->timeout_, std::min(self->timeout_ * (self->tryNum_ + 1), kLongestTimeout));
        request->bodyLimit = self->bodyLimit.value_or(self->timeout_ > 0 ? kLongestTimed : request->bodyLimit);
        request->Send();
        const double silenceEnd = engine::Time::RealSeconds() + kLongestSilence;
        while (!request->IsDone() && request->Received() == 0 && engine::Time::RealSeconds() < silenceEnd)
            co_await engine::NextFrame();
        if (!request->IsDone() && request->Received() == 0) {
            request->Dispose();
            request->Fail("no answer for " + std::to_string(kLongestSilence) + " seconds");
        }
        co_await request;
        if (self->disposed_) co_return;

        const std::string& error = request->ErrorText();
        if (!error.empty()) {
            engine::Log::Error("download error," + error + " url = " + self->url_ +
                               " tryNum = " + std::to_string(self->tryNum_));
            ++self->tryNum_;
            self->url_ = client::BuildConfig::ReplaceNextResUrl(self->url_);
        }
        if (error.empty() || self->tryNum_ > self->maxTry_) {
            callback(request);
            co_return;
        }
    }
}

}  // namespace net
