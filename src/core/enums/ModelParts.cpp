/*
 * Turns the plain numbers and names of stored data into the enumerations of models, and parts back
 * into names. The part functions share one table whose index is the part's number. Unknown input
 * never throws here; each conversion falls back to a value of its own.
 */
#include "core/enums/ModelParts.h"

#include <algorithm>
#include <iterator>

#include "core/enums/EnumTable.h"

namespace core {
namespace {

// Indexed by eBoneName, so the order must match it. The empty entry at 16 holds the place of
// eMax_Bone and keeps "mod_chest" at 17.
constexpr std::string_view kPartNames[] = {
    "body",     "v_shoulder_l", "v_shoulder_r", "v_buff",      "v_back",   "v_weapon_l", "v_weapon_r", "v_head",
    "v_effect", "v_effect1",    "v_effect2",    "v_head_buff", "v_photo1", "v_photo2",   "v_weapon",   "v_ride_link",
    "",         "mod_chest",    "mod_helmet",   "mod_glove",   "mod_leg",  "mod_shoes"};
static_assert(std::size(kPartNames) == ModelPartUtil::GetPartNameCount());

constexpr int kMountPoints = static_cast<int>(eBoneName::eMax_Bone);

}  // namespace

std::string_view ModelPartUtil::GetPartName(int part) {
    return part >= 0 && part < GetPartNameCount() ? kPartNames[part] : "none";
}

int ModelPartUtil::GetPartIndexByName(std::string_view name) {
    // Searches the first 16 names only. A miss ends at kMountPoints, which is eMax_Bone itself:
    // "v_head" gives 7, "mod_chest" gives 16.
    return static_cast<int>(std::find(kPartNames, kPartNames + kMountPoints, name) - kPartNames);
}

eBoneName ModelPartUtil::ToPartType(int value) {
    const auto part = InRange(value, eBoneName::eBody, eBoneName::eBoneCount).value_or(eBoneName::eBody);
    // 16 lies inside the range but is only a boundary, so it needs a check of its own.
    return part == eBoneName::eMax_Bone ? eBoneName::eBody : part;
}

bool ModelPartUtil::IsCopyablePart(int part) {
    constexpr int kCopied[] = {0, 4, 5, 6, 7, 8, 14, 15};
    return std::find(std::begin(kCopied), std::end(kCopied), part) != std::end(kCopied);
}

CombineType CombineTypeUtil::ToCombineType(int value) {
    return InRange(value, CombineType::eCT_Shadow, CombineType::eCT_Object).value_or(CombineType::eCT_Error);
}
int CombineTypeUtil::ToCombineTypeOrNone(int value) {
    // Here 5, eCT_Error, counts as unknown too and gives 0.
    return InRange(value, CombineType::eCT_Shadow, CombineType::eCT_Object) ? value : 0;
}

ObjectType ObjectTypeUtil::ToObjectType(int value) {
    // Valid numbers aren't contiguous: 1 is taken here and 4 to 15 below, while 2, 3 and 16
    // upwards become eModelObject.
    if (value == static_cast<int>(ObjectType::eSceneObject)) return ObjectType::eSceneObject;
    return InRange(value, ObjectType::eSoundObject, ObjectType::eSkeletonObject2D).value_or(ObjectType::eModelObject);
}

XRayMode XRayModeUtil::ToXRayMode(int value) {
    return InRange(value, XRayMode::eFarEntity, XRayMode::eTopMost).value_or(XRayMode::eDefault);
}

}  // namespace core
