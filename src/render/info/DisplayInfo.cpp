/*
 * Takes descriptions of displayed objects from the pool, resets them, moves them through a scene
 * stream and copies them. Initialize resets both base structs while CopyTo carries DisplaySettings
 * alone, so the struct in which a field is declared decides whether copies get it.
 */
#include "render/info/DisplayInfo.h"

#include "core/containers/PoolSingleton.h"
#include "core/enums/EnumTable.h"
#include "engine/log/Error.h"
#include "render/graph/LightmapInfo.h"
#include "render/picking/ColliderShape.h"
#include "resource/items/ResInfo.h"
#include "resource/stored/Transfer.h"

namespace render {

using core::PoolObjectType;
using resource::ResType;

ENGINE_DEFINE(DisplayInfo, core::PooledObject, "Tessark.ObjectSystem.CoreObject.Infos.DisplayInfo") {}

DisplayInfo::DisplayInfo() : PooledObject(PoolObjectType::eObjectBaseInfo) {}

std::shared_ptr<DisplayInfo> DisplayInfo::Take() {
    // Without a pool, a plain shared object does; its member initializers give the same defaults
    // as Initialize.
    if (!core::PoolSingleton::Instance) return std::make_shared<DisplayInfo>();
    return core::PoolSingleton::Instance->CreateObject<DisplayInfo>(PoolObjectType::eObjectBaseInfo);
}

void DisplayInfo::Initialize() {
    static_cast<DisplaySettings&>(*this) = {};
    static_cast<DisplayOwnState&>(*this) = {};
}

void DisplayInfo::Transfer(core::QelmarStream& stream) {
    // Checked before the first write, so a refused object leaves nothing in the stream. 255
    // passes; 256 and -1 throw.
    if (!stream.IsRead() && (m_nShaderId < 0 || m_nShaderId > 255))
        throw engine::DataError("the shader of " + m_strName + ", " + std::to_string(m_nShaderId) + ", is no byte");
    std::string resourceName = m_strResName.value_or("");
    auto each = [&stream](auto&... values) { resource::Transfer(stream, values...); };
    // Enums travel as ints. On reading, each goes through its own converter instead of a bare
    // cast.
    auto number = [&stream](auto& value, auto fromInt) {
        if (stream.IsRead())
            value = fromInt(stream.ReadInt());
        else
            stream.WriteInt(static_cast<int>(value));
    };

    // Reading and writing share this one sequence, so its order is the layout of the file: a field
    // moved or added here shifts all that follow.
    each(m_nDataTag, m_pos, m_scale, m_euler, m_boundsCenter, m_boundsSize, m_bRayPick);
    resource::TransferByte(stream, m_nShaderId);
    each(m_bCreateFlag, m_bCastShadow, m_bVisible, m_uResID, resourceName, m_nDisplayId, m_nBlockKey, m_strName);
    number(m_eResType, [](int kind) {
        // A number outside the range from eTex to eUnDefine is read as eUnDefine.
        return core::InRange(kind, ResType::eTex, ResType::eUnDefine).value_or(ResType::eUnDefine);
    });
    number(m_eObjectType, core::ObjectTypeUtil::ToObjectType);
    number(m_eRenderLayer, core::RenderLayerUtil::FromInt);
    number(m_eCameraLayer, core::LayerIdUtil::FromInt);
    number(m_eWorldType, core::WorldTypeConvert::MapWorldType);
    each(m_bShow, m_bDelayShow, m_nShowDelayMin, m_nShowDelayMax, m_nLightmapA, m_nLightmapB);
    resource::TransferList(stream, m_lightmaps, LightmapInfo::Length(), [&](std::shared_ptr<LightmapInfo>& lightmap) {
        // An empty place gets a default object first, so there is something to read into or write
        // from.
        if (!lightmap) lightmap = std::make_shared<LightmapInfo>();
        resource::Transfer(stream, *lightmap);
    });
    m_strResName = std::move(resourceName);
}

void DisplayInfo::FillFromResInfo(const resource::ResInfo& info) {
    m_strResName = info.name();
    m_uResID = info.m_ResID;
}

void DisplayInfo::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    if (!target) return;
    TrackedObject::CopyTo(target, copyFlag);
    // Shared pointers are copied as pointers, so both objects then use the same lightmaps and
    // model info. A target of another type makes the cast throw std::bad_cast.
    static_cast<DisplaySettings&>(dynamic_cast<DisplayInfo&>(*target)) = *this;
}

}  // namespace render
