#pragma once

#include "resource/items/ResourceItem.h"

namespace scene {

/// The game's weather. The EnvironmentManager takes over all that is in it, also when an update brings it anew.
class EnvironmentResource : public resource::ResourceItem {
    ENGINE_TYPE(EnvironmentResource);

public:
    static constexpr int kId = 70;
    using ResourceItem::ResourceItem;

    bool IsLoaded() const override { return isTaken_; }
    bool Parse() override;

protected:
    void ReleaseAssets() override { isTaken_ = false; }

private:
    bool isTaken_ = false;
};

}  // namespace scene
