#include "element/play/Figure.h"

namespace element {

Figure::Figure(std::uint32_t handle) : handle_(handle) {
    if (handle != 0 && object::DisplayObjectManager::Instance)
        object_ = object::DisplayObjectManager::Instance->GetDisplayObject(handle);
}

std::shared_ptr<object::DisplayObject> Figure::Get() const {
    std::shared_ptr<object::DisplayObject> object = object_.lock();
    return object && !object->bWillDestroy() ? object : nullptr;
}

std::shared_ptr<object::DisplayObject> Figure::GetReady() const {
    std::shared_ptr<object::DisplayObject> object = Get();
    return object && object->IsInited() ? object : nullptr;
}

}  // namespace element
