/*
 * Turns a WebCall into a configured libcurl easy handle and interprets what comes back. The
 * constructor sets address, content and route in turn; whoever drives the handle then causes
 * OnHeader and OnBody to run. These keep the status line, the body's place in the whole file and
 * the count of bytes taken. Refusal judges the answer by its head, Failure judges the finished
 * transfer by those same values, so Failure makes sense only after the end.
 */
#include "engine/web/Transfer.h"

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <mutex>

#include <strings.h>

#include "engine/strings/Convert.h"

namespace engine {
namespace {

// Holds '%', so an address that is already escaped isn't escaped twice.
constexpr std::string_view kInAddress = "-_.~!#$%&'()*+,/:;=?@[]";
// Lacks '%', because a path is a real file name by now: "a%20b" on the disk has to become
// "a%2520b" for libcurl to find it.
constexpr std::string_view kInPath = "-_.~/";

bool StartsWith(std::string_view text, std::string_view start) {
    return text.size() >= start.size() && strncasecmp(text.data(), start.data(), start.size()) == 0;
}

/// File addresses come escaped as well as raw. What lies on the disk decides.
std::string FindFile(std::string_view path) {
    // Only the nine letters of the host go; the slash stays as the start of the path.
    if (StartsWith(path, "localhost/")) path.remove_prefix(9);
    std::string raw(path);
    std::error_code none;
    // For "/a%20b", a file of exactly that name wins; otherwise the path becomes "/a b". If
    // unescaping fails, the raw path is used.
    if (std::filesystem::exists(raw, none)) return raw;
    int length = 0;
    char* text = curl_easy_unescape(nullptr, raw.data(), static_cast<int>(raw.size()), &length);
    std::string plain = text ? std::string(text, static_cast<std::size_t>(length)) : raw;
    curl_free(text);
    return plain;
}

void CheckHeader(const std::string& text) {
    // The length is given because the set itself contains a zero byte, which would end a plain
    // literal.
    if (text.find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos)
        throw WebError(WebError::Reason::Network, "a line break can't be part of a header");
}

template <class List>
void Append(List& list, const std::string& text) {
    // On failure the old list is untouched and still owned. On success the result may be the same
    // head pointer, so ownership is released before the reset, which would otherwise free the list
    // just extended.
    curl_slist* longer = curl_slist_append(list.get(), text.c_str());
    if (!longer) throw std::bad_alloc();
    (void)list.release();
    list.reset(longer);
}

}  // namespace

void PrepareCurl() {
    static std::once_flag s_once;
    std::call_once(s_once, [] {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        // A server that hangs up must not end the program.
        struct sigaction action = {};
        // Only the default action is replaced; a handler the program has installed stays.
        if (sigaction(SIGPIPE, nullptr, &action) == 0 && action.sa_handler == SIG_DFL) std::signal(SIGPIPE, SIG_IGN);
    });
}

std::string EscapeUrl(std::string_view text, std::string_view kept) {
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string escaped;
    for (char c : text) {
        bool plain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
        if (plain || kept.find(c) != std::string_view::npos) {
            escaped += c;
        } else {
            escaped += '%';
            // The cast matters where char is signed: the byte E9 would shift to a negative index.
            // It becomes "%E9", and a blank "%20".
            escaped += kDigits[static_cast<unsigned char>(c) >> 4];
            escaped += kDigits[c & 15];
        }
    }
    return escaped;
}

Transfer::Transfer(const WebCall& call, Sink sink) : call_(call), sink_(std::move(sink)) {
    PrepareCurl();
    handle_.reset(curl_easy_init());
    if (!handle_) throw std::bad_alloc();
    // Set first, so that libcurl can write its detailed text here for Failure to prefer over the
    // general one.
    Set(CURLOPT_ERRORBUFFER, reason_);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);  // never waits for a name server when it ends
    // A phone changes its network. What was known in the former one may lead nowhere, without a word. But a name
    // server can be slow, so the files of one start don't ask it one by one.
    Set(CURLOPT_DNS_CACHE_TIMEOUT, 5L);
    Set(CURLOPT_MAXAGE_CONN, 5L);
    Set(CURLOPT_HEADERFUNCTION, &Transfer::OnHeader);
    Set(CURLOPT_HEADERDATA, this);
    Set(CURLOPT_WRITEFUNCTION, &Transfer::OnBody);
    Set(CURLOPT_WRITEDATA, this);
    SetAddress();
    SetContent();
    SetRoute();
}

template <class T>
void Transfer::Set(CURLoption option, T value) {
    CURLcode code = curl_easy_setopt(handle_.get(), option, value);
    if (code != CURLE_OK) throw WebError(WebError::Reason::Network, curl_easy_strerror(code));
}

void Transfer::SetAddress() {
    std::string_view url = call_.url;
    isFile_ = StartsWith(url, "file://") || StartsWith(url, "/");
    std::string address;
    if (isFile_) {
        std::string path = url[0] == '/' ? std::string(url) : FindFile(url.substr(7));
        std::error_code none;
        if (std::filesystem::is_directory(path, none)) throw WebError(WebError::Reason::Network, path + " is a folder");
        address = "file://" + EscapeUrl(path, kInPath);
    } else {
        address = EscapeUrl(url, kInAddress);
    }
    Set(CURLOPT_URL, address.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https,file");
    // Narrower than the line above: a redirection can't lead to a local file.
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 32L);
    if (call_.isHttp10) Set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_0));
    // An open range such as "100-". From 0 no range is asked for, so the usual answer is a plain
    // 200.
    if (call_.from > 0) Set(CURLOPT_RANGE, (std::to_string(call_.from) + "-").c_str());
    // Files send no Content-Range, so the start asked for is taken as the actual one.
    if (isFile_) bodyStart_ = call_.from;
}

void Transfer::SetContent() {
    CheckHeader(call_.method);
    // Parts win over everything: `method`, `body` and the call's own content type are then left
    // out, as libcurl writes the multipart header with its boundary.
    if (!call_.parts.empty()) {
        form_.reset(curl_mime_init(handle_.get()));
        for (const FormPart& from : call_.parts) {
            curl_mimepart* part = curl_mime_addpart(form_.get());
            CheckHeader(from.contentType);
            curl_mime_name(part, from.name.c_str());
            curl_mime_data(part, from.data.data(), from.data.size());
            if (!from.fileName.empty()) curl_mime_filename(part, from.fileName.c_str());
            if (!from.contentType.empty()) curl_mime_type(part, from.contentType.c_str());
        }
        Set(CURLOPT_MIMEPOST, form_.get());
    } else if (call_.method == "HEAD") {
        Set(CURLOPT_NOBODY, 1L);
    } else if (call_.method != "GET" || !call_.body.empty()) {
        // The size is given because the body may contain zero bytes. libcurl doesn't copy the
        // body, which is one reason why the call must outlive the transfer.
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(call_.body.size()));
        Set(CURLOPT_POSTFIELDS, call_.body.data());
        // Setting post fields makes it a POST; other methods, a GET with a body included, only
        // change the word sent.
        if (call_.method != "POST") Set(CURLOPT_CUSTOMREQUEST, call_.method.c_str());
    }
    Append(headers_, "Expect:");  // no round trip before a large body
    if (!call_.contentType.empty() && call_.parts.empty()) {
        CheckHeader(call_.contentType);
        Append(headers_, "Content-Type: " + call_.contentType);
    }
    for (const auto& [name, value] : call_.headers) {
        CheckHeader(name + value);
        // libcurl reads "Name:" as an order to drop that header; "Name;" sends it with an empty
        // value.
        Append(headers_, value.empty() ? name + ";" : name + ": " + value);
    }
    Set(CURLOPT_HTTPHEADER, headers_.get());
}

void Transfer::SetRoute() {
    // A copy taken once, so later changes of the settings don't touch this transfer.
    WebSettings settings = CurrentWebSettings();
    Set(CURLOPT_SSL_VERIFYPEER, 1L);
    Set(CURLOPT_SSL_VERIFYHOST, 2L);
    if (!settings.authorityFile.empty()) Set(CURLOPT_CAINFO, settings.authorityFile.c_str());
    for (const std::string& entry : settings.addresses) Append(addresses_, entry);
    if (addresses_) Set(CURLOPT_CONNECT_TO, addresses_.get());
    Set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
    if (addresses_ || !call_.useProxy) {
        // An empty string turns off even the proxy that the environment names; leaving the option
        // unset wouldn't.
        Set(CURLOPT_PROXY, "");
    } else {
        const char* without = std::getenv("no_proxy");
        if (!without) without = std::getenv("NO_PROXY");
        std::string hosts = without ? without : "";
        if (hosts != "*") hosts += ",localhost,127.0.0.1,::1";
        Set(CURLOPT_NOPROXY, hosts.c_str());
    }
}

std::size_t Transfer::OnHeader(char* data, std::size_t, std::size_t count, void* self) {
    std::string_view line(data, count);
    while (!line.empty() && (line.back() == '\r' || line.back() == '\n')) line.remove_suffix(1);
    static_cast<Transfer*>(self)->ReadHeader(line);
    return count;
}

void Transfer::ReadHeader(std::string_view line) {
    // One exchange can bring several heads, from interim answers and redirections, so each status
    // line clears what the former head said.
    if (StartsWith(line, "HTTP/")) {
        statusLine_ = line;
        isRedirected_ = false;
        bodyStart_ = 0;
        fileLength_ = -1;
    } else if (StartsWith(line, "Location:")) {
        isRedirected_ = true;
    } else if (StartsWith(line, "Content-Range: bytes ") && Status() == 206) {
        // "bytes 100-999/1000" gives start 100 and length 1000. An unknown length, "*", gives -1,
        // and so does a start that can't be read, which Refusal then turns down.
        line.remove_prefix(21);
        bodyStart_ = ParseNumber<std::int64_t>(line.substr(0, line.find('-'))).value_or(-1);
        fileLength_ = ParseNumber<std::int64_t>(line.substr(line.find('/') + 1)).value_or(-1);
    } else if (line.empty()) {
        // The blank line ends a head. A 100 doesn't count, nor does a 302 with a Location; a 304
        // without one does.
        hasHead_ = Status() >= 200 && !(isRedirected_ && Status() / 100 == 3);
    }
}

std::size_t Transfer::OnBody(char* data, std::size_t, std::size_t count, void* self) {
    Transfer& transfer = *static_cast<Transfer*>(self);
    transfer.hasHead_ = true;  // files have none
    try {
        // A paused piece isn't counted, because libcurl delivers it again after the handle is
        // resumed.
        if (!transfer.sink_({reinterpret_cast<const std::uint8_t*>(data), count})) return CURL_WRITEFUNC_PAUSE;
    } catch (const std::exception& error) {
        // The exception must not pass through libcurl's C code. Its text is kept for Failure, and
        // returning 0 makes libcurl stop with a write error.
        transfer.sinkFailure_ = error.what();
        return 0;
    }
    transfer.received_ += static_cast<std::int64_t>(count);
    return count;
}

int Transfer::Status() const {
    long status = 0;
    curl_easy_getinfo(handle_.get(), CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

std::string Transfer::ContentType() const {
    const char* type = nullptr;
    curl_easy_getinfo(handle_.get(), CURLINFO_CONTENT_TYPE, &type);
    return type ? type : "";
}

std::int64_t Transfer::ContentLength() const {
    curl_off_t length = -1;
    curl_easy_getinfo(handle_.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    return length;
}

std::int64_t Transfer::FileLength() const {
    // In a 206 the content length covers only the part. Otherwise the start is added: a file read
    // from 100 with 900 bytes to come gives 1000.
    if (Status() == 206) return fileLength_;
    return ContentLength() < 0 ? -1 : bodyStart_ + ContentLength();
}

std::int64_t Transfer::Moved() const {
    curl_off_t down = 0, up = 0;
    curl_easy_getinfo(handle_.get(), CURLINFO_SIZE_DOWNLOAD_T, &down);
    curl_easy_getinfo(handle_.get(), CURLINFO_SIZE_UPLOAD_T, &up);
    return down + up;
}

std::optional<WebError> Transfer::Refusal() const {
    if (Status() >= 400) return WebError(WebError::Reason::Status, statusLine_, Status());
    if (Status() == 206 && bodyStart_ != call_.from)
        return WebError(WebError::Reason::Network, "the server sent another part than was asked for", Status());
    return {};
}

std::optional<WebError> Transfer::Failure(CURLcode code) const {
    using Reason = WebError::Reason;
    if (code == CURLE_OK) {
        // Over HTTP libcurl itself reports a body shorter than announced, so the count is compared
        // here for files only.
        bool isWhole = !isFile_ || call_.method == "HEAD" || ContentLength() < 0 || received_ == ContentLength();
        // Asked for the rest of a file, a server may send a piece of it.
        if (isWhole && (fileLength_ < 0 || bodyStart_ + received_ == fileLength_)) return {};
        return WebError(Reason::CutShort, "can't read all of " + call_.url);
    }
    // The most telling text wins: the sink's own, then libcurl's detail, then the general name of
    // the code.
    std::string text = !sinkFailure_.empty() ? sinkFailure_ : *reason_ ? reason_ : curl_easy_strerror(code);
    Reason reason = code == CURLE_PARTIAL_FILE         ? Reason::CutShort
                    : code == CURLE_OPERATION_TIMEDOUT ? Reason::Timeout
                                                       : Reason::Network;
    return WebError(reason, text, Status());
}

}  // namespace engine
