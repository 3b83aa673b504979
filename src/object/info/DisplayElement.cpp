/*
 * Carries an element through its life and keeps its place in the shared info. Release and real end
 * have separate listener lists: RaiseDestroy tells the first and keeps it, while Destroy and Renew
 * drop the first and tell the second once. Positions are written to the info before ApplyPosition,
 * which the derived kinds implement.
 */
#include "object/info/DisplayElement.h"

#include <algorithm>
#include <utility>

#include "engine/objects/Guard.h"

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

// ---- Its life ----

void DisplayElement::Remove(Listeners& listeners, const OnDestroy& listener) {
    if (listener)
        std::erase(listeners, listener);
    else
        listeners.clear();
}

void DisplayElement::Tell(const Listeners& listeners) {
    // Walks a copy, since a listener may add or remove listeners while it is called.
    for (const OnDestroy& listener : Listeners(listeners))
        engine::Guard("a listener to the end of an object", [&] { listener(*this); });
}

void DisplayElement::RaiseDestroy() {
    Tell(onDestroy_);
}

void DisplayElement::Destroy() {
    // The flag is set before anything else, so a listener that calls Destroy again returns here.
    if (std::exchange(isDestroyed_, true)) return;
    TrackedObject::Destroy();
    onDestroy_.clear();
    m_createCallback = {};
    Tell(std::exchange(onRealDestroy_, {}));
}

void DisplayElement::Renew(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                           DisplayCreateCallback onCreated) {
    onDestroy_.clear();
    // Told before the fields change, so these listeners still see the old id and info.
    Tell(std::exchange(onRealDestroy_, {}));
    m_ObjectInfo = std::move(info);
    m_createCallback = std::move(onCreated);
    m_uId = id;
    m_eWorldType = m_ObjectInfo->m_eWorldType;
    m_fHeightOffset = 0;
    SetName(m_ObjectInfo->m_strName);
    isAwake_ = true;
}

void DisplayElement::TellCreated() {
    // Emptied before the call, so it can't run twice. The local info keeps the arguments alive if
    // the callback ends or renews the element.
    const DisplayCreateCallback callback = std::exchange(m_createCallback, {});
    const std::shared_ptr<render::DisplayInfo> info = m_ObjectInfo;
    engine::Guard("what follows the making of an object",
                  [&] { callback(*this, info->m_nDisplayId, info->m_modelInfo); });
}

// ---- Its place ----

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
