#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/objects/Delegate.h"
#include "engine/objects/Type.h"
#include "engine/scene/Routine.h"
#include "engine/web/WebCall.h"

namespace engine {

struct WebJob;

/// An exchange with a server that runs beside the frames and ends in a later one.
///
///     auto request = std::make_shared<WebRequest>("https://cdn.example/version.txt");
///     request->timeout = 3;
///     request->Send({this, &UpdateView::OnVersion});
///
/// A routine may wait for it instead: `request->Send(); co_await request;`. It stays alive by itself
/// until it is done. Main thread only.
class WebRequest : public Record, public std::enable_shared_from_this<WebRequest> {
    ENGINE_TYPE(WebRequest);

public:
    explicit WebRequest(WebCall call);
    ~WebRequest() override;

    // Settled before Send.
    WebCall call;
    int timeout = 0;                     ///< seconds for the whole exchange; 0 for none
    int answerLimit = 0;                 ///< seconds until the answer begins; 0 for none
    int stallLimit = 60;                 ///< seconds without a single byte either way; 0 for none
    std::int64_t bodyLimit = 256 << 20;  ///< a longer file is a failure, also where only its rest comes
    /// Gets the body piece by piece, in place of Bytes(). ContentLength() is known by then. An
    /// exception ends the request as a failure.
    Delegate<void(std::span<const std::uint8_t>)> onData;

    /// Once only. The callback comes in a later frame, whatever the outcome.
    void Send(Delegate<void(std::shared_ptr<WebRequest>)> onDone = {});
    /// For who does something with the answer before others see it, such as saving it: that failed, so the
    /// request did.
    void Fail(std::string why);
    /// For who puts a file together from the answers to several requests.
    void SetBytes(std::vector<std::uint8_t> bytes) { bytes_ = std::move(bytes); }
    /// Aborts it if it runs, and frees the body. Nobody is called back after this.
    void Dispose();

    /// True from the moment when the callback runs, and after Dispose.
    bool IsDone() const { return isDone_; }
    /// Of the whole file, 0 to 1; stays 0 while the length is unknown.
    float Progress() const;
    std::int64_t Received() const;
    std::int64_t ContentLength() const;  ///< as announced; -1 while or where it isn't
    /// Where Bytes() begin in the whole file: at `call.from`, or at 0 from a server that ignored it.
    std::int64_t BodyStart() const;
    int Status() const;               ///< 0 without an answer, and for files
    std::string ContentType() const;  ///< of the answer, such as "text/html; charset=utf-8"; empty for none
    /// No whole answer came.
    bool HasNetworkError() const { return hasNetworkError_; }
    /// The server answered with a status of 400 or more. Its page is the body.
    bool HasHttpError() const { return !hasNetworkError_ && Status() >= 400; }
    /// Never empty after a failure, else empty.
    const std::string& ErrorText() const { return error_; }
    const std::vector<std::uint8_t>& Bytes() const { return bytes_; }
    std::vector<std::uint8_t> TakeBytes() { return std::move(bytes_); }
    std::string Text() const { return {bytes_.begin(), bytes_.end()}; }

private:
    void Check();
    void End();

    Delegate<void(std::shared_ptr<WebRequest>)> onDone_;
    std::shared_ptr<WebJob> job_;
    std::vector<std::uint8_t> bytes_;
    std::string error_;
    int step_ = 0;
    bool isDone_ = false, hasNetworkError_ = false;
};

/// Lets a routine wait until the request is done.
Until operator co_await(const std::shared_ptr<WebRequest>& request);

}  // namespace engine
