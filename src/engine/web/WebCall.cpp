/*
 * Builds POST calls without sending them; PostForm encodes its fields and leaves the rest to Post.
 */
#include "engine/web/WebCall.h"

#include "engine/web/Transfer.h"

namespace engine {

WebCall WebCall::Post(std::string url, std::string body, std::string contentType) {
    WebCall call(std::move(url));
    call.method = "POST";
    call.body = std::move(body);
    call.contentType = std::move(contentType);
    return call;
}

WebCall WebCall::PostForm(std::string url, const std::vector<std::pair<std::string, std::string>>& fields) {
    std::string body;
    for (const auto& [name, value] : fields) {
        if (!body.empty()) body += '&';
        // Escaping keeps '&' and '=' inside a value apart from the separators: "a b" with "1&2"
        // gives "a%20b=1%262".
        body += EscapeUrl(name) + "=" + EscapeUrl(value);
    }
    return Post(std::move(url), std::move(body), "application/x-www-form-urlencoded");
}

}  // namespace engine
