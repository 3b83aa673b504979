#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/ObjectPool.h"
#include "core/enums/ModelParts.h"
#include "core/enums/WorldTypes.h"
#include "engine/objects/Value.h"

namespace object {

struct DisplayRequest {
    int m_nDisplayId = 0;  ///< row of the display table
    core::WorldType m_eWorldType = core::WorldType::eTrueWorld;
    engine::Vector2 m_pos;  ///< on the ground
    float m_fDirection = 0;
    float m_fScale = 1;  ///< does nothing: a new figure has the size of its row, until SetSize
    bool m_bShow = true;
    int m_nShaderId = 6;
    std::uint32_t m_uROVMask = 0;
    bool m_bImportant = false;   ///< never hidden by the limit of shown objects
    engine::Value m_pickObject;  ///< what a pick of the new object gives

    std::uint32_t m_uAttachHandle = 0;  ///< display object to hang on; 0 for none
    core::eBoneName m_eAttachPart = core::eBoneName::eBack;
    engine::Value m_attachObject;
    bool m_bOwnerFlag = true;  ///< the owner's model takes the new node into its group

    int m_nDisplayFlag = 0;
    bool m_bCreateFlag = true;
    bool m_bExtraFlag = false;  ///< it is shown once its animation plays

    /// Of the new object's node. `isShadowed`: the model casts a shadow.
    core::CameraLayer GetCameraLayer(bool isShadowed) const;
};

/// A request for a display object, which goes back to its pool when the last holder lets go.
class DisplayCreateParam : public core::PooledObject, public DisplayRequest {
    ENGINE_TYPE(DisplayCreateParam);

public:
    DisplayCreateParam();

    static std::shared_ptr<DisplayCreateParam> Take();
    void Initialize() override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return Take(); }
};

}  // namespace object
