// What the registry knows of a new object before it makes it.
#include "core/config/GameConfig.h"
#include "core/enums/GameTypes.h"
#include "core/questions/SceneProxy.h"
#include "engine/log/Log.h"
#include "object/registry/DisplayObjectService.h"
#include "render/picking/ColliderShape.h"
#include "resource/items/ResourceManager.h"

namespace object {

using core::CameraLayer;
using core::GameConfig;
using core::ObjectType;
using core::RenderLayer;
using core::WorldType;
using render::DisplayInfo;
using resource::ResType;

namespace {

// Id 0 and an absent manager give eUnDefine in silence. An id that the manager doesn't know gives
// it too, but with a log entry. The builders need only the one test for eUnDefine.
ResType KindOf(int resourceId) {
    if (resourceId == 0 || !resource::ResourceManager::Instance) return ResType::eUnDefine;
    const ResType kind = resource::ResourceManager::Instance->GetResType(resourceId);
    if (kind == ResType::eUnDefine)
        engine::Log::Error("无法创建kq资源因为无法查找到---ID--" + std::to_string(resourceId));
    return kind;
}

// The same resource becomes another object in each type of game. A skeleton model is a sprite in
// eGame2D, a skeleton object in eRoundGame2D and a plain model object elsewhere.
ObjectType FigureFor(ResType kind) {
    const bool isEffect = kind == ResType::eEffect;
    if (GameConfig::GameType() == core::eGame2D)
        return isEffect ? ObjectType::eEffectObject : ObjectType::eSpriteObject2D;
    if (GameConfig::GameType() == core::eRoundGame2D) {
        if (kind == ResType::eSkeletonModel2D) return ObjectType::eSkeletonObject2D;
        return isEffect ? ObjectType::eEffectObject2D : ObjectType::eBallObject2D;
    }
    return isEffect ? ObjectType::eEffectObject : ObjectType::eModelObject;
}

// Unlike FigureFor, this doesn't ask for the type of game. Every kind without a case of its own
// becomes an effect object.
ObjectType ObjectKindOfResourceKind(ResType kind) {
    switch (kind) {
        case ResType::eModel:
            return ObjectType::eModelObject;
        case ResType::eSound:
            return ObjectType::eSoundObject;
        case ResType::eSkeletonModel2D:
            return ObjectType::eSkeletonObject2D;
        default:
            return ObjectType::eEffectObject;
    }
}

// Fills in what both builders share. Position, object type and layers are left to the caller. The
// direction turns about the y axis alone: 90 gives the angles (0, 90, 0).
std::shared_ptr<DisplayInfo> Begin(int resourceId, ResType kind, const ObjectPlace& place) {
    auto info = DisplayInfo::Take();
    info->m_bMapFlag = false;
    info->m_euler = {0, place.direction, 0};
    info->m_scale = engine::kOne * place.scale;
    info->m_bShow = place.show;
    info->m_eWorldType = place.world;
    info->m_eResType = kind;
    info->m_uResID = resourceId;
    return info;
}

void SetLayers(DisplayInfo& info, bool isShadowed) {
    info.m_eRenderLayer = isShadowed ? RenderLayer::eDefault : RenderLayer::eTransparent;
    info.m_eCameraLayer = isShadowed ? CameraLayer::eCL_Default : CameraLayer::eCL_Transparent;
}

}  // namespace

// Null if the kind of the resource can't be found. It sets no layers; BuildFromRow does that
// afterwards, once it knows from the row whether there is a shadow.
std::shared_ptr<DisplayInfo> DisplayObjectService::BuildModelInfo(int resourceId, const ObjectPlace& place) {
    const ResType kind = KindOf(resourceId);
    if (kind == ResType::eUnDefine) return nullptr;
    const std::shared_ptr<DisplayInfo> info = Begin(resourceId, kind, place);
    info->m_bRayPick = true;
    info->m_eObjectType = FigureFor(kind);
    // The y of the place isn't read: the height comes from the scene in the true world and is 0 in
    // others. A place of (3, 9, 4) on ground of height 2 becomes (3, 4, 2) in flat games and (3,
    // 2, 4) elsewhere.
    const float x = place.position.x, z = place.position.z;
    const float height =
        place.world == WorldType::eTrueWorld ? core::Ask<core::SceneProxy>().GetHeight(place.world, x, z) : 0;
    // In flat games the ground is the screen's plane.
    info->m_pos = GameConfig::Is2DGame() ? engine::Vector3{x, z, height} : engine::Vector3{x, height, z};
    return info;
}

std::shared_ptr<DisplayInfo> DisplayObjectService::BuildFromRow(const DisplayRequest& request, bool onGround) {
    const int displayId = request.m_nDisplayId;
    const auto table = TableOf<DisplayConfigTable>();
    if (!table) engine::Log::Error("无法得到displayconfig严重错误!");
    // Without a table the row is null as well, so both errors are logged before null is returned.
    const std::shared_ptr<ModelResInfo> row = table ? table->GetInfo(displayId) : nullptr;
    if (!row) {
        engine::Log::Error("error displayid---" + std::to_string(displayId));
        return nullptr;
    }
    // The second number of the request's position is the map's depth, so it goes into z. The 0
    // between them is a filler, as BuildModelInfo finds the height itself.
    const std::shared_ptr<DisplayInfo> info = BuildModelInfo(row->modelResId, {request.m_eWorldType,
                                                                               {request.m_pos.x, 0, request.m_pos.y},
                                                                               request.m_fDirection,
                                                                               request.m_fScale,
                                                                               request.m_bShow});
    if (!info) {
        engine::Log::Error("生成形象失败，请检查kq资源是否存在，displayobjectId--" + std::to_string(displayId));
        return nullptr;
    }
    // The conditional picks the field itself, not a copy, so the 0 lands in whichever axis holds
    // the height: z in flat games, y in others.
    if (!onGround) (GameConfig::Is2DGame() ? info->m_pos.z : info->m_pos.y) = 0;
    info->m_modelInfo = row;
    // The table of points may be absent. The info is still returned then, just without this step.
    if (const auto points = TableOf<VirtualPointTable>()) info->m_displayConfig = points->GetPointInfo(displayId);
    info->m_nDisplayId = displayId;
    info->m_bShadowFlag = info->m_bCastShadow = row->hasShadow;
    SetLayers(*info, row->hasShadow);
    if (GameConfig::GameType() == core::eRoundGame2D) {
        const auto circle = std::make_shared<render::CircleShapeData>();
        circle->Radius = row->boundsHalfWidth;
        info->m_collider = circle;
    }
    return info;
}

std::shared_ptr<DisplayInfo> DisplayObjectService::BuildDisplayInfo(const DisplayRequest& request) {
    return BuildFromRow(request, true);
}

// For resources shown without a row of the display table. The position is taken as it is, height
// included, and the ground isn't asked.
std::shared_ptr<DisplayInfo> DisplayObjectService::BuildResourceInfo(int resourceId, const ObjectPlace& place) {
    const ResType kind = KindOf(resourceId);
    if (kind == ResType::eUnDefine) return nullptr;
    const std::shared_ptr<DisplayInfo> info = Begin(resourceId, kind, place);
    info->m_pos = place.position;
    info->m_eObjectType = ObjectKindOfResourceKind(kind);
    SetLayers(*info, false);
    // The transparent layers set above stay only in the true world. Elsewhere both layers have to
    // follow the world.
    if (place.world != WorldType::eTrueWorld) {
        info->m_eRenderLayer = core::RenderLayerUtil::FromWorld(place.world);
        info->m_eCameraLayer = core::LayerIdUtil::FromWorld(place.world);
    }
    return info;
}

}  // namespace object
