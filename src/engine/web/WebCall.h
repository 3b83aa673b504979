#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/log/Error.h"

namespace engine {

/// One section of a multipart form.
struct FormPart {
    std::string name;
    std::string data;         ///< text or bytes
    std::string fileName;     ///< empty for a plain field
    std::string contentType;  ///< empty leaves it to the receiver
};

/// What is asked of a server. Both clients take one.
struct WebCall {
    WebCall(std::string url) : url(std::move(url)) {}
    WebCall(const char* url) : url(url) {}

    static WebCall Post(std::string url, std::string body,
                        std::string contentType = "application/x-www-form-urlencoded;charset=UTF-8");
    /// Fields and values, URL-encoded.
    static WebCall PostForm(std::string url, const std::vector<std::pair<std::string, std::string>>& fields);

    /// "http:", "https:" or "file:", or the bare absolute path of a file. Blanks and other characters
    /// that can't stand in an address are escaped when it is sent.
    std::string url;
    std::string method = "GET";  ///< "HEAD" asks for the length and the status only
    std::string body;            ///< text or bytes
    std::string contentType;
    std::vector<std::pair<std::string, std::string>> headers;
    std::vector<FormPart> parts;  ///< sent as a multipart form in place of `body`; the method is POST
    std::int64_t from = 0;        ///< the first byte wanted; servers may ignore it
    bool useProxy = true;         ///< the one that the environment names, if any
    bool isHttp10 = false;        ///< speaks HTTP/1.0, for servers that must not answer in chunks
};

/// Why an exchange of a blocking client failed.
class WebError : public Error {
public:
    enum class Reason {
        Network,   ///< no connection, a bad certificate, an answer that makes no sense
        Timeout,   ///< waited too long for the answer or its next bytes
        CutShort,  ///< ended before the announced length; what came is good
        Status,    ///< the server answered with an error
        Aborted
    };
    WebError(Reason reason, const std::string& text, int status = 0) : Error(text), reason(reason), status(status) {}

    Reason reason;
    int status;  ///< 0 where there was no answer
};

}  // namespace engine
