#pragma once

#include <memory>
#include <optional>

#include "resource/items/ResourceItem.h"

namespace resource {

/// What is asked for. Only the id has to be given.
struct ResRequest {
    int id = 0;
    int priority = 2;             ///< 0 to 5, 0 first
    std::optional<int> resExr{};  ///< goes into the record; what it means differs for each kind
    engine::Value userData{};     ///< likewise, unless none
    bool locked = false;          ///< a new resource stays until UnLockResource, even if nobody needs it
};

/// A resource that its owner needs.
///
///     resource::ResourceRef icon_;                                   // in the view
///
///     icon_.Load({.id = id}, {this, &IconView::OnIcon});
///     void IconView::OnIcon() {
///         if (icon_.IsThere()) Show(icon_->CreateInstance());
///     }
///
/// The resource stays while somebody refers to it, and each reference gives itself back. Main thread only.
class ResourceRef {
public:
    enum class State {
        eNone,      ///< nothing was asked for
        eOnItsWay,  ///< and may still fail
        eThere,     ///< gives instances
        eFailed,    ///< there is no such resource, or no good file
    };

    ResourceRef() = default;
    /// Takes over a reference that the resource manager has given.
    explicit ResourceRef(ResourcePtr resource) : resource_(std::move(resource)) {}
    ResourceRef(ResourceRef&& other) noexcept { *this = std::move(other); }
    ResourceRef& operator=(ResourceRef&& other) noexcept;
    ~ResourceRef() { Reset(); }

    /// In place of what it refers to now. `onEnded` is called once, when the resource is there or can't be had:
    /// before Load returns where that is known already, and never after Reset or another Load.
    void Load(const ResRequest& request, engine::Delegate<void()> onEnded = {});
    void Reset();

    State GetState() const;
    bool IsThere() const { return GetState() == State::eThere; }
    /// 0 to 1.
    float Progress() const;

    /// Null without a resource: for an id that nobody knows, and before Load.
    ResourceItem* Get() const { return resource_.get(); }
    ResourceItem* operator->() const { return resource_.get(); }
    const ResourcePtr& Shared() const { return resource_; }

private:
    struct Waiting;

    ResourcePtr resource_;
    std::shared_ptr<Waiting> waiting_;
    bool isAskedFor_ = false;
};

}  // namespace resource
