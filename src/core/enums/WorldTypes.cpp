#include "core/enums/WorldTypes.h"

#include <iterator>

#include "core/enums/EnumTable.h"
#include "engine/log/Log.h"

namespace core {
namespace {

struct World {
    std::string_view name;
    LayerId layer;
    int mask;  ///< 0: no camera draws this world by itself
};

constexpr int Bits(auto... masks) {
    return (static_cast<int>(masks) | ...);
}

using enum LayerMask;
constexpr World kWorlds[] = {
    {"trueworld", LayerId::eCL_Default, Bits(eDefault, eTransparentFX, eWater, eSceneModel)},
    {"UIworld", LayerId::eCL_Default, Bits(eUI)},
    {"UIworld3D", LayerId::eCL_Default, 0},
    {"cutsceneworld", LayerId::eCL_CutSceneWorld, Bits(eWater, eSceneModel, eCutSceneWorld)},
    {"smallworld", LayerId::eCL_SmallPhotoWorld, Bits(eSmallPhotoWorld)},
    {"normalworld", LayerId::eCL_NormalPhotoWorld, Bits(eNormalPhotoWorld)},
    {"bigworld", LayerId::eCL_BigPhotoWorld, Bits(eBigPhotoWorld)},
    {"tipworld", LayerId::eCL_TipsPhotoWorld, Bits(eTipsPhotoWorld)},
    {"customworld0", LayerId::eCL_CustomWorld0, Bits(eCustomWorld0)},
    {"customworld1", LayerId::eCL_CustomWorld1, Bits(eCustomWorld1)},
    {"customworld2", LayerId::eCL_CustomWorld2, Bits(eCustomWorld2)},
    {"customworld3", LayerId::eCL_CustomWorld3, Bits(eCustomWorld3)},
    {"Customworld", LayerId::eCL_Posteffect, 0},
    {"ePreCameraWorld", LayerId::eCL_PreCameraWorld, Bits(ePreCameraWorld)},
    {"uicutsceneworld", LayerId::eCL_UICutScene, Bits(eUICutScene)},
    {"Customworld", LayerId::eCL_Default, Bits(eCutSceneWorld)},
    {"Customworld", LayerId::eCL_SceneModel, 0},
};

const World& Find(WorldType world) {
    static constexpr World kOther{"Customworld", LayerId::eCL_Default, 0};
    auto index = static_cast<unsigned>(world);
    return index < std::size(kWorlds) ? kWorlds[index] : kOther;
}

WorldType Refuse(std::string_view message) {
    engine::Log::Error(message);
    return WorldType::eNormalPhotoWorld;
}

}  // namespace

LayerId LayerIdUtil::FromInt(int value) {
    return InRange(value, LayerId::eCL_Default, LayerId::eCL_UIExtend).value_or(LayerId::eCL_Default);
}

LayerId LayerIdUtil::FromWorld(WorldType world) {
    return Find(world).layer;
}

WorldType LayerIdUtil::ToWorld(LayerId layer) {
    if (layer >= LayerId::eCL_SmallPhotoWorld)
        for (int i = 0; i < std::ssize(kWorlds); ++i)
            if (kWorlds[i].layer == layer) return static_cast<WorldType>(i);
    return WorldType::eTrueWorld;
}

int LayerMaskUtil::FromWorld(WorldType world) {
    int mask = Find(world).mask;
    if (!mask) throw OutOfRangeError();
    return mask;
}

RenderLayer RenderLayerUtil::FromInt(int value) {
    auto layer = InRange(value, RenderLayer::eSceneLayer, RenderLayer::ePreEffectLayer).value_or(RenderLayer::eMax);
    switch (layer) {
        case RenderLayer::eDefaultShadow:
        case RenderLayer::eSceneEditor:
        case RenderLayer::eBackRender:
        case RenderLayer::eMax:
            return RenderLayer::ePhotoLayer;
        default:
            return layer;
    }
}

RenderLayer RenderLayerUtil::FromWorld(WorldType world) {
    return world == WorldType::eSmallPhotoWorld ? RenderLayer::ePhotoLayer : RenderLayer::eTransparent;
}

WorldType RenderLayerUtil::ToWorld(RenderLayer layer) {
    return layer == RenderLayer::ePhotoLayer ? WorldType::eNormalPhotoWorld : WorldType::eTrueWorld;
}

WorldType WorldTypeConvert::MapWorldType(int value) {
    auto world = InRange(value, WorldType::eTrueWorld, WorldType::eUICutSceneWorld);
    if (world && *world != WorldType::ePosteffectWorld) return *world;
    return Refuse(value == static_cast<int>(WorldType::eMaxWorld) ? "世界类型错误请检查" : "不支持的世界类型");
}

WorldType WorldTypeConvert::ToCustomWorldType(int value) {
    if (auto world = InRange(value, WorldType::eCustomWorld0, WorldType::eCustomWorld3)) return *world;
    bool known = InRange(value, WorldType::eTrueWorld, WorldType::eTipsPhotoWorld) ||
                 value == static_cast<int>(WorldType::eUICutSceneWorld) ||
                 value == static_cast<int>(WorldType::eMaxWorld);
    return Refuse(known ? "这个函数不对外开放使用。请使用其他接口。" : "世界类型错误请检查");
}

std::string_view WorldTypeConvert::GetWorldName(WorldType world) {
    return Find(world).name;
}

RenderLayer WorldTypeConvert::GetWorldLayer(WorldType world) {
    if (world == WorldType::eTrueWorld) return RenderLayer::eDefault;
    bool photo = world >= WorldType::eSmallPhotoWorld && world <= WorldType::eTipsPhotoWorld;
    return photo ? RenderLayer::ePhotoLayer : RenderLayer::eSceneLayer;
}

}  // namespace core
