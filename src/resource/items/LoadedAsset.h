#pragma once

#include <optional>
#include <utility>

#include "engine/log/Log.h"
#include "resource/items/ResourceRef.h"

namespace resource {

/// A texture, material or node out of a resource, for as long as its owner shows it. It goes back by itself.
///
///     resource::LoadedAsset<engine::Texture> fog_{id};
///     if (const auto fog = fog_.Get()) material_->SetMainTexture(fog);
///
/// Main thread only.
template <class T>
class LoadedAsset {
public:
    LoadedAsset() = default;
    /// 0 for none.
    explicit LoadedAsset(int resourceId) { Load(resourceId); }
    LoadedAsset(LoadedAsset&& other) noexcept
        : resource_(std::move(other.resource_)), made_(std::exchange(other.made_, std::nullopt)) {}
    LoadedAsset& operator=(LoadedAsset&& other) noexcept {
        GiveBack();
        resource_ = std::move(other.resource_);
        made_ = std::exchange(other.made_, std::nullopt);
        return *this;
    }
    ~LoadedAsset() { GiveBack(); }

    /// In place of what it has. `onEnded` is called as ResourceRef tells, and not for 0.
    void Load(int resourceId, engine::Delegate<void()> onEnded = {}) {
        *this = {};
        if (resourceId != 0) resource_.Load({.id = resourceId, .priority = 1}, std::move(onEnded));
    }
    bool IsOnItsWay() const { return resource_.GetState() == ResourceRef::State::eOnItsWay; }
    /// None until it is there, and where it can't be had. A resource of another kind is logged.
    engine::Handle<T> Get() const {
        if (!made_ && resource_.IsThere()) {
            made_ = resource_->CreateInstance();
            if (!Asset()) engine::Log::Error("It can't be shown: " + resource_->ToString());
        }
        return made_ ? Asset() : nullptr;
    }

private:
    T* Asset() const { return dynamic_cast<T*>(made_->AsObject().Peek()); }
    void GiveBack() {
        if (made_ && !made_->IsNone() && resource_.Get()) resource_->ReleaseInstance(*made_);
        made_.reset();
    }

    ResourceRef resource_;
    mutable std::optional<engine::Value> made_;  ///< with the first Get
};

}  // namespace resource
