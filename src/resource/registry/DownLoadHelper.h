#pragma once

#include <array>
#include <memory>
#include <string>

#include "resource/questions/URLLoaderBase.h"

namespace resource {

/// Deletes the resource's file in the writable folder, so that it is fetched again, when its sum isn't the
/// record's. Without a known sum `isSure` decides. The package's file can't go, nor does one that can't be read: that
/// is noted for the repair.
void DeleteDamagedFile(ResInfo& info, bool isSure);
/// The same where the rest of the file is of use, such as the other sounds of a bank: it stays until the repair has a
/// better one.
void NoteDamagedFile(ResInfo& info);

/// A worker that fetches the file of one resource at a time and gives the resource its bytes or its bundle.
class DownLoadHelper {
public:
    /// Compressed bytes from this size on are inflated beside the frames.
    static constexpr std::size_t COMPRESS_SIZE = 1024;

    DownLoadHelper();
    virtual ~DownLoadHelper();

    void StartDownload(const ResourcePtr& resource);
    /// Each frame. One whose load has ended is free afterwards.
    void Tick();
    bool IsBusy() const { return state_ != STATE_IDLE; }
    bool IsFree() const { return !resource_; }
    /// Gives the load up, and forgets the resource.
    void Clear();
    /// The resource, once the worker is done with it, well or not.
    ResourcePtr TakeFinished();

    static URLLoaderKind ChooseLoaderKind(const std::string& path, bool isBundle);

private:
    enum State { STATE_IDLE, STATE_LOADING, STATE_UNCOMPRESSING_TSK, STATE_FAIL, STATE_OK, STATE_ERROR };

    std::string GetLoadPath() const;
    void BeginLoad();
    void Step();
    void OnLoaderDone();
    void TakeBundle();
    void TakeBytes();
    struct Inflation;
    void Inflate(core::Bytes bytes);
    void TakeInflated(const Inflation& inflation);
    void OnLoadFailed();
    void ClearRubbish();

    ResourcePtr resource_;
    std::array<std::unique_ptr<URLLoaderBase>, 5> loaders_;  ///< by their kinds, made when they are needed
    URLLoaderBase* loader_ = nullptr;
    URLLoaderKind loaderKind_ = URLLoaderKind::LOADER_TYPE_FS;
    std::string path_;
    State state_ = STATE_IDLE;
    int tries_ = 0, mostTries_ = 1;
    std::shared_ptr<Inflation> inflation_;  ///< that runs
};

/// Downloads one file that has no record at a time, straight to the disk.
class HttpDownLoadHelper {
public:
    HttpDownLoadHelper();

    bool IsBusy() const { return resource_ != nullptr; }
    void StartDownload(const ResourcePtr& resource);
    /// The resource, once its file is there or the download has ended otherwise.
    ResourcePtr UpdateDownload();

private:
    ResourcePtr resource_;
    std::unique_ptr<HttpFileLoader> loader_;
};

}  // namespace resource
