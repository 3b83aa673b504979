/*
 * Takes a pack from the package to unpacked files, in steps on different threads. StartUnpack
 * makes a Job and asks the resource manager for the pack; when it has arrived, the Job queues its
 * Run on the thread pool, and End then reports to the channel. The channel becomes free before it
 * tells its listener, so the listener may start the next pack at once.
 */
#include "resource/packs/UnpackChannel.h"

#include <utility>

#include "core/parallel/ThreadPool.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceManager.h"
#include "resource/packs/Unpacking.h"

namespace resource {

// Shared by the channel and the callbacks in flight, so it can outlive the channel. The worker
// uses only the Job's own copies and never `owner`, which has no lock: the channel's destructor
// and End must run on the same thread.
struct UnpackChannel::Job : std::enable_shared_from_this<Job> {
    UnpackChannel* owner;  ///< null when it is gone
    std::string packName, zipPath;
    std::string folder = ResInfo::s_writableRoot;
    StreamPtr pack;
    bool isGood = false;
    std::string error;  ///< of what was thrown

    Job(UnpackChannel* owner, std::string packName, std::string zipPath)
        : owner(owner), packName(std::move(packName)), zipPath(std::move(zipPath)) {}

    void OnPackLoaded(const StreamPtr& stream) {
        pack = stream;
        core::ThreadPoolManager* pool = core::ThreadPoolManager::Instance;
        // Without a stream or a pool, or when the queue refuses, the Job ends right here with
        // isGood still false, so that the channel isn't occupied forever.
        if (pack && pool &&
            pool->QueueWork({shared_from_this(), &Job::Run}, {shared_from_this(), &Job::End}, core::eWorkerIO))
            return;
        End(0);
    }
    void Run(const engine::Value&) {
        try {
            isGood = ExtractPack();
        } catch (const std::exception& failure) {
            // Kept as text, since the report to the player is made later by the channel. isGood
            // stays false.
            error = failure.what();
        }
        // Lets go of the pack's data before End is reached.
        pack = nullptr;
    }
    void End(int) {
        if (owner) owner->OnUnpackDone(*this);
    }

    // Checks the pack's head, its sums and their number before anything is written, so a refused
    // pack leaves the folder untouched. A refusal returns false and leaves `error` empty; only
    // what is thrown, such as a disk failure, fills it.
    bool ExtractPack() {
        const PackContent content = ReadPack(*pack, PACK_HEAD);
        auto refuse = [](const std::string& why) {
            engine::Log::Error(why);
            return false;
        };
        if (content.head != PACK_HEAD) return refuse("非法的zip stream ,头部不一致");
        if (!content.hasTrailer) return refuse("缺少MD5校验信息, 解压失败" + zipPath);
        if (!content.IsWhole()) return refuse("the pack " + packName + " has more sums than files");
        if (std::optional<WrongSum> wrong = Unpack(*pack, content, folder))
            return refuse("解压后的文件MD5验证不通过," + wrong->path + ", 文件MD5=" + wrong->actual +
                          ",正确MD5=" + wrong->expected);
        return true;
    }
};

UnpackChannel::UnpackChannel(int index, engine::Delegate<void(const std::string&)> onEnded)
    : zipPath_(ResInfo::s_writableRoot + "unpack_" + std::to_string(index) + ".zip"), onEnded_(std::move(onEnded)) {}

UnpackChannel::~UnpackChannel() {
    // Work under way isn't cancelled: it runs to its end, and nobody is told.
    if (job_) job_->owner = nullptr;
}

bool UnpackChannel::StartUnpack(const std::string& packName) {
    if (!IsFree()) {
        engine::Log::Error("Unpack Channel Not Free");
        return false;
    }
    auto job = std::make_shared<Job>(this, packName, zipPath_);
    if (!ResourceManager::Instance->LoadDynamicFile(zipPath_, ResInfo::s_packageRoot + packName + ".zip",
                                                    {job, &Job::OnPackLoaded}, 5, true))
        return false;
    // Kept only once the load has been accepted, so a refusal leaves the channel free.
    job_ = std::move(job);
    return true;
}

void UnpackChannel::OnUnpackDone(Job& job) {
    if (!job.error.empty()) {
        engine::Log::Error(job.error + " : " + job.packName);
        OnFailure("解压合并文件失败，原因：" + job.error);
    }
    if (!job.isGood) engine::Log::Error("unpack zip failed " + job.packName);
    // Empties job_ before the call below, while `keep` holds the Job and its name alive until the
    // listener returns.
    std::shared_ptr<Job> keep = std::exchange(job_, nullptr);
    onEnded_(keep->packName);
}

}  // namespace resource
