#include "object/info/DisplayElement.h"

#include <algorithm>

#include "engine/base/Guard.h"

namespace object {

ENGINE_DEFINE(DisplayElement, core::TrackedObject, "Tessark.ObjectSystem.CoreObject.DisplayElement") {}

DisplayElement::DisplayElement(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                               DisplayCreateCallback onCreated)
    : TrackedObject(info->m_strName),
      m_ObjectInfo(std::move(info)),
      m_createCallback(std::move(onCreated)),
      m_uId(id),
      m_eWorldType(m_ObjectInfo->m_eWorldType),
      m_eObjectType(kind) {}

bool DisplayElement::IsUpdateEnabled() const {
    return m_ObjectInfo && m_ObjectInfo->m_bUpdate;
}

void DisplayElement::Remove(Listeners& listeners, const OnDestroy& listener) {
    if (listener)
        std::erase(listeners, listener);
    else
        listeners.clear();
}

void DisplayElement::Tell(const Listeners& listeners) {
    for (const OnDestroy& listener : Listeners(listeners))
        engine::Guard("a listener to the end of an object", [&] { listener(*this); });
}

void DisplayElement::RaiseDestroy() {
    Tell(onDestroy_);
}

void DisplayElement::Destroy() {
    TrackedObject::Destroy();
    onDestroy_.clear();
    m_createCallback = {};
    Tell(std::exchange(onRealDestroy_, {}));
    m_ObjectInfo = nullptr;
}

void DisplayElement::SetPos(engine::Vector3 position) {
    m_ObjectInfo->m_pos = position;
    ApplyPosition();
}
void DisplayElement::SetPosXY(float x, float y) {
    SetPos({x, y, m_ObjectInfo->m_pos.z});
}
void DisplayElement::SetPosXZ(float x, float z) {
    SetPos({x, m_ObjectInfo->m_pos.y, z});
}
void DisplayElement::SetHeightOffset(float height) {
    m_fHeightOffset = height;
    ApplyPosition();
}

}  // namespace object
