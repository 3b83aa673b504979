/*
 * Forms the main-thread half of a web exchange; a WebJob shared with the web thread is the other.
 * Send copies the limits into the job and adds a frame step, through which Check polls it, moves
 * the bytes out under its mutex and, once isDone has risen, copies the outcome. End then removes
 * the step and calls back, while Dispose leaves early by raising isAborted.
 */
#include "engine/web/WebRequest.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Frame.h"
#include "engine/web/WebThread.h"

namespace engine {

ENGINE_DEFINE(WebRequest, Record, "WebRequest") {}

WebRequest::WebRequest(WebCall call) : call(std::move(call)) {}
WebRequest::~WebRequest() = default;

void WebRequest::Send(Delegate<void(std::shared_ptr<WebRequest>)> onDone) {
    if (job_ || isDone_) throw Error("a web request is sent once");
    onDone_ = std::move(onDone);
    job_ = std::make_shared<WebJob>(call);
    job_->timeout = timeout;
    job_->answerLimit = answerLimit;
    job_->stallLimit = stallLimit;
    job_->bodyLimit = bodyLimit;
    // Fixed here: an onData set after Send is never called, and the body lands in bytes_.
    job_->inPieces = static_cast<bool>(onData);
    step_ = Frame::AddStep(Phase::Input, Delegate<void()>(shared_from_this(), &WebRequest::Check));
    WebThread::Start(job_);
}

void WebRequest::Check() {
    if (isDone_) return;         // disposed since this frame began
    bool isOver = job_->isDone;  // asked before the bytes are taken, so that none is missed
    if (!isOver && !job_->inPieces) return;
    std::vector<std::uint8_t> came;
    bool isPaused;
    {
        std::lock_guard lock(job_->mutex);
        // The swap keeps the lock short and leaves the job's buffer empty, which is what a paused
        // exchange waits for before it resumes.
        came.swap(job_->bytes);
        isPaused = job_->isPaused;
    }
    if (isPaused) WebThread::Wake();
    if (!job_->inPieces) {
        bytes_ = std::move(came);
    } else if (!came.empty()) {
        try {
            onData(came);
        } catch (const std::exception& error) {
            Log::Exception(error, "a receiver of " + call.url);
            // The receiver may have disposed the request before it threw; that outcome stands.
            if (isDone_) return;
            hasNetworkError_ = true;
            error_ = std::string("the receiver failed: ") + error.what();
            job_->isAborted = true;
            WebThread::Wake();
            return End();
        }
        if (isDone_) return;
    }
    if (!isOver) return;
    // Plain fields, read without the mutex: the thread writes them before it raises isDone.
    hasNetworkError_ = job_->hasNetworkError;
    error_ = job_->error;
    End();
}

void WebRequest::End() {
    isDone_ = true;
    Frame::RemoveStep(step_);
    // Moved out first, so a Dispose inside the callback can't clear the delegate that is running.
    Delegate<void(std::shared_ptr<WebRequest>)> onDone = std::exchange(onDone_, {});
    Guard("the callback of a web request", [&] { onDone(shared_from_this()); });
}

// Has a lasting effect only once the request is done, because Check overwrites both fields with
// the job's outcome.
void WebRequest::Fail(std::string why) {
    hasNetworkError_ = true;
    error_ = std::move(why);
}

void WebRequest::Dispose() {
    onDone_ = {};
    onData = {};
    bytes_ = std::vector<std::uint8_t>();  // {} would keep the memory
    // A finished request keeps its outcome and loses just its body and delegates.
    if (isDone_) return;
    isDone_ = hasNetworkError_ = true;
    error_ = "the request was disposed";
    if (!job_) return;
    Frame::RemoveStep(step_);
    job_->isAborted = true;
    WebThread::Wake();
}

std::int64_t WebRequest::Received() const {
    return job_ ? job_->received.load() : 0;
}
std::int64_t WebRequest::ContentLength() const {
    return job_ ? job_->expected.load() : -1;
}
std::int64_t WebRequest::BodyStart() const {
    return job_ ? job_->bodyStart.load() : 0;
}
int WebRequest::Status() const {
    return job_ ? job_->status.load() : 0;
}
std::string WebRequest::ContentType() const {
    if (!job_) return {};
    std::lock_guard lock(job_->mutex);
    return job_->contentType;
}

float WebRequest::Progress() const {
    if (isDone_ && !hasNetworkError_) return 1;
    const std::int64_t length = ContentLength(), start = BodyStart();
    if (length <= 0) return 0;
    // With 600 bytes already there, 400 announced and 200 received, this is 800 / 1000 = 0.8.
    return static_cast<float>(
        std::min(1.0, static_cast<double>(start + Received()) / static_cast<double>(start + length)));
}

Until operator co_await(const std::shared_ptr<WebRequest>& request) {
    // A null request counts as done, or the routine would wait forever.
    return Until([request] { return !request || request->IsDone(); });
}

}  // namespace engine
