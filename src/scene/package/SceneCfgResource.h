#pragma once

#include "core/stream/Bytes.h"
#include "resource/items/ResourceItem.h"

namespace scene {

class SceneDataFile;

/// The package of a map as it was loaded. Whoever holds the resource reads it into the file of its kind.
class SceneCfgResource : public resource::ResourceItem {
    ENGINE_TYPE(SceneCfgResource);

public:
    using ResourceItem::ResourceItem;

    bool IsLoaded() const override { return bytes_ != nullptr; }
    bool Parse() override;

    /// SceneDataFile::LoadFailed tells how it went.
    void ReadSceneFile(SceneDataFile& file) const;

protected:
    void ReleaseAssets() override { bytes_.reset(); }

private:
    core::SharedBytes bytes_;
};

}  // namespace scene
