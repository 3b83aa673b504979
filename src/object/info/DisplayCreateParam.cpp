/*
 * Hands out requests for display objects, from the pool where there is one, and resets or copies
 * them as a whole. Both go through the DisplayRequest part alone, so a field added there is
 * covered without further code, while the pooled base keeps its own state. The request also
 * decides the camera layer of the new node.
 */
#include "object/info/DisplayCreateParam.h"

#include "core/containers/PoolSingleton.h"

namespace object {

using core::CameraLayer;
using core::WorldType;

ENGINE_DEFINE(DisplayCreateParam, core::PooledObject, "Tessark.ObjectSystem.CoreObject.Infos.DisplayCreateParam") {}

DisplayCreateParam::DisplayCreateParam() : PooledObject(core::PoolObjectType::eDisplayInfo) {}

std::shared_ptr<DisplayCreateParam> DisplayCreateParam::Take() {
    if (!core::PoolSingleton::Instance) return std::make_shared<DisplayCreateParam>();
    return core::PoolSingleton::Instance->CreateObject<DisplayCreateParam>(core::PoolObjectType::eDisplayInfo);
}

void DisplayCreateParam::Initialize() {
    static_cast<DisplayRequest&>(*this) = {};
}

void DisplayCreateParam::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    if (!target) return;
    PooledObject::CopyTo(target, copyFlag);
    // The target must be a DisplayCreateParam too: the cast to a reference throws std::bad_cast
    // for another type.
    static_cast<DisplayRequest&>(dynamic_cast<DisplayCreateParam&>(*target)) = *this;
}

CameraLayer DisplayRequest::GetCameraLayer(bool isShadowed) const {
    // Only in the true world does the shadow matter; elsewhere isShadowed is ignored.
    if (m_eWorldType == WorldType::eTrueWorld)
        return isShadowed ? CameraLayer::eCL_Default : CameraLayer::eCL_Transparent;
    // The layers of effects and of the interface are drawn by the world's own camera.
    switch (m_eWorldType) {
        case WorldType::ePosteffectWorld:
        case WorldType::ePreCameraWorld:
        case WorldType::eUICutSceneWorld:
            return CameraLayer::eCL_Default;
        default:
            return core::LayerIdUtil::FromWorld(m_eWorldType);
    }
}

}  // namespace object
