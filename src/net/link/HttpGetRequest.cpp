#include "net/link/HttpGetRequest.h"

#include <algorithm>
#include <utility>

#include "client/config/BuildConfig.h"
#include "engine/log/Log.h"
#include "engine/scene/Time.h"

namespace net {

/// Seconds in which nothing comes: from one host, and from all together.
constexpr int kLongestWait = 15, kLongestSilence = 45;
/// Over a slow line a file may need many times the seconds of the first attempt, and come with longer pauses.
constexpr int kMostDoublings = 6, kMostPauseDoublings = 2;
constexpr std::int64_t kLongestTimed = 16 << 20;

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
    self->lastWord_ = engine::Time::RealSeconds();
    while (true) {
        if (self->tryNum_ > 0) {
            co_await engine::NextFrame();
            co_await engine::NextFrame();
        }
        if (self->disposed_) co_return;
        if (self->request_) self->request_->Dispose();
        auto request = std::make_shared<engine::WebRequest>(self->url_);
        self->request_ = request;
        request->timeout = self->timeout_ << std::min(self->tryNum_, kMostDoublings);
        request->stallLimit = kLongestWait << std::min(self->breaks_, kMostPauseDoublings);
        request->bodyLimit = self->bodyLimit.value_or(self->timeout_ > 0 ? kLongestTimed : request->bodyLimit);
        request->Send();
        co_await request;
        if (self->disposed_) co_return;
        if (request->Received() > 0) {
            self->lastWord_ = engine::Time::RealSeconds();
            if (request->HasNetworkError()) ++self->breaks_;
        }

        const std::string& error = request->ErrorText();
        if (!error.empty()) {
            engine::Log::Error("download error," + error + " url = " + self->url_ +
                               " tryNum = " + std::to_string(self->tryNum_));
            ++self->tryNum_;
            self->url_ = client::BuildConfig::ReplaceNextResUrl(self->url_);
        }
        const bool isSilent = std::cmp_greater_equal(self->tryNum_, client::BuildConfig::cdnIpAddressList.size()) &&
                              engine::Time::RealSeconds() - self->lastWord_ >= kLongestSilence;
        if (error.empty() || self->tryNum_ > self->maxTry_ || isSilent) {
            callback(request);
            co_return;
        }
    }
}

}  // namespace net
