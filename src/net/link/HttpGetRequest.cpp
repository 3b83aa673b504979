#include "net/link/HttpGetRequest.h"

#include "client/config/BuildConfig.h"
#include "engine/log/Log.h"

namespace net {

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

engine::Routine HttpGetRequest::Run(std::shared_ptr<HttpGetRequest> self, RequestDoneCallback callback) {
    while (true) {
        if (self->tryNum_ > 0) {
            co_await engine::NextFrame();
            co_await engine::NextFrame();
        }
        if (self->disposed_) co_return;
        if (self->request_) self->request_->Dispose();
        auto request = std::make_shared<engine::WebRequest>(self->url_);
        self->request_ = request;
        request->timeout = self->timeout_;
        if (self->bodyLimit) request->bodyLimit = *self->bodyLimit;
        request->Send();
        co_await request;
        if (self->disposed_) co_return;

        const std::string& error = request->ErrorText();
        if (!error.empty()) {
            engine::Log::Error("download error," + error + " url = " + self->url_ +
                               " tryNum = " + std::to_string(self->tryNum_));
            ++self->tryNum_;
            self->url_ = client::BuildConfig::ReplaceNextResUrl(self->url_);
        }
        if (error.empty() || self->tryNum_ > self->maxTry_) {
            callback(request);
            co_return;
        }
    }
}

}  // namespace net
