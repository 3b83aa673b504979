#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/objects/Delegate.h"
#include "engine/scene/Routine.h"
#include "engine/web/WebRequest.h"

namespace net {

/// Called with the request as it ended: it tells whether it succeeded.
using RequestDoneCallback = engine::Delegate<void(std::shared_ptr<engine::WebRequest>)>;

/// Fetches a small file and goes on to the next content host after each failure, with what has come of it. So does the
/// next request, if it is for the same file.
///
///     request_ = HttpGetRequest::Get(url, 6, 10);
///     StartRoutine(request_->SendRequest({this, &FirstLoader::OnList}));
///
/// Main thread only.
class HttpGetRequest : public std::enable_shared_from_this<HttpGetRequest> {
public:
    /// Gives up after `maxTry` + 1 attempts in a row that bring nothing new, and earlier where no host says a word.
    /// The first one gets `timeout` seconds, each further one twice as many, for slow lines. 0 limits only the silence.
    static std::shared_ptr<HttpGetRequest> Get(std::string url, int maxTry, int timeout);

    /// Calls back once, with the first success or the last failure; never after Dispose.
    engine::Routine SendRequest(RequestDoneCallback callback);
    void Dispose();
    /// Bytes; a longer file is a failure. Without one, files with a timeout have 16 MB.
    std::optional<std::int64_t> bodyLimit;

    /// True also before the first attempt.
    bool IsDone() const { return !request_ || request_->IsDone(); }
    /// 0 to 1. Never goes back.
    float downloadProgress() const;
    /// Of the current attempt; null before the first.
    const std::shared_ptr<engine::WebRequest>& request() const { return request_; }

private:
    static engine::Routine Run(std::shared_ptr<HttpGetRequest> self, RequestDoneCallback callback);
    /// Puts what came to the part that is there. True where it brought more of the file.
    bool Join(engine::WebRequest& request);
    /// No host had more of the file since one has brought some.
    bool IsStuck() const;
    /// Passes over those that had nothing new, while others do.
    void TakeNextHost(bool hasMore);

    std::string url_;
    std::shared_ptr<engine::WebRequest> request_;
    std::vector<std::uint8_t> part_;
    std::set<std::string> idleUrls_;
    int tryNum_ = 0, maxTry_ = 6, timeout_ = 0;
    int idle_ = 0;         ///< attempts since one has brought more of the file
    int breaks_ = 0;       ///< attempts that broke off when a part had come
    float progress_ = 0;   ///< that the attempts before this one have reached
    double lastWord_ = 0;  ///< when something has come, in real seconds
    bool disposed_ = false;
};

}  // namespace net
