/*
 * Reads bundles on a worker thread and turns them into objects on the main thread. Start shares a
 * Job between the BundleLoad and the Worker, which runs its queue in order. Job::Run stores the
 * content or an error and then raises isDone; Check, a step of each frame's input phase, sees that
 * and creates the AssetBundle or logs the error.
 */
#include "engine/bundle/BundleLoad.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

#include "engine/bundle/BundleContent.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"

namespace engine {

// Owned by the load and the queue together, so the worker can finish with it after the load was
// dropped.
struct BundleLoad::Job {
    std::string from;
    std::function<std::shared_ptr<ReadStream>()> open;
    std::atomic<float> progress = 0;
    std::atomic<bool> isGivenUp = false;

    // The outcome, written before `isDone` rises.
    std::unique_ptr<BundleContent> content;
    std::string error;
    std::atomic<bool> isDone = false;

    void Run() {
        try {
            auto read = std::make_unique<BundleContent>(open());
            read->ReadAhead(progress, isGivenUp);
            // Set only after the whole read, so a load that failed or was given up has no content.
            content = std::move(read);
        } catch (const std::exception& failure) {
            error = failure.what();
        }
        // Lets go of the captured stream before the main thread can see the end.
        open = nullptr;
        // Must stay last: the atomic store is what makes content and error visible to Check.
        isDone = true;
    }
};

struct BundleLoad::Worker {
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::shared_ptr<Job>> jobs;  ///< the first one is being read
    bool isStopping = false;
    std::thread thread;  ///< main thread only

    // Never freed, so the thread can't lose its mutex to static destruction.
    static Worker& Get() {
        static Worker& worker = *new Worker;
        return worker;
    }

    void Add(std::shared_ptr<Job> job) {
        {
            std::lock_guard lock(mutex);
            jobs.push_back(std::move(job));
        }
        changed.notify_one();
        // True for the first job and again after Stop has joined the thread.
        if (!thread.joinable()) thread = std::thread([this] { Run(); });
    }

    void Run() {
        std::unique_lock lock(mutex);
        for (;;) {
            changed.wait(lock, [this] { return isStopping || !jobs.empty(); });
            // Stopping also waits for an empty queue: jobs left over still run, but ReadAhead
            // throws before its first piece.
            if (jobs.empty()) return;
            std::shared_ptr<Job> job = jobs.front();
            // Unlocked while reading, so Add doesn't hold up a frame. The job stays at the front
            // meanwhile, where Stop can find it and give it up.
            lock.unlock();
            job->Run();
            job.reset();
            lock.lock();
            jobs.pop_front();
        }
    }

    void Stop() {
        if (!thread.joinable()) return;
        {
            std::lock_guard lock(mutex);
            isStopping = true;
            for (const std::shared_ptr<Job>& job : jobs) job->isGivenUp = true;
        }
        changed.notify_one();
        thread.join();
        isStopping = false;
    }
};

std::shared_ptr<BundleLoad> BundleLoad::FromFile(std::filesystem::path path) {
    return Start(path.string(), [path] { return OpenFileStream(path); });
}

std::shared_ptr<BundleLoad> BundleLoad::FromStream(std::shared_ptr<ReadStream> stream) {
    return Start("of a stream", [stream] { return stream; });
}

std::shared_ptr<BundleLoad> BundleLoad::Start(std::string from, std::function<std::shared_ptr<ReadStream>()> open) {
    // Plain new, as make_shared can't reach the private constructor.
    std::shared_ptr<BundleLoad> load(new BundleLoad);
    load->job_ = std::make_shared<Job>();
    load->job_->from = std::move(from);
    load->job_->open = std::move(open);
    // A shared pointer here would keep the load alive, and dropping it would no longer give it up.
    load->step_ = Frame::AddStep(Phase::Input, [weak = std::weak_ptr(load)] {
        if (std::shared_ptr<BundleLoad> self = weak.lock()) self->Check();
    });
    // Comes last, as the worker may start on the job at once.
    Worker::Get().Add(load->job_);
    return load;
}

BundleLoad::~BundleLoad() {
    job_->isGivenUp = true;
    Frame::RemoveStep(step_);
}

void BundleLoad::Check() {
    if (isDone_ || !job_->isDone) return;
    isDone_ = true;
    Frame::RemoveStep(step_);
    if (job_->content)
        bundle_ = Create<AssetBundle>(std::move(job_->content));
    else
        Log::Error("can't load the bundle " + job_->from + ": " + job_->error);
}

float BundleLoad::Progress() const {
    return isDone_ ? 1 : job_->progress.load();
}

void BundleLoad::Stop() {
    Worker::Get().Stop();
}

Until operator co_await(const std::shared_ptr<BundleLoad>& load) {
    // The captured copy keeps the load alive during the wait; a null load counts as done.
    return Until([load] { return !load || load->IsDone(); });
}

}  // namespace engine
