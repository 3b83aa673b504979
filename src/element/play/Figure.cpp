/*
 * Resolves a handle to its display object once, at construction, and afterwards watches that very
 * object through a weak pointer, so a later holder of the same handle is not returned.
 */
#include "element/play/Figure.h"

namespace element {

Figure::Figure(std::uint32_t handle) : handle_(handle) {
    if (handle == 0 || !object::DisplayObjectManager::Instance) return;
    const auto object = object::DisplayObjectManager::Instance->GetDisplayObject(handle);
    object_ = object;
    plain_ = object.get();
}

std::shared_ptr<object::DisplayObject> Figure::Get() const {
    return Peek() ? object_.lock() : nullptr;
}

std::shared_ptr<object::DisplayObject> Figure::GetReady() const {
    std::shared_ptr<object::DisplayObject> object = Get();
    return object && object->IsInited() && object->GetRootNode()->GetNode() ? object : nullptr;
}

}  // namespace element
