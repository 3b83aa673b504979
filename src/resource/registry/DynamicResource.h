#pragma once

#include <optional>
#include <string>

#include "resource/items/HttpFile.h"
#include "resource/items/ResourceManager.h"

namespace resource {

/// Where a file that has no record comes from. Travels as the user's data of the request.
class DynamicSource : public engine::Record {
    ENGINE_TYPE(DynamicSource);

public:
    std::string path;                  ///< of a file that is on the device
    std::optional<HttpFile> download;  ///< of one that isn't
};

/// A file that isn't in the table of resources: a pack, a description, a list of versions.
class DynamicResource : public ResourceItem {
    ENGINE_TYPE(DynamicResource);

public:
    explicit DynamicResource(ResInfoPtr info);

    /// The receiver takes the bytes away with PopStream.
    bool IsPopStream = false;
    StreamPtr PopStream() { return std::move(m_dataStream); }
    /// Of a complete download, else empty.
    std::string m_fileMd5;
    /// Why the device hasn't taken a download, else empty.
    std::string diskError;
    /// No server has sent it for as long as it allows.
    bool isGivenUp = false;

    const DynamicSource& Source() const { return *source_; }
    const std::string& FullUrl() override;
    ResFormat Format() const override { return {.file = ResFormat::eBytes, .isCompressed = false}; }
    bool IsHttp() const { return source_->download.has_value(); }
    bool Parse() override { return true; }
    void OnLoadFinished() override;
    /// Also after a failure: then there is nothing more to come.
    bool IsLoaded() const override { return finished_ || m_dataStream; }
    bool IsLoadSucceeded() const override { return m_dataStream != nullptr; }

private:
    std::shared_ptr<DynamicSource> source_;
    bool finished_ = false;
};

/// Gives such files one of the few ids that are set aside for them.
class DynamicResMgr : public ResMgr {
public:
    static constexpr int kFirstId = 50, kLastId = 60;

    using ResMgr::ResMgr;

    /// 0 when all are in use.
    int AllocDynamicId();
    bool IsDynamicIdFree(int id) const;

private:
    int lastId_ = 0;
};

/// Loads one such file at a time and hands its bytes over.
class DynamicLoad {
public:
    /// False while one runs, and when no id is free.
    bool Start(const std::string& label, std::shared_ptr<DynamicSource> source, const StreamReadyCallback& callback,
               int priority, bool pop);
    const std::shared_ptr<DynamicResource>& Running() const { return running_; }
    /// Gives the last file back, whose bytes may have been read until now.
    void ReleaseFinished();

private:
    void OnEnded(const ResourcePtr& resource);

    std::string label_;  ///< for messages
    std::shared_ptr<DynamicResource> running_;
    ResourcePtr finished_;
    StreamReadyCallback callback_;
};

}  // namespace resource
