#pragma once

#include "resource/items/ResourceRef.h"

namespace scene {

/// A texture or material out of a resource, which its owner shows. It goes back by itself.
template <class T>
class LoadedAsset {
public:
    LoadedAsset() = default;
    /// 0 for none.
    explicit LoadedAsset(int resourceId) {
        if (resourceId != 0) resource_.Load({.id = resourceId, .priority = 1});
    }
    LoadedAsset(LoadedAsset&& other) noexcept
        : resource_(std::move(other.resource_)), made_(std::exchange(other.made_, {})) {}
    LoadedAsset& operator=(LoadedAsset&& other) noexcept {
        GiveBack();
        resource_ = std::move(other.resource_);
        made_ = std::exchange(other.made_, {});
        return *this;
    }
    ~LoadedAsset() { GiveBack(); }

    bool IsOnItsWay() const { return resource_.GetState() == resource::ResourceRef::State::eOnItsWay; }
    /// None until it is there, and where it can't be had.
    engine::Handle<T> Get() {
        if (made_.IsNone() && resource_.IsThere()) made_ = resource_->CreateInstance();
        return dynamic_cast<T*>(made_.AsObject().Peek());
    }

private:
    void GiveBack() {
        if (!made_.IsNone() && resource_.Get()) resource_->ReleaseInstance(made_);
        made_ = {};
    }

    resource::ResourceRef resource_;
    engine::Value made_;
};

}  // namespace scene
