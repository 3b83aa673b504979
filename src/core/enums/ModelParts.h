#pragma once

#include <string_view>

namespace core {

/// Where things hang on a model: the mount points of its bones, then the places of its equipment.
enum class eBoneName : int {
    eBody = 0,
    eClavicle_l = 1,
    eClavicle_r = 2,
    eBuff = 3,
    eBack = 4,
    eWeapon_l = 5,
    eWeapon_r = 6,
    eHead = 7,
    eEffect = 8,
    eEffect1 = 9,
    eEffect2 = 10,
    eEffect3 = 11,
    ePhoto1 = 12,
    ePhoto2 = 13,
    eWeapon = 14,
    eRide_link = 15,
    eMax_Bone = 16,
    ePart_body = 17,
    ePart_helmet = 18,
    ePart_hand = 19,
    ePart_leg = 20,
    ePart_shoes = 21,
    ePart_end = 22,
    eBoneCount = 23,
};
using ModelPart = eBoneName;

namespace ModelPartUtil {
/// As the model files call it: "v_head", "mod_chest". Empty for eMax_Bone, "none" from ePart_end on and below 0.
std::string_view GetPartName(int part);
/// Of a mount point; eMax_Bone for any other name.
int GetPartIndexByName(std::string_view name);
/// eBody for an unknown number and for eMax_Bone.
eBoneName ToPartType(int value);
/// Whether copies of an object take along what hangs there.
bool IsCopyablePart(int part);
constexpr int GetModPartBegin() {
    return static_cast<int>(eBoneName::ePart_body);
}
constexpr int GetModPartEnd() {
    return static_cast<int>(eBoneName::ePart_end);
}
constexpr int GetFirstModPart() {
    return GetModPartBegin();
}
constexpr int GetPartNameCount() {
    return GetModPartEnd();
}
}  // namespace ModelPartUtil

/// What many objects are drawn together as. The id of a combined object is its type * 100,000,000 and a number.
enum class CombineType : int {
    eCT_Shadow = 1,
    eCT_ImageTrans = 2,
    eCT_ImageUnTrans = 3,
    eCT_Object = 4,
    eCT_Error = 5,
};

namespace CombineTypeUtil {
/// eCT_Error for an unknown number.
CombineType ToCombineType(int value);
/// 0 for an unknown number.
int ToCombineTypeOrNone(int value);
}  // namespace CombineTypeUtil

/// The kinds of displayed objects. Each has a factory of its own.
enum class ObjectType : int {
    eSceneObject = 1,
    eMultilayerMapObject = 2,
    eTerrainObject = 3,
    eSoundObject = 4,
    eEffectObject = 5,
    eModelObject = 6,
    eSceneObject3D = 7,
    eSceneEffect3D = 8,
    eSpriteObject2D = 9,
    eTerrainObject2D = 10,
    eSceneObject2D = 11,
    eSceneBackground2D = 12,
    eBallObject2D = 13,
    eReroriBackground = 14,
    eSkeletonObject2D = 15,
    eEffectObject2D = 16,
    eMinDynamicObject2D = 17,
    eVideoObject = 18,
    eMaxObjectTypeNums = 19,  ///< also for none
};

namespace ObjectTypeUtil {
/// eModelObject for all that files can't name.
ObjectType ToObjectType(int value);
}  // namespace ObjectTypeUtil

/// The layers of flat scenes, from the back to the front.
enum class SceneLayer2DKind : int { eFarEntity = 0, eTerrain = 1, eSceneEntity = 2, eDefault = 3, eTopMost = 4 };
using XRayMode = SceneLayer2DKind;

namespace XRayModeUtil {
/// eDefault for an unknown number.
XRayMode ToXRayMode(int value);
}  // namespace XRayModeUtil

}  // namespace core
