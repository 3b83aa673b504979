/*
 * Turns stored numbers into enums and texts, each function with its own answer to an unknown
 * number: a fallback value, the text "error" or an exception.
 */
#include "scene/tables/SceneEnums.h"

#include "engine/log/Error.h"

namespace scene {

MapKind MapKindUtil::Normalize(int kind) {
    return kind == 0 || kind == 2 ? static_cast<MapKind>(kind) : MapKind::eZR;
}

std::string MapKindUtil::GetText(int kind) {
    // Indexed by the number of the kind, so the order matters; eMap_None, being 3, gives "error".
    constexpr const char* kTexts[] = {"Vorra地图", "ZR地图", "默认2D地图"};
    return kind >= 0 && kind < 3 ? kTexts[kind] : "error";
}

TerrainTypeId TerrainType::ToTerrainTypeId(int value) {
    return value >= 1 && value <= 10 ? static_cast<TerrainTypeId>(value) : TerrainTypeId::eTT_None;
}

WeatherKind SceneEnumUtil::ToEnum3(int value) {
    if (value < 0 || value > 2) throw engine::DataError("there is no weather " + std::to_string(value));
    return static_cast<WeatherKind>(value);
}

}  // namespace scene
