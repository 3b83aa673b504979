#pragma once

#include <string_view>

namespace core {

/// The worlds that objects live in, each drawn by cameras of its own.
enum class WorldType : int {
    eTrueWorld = 0,
    eUIWorld = 1,
    eUIWorld3D = 2,
    eCutSceneWorld = 3,
    eSmallPhotoWorld = 4,
    eNormalPhotoWorld = 5,
    eBigPhotoWorld = 6,
    eTipsPhotoWorld = 7,
    eCustomWorld0 = 8,
    eCustomWorld1 = 9,
    eCustomWorld2 = 10,
    eCustomWorld3 = 11,
    ePosteffectWorld = 12,
    ePreCameraWorld = 13,
    eUICutSceneWorld = 14,
    eOnlyCutScene = 15,
    eDynamicSceneWorld = 16,
    eMaxWorld = 33,
};

/// The engine's layer numbers of nodes.
enum class LayerId : int {
    eCL_Default = 0,
    eCL_Transparent = 1,
    eCL_IgnoreRaycast = 2,
    eCL_Undefine1 = 3,
    eCL_Water = 4,
    eCL_UI = 5,
    eCL_Undefine2 = 6,
    eCL_Undefine3 = 7,
    eCL_SceneModel = 8,
    eCL_SmallPhotoWorld = 9,
    eCL_NormalPhotoWorld = 10,
    eCL_BigPhotoWorld = 11,
    eCL_TipsPhotoWorld = 12,
    eCL_CustomWorld0 = 13,
    eCL_CustomWorld1 = 14,
    eCL_CustomWorld2 = 15,
    eCL_CustomWorld3 = 16,
    eCL_CutSceneWorld = 17,
    eCL_Posteffect = 18,
    eCL_PreCameraWorld = 19,
    eCL_UICutScene = 20,
    eCL_UIExtend = 21,
};
using CameraLayer = LayerId;

/// A bit for each layer: cameras draw the layers whose bits they have.
enum class LayerMask : int {
    eDefault = 1 << 0,
    eTransparentFX = 1 << 1,
    eIgonreRayCast = 1 << 2,
    eVornUse1 = 1 << 3,
    eWater = 1 << 4,
    eUI = 1 << 5,
    eVornUes2 = 1 << 6,
    eVornUes3 = 1 << 7,
    eSceneModel = 1 << 8,
    eSmallPhotoWorld = 1 << 9,
    eNormalPhotoWorld = 1 << 10,
    eBigPhotoWorld = 1 << 11,
    eTipsPhotoWorld = 1 << 12,
    eCustomWorld0 = 1 << 13,
    eCustomWorld1 = 1 << 14,
    eCustomWorld2 = 1 << 15,
    eCustomWorld3 = 1 << 16,
    eCutSceneWorld = 1 << 17,
    ePostEffect = 1 << 18,
    ePreCameraWorld = 1 << 19,
    eUICutScene = 1 << 20,
};

/// The order in which the render system draws groups of objects.
enum class RenderLayer : int {
    eSceneLayer = 0,
    eSceneEffectLayer = 1,
    eDefaultShadow = 2,
    eDefault = 3,
    eTransparent = 4,
    ePostImage = 5,
    ePhotoLayer = 6,
    eUI = 7,
    eSceneEditor = 8,
    eEditorHandles = 9,
    eBackRender = 10,
    ePreEffectLayer = 11,
    eMax = 12,
};

namespace LayerIdUtil {
/// eCL_Default for an unknown number.
LayerId FromInt(int value);
LayerId FromWorld(WorldType world);
/// eTrueWorld where the layer belongs to no world of its own.
WorldType ToWorld(LayerId layer);
inline WorldType ToWorld(int layer) {
    return ToWorld(static_cast<LayerId>(layer));
}
}  // namespace LayerIdUtil

namespace LayerMaskUtil {
/// The bits of all layers that a world's cameras draw. Throws OutOfRangeError for a world without any.
int FromWorld(WorldType world);
}  // namespace LayerMaskUtil

namespace RenderLayerUtil {
/// eDefaultShadow, eSceneEditor, eBackRender and unknown numbers give ePhotoLayer.
RenderLayer FromInt(int value);
RenderLayer FromWorld(WorldType world);
WorldType ToWorld(RenderLayer layer);
}  // namespace RenderLayerUtil

/// What scripts and files pass as a world. An unknown number is logged and gives eNormalPhotoWorld.
namespace WorldTypeConvert {
WorldType MapWorldType(int value);
/// Knows the four custom worlds only.
WorldType ToCustomWorldType(int value);
std::string_view GetWorldName(WorldType world);
RenderLayer GetWorldLayer(WorldType world);
}  // namespace WorldTypeConvert

}  // namespace core
