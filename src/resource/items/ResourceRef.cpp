/*
 * Holds one claim on a resource and tells its owner when loading has ended. Load takes the new
 * claim, gives back the old one through Reset, then either calls back at once or registers a
 * shared Waiting with the resource. Reset undoes both the registration and the claim.
 */
#include "resource/items/ResourceRef.h"

#include <algorithm>
#include <utility>

#include "resource/items/ResourceManager.h"

namespace resource {

/// Outlives the reference where its resource is just calling back.
struct ResourceRef::Waiting {
    // The delegate is moved out before it runs, so a callback that calls Load or Reset clears an
    // empty member and not the function being executed.
    void End(const ResourcePtr&) { std::exchange(onEnded, {})(); }
    engine::Delegate<void()> onEnded;
};

ResourceRef& ResourceRef::operator=(ResourceRef&& other) noexcept {
    if (this == &other) return *this;
    Reset();
    // The resource calls Waiting and not this object, so a pending callback survives the move to
    // another address.
    resource_ = std::move(other.resource_);
    waiting_ = std::move(other.waiting_);
    isAskedFor_ = std::exchange(other.isAskedFor_, false);
    return *this;
}

void ResourceRef::Load(const ResRequest& request, engine::Delegate<void()> onEnded) {
    // The new one comes first, so that what both need stays.
    ResourceManager* manager = ResourceManager::Instance;
    ResourcePtr resource = manager ? manager->HoldResource(request) : nullptr;
    Reset();
    resource_ = std::move(resource);
    isAskedFor_ = true;
    if (!onEnded) return;
    if (GetState() != State::eOnItsWay) return onEnded();
    waiting_ = std::make_shared<Waiting>();
    waiting_->onEnded = std::move(onEnded);
    const ResLoadedCallback callback(waiting_, &Waiting::End);
    resource_->AddEvent(callback);
    resource_->AddFailedEvent(callback);
}

void ResourceRef::Reset() {
    isAskedFor_ = false;
    // The members are emptied before any call goes out, so code that comes back into this
    // reference meanwhile finds eNone.
    const std::shared_ptr<Waiting> waiting = std::exchange(waiting_, nullptr);
    const ResourcePtr resource = std::exchange(resource_, nullptr);
    if (waiting) waiting->onEnded = {};
    if (!resource) return;
    if (waiting) resource->RemoveEvent({waiting, &Waiting::End});
    if (ResourceManager::Instance) ResourceManager::Instance->UnloadResource(resource);
}

ResourceRef::State ResourceRef::GetState() const {
    if (!resource_) return isAskedFor_ ? State::eFailed : State::eNone;
    if (resource_->LoadState() < ResLoadState::eLoaded) return State::eOnItsWay;
    return resource_->IsLoaded() ? State::eThere : State::eFailed;
}

float ResourceRef::Progress() const {
    return resource_ ? std::min(resource_->Progress(), 1.0f) : 0;
}

}  // namespace resource
