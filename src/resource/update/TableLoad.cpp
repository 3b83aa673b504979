/*
 * Reads new resource tables on a worker and installs them afterwards. Start only notes the path
 * and the listener; Retry makes a Job and offers it to the resource manager. The Job goes through
 * OnLoaded, Run and End, which leads back to OnRead. Its owner pointer is the only way back, so
 * once Forget clears it a late result goes nowhere.
 */
#include "resource/update/TableLoad.h"

#include <utility>

#include "core/parallel/ThreadPool.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "resource/items/ResourceManager.h"
#include "resource/registry/ResInfoResource.h"

namespace resource {

struct TableLoad::Job : std::enable_shared_from_this<Job> {
    TableLoad* owner;  ///< null when it has lost interest
    bool isCompressed = false;
    StreamPtr stream;
    std::shared_ptr<TableBundle> tables;
    std::string error;

    explicit Job(TableLoad* owner) : owner(owner) {}

    void OnLoaded(const StreamPtr& loaded) {
        stream = loaded;
        core::ThreadPoolManager::Instance->QueueWork({shared_from_this(), &Job::Run}, {shared_from_this(), &Job::End},
                                                     core::eWorkerLogic);
    }
    void Run(const engine::Value&) {
        try {
            if (!stream) throw engine::FileError("the file can't be read");
            if (isCompressed && !stream->Uncompress()) throw engine::DataError("the compressed data was cut off");
            stream->Seek(0);
            tables = TableBundle::Read(*stream);
        } catch (const std::exception& failure) {
            // OnRead takes an empty text for success, so a failure has to leave its words here.
            error = failure.what();
        }
    }
    void End(int) {
        if (owner) owner->OnRead(*this);
    }
};

void TableLoad::Start(std::string path, engine::Delegate<void(const std::string&)> onEnded) {
    Forget();
    path_ = std::move(path);
    onEnded_ = std::move(onEnded);
}

void TableLoad::Forget() {
    if (job_) job_->owner = nullptr;
    job_ = nullptr;
}

bool TableLoad::Retry() {
    if (job_) return true;
    ResourceManager& resources = *ResourceManager::Instance;
    auto job = std::make_shared<Job>(this);
    auto* manager = static_cast<ResInfoResMgr*>(resources.GetManager(ResType::eResInfo));
    if (auto inUse = manager ? manager->GetResInfoResource() : nullptr) job->isCompressed = inUse->Compress();
    // job_ is set only after the manager accepts, so a refusal leaves it null and the next Retry
    // offers a new Job.
    if (!resources.LoadDynamicFile(ResInfo::s_writableRoot + "bytes/resinfo_temp.bytes", path_, {job, &Job::OnLoaded},
                                   0, true))
        return false;
    job_ = std::move(job);
    return true;
}

void TableLoad::OnRead(Job& job) {
    // Both members are emptied before the listener runs, so it may call Start at once. The local
    // pointer keeps the Job, and the error text passed on, alive until then.
    std::shared_ptr<Job> keep = std::exchange(job_, nullptr);
    if (job.error.empty()) job.tables->Install();
    std::exchange(onEnded_, {})(job.error);
}

}  // namespace resource
