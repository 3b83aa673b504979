#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/web/WebCall.h"

namespace engine {

class Transfer;

/// An exchange that the calling thread waits for. For worker threads; one exchange each.
///
///     BlockingDownload download("https://cdn.example/pack.zip");
///     download.call.from = lengthOnDisk;
///     download.SaveTo(path);
///
/// Every failure on the way is a WebError, a status of 400 or more included.
class BlockingDownload {
public:
    explicit BlockingDownload(WebCall call);
    ~BlockingDownload();

    // Settled before Open.
    WebCall call;
    std::chrono::milliseconds responseTimeout{100'000};  ///< until the answer begins
    std::chrono::milliseconds readTimeout{300'000};      ///< for each wait for more of the body

    /// Sends the call and waits for the head of the answer. The reads below do it where it wasn't done.
    void Open();
    int Status() const;
    std::string ContentType() const;
    std::int64_t ContentLength() const;  ///< of this answer's body; -1 where it wasn't announced
    /// Where this answer's body begins in the whole file: `call.from`, or 0 from a server that
    /// ignored it.
    std::int64_t BodyStart() const;
    /// Of the whole file, also where only a part of it comes; -1 where the server doesn't say.
    std::int64_t FileLength() const;

    /// Waits for some bytes and gives their number, 0 at the end of the body. The caller may take its
    /// time between reads; nothing piles up meanwhile.
    std::size_t Read(std::span<std::uint8_t> into);
    /// The rest of the body, piece by piece.
    void ReadAll(const std::function<void(std::span<const std::uint8_t>)>& sink);
    std::string ReadText();
    /// Writes the body straight into the file, from BodyStart() on, and drops what stood after it. A
    /// failure leaves what came so far; a file that is shorter than BodyStart() is a FileError.
    void SaveTo(const std::filesystem::path& path);

    /// Any thread: the waiting call throws at once, and so do all later ones.
    void Abort();

private:
    using Clock = std::chrono::steady_clock;
    void Advance(Clock::time_point start, std::chrono::milliseconds limit, const char* text);

    void* multi_;
    std::unique_ptr<Transfer> transfer_;
    std::vector<std::uint8_t> waiting_;  ///< came, but not read yet
    std::size_t read_ = 0;               ///< of `waiting_`
    bool isOver_ = false;
    std::optional<WebError> failure_;  ///< once it is over
    std::atomic<bool> isAborted_ = false;
};

}  // namespace engine
