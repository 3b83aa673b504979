#pragma once

#include "resource/items/ResourceItem.h"

namespace object {

/// Brings the animation events, see AnimEventFile. A broken file leaves those that were in use.
class AnimationEventRes : public resource::ResourceItem {
    ENGINE_TYPE(AnimationEventRes);

public:
    using ResourceItem::ResourceItem;
    bool Parse() override;
    bool IsLoaded() const override { return isRead_; }

protected:
    void ReleaseAssets() override;

private:
    bool isRead_ = false;
};

}  // namespace object
