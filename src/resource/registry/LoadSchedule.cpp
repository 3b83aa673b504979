#include "resource/registry/LoadSchedule.h"

#include <algorithm>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "core/service/QualityLevel.h"
#include "core/text/RuntimeUtil.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceConfig.h"
#include "resource/registry/DownLoadHelper.h"
#include "resource/registry/DownloadManager.h"

namespace resource {
namespace {

/// Offers to the workers in one frame, besides those for the most urgent requests.
constexpr int kOffers = 6;
/// Of those that wait for their packs, so many are passed over in one frame.
constexpr int kPassedOver = 100;
/// Seconds that one step of a parse may take, and all of a frame together.
constexpr float kStepBudget = 1 / 33.0f / 10 * 2, kFrameBudget = 0.01f;

DownloadManager::Answer Offer(const ResourcePtr& resource) {
    DownloadManager* manager = DownloadManager::Instance;
    return manager ? manager->TryStartDownload(resource) : DownloadManager::Answer::Busy;
}

/// False when the work threw, which is logged.
template <class Work>
bool Guard(const ResourcePtr& resource, Work&& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "loading " + resource->name());
        return false;
    }
}

void Finish(const ResourcePtr& resource) {
    ResInfoPtr info = resource->Info();
    // Those who wait for it may ask whether all went well.
    if (info && resource->HasBrokenAssets()) NoteDamagedFile(*info);
    Guard(resource, [&] { resource->OnLoadFinished(); });
    if (info && resource->LoadState() == ResLoadState::eNoFile) DeleteDamagedFile(*info, false);
}

}  // namespace

void LoadSchedule::Request(const ResourcePtr& resource) {
    if (!resource->HasFile()) return AddPendingParse(resource);
    if (Offer(resource) != DownloadManager::Answer::Started) Enqueue(resource);
}

void LoadSchedule::Enqueue(const ResourcePtr& resource) {
    requests_[static_cast<std::size_t>(std::clamp(resource->Info()->m_nPriority, 0, kPriorities - 1))].push_back(
        resource);
}

int LoadSchedule::WaitingRequests() const {
    std::size_t count = 0;
    for (const std::vector<ResourcePtr>& queue : requests_) count += queue.size();
    return static_cast<int>(count);
}

void LoadSchedule::Update() {
    Dispatch();
    const double start = core::RuntimeUtil::RealTimer();
    parsesLeft_ = core::QualityLevel::ResourceBudget;
    // Small resources share a frame.
    do ParsePending();
    while (TickChannels(start) && core::RuntimeUtil::RealTimer() - start < kStepBudget);
}

void LoadSchedule::Dispatch() {
    for (std::vector<ResourcePtr>& queue : requests_)
        std::erase_if(queue, [](const ResourcePtr& resource) { return resource->IsDestroyed(); });

    using enum DownloadManager::Answer;
    const bool inTurn = ResourceConfig::s_bDelayQuestDownLoad;
    std::vector<ResourcePtr>& urgent = requests_[0];
    for (std::size_t i = urgent.size(); inTurn && i-- > 0;)
        if (Offer(urgent[i]) == Started) urgent.erase(urgent.begin() + static_cast<std::ptrdiff_t>(i));

    // Each queue offers its next request in turn, so that none starves.
    std::array<std::size_t, kPriorities> next{};
    int offers = kOffers, passedOver = kPassedOver;
    for (bool goesOn = true; std::exchange(goesOn, false) && offers > 0;) {
        for (std::size_t priority = inTurn ? 1 : 0; priority < requests_.size() && offers > 0; ++priority) {
            std::vector<ResourcePtr>& queue = requests_[priority];
            while (next[priority] < queue.size() && offers > 0) {
                DownloadManager::Answer answer = Offer(queue[next[priority]]);
                if (answer == Started)
                    queue.erase(queue.begin() + static_cast<std::ptrdiff_t>(next[priority]));
                else
                    ++next[priority];
                if (answer == FromPack && --passedOver > 0) continue;
                if (answer != Started) --offers;
                goesOn = true;
                if (inTurn) break;
            }
        }
    }
    if (inTurn && DownloadManager::Instance) DownloadManager::Instance->AdjustWorkerCount(WaitingRequests());
}

void LoadSchedule::OnDownloaded(const ResourcePtr& resource) {
    if (resource->IsDestroyed()) return;
    if (CanParse(resource))
        Parse(resource);
    else
        AddPendingParse(resource);
}

void LoadSchedule::ParsePending() {
    // Parses call others, who may take resources out of the list.
    for (std::size_t i = pending_.size(); i-- > 0 && parsesLeft_ > 0;) {
        if (i >= pending_.size()) continue;
        ResourcePtr resource = pending_[i];
        if (!resource->IsDestroyed() && !CanParse(resource)) continue;
        pending_.erase(pending_.begin() + static_cast<std::ptrdiff_t>(i));
        if (resource->IsDestroyed()) continue;
        Parse(resource);
        --parsesLeft_;
    }
}

bool LoadSchedule::CanParse(const ResourcePtr& resource) {
    if (!resource->AreDependenciesLoaded()) return false;
    if (!resource->HasFile()) {
        // It waits for others, so it mustn't hold a channel that they need.
        bool isDone = true;
        Guard(resource, [&] { isDone = resource->ParseStep(core::RuntimeUtil::RealTimer(), kStepBudget); });
        return isDone;
    }
    // What a bundle fails to give, the parse misses.
    if (resource->HasPendingAssetBundle()) Guard(resource, [&] { resource->ProcessAssetBundle(); });
    return resource->Format().parsing != ResFormat::eInSteps || FreeChannel();
}

void LoadSchedule::Parse(const ResourcePtr& resource) {
    if (!resource->HasFile()) return Finish(resource);
    const ResFormat::Parsing parsing = resource->Format().parsing;
    if (parsing == ResFormat::eInWorker) {
        auto end = [resource](int) {
            resource->EndWork();
            Finish(resource);
        };
        resource->BeginWork();
        core::ThreadPoolManager* pool = core::ThreadPoolManager::Instance;
        if (!pool || !pool->QueueWork([resource](const engine::Value&) { resource->ParseInWorker(); }, end,
                                      core::eWorkerLogic, {}, resource->name()))
            end(0);
        return;
    }
    if (parsing == ResFormat::eInSteps && !core::GameConfig::UseDevelop()) {
        // Without bytes there is nothing that a step could end with.
        if (!resource->Stream()) return Finish(resource);
        *FreeChannel() = resource;
        return;
    }
    // Where no file came, that was logged, and the kind may have something else to offer.
    const bool hasFile = resource->LoadState() != ResLoadState::eNoFile;
    bool ok = false;
    Guard(resource, [&] { ok = resource->Parse(); });
    if (!ok && hasFile)
        engine::Log::Error("资源文件已损坏，请检查资源" + resource->Info()->name() + " " +
                           ResKindUtil::GetKindName(resource->Info()->m_Type));
    Finish(resource);
}

ResourcePtr* LoadSchedule::FreeChannel() {
    auto channel = std::ranges::find(channels_, nullptr);
    return channel == channels_.end() ? nullptr : &*channel;
}

bool LoadSchedule::TickChannels(double start) {
    bool isFree = false;
    for (std::size_t i = 0; i < channels_.size() && core::RuntimeUtil::RealTimer() - start < kFrameBudget; ++i) {
        ResourcePtr& channel = channels_[nextChannel_++ % channels_.size()];
        const ResourcePtr resource = channel;
        if (!resource) continue;
        bool isDone = true;
        Guard(resource, [&] { isDone = resource->ParseStep(core::RuntimeUtil::RealTimer(), kStepBudget); });
        if (!isDone || channel != resource) continue;
        channel = nullptr;
        Finish(resource);
        isFree = true;
    }
    return isFree;
}

void LoadSchedule::RemovePendingParse(const ResourcePtr& resource) {
    if (!resource) return engine::Log::Error("u 妹,game exit");
    std::erase(pending_, resource);
}

bool LoadSchedule::ReleaseFromQueues(const ResourcePtr& resource) {
    if (resource->IsLoaded()) return false;
    for (std::vector<ResourcePtr>& queue : requests_)
        if (std::erase(queue, resource) != 0) {
            resource->Destroy();
            return true;
        }
    return false;
}

void LoadSchedule::Clear() {
    for (std::vector<ResourcePtr>& queue : requests_) queue.clear();
    pending_.clear();
    for (ResourcePtr& channel : channels_)
        if (std::exchange(channel, nullptr)) core::FrameworkLog::Warning("资源没有kq加载完就被弹出了");
}

}  // namespace resource
