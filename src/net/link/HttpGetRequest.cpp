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
/// A server sends so much again of what has come, to show that it is the same file. Smaller ones come anew: they may
/// change between two attempts, and nothing else would tell.
constexpr std::int64_t kOverlap = 16 * 1024;
/// Seconds between attempts where a part has come and no host has more. Phones change their network in less.
constexpr double kPause = 2;

namespace {

/// What the last failure left of its file. It is for a player who tries again, so any other request drops it.
struct Leftover {
    std::string file;
    std::vector<std::uint8_t> part;
} s_leftover;

std::string FileName(const std::string& url) {
    return url.substr(url.rfind('/') + 1);
}

}  // namespace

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

float HttpGetRequest::downloadProgress() const {
    const bool isFile = request_ && request_->Status() < 400;  // else a page about an error
    return isFile ? std::max(progress_, request_->Progress()) : progress_;
}

bool HttpGetRequest::IsStuck() const {
    return std::cmp_greater_equal(idle_, client::BuildConfig::cdnIpAddressList.size());
}

bool HttpGetRequest::Join(engine::WebRequest& request) {
    const std::int64_t start = request.BodyStart();
    const bool isShorter = request.Status() == 416;           // than the part
    if (request.Status() >= 400 && !isShorter) return false;  // what came is a page
    if (start != 0 && start != request.call.from) return false;
    std::vector<std::uint8_t> bytes = request.TakeBytes();
    const std::int64_t more = start + std::ssize(bytes) - std::ssize(part_);
    if (start == 0 && more < 0 && request.ContentType().starts_with("text/html"))
        request.Fail("a web page came, perhaps of a network that wants a login");
    const bool isWhole = request.ErrorText().empty();
    if (more <= 0 && !isWhole && !isShorter) return false;
    if (isShorter || (start > 0 && (more < 0 || !std::equal(part_.begin() + start, part_.end(), bytes.begin())))) {
        request.Fail("the host has another file than the part is of");
        if (IsStuck()) part_.clear();  // so have all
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
    Leftover last = std::exchange(s_leftover, {});
    if (last.file == FileName(self->url_)) self->part_ = std::move(last.part);
    while (true) {
        if (self->tryNum_ > 0) {
            co_await engine::NextFrame();
            co_await engine::NextFrame();
        }
        if (!self->part_.empty() && self->IsStuck()) {
            engine::Seconds pause(kPause);
            co_await pause;
        }
        if (self->disposed_) co_return;
        if (self->request_) self->request_->Dispose();
        auto request = std::make_shared<engine::WebRequest>(self->url_);
        self->request_ = request;
        request->call.from = std::max<std::int64_t>(std::ssize(self->part_) - kOverlap, 0);
        request->timeout = self->timeout_ << std::min(self->tryNum_, kMostDoublings);
        request->answerLimit = kLongestWait;
        request->stallLimit = kLongestWait << std::min(self->breaks_, kMostPauseDoublings);
        request->bodyLimit = self->bodyLimit.value_or(self->timeout_ > 0 ? kLongestTimed : request->bodyLimit);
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
            self->progress_ = self->downloadProgress();
            self->TakeNextHost(hasMore);
        }
        const bool isSilent = self->IsStuck() && engine::Time::RealSeconds() - self->lastWord_ >= kLongestSilence;
        if (error.empty() || self->idle_ > self->maxTry_ || isSilent) {
            if (!self->part_.empty()) s_leftover = {FileName(self->url_), std::move(self->part_)};
            callback(request);
            co_return;
        }
    }
}

}  // namespace net
