#pragma once

#include <memory>

#include "resource/items/ResourceItem.h"

namespace media {

class SoundCollection;

/// The sound configuration: see SoundConfig. Once it is there, the SoundSingleton plays from it, but not in development
/// runs.
class SoundConfigResource : public resource::ResourceItem {
public:
    using ResourceItem::ResourceItem;
    /// Broken data leaves what was read before.
    bool Parse() override;
    void OnLoadFinished() override;
    bool IsLoaded() const override;
    void SetReloading(bool reloading) override;

protected:
    void ReleaseAssets() override { sounds_ = nullptr; }

private:
    void GiveToPlayer();

    std::shared_ptr<SoundCollection> sounds_;
};

}  // namespace media
