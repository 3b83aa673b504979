#pragma once

#include "resource/items/ResourceItem.h"
#include "resource/kinds/BoneLoader.h"
#include "resource/kinds/MeshLoader.h"

namespace core {
struct AnimClipData;
}
namespace engine {
class AnimationClip;
}

namespace resource {

/// What a loader reads on a worker, and the main thread takes from it at the end.
template <class Loader>
class LoaderResource : public ResourceItem {
public:
    using ResourceItem::ResourceItem;
    ResFormat Format() const override { return ResFormat::Data(ResFormat::eInWorker); }
    bool IsLoaded() const override { return isRead_; }

    void SetStream(StreamPtr stream) override {
        ResourceItem::SetStream(std::move(stream));
        if (m_dataStream && m_dataStream->Length() > 0) loader_ = std::make_shared<Loader>(name(), m_dataStream, true);
    }
    void ParseInWorker() override {
        if (loader_) loader_->ParseStep(0, 0);
    }
    void OnLoadFinished() override {
        isRead_ = loader_ && loader_->IsFinifshed() && loader_->IsVaild() && Take(*loader_);
        ResourceItem::OnLoadFinished();
    }

protected:
    /// False where something is missing.
    virtual bool Take(Loader& loader) = 0;
    void ReleaseAssets() override {
        isRead_ = false;
        if (loader_) loader_->Destroy();
        loader_ = nullptr;
    }

    std::shared_ptr<Loader> loader_;

private:
    bool isRead_ = false;
};

/// The bones of a model. Its instance is the BoneTreeInst, which all share.
class BoneResource : public LoaderResource<BoneLoader> {
    ENGINE_TYPE(BoneResource);

public:
    using LoaderResource::LoaderResource;
    int GetBoneNum() const { return loader_ ? loader_->BoneNum() : 0; }
    engine::Value Instantiate(core::CameraLayer) override;

protected:
    bool Take(BoneLoader& loader) override { return loader.GetBoneTree() != nullptr; }
};

/// One mesh, which all share.
class MeshResource : public LoaderResource<MeshLoader> {
    ENGINE_TYPE(MeshResource);

public:
    using LoaderResource::LoaderResource;
    engine::Value Instantiate(core::CameraLayer layer) override;

protected:
    bool Take(MeshLoader& loader) override;
};

/// One animation clip, which all share. The first byte of the record's m_ResExr is the animation's number in
/// the table of animations, the other three are its length in milliseconds.
class AnimResource : public ResourceItem {
    ENGINE_TYPE(AnimResource);

public:
    /// Where the request brought the id of another resource, this one needs it.
    explicit AnimResource(ResInfoPtr info);
    ~AnimResource() override;

    const int AnimType;
    /// Seconds, also of a resource that isn't loaded; 10,000,000 for an animation that loops, and 0 for one
    /// without a length in its record. What was said of an id first, by either function, stays.
    static float GetAnimLength(int id);
    /// Loops count as what they are.
    static float GetRawAnimLength(int id);

    ResFormat Format() const override;
    bool IsLoaded() const override { return static_cast<bool>(clip_); }
    void OnAssetLoaded(engine::Object* asset) override;
    bool Parse() override { return IsLoaded(); }
    void ParseInWorker() override;
    void OnLoadFinished() override;
    /// All share the one clip. It isn't counted: nobody gives it back.
    engine::Value CreateInstance(core::CameraLayer) override;

protected:
    void ReleaseAssets() override;

private:
    std::unique_ptr<core::AnimClipData> data_;
    engine::Handle<engine::AnimationClip> clip_;
};

}  // namespace resource
