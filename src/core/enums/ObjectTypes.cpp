/*
 * Checks numbers for animated properties, billboard axes and bounds against the ends of their
 * enumerations, both included. Properties and bounds fall back to a default, while an unknown axis
 * throws.
 */
#include "core/enums/ObjectTypes.h"

#include "core/enums/EnumTable.h"

namespace core {

AnimPropertyType AnimPropertyTypeUtil::FromInt(int value) {
    // Ends at eSprite, so 11 is kept and 12 gives eUnKnow.
    return InRange(value, AnimPropertyType::ePos, AnimPropertyType::eSprite).value_or(AnimPropertyType::eUnKnow);
}

std::string_view AnimPropertyTypeUtil::ToName(AnimPropertyType type) {
    static constexpr EnumName<AnimPropertyType> kNames[] = {
        {AnimPropertyType::ePos, "position"},
        {AnimPropertyType::eScale, "scale"},
        {AnimPropertyType::eRotate, "rotation"},
        {AnimPropertyType::eTransform, "transform"},
        {AnimPropertyType::eColor, "color"},
        {AnimPropertyType::eUV, "UV1"},
        {AnimPropertyType::eUV2, "UV2"},
        {AnimPropertyType::eVisible, "visible"},
        {AnimPropertyType::eColorScale, "colorScale"},
        {AnimPropertyType::eUVSpeed, "UVSpeed"},
    };
    // eSprite has no row, so it reads "UnKnow" just as eUnKnow does.
    return FindName(kNames, type).value_or("UnKnow");
}

BillboardAxis BillboardAxisUtil::FromInt(int value) {
    if (auto axis = InRange(value, BillboardAxis::eAxisAny, BillboardAxis::eAxisZ)) return *axis;
    // The message carries the rejected number, such as 0 or 5.
    throw engine::Error("未知的公告板类型---" + std::to_string(value));
}

BoundType BoundTypeUtil::FromInt(int value) {
    return InRange(value, BoundType::eBoundBase, BoundType::eBound2D).value_or(BoundType::eBoundBase);
}

}  // namespace core
