#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/containers/ObjectPool.h"
#include "core/enums/ModelParts.h"
#include "core/enums/WorldTypes.h"
#include "engine/objects/Value.h"
#include "resource/items/ResKind.h"

namespace core {
class QelmarStream;
}
namespace resource {
class ResInfo;
}

namespace render {

class LightmapInfo;
struct ShapeData;

/// Names an object of a scene's file.
struct SceneResKey {
    int index = -1;
    bool flag = false;
    int blockValue = 0;
};

/// What copies of a DisplayInfo take along.
struct DisplaySettings {
    // The resource, and what is made of it.
    int m_uResID = 0;
    std::optional<std::string> m_strResName;
    resource::ResType m_eResType = resource::ResType::eModel;
    core::ObjectType m_eObjectType = core::ObjectType::eModelObject;  ///< chooses the factory
    int m_nLoadQueue = 2;                                             ///< priority of its load
    int m_nDisplayId = 0;                         ///< row of the display table; 0 for objects without one
    std::shared_ptr<engine::Record> m_modelInfo;  ///< the object::ModelResInfo of that row
    std::shared_ptr<engine::Record> m_displayConfig;
    std::string m_strName;
    int m_nBlockKey = 0;
    std::shared_ptr<const SceneResKey> m_sceneKey;

    // Where it stands. Angles in degrees.
    engine::Vector3 m_pos, m_euler, m_scale{1, 1, 1};
    engine::Vector3 m_worldPos;  ///< when it was last asked for
    engine::Vector3 m_boundsCenter, m_boundsSize{1, 1, 1};

    // Whether and how it is seen: it is while it is active, visible, shown and not shielded. Each of the four has one
    // who writes it, through the element's setter, so that nobody undoes what another one wants:
    bool m_bVisible = true;  ///< whoever owns the element; of figures it also waits for all that hangs on them at first
    bool m_bShow = true;     ///< scripts
    bool m_bShield = false;  ///< the limit of shown objects
    bool m_bActive = true;   ///< where it hangs, and what makes it appear later. Off, nothing of it runs either.
    bool m_bUpdate = true;   ///< it gets its frames
    bool m_bCastShadow = false;
    bool m_bShadowFlag = false;  ///< of the model
    int m_nShaderId = 0;         ///< put on after loading; 0 for its own
    float m_fAlpha = 1;
    int m_nRenderParam = 0;
    std::uint32_t m_uROVMask = 0;  ///< see core::RenderObjectVisiableMask
    core::WorldType m_eWorldType = core::WorldType::eTrueWorld;
    core::RenderLayer m_eRenderLayer = core::RenderLayer::eDefault;
    core::SceneLayer2DKind m_e2DLayer = core::SceneLayer2DKind::eDefault;
    core::CameraLayer m_eCameraLayer = core::CameraLayer::eCL_Default;
    int m_nLightmapA = -1, m_nLightmapB = -1;
    std::vector<std::shared_ptr<LightmapInfo>> m_lightmaps;

    bool m_bRayPick = false;
    bool m_bMapFlag = true;       ///< in which of the registry's two tables it is kept
    bool m_bMergedEquip = false;  ///< the model's equipment is one mesh
    bool m_bUseAnimEventTree = false;
    int m_nAnimEventTreeId = 0;
    int m_nDisplayFlag = 0;
    bool m_bCreateFlag = false;
    int m_nUserValue = 0;  ///< the caller's, given back to it in callbacks
};

/// What belongs to one object alone.
struct DisplayOwnState {
    int m_nDataTag = 1;
    /// Seen is the colour times the intensity's first number.
    engine::Color m_color{1, 1, 1, 1}, m_colorIntensity{1, 1, 1, 1}, m_finalColor{1, 1, 1, 1};
    bool m_bUseCollider = false;
    engine::Vector3 m_colliderMin, m_colliderMax{1, 1, 1};
    std::shared_ptr<ShapeData> m_collider;
    bool m_bDelayShow = false;                     ///< it appears some time after its scene
    int m_nShowDelayMin = 0, m_nShowDelayMax = 0;  ///< milliseconds
    bool m_bAnimFlag = false;
    bool m_bExtraFlag = false;
    engine::Value m_userObject;  ///< the caller's, given back to it in callbacks
};

/// Everything that is known about a displayed object, before it is there and while it is.
///
/// Whoever wants an object fills one and hands it to a factory; the object keeps it and writes every change into it,
/// so that nothing set while it loads is lost. Main thread only.
class DisplayInfo : public core::PooledObject, public DisplaySettings, public DisplayOwnState {
    ENGINE_TYPE(DisplayInfo);

public:
    DisplayInfo();

    /// From the shared pool. It goes back there when its last holder lets go.
    static std::shared_ptr<DisplayInfo> Take();
    /// Whatever it was used for before, it is like a new one.
    void Initialize() override;

    /// Reads or writes what scene files have of it; all else stays. Throws engine::DataError where more lightmaps are
    /// announced than there can be, and for a shader whose number doesn't fit there, which is one byte.
    void Transfer(core::QelmarStream& stream);
    void FillFromResInfo(const resource::ResInfo& info);

    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return Take(); }
};

namespace DisplayConst {
/// Two angles or places that differ by less are the same.
inline float Tolerance = 0.5f;
}  // namespace DisplayConst

}  // namespace render
