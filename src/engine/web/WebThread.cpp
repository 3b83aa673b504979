/*
 * Runs web jobs on one thread through curl's multi interface. Start queues a job under a mutex
 * and, if no thread runs, creates the multi handle and the thread; Wake cuts its poll short.
 * Runner::Run takes the queued jobs, wraps them in Exchanges, lets curl move bytes, ends what curl
 * reports as finished and drops what was aborted or waited too long. Results travel back through
 * the WebJob: atomics for progress, its mutex for the body, and isDone last.
 */
#include "engine/web/WebThread.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/web/Transfer.h"

namespace engine::WebThread {
namespace {

using Clock = std::chrono::steady_clock;

/// What may wait for the main thread before a server is held back.
constexpr std::size_t kMostWaiting = 4 << 20;

struct Shared {
    std::mutex mutex;
    std::vector<std::shared_ptr<WebJob>> fresh;
    bool isStopping = false;
    // Main thread only.
    std::thread thread;
    CURLM* multi = nullptr;
};
Shared& GetShared() {
    // Never destroyed, so no static destructor meets a thread that is still joinable, which would
    // terminate the program.
    static Shared& shared = *new Shared;
    return shared;
}

// A refusing status sets the text but not hasNetworkError, so the request can still report it as
// an HTTP error. isDone must rise last, since the main thread reads the two plain fields after it.
void End(WebJob& job, const std::optional<WebError>& error) {
    job.hasNetworkError = error && error->reason != WebError::Reason::Status;
    if (error) job.error = error->what();
    job.isDone = true;
}

// Ties a job to its curl transfer. The transfer's callback captures `this`, so an Exchange must
// not move in memory; Runner therefore holds it by unique_ptr.
class Exchange {
public:
    explicit Exchange(std::shared_ptr<WebJob> job)
        : job_(std::move(job)),
          transfer_(job_->call, [this](std::span<const std::uint8_t> piece) { return Take(piece); }) {}

    CURL* Handle() const { return transfer_.Handle(); }
    WebJob& Job() const { return *job_; }

    void End(CURLcode code) {
        Publish();
        std::optional<WebError> error = transfer_.Failure(code);
        WebThread::End(*job_, error ? error : transfer_.Refusal());
    }

    /// Ends the job where it waited too long. True when the exchange is over.
    bool LookAfter(Clock::time_point now) {
        // Leaves isDone down, as the request has already ended on its own side.
        if (job_->isAborted) return true;
        if (job_->status == 0 && transfer_.HasHead()) Publish();  // the body may take its time
        // Time spent held back counts as movement, so a slow receiver doesn't use up the stall
        // limit. The two limits below run on regardless.
        if (Resume() || transfer_.Moved() != moved_) {
            moved_ = transfer_.Moved();
            lastMove_ = now;
        }
        if (IsPast(now - start_, job_->timeout, "not done after ")) return true;
        if (!transfer_.HasHead() && IsPast(now - start_, job_->answerLimit, "no answer within ")) return true;
        return IsPast(now - lastMove_, job_->stallLimit, "nothing came for ");
    }

private:
    bool Take(std::span<const std::uint8_t> piece) {
        // Comes before the lock, because Publish takes the same mutex and it isn't recursive.
        Publish();
        std::lock_guard lock(job_->mutex);
        // Whole bodies are never held back: their bytes are taken only at the end, so the pause
        // would not end. The size is checked before the piece is added, so the buffer may pass the
        // mark by one piece. A refused piece is neither counted nor stored.
        if (job_->inPieces && job_->bytes.size() >= kMostWaiting && !transfer_.IsFile()) {
            job_->isPaused = true;
            return false;
        }
        job_->received += static_cast<std::int64_t>(piece.size());
        // Counts from the start of the whole file: with a body that starts at 200 MiB and a limit
        // of 256 MiB, more than 56 MiB received is too long.
        if (transfer_.BodyStart() + job_->received > job_->bodyLimit) throw Error("the answer is longer than allowed");
        job_->bytes.insert(job_->bytes.end(), piece.begin(), piece.end());
        return true;
    }

    void Publish() {
        job_->status = transfer_.Status();
        job_->expected = transfer_.ContentLength();
        job_->bodyStart = transfer_.BodyStart();
        std::lock_guard lock(job_->mutex);
        if (job_->contentType.empty()) job_->contentType = transfer_.ContentType();
    }

    /// True while the server is held back.
    bool Resume() {
        {
            std::lock_guard lock(job_->mutex);
            // Resumes only after the main thread has taken everything, not as soon as there is
            // some room.
            if (!job_->isPaused || !job_->bytes.empty()) return job_->isPaused;
            job_->isPaused = false;
        }
        // Outside the lock: curl may deliver data within this call, and Take locks the same mutex
        // and may set isPaused again.
        curl_easy_pause(Handle(), CURLPAUSE_CONT);
        return true;
    }

    // A limit of 0 or less never passes. Otherwise the job ends with a text such as "nothing came
    // for 60 seconds".
    bool IsPast(Clock::duration passed, int limit, const char* text) {
        if (limit <= 0 || passed < std::chrono::seconds(limit)) return false;
        Publish();
        WebThread::End(*job_, WebError(WebError::Reason::Timeout, text + std::to_string(limit) + " seconds"));
        return true;
    }

    std::shared_ptr<WebJob> job_;
    Transfer transfer_;
    Clock::time_point start_ = Clock::now(), lastMove_ = start_;
    std::int64_t moved_ = 0;
};

class Runner {
public:
    explicit Runner(CURLM* multi) : multi_(multi) {}

    void Run() {
        std::vector<std::shared_ptr<WebJob>> fresh;
        while (TakeFresh(fresh)) {
            for (std::shared_ptr<WebJob>& job : fresh) Begin(std::move(job));
            int running;
            curl_multi_perform(multi_, &running);
            // Goes before the time limits, so that an exchange that has just finished isn't
            // reported as timed out.
            EndFinished();
            Clock::time_point now = Clock::now();
            std::erase_if(exchanges_, [&](const auto& exchange) {
                if (!exchange->LookAfter(now)) return false;
                curl_multi_remove_handle(multi_, exchange->Handle());
                return true;
            });
            // The 100 ms let aborts and limits be noticed while no socket stirs. A wakeup sent
            // before the poll begins still ends it, so a job queued in between doesn't wait out
            // the minute.
            curl_multi_poll(multi_, nullptr, 0, exchanges_.empty() ? 60'000 : 100, nullptr);
        }
        WebError stopped(WebError::Reason::Aborted, "the client stops");
        for (const std::shared_ptr<WebJob>& job : fresh) End(*job, stopped);
        for (const auto& exchange : exchanges_) {
            curl_multi_remove_handle(multi_, exchange->Handle());
            End(exchange->Job(), stopped);
        }
    }

private:
    static bool TakeFresh(std::vector<std::shared_ptr<WebJob>>& fresh) {
        Shared& shared = GetShared();
        std::lock_guard lock(shared.mutex);
        // Emptied also when stopping, so that Run can fail the jobs that never became exchanges.
        fresh = std::exchange(shared.fresh, {});
        return !shared.isStopping;
    }

    void Begin(std::shared_ptr<WebJob> job) {
        try {
            // Passes a copy of the pointer, since the handler below needs the job to report a
            // failed start.
            exchanges_.push_back(std::make_unique<Exchange>(job));
            curl_multi_add_handle(multi_, exchanges_.back()->Handle());
        } catch (const std::exception& error) {
            End(*job, WebError(WebError::Reason::Network, error.what()));
        }
    }

    void EndFinished() {
        int left;
        while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            // Copied now, because removing the handle invalidates the message.
            CURLcode code = message->data.result;
            auto found = std::find_if(exchanges_.begin(), exchanges_.end(),
                                      [&](const auto& exchange) { return exchange->Handle() == message->easy_handle; });
            curl_multi_remove_handle(multi_, message->easy_handle);
            (*found)->End(code);
            exchanges_.erase(found);
        }
    }

    CURLM* multi_;
    std::vector<std::unique_ptr<Exchange>> exchanges_;
};

}  // namespace

void Start(std::shared_ptr<WebJob> job) {
    Shared& shared = GetShared();
    {
        std::lock_guard lock(shared.mutex);
        shared.fresh.push_back(std::move(job));
    }
    if (!shared.multi) {
        PrepareCurl();
        shared.multi = curl_multi_init();
        shared.thread = std::thread([multi = shared.multi] { Runner(multi).Run(); });
    }
    Wake();
}

void Wake() {
    if (GetShared().multi) curl_multi_wakeup(GetShared().multi);
}

void Stop() {
    Shared& shared = GetShared();
    if (!shared.multi) return;
    {
        std::lock_guard lock(shared.mutex);
        shared.isStopping = true;
    }
    Wake();
    // The thread must be gone before the multi handle it uses is cleaned up. The resets after that
    // let a later Start begin anew.
    shared.thread.join();
    curl_multi_cleanup(shared.multi);
    shared.multi = nullptr;
    shared.isStopping = false;
}

}  // namespace engine::WebThread
