#pragma once

#include <chrono>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Value.h"
#include "resource/packs/FileDownload.h"
#include "resource/packs/PackFile.h"
#include "resource/update/VersionItem.h"

namespace resource {

using VersionCheckedHandler = engine::Delegate<void(bool failed)>;

/// Packs from the content servers: first the list that names them, then one after the other, then their files.
///
/// What has come stays on the disk until the packs are of no more use, so a run that is cut off goes on where it
/// was. The owner calls Retry each frame. Main thread only; workers unpack.
class PackDownload {
public:
    PackDownload(const PackDownload&) = delete;
    virtual ~PackDownload();

    bool IsChecking() const { return step_ == Step::Checking; }
    /// For the line of downloads, which may have been busy.
    void Retry();

    /// The line of the list that counts. It stays until the next check.
    const std::optional<VersionItem>& Item() const { return item_; }
    int TotalKB() const { return item_ ? item_->SizeKB() : 0; }

    bool IsUnpacking() const { return step_ == Step::Unpacking; }
    bool IsDone() const { return step_ == Step::Done; }
    bool HasError() const { return step_ == Step::Failed; }
    const std::string& GetError() const { return error_; }
    virtual float GetDoneKB();
    /// KB a second since the start, of what has come since then.
    float GetSpeed();

protected:
    enum class Step { Idle, Checking, Loading, Paused, Unpacking, Done, Failed };
    /// What a worker unpacks, and what has become of it.
    struct Job {
        PackDownload* owner;  ///< null when it has lost interest
        std::string folder;
        std::vector<std::string> paths, sums;
        std::string error;              ///< for the player; empty after a success
        std::vector<PackedFile> files;  ///< that were unpacked

        virtual ~Job() = default;
        virtual void Run(const engine::Value&) = 0;
        void End(int);
    };

    /// The names of the packs begin with `stem`.
    PackDownload(std::string folder, std::string stem) : folder_(std::move(folder)), stem_(std::move(stem)) {}

    void CheckList(const std::string& remoteName, const std::string& localName, VersionCheckedHandler onChecked,
                   std::chrono::milliseconds patience = {});
    /// Throws where the list is no good.
    virtual void ReadList(const std::string& list) = 0;

    /// Which packs these are. StartParts tells it too.
    void SetVersions(int source, int destination);
    /// What has come of the parts that the list names.
    int CountDownloadedKB();
    void StartParts(int sourceVersion, int destinationVersion);
    void DownloadPart();
    virtual void OnPartDownloaded() = 0;
    void QueueUnpack(std::shared_ptr<Job> job);
    virtual void OnUnpacked(Job& job) = 0;

    void Fail(std::string error);
    /// Whatever still runs reaches nobody.
    void Stop(Step step = Step::Idle);
    std::string PartName(std::size_t index) const;
    std::string PartPath(std::size_t index) const { return folder_ + PartName(index); }
    /// Deletes all packs with such names, also those of earlier updates. Packs that begin with version 0 are the
    /// extension's where others share its stem.
    void DeletePacks(bool fromZero, bool fromOthers) const;

    const std::string folder_;
    std::optional<VersionItem> item_;
    Step step_ = Step::Idle;
    FileDownload file_;
    std::size_t part_ = 0;
    int finishedKB_ = 0;
    int thereKB_ = 0;  ///< before the start

private:
    void DownloadList();
    void OnListEnded();

    const std::string stem_;
    std::string versions_;  ///< stands in the packs' names
    HttpFile list_;
    std::string remoteList_, error_;
    std::size_t badLists_ = 0;  ///< that have come in this check, each from another server
    VersionCheckedHandler onChecked_;
    std::shared_ptr<Job> job_;
    double startTime_ = 0;
};

}  // namespace resource
