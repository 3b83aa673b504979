#pragma once

#include "resource/items/ResourceItem.h"

namespace engine {
class VideoClip;
}

namespace resource {

/// Bytes that only whoever asked for them understands. They are there until the callbacks have run.
class CustomResource : public ResourceItem {
    ENGINE_TYPE(CustomResource);

public:
    using ResourceItem::ResourceItem;
    bool IsLoaded() const override { return isFinished_ || m_dataStream; }
    bool Parse() override { return true; }
    void OnLoadFinished() override;

protected:
    void ReleaseAssets() override;

private:
    bool isFinished_ = false;
};

/// The configuration tables of the game, which go to the registry of tables.
class CsvListResource : public ResourceItem {
    ENGINE_TYPE(CsvListResource);

public:
    using ResourceItem::ResourceItem;
    bool IsLoaded() const override { return isFinished_; }
    bool Parse() override;
    std::vector<int> GetDependencyIds() override { return {}; }

private:
    bool isFinished_ = false;
};

/// A video. Each instance is a clip of its own, over the same bytes.
class VideoResource : public ResourceItem {
    ENGINE_TYPE(VideoResource);

public:
    using ResourceItem::ResourceItem;

    /// Plays from an address, and has no clip.
    bool IsUseUrl() const { return !Url.empty(); }
    std::string Url;

    ResFormat Format() const override;
    bool IsLoaded() const override { return isLoaded_; }
    /// Outside development runs gets the bundle itself.
    void OnAssetLoaded(engine::Object* object) override;
    bool Parse() override;
    engine::Value Instantiate(core::CameraLayer) override;
    void ReleaseInstance(const engine::Value& instance) override;

protected:
    void ReleaseAssets() override;

private:
    bool isLoaded_ = false;
    engine::Handle<engine::VideoClip> clip_;
};

/// A kind that the client has given up. Making one is logged.
class MergerResource : public ResourceItem {
    ENGINE_TYPE(MergerResource);

public:
    explicit MergerResource(ResInfoPtr info);
    bool IsLoaded() const override { return false; }
};

}  // namespace resource
