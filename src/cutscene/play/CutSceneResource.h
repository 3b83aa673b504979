/*
 * Holds the parsed data of a cut-scene as a resource: Parse fills it, and after ReleaseAssets it
 * counts as not loaded again.
 */
#pragma once

#include "cutscene/data/CutSceneData.h"
#include "resource/items/ResourceItem.h"

namespace cutscene {

/// The file of a cut-scene.
class CutSceneResource : public resource::ResourceItem {
    ENGINE_TYPE(CutSceneResource);

public:
    using ResourceItem::ResourceItem;
    /// None until it is loaded.
    const std::shared_ptr<CutSceneData>& Data() const { return mData_; }

    bool IsLoaded() const override { return mData_ != nullptr; }
    bool Parse() override;
    std::vector<int> GetDependencyIds() override { return {}; }

protected:
    void ReleaseAssets() override { mData_ = nullptr; }

private:
    // Shared, so whoever has copied the pointer keeps the data beyond ReleaseAssets.
    std::shared_ptr<CutSceneData> mData_;
};

}  // namespace cutscene
