#include "render/info/DisplayInfo.h"

#include "core/containers/PoolSingleton.h"
#include "core/enums/EnumTable.h"
#include "core/stream/QelmarStream.h"
#include "render/graph/LightmapInfo.h"
#include "render/picking/ColliderShape.h"
#include "resource/items/ResInfo.h"
#include "resource/stored/TokenStreamLoader.h"

namespace render {

using core::PoolObjectType;

ENGINE_DEFINE(DisplayInfo, core::PooledObject, "Tessark.ObjectSystem.CoreObject.Infos.DisplayInfo") {}

DisplayInfo::DisplayInfo() : PooledObject(PoolObjectType::eObjectBaseInfo) {}

std::shared_ptr<DisplayInfo> DisplayInfo::Take() {
    if (!core::PoolSingleton::Instance) return std::make_shared<DisplayInfo>();
    return core::PoolSingleton::Instance->CreateObject<DisplayInfo>(PoolObjectType::eObjectBaseInfo);
}

void DisplayInfo::Initialize() {
    static_cast<DisplaySettings&>(*this) = {};
    static_cast<DisplayOwnState&>(*this) = {};
}

void DisplayInfo::Load(core::QelmarStream& stream) {
    m_nDataTag = stream.ReadInt();
    m_pos = stream.ReadVector3();
    m_scale = stream.ReadVector3();
    m_euler = stream.ReadVector3();
    m_boundsCenter = stream.ReadVector3();
    m_boundsSize = stream.ReadVector3();
    m_bRayPick = stream.ReadBool();
    m_nShaderId = stream.ReadOneByte();
    m_bCreateFlag = stream.ReadBool();
    m_bCastShadow = stream.ReadBool();
    m_bVisible = stream.ReadBool();
    m_uResID = stream.ReadInt();
    m_strResName = stream.ReadString();
    m_nDisplayId = stream.ReadInt();
    m_nBlockKey = stream.ReadInt();
    m_strName = stream.ReadString();
    m_eResType = core::InRange(stream.ReadInt(), resource::ResType::eTex, resource::ResType::eUnDefine)
                     .value_or(resource::ResType::eUnDefine);
    m_eObjectType = core::ObjectTypeUtil::ToObjectType(stream.ReadInt());
    m_eRenderLayer = core::RenderLayerUtil::FromInt(stream.ReadInt());
    m_eCameraLayer = core::LayerIdUtil::FromInt(stream.ReadInt());
    m_eWorldType = core::WorldTypeConvert::MapWorldType(stream.ReadInt());
    m_bShow = stream.ReadBool();
    m_bDelayShow = stream.ReadBool();
    m_nShowDelayMin = stream.ReadInt();
    m_nShowDelayMax = stream.ReadInt();
    m_nLightmapA = stream.ReadInt();
    m_nLightmapB = stream.ReadInt();
    for (int left = resource::ReadCount(stream, LightmapInfo::Length()); left > 0; --left) {
        m_lightmaps.push_back(std::make_shared<LightmapInfo>());
        m_lightmaps.back()->Read(stream);
    }
}

void DisplayInfo::FillFromResInfo(const resource::ResInfo& info) {
    m_strResName = info.name();
    m_uResID = info.m_ResID;
}

void DisplayInfo::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    if (!target) return;
    TrackedObject::CopyTo(target, copyFlag);
    static_cast<DisplaySettings&>(dynamic_cast<DisplayInfo&>(*target)) = *this;
}

}  // namespace render
