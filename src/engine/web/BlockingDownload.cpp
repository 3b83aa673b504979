/*
 * Runs one libcurl transfer on the calling thread, through a multi handle so that waits can be
 * bounded and interrupted. Open creates the Transfer, whose sink appends body bytes to `waiting_`;
 * Read hands them out and drives the transfer again only when they are used up. Both loop over
 * Advance until they have what they need or the transfer is over. ReadAll, ReadText and SaveTo are
 * built on Read.
 */
#include "engine/web/BlockingDownload.h"

#include <algorithm>
#include <cstring>
#include <fstream>

#include "engine/web/Transfer.h"

namespace engine {

BlockingDownload::BlockingDownload(WebCall call) : call(std::move(call)) {
    PrepareCurl();
    multi_ = curl_multi_init();
    if (!multi_) throw std::bad_alloc();
}

BlockingDownload::~BlockingDownload() {
    // The easy handle has to leave the multi handle before it is freed, and the multi handle goes
    // last. Left to the member's own destructor, the transfer would outlive `multi_`.
    if (transfer_) curl_multi_remove_handle(multi_, transfer_->Handle());
    transfer_.reset();
    curl_multi_cleanup(multi_);
}

void BlockingDownload::Open() {
    if (transfer_) throw Error("a download is opened once");
    // The transfer keeps a reference to the member `call`, and the sink keeps `this`.
    transfer_ = std::make_unique<Transfer>(call, [this](std::span<const std::uint8_t> piece) {
        waiting_.insert(waiting_.end(), piece.begin(), piece.end());
        return true;
    });
    curl_multi_add_handle(multi_, transfer_->Handle());
    Clock::time_point start = Clock::now();
    while (!transfer_->HasHead() && !isOver_) Advance(start, responseTimeout, "no answer within ");
    // A failure after the head isn't thrown here: Read reports it once the bytes that came before
    // it are read.
    if (!transfer_->HasHead() && failure_) throw *failure_;
    if (std::optional<WebError> refusal = transfer_->Refusal()) throw *refusal;
}

/// Moves the exchange on, or waits for the server.
void BlockingDownload::Advance(Clock::time_point start, std::chrono::milliseconds limit, const char* text) {
    using namespace std::chrono;
    // Checked on every round, so a wait that Abort has woken ends here.
    if (isAborted_) throw WebError(WebError::Reason::Aborted, "the download was aborted");
    int running, left;
    std::size_t before = waiting_.size();
    curl_multi_perform(multi_, &running);
    if (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        failure_ = transfer_->Failure(message->data.result);
        isOver_ = true;
    }
    // New bytes go to the reader before any look at the clock, so data that came at the last
    // moment beats the timeout.
    if (isOver_ || waiting_.size() > before) return;
    milliseconds rest = limit - duration_cast<milliseconds>(Clock::now() - start);
    if (rest.count() <= 0)
        throw WebError(WebError::Reason::Timeout, text + std::to_string(limit.count()) + " ms", Status());
    // Sleeps until the socket stirs, Abort wakes it or the time is up, a second at most. With a
    // limit of 100000 ms and 99600 gone, it waits 400 ms.
    curl_multi_poll(multi_, nullptr, 0, static_cast<int>(std::min<std::int64_t>(rest.count(), 1000)), nullptr);
}

int BlockingDownload::Status() const {
    return transfer_ ? transfer_->Status() : 0;
}
std::string BlockingDownload::ContentType() const {
    return transfer_ ? transfer_->ContentType() : "";
}
std::int64_t BlockingDownload::ContentLength() const {
    return transfer_ ? transfer_->ContentLength() : -1;
}
std::int64_t BlockingDownload::BodyStart() const {
    return transfer_ ? transfer_->BodyStart() : 0;
}
std::int64_t BlockingDownload::FileLength() const {
    return transfer_ ? transfer_->FileLength() : -1;
}

std::size_t BlockingDownload::Read(std::span<std::uint8_t> into) {
    if (!transfer_) Open();
    if (isAborted_) throw WebError(WebError::Reason::Aborted, "the download was aborted");
    // With 16384 bytes waiting and room for 10000, two calls give 10000 and 6384, and only the
    // third asks the network. An empty `into` gives 0 too, without being at the end.
    if (read_ == waiting_.size()) {
        waiting_.clear();
        read_ = 0;
        Clock::time_point start = Clock::now();
        while (waiting_.empty() && !isOver_) Advance(start, readTimeout, "nothing came for ");
        if (waiting_.empty() && failure_) throw *failure_;
    }
    std::size_t count = std::min(into.size(), waiting_.size() - read_);
    if (count > 0) std::memcpy(into.data(), waiting_.data() + read_, count);
    read_ += count;
    return count;
}

void BlockingDownload::ReadAll(const std::function<void(std::span<const std::uint8_t>)>& sink) {
    std::vector<std::uint8_t> buffer(64 * 1024);
    while (std::size_t count = Read(buffer)) sink({buffer.data(), count});
}

std::string BlockingDownload::ReadText() {
    std::string text;
    ReadAll([&](std::span<const std::uint8_t> piece) { text.append(piece.begin(), piece.end()); });
    return text;
}

void BlockingDownload::SaveTo(const std::filesystem::path& path) {
    if (!transfer_) Open();
    std::error_code error;
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), error);
    // Append mode creates a missing file, keeps an existing one, and writes at the end wherever
    // the cut below puts it. With 1000 bytes on disk and a body from 800, the last 200 are
    // replaced.
    std::ofstream file(path, std::ios::binary | std::ios::app);
    std::uintmax_t start = static_cast<std::uintmax_t>(BodyStart());
    std::uintmax_t length = std::filesystem::file_size(path, error);
    if (error || length < start) throw FileError("can't go on with " + path.string());
    std::filesystem::resize_file(path, start, error);
    if (error) throw FileError("can't cut " + path.string() + ": " + error.message());
    ReadAll([&](std::span<const std::uint8_t> piece) {
        // Flushed piece by piece, so a full disk shows at once and earlier pieces survive a later
        // failure.
        file.write(reinterpret_cast<const char*>(piece.data()), static_cast<std::streamsize>(piece.size()));
        if (!file.flush()) throw FileError("can't write " + path.string());
    });
}

void BlockingDownload::Abort() {
    // The flag comes before the wakeup, or the woken thread could miss it and sleep again.
    isAborted_ = true;
    curl_multi_wakeup(multi_);
}

}  // namespace engine
