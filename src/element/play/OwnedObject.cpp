/*
 * Creates a framework object through the manager and gives it back by id and flag when the owner
 * resets, replaces or destroys its holder.
 */
#include "element/play/OwnedObject.h"

#include <utility>

#include "object/info/DisplayObjectManager.h"

namespace element {

using object::DisplayObjectManager;

OwnedObject::OwnedObject(std::shared_ptr<render::DisplayInfo> info, const object::DisplayCreateCallback& onReady) {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    if (!objects || !info) return;
    // Read before info is moved away; looking up and releasing both need it.
    isFlagged_ = info->m_bMapFlag;
    id_ = objects->CreateFrameworkObject(onReady, std::move(info));
    object_ = std::dynamic_pointer_cast<object::MoveObjectWrapper>(objects->GetFrameworkObject(id_, isFlagged_));
    // An object of another class can't be held here, so it is released at once.
    if (!object_ && id_ != 0) objects->ReleaseFrameworkObject(id_, isFlagged_);
}

OwnedObject& OwnedObject::operator=(OwnedObject&& other) noexcept {
    if (this == &other) return *this;
    Reset();
    object_ = std::move(other.object_);
    id_ = std::exchange(other.id_, 0);
    isFlagged_ = other.isFlagged_;
    return *this;
}

void OwnedObject::Reset() {
    object::MoveObjectWrapper* object = Get();
    // Must precede the release, so that onReady can't reach an owner that has let go.
    if (object) object->ClearCreateCallback();
    if (object && DisplayObjectManager::Instance)
        DisplayObjectManager::Instance->ReleaseFrameworkObject(id_, isFlagged_);
    object_ = nullptr;
}

}  // namespace element
