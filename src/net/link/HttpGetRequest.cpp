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
/// A server sends so much again of what has come, to show that it is the same file.
constexpr std::int64_t kOverlap = 1024;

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

bool HttpGetRequest::Join(engine::WebRequest& request) {
    const std::int64_t start = request.BodyStart();
    if (request.Status() >= 400) return false;  // what came is a page
    if (start != 0 && start != request.call.from) return false;
    std::vector<std::uint8_t> bytes = request.TakeBytes();
    const bool isWhole = request.ErrorText().empty();
    const std::int64_t more = start + std::ssize(bytes) - std::ssize(part_);
    if (more <= 0 && !isWhole) return false;
    if (start > 0 && (more < 0 || !std::equal(part_.begin() + start, part_.end(), bytes.begin()))) {
        request.Fail("the host has another file than the part is of");
        if (std::cmp_greater_equal(idle_, client::BuildConfig::cdnIpAddressList.size())) part_.clear();  // so have all
        return false;
    }
    bytes.insert(bytes.begin(), part_.begin(), part_.begin() + start);
    part_ = std::move(bytes);
    if (isWhole) request.SetBytes(std::move(part_));
    return true;
}

void HttpGetRequest::TakeNextHost(bool hasMore) {
    const std::size_t hosts = client::BuildConfig::cdnIpAddressList.size();
    if (!hasMore) idleUrls_.insert(url_);
    if (idleUrls_.size() >= hosts) idleUrls_.clear();
    for (std::size_t i = 0; i < hosts; ++i)
        if (!idleUrls_.contains(url_ = client::BuildConfig::ReplaceNextResUrl(url_))) return;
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
        request->call.from = std::max<std::int64_t>(std::ssize(self->part_) - kOverlap, 0);
        request->timeout = self->timeout_ << std::min(self->tryNum_, kMostDoublings);
        request->answerLimit = kLongestWait;
        request->stallLimit = kLongestWait << std::min(self->breaks_, kMostPauseDoublings);
        request->bodyLimit =
            self->bodyLimit.value_or(self->timeout_ > 0 ? kLongestTimed : request->bodyLimit) - request->call.from;
        request->Send();
        co_await request;
        if (self->disposed_) co_return;
        const bool hasMore = self->Join(*request);
        if (request->Received() > 0) {
            self->lastWord_ = engine::Time::RealSeconds();
            if (request->HasNetworkError()) ++self->breaks_;
        }

        const std::string& error = request->ErrorText();
        if (!error.empty()) {
            engine::Log::Error("download error," + error + " url = " + self->url_ +
                               " tryNum = " + std::to_string(self->tryNum_));
            ++self->tryNum_;
            self->idle_ = hasMore ? 0 : self->idle_ + 1;
            self->TakeNextHost(hasMore);
        }
        const bool isSilent = std::cmp_greater_equal(self->idle_, client::BuildConfig::cdnIpAddressList.size()) &&
                              engine::Time::RealSeconds() - self->lastWord_ >= kLongestSilence;
        if (error.empty() || self->idle_ > self->maxTry_ || isSilent) {
            callback(request);
            co_return;
        }
    }
}

}  // namespace net
