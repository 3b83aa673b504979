#pragma once

#include <array>
#include <vector>

#include "resource/items/ResourceItem.h"

namespace resource {

/// Spreads the loads over frames: requests wait here for a download worker, and what was downloaded waits for
/// its dependencies and for its turn to be parsed.
class LoadSchedule {
public:
    static constexpr int kPriorities = 6;

    /// Begins the download, or waits for a worker by the record's priority.
    void Request(const ResourcePtr& resource);
    void Enqueue(const ResourcePtr& resource);
    /// What needs no download.
    void AddPendingParse(const ResourcePtr& resource) { pending_.push_back(resource); }
    /// Parses it, at once where that is possible.
    void OnDownloaded(const ResourcePtr& resource);
    /// Gives waiting requests to the workers that are free.
    void Dispatch();

    /// Each frame.
    void Update();

    void RemovePendingParse(const ResourcePtr& resource);
    /// Ends a resource that nobody wants any more and whose download hasn't begun. False for any other.
    bool ReleaseFromQueues(const ResourcePtr& resource);
    /// Gives up everything. What is parsed on a worker just now ends by itself.
    void Clear();

    int WaitingRequests() const;

private:
    void ParsePending();
    /// One step in each channel, as far as the frame has time. True when one is free again.
    bool TickChannels(double start);
    bool CanParse(const ResourcePtr& resource);
    void Parse(const ResourcePtr& resource);
    ResourcePtr* FreeChannel();

    std::array<std::vector<ResourcePtr>, kPriorities> requests_;
    std::vector<ResourcePtr> pending_;
    int parsesLeft_ = 0;                   ///< of those that waited, in this frame
    std::array<ResourcePtr, 3> channels_;  ///< what is parsed step by step
    std::size_t nextChannel_ = 0;
};

}  // namespace resource
