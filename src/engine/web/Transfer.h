#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include <curl/curl.h>

#include "engine/web/WebCall.h"

namespace engine {

struct CurlDeleter {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
    void operator()(curl_mime* form) const { curl_mime_free(form); }
};

/// One exchange as libcurl sees it, set up alike for both clients. Used by the sources of this folder
/// only, on one thread at a time.
class Transfer {
public:
    /// Takes a piece of the body. False holds the server back until the handle is resumed; an
    /// exception ends the exchange.
    using Sink = std::function<bool(std::span<const std::uint8_t>)>;

    /// The call must outlive the transfer. Throws WebError where it can't be sent at all.
    Transfer(const WebCall& call, Sink sink);
    Transfer(const Transfer&) = delete;

    CURL* Handle() const { return handle_.get(); }
    bool IsFile() const { return isFile_; }
    /// The answer's own head has come, not just that of a redirection.
    bool HasHead() const { return hasHead_; }
    int Status() const;
    std::string ContentType() const;
    std::int64_t ContentLength() const;
    std::int64_t FileLength() const;
    std::int64_t BodyStart() const { return bodyStart_; }
    /// Bytes that went either way so far.
    std::int64_t Moved() const;

    /// What the head says against the answer, if anything.
    std::optional<WebError> Refusal() const;
    /// Of a transfer that ended with `code`; none where all came.
    std::optional<WebError> Failure(CURLcode code) const;

private:
    static std::size_t OnHeader(char* data, std::size_t size, std::size_t count, void* self);
    static std::size_t OnBody(char* data, std::size_t size, std::size_t count, void* self);
    void ReadHeader(std::string_view line);
    template <class T>
    void Set(CURLoption option, T value);
    void SetAddress();
    void SetContent();
    void SetRoute();

    const WebCall& call_;
    Sink sink_;
    std::unique_ptr<curl_slist, CurlDeleter> headers_, addresses_;
    std::unique_ptr<curl_mime, CurlDeleter> form_;
    std::unique_ptr<CURL, CurlDeleter> handle_;
    char reason_[CURL_ERROR_SIZE] = {};
    std::string statusLine_, sinkFailure_;
    std::int64_t bodyStart_ = 0, fileLength_ = -1, received_ = 0;
    bool isFile_ = false, hasHead_ = false, isRedirected_ = false;
};

struct WebSettings {
    std::string authorityFile;
    std::vector<std::string> addresses;  ///< as libcurl wants them
};
WebSettings CurrentWebSettings();

/// Must have run before anything else of libcurl.
void PrepareCurl();

/// Writes everything but letters, digits and what is in `kept` as %XX.
std::string EscapeUrl(std::string_view text, std::string_view kept = "-_.~");

}  // namespace engine
