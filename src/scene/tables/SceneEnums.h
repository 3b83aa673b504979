#pragma once

#include <string>

/// What tables, map packages and scripts call by number. The numbers are stored.
namespace scene {

enum class MapKind { eVorra = 0, eZR = 1, eDefault2D = 2, eMap_None = 3 };

/// The ground's kind under a place, by which steps sound and leave prints.
enum class TerrainTypeId {
    eTT_None = 0,
    eTT_Grass = 1,
    eTT_Dirt = 2,
    eTT_Stone = 3,
    eTT_Metal = 4,
    eTT_Wood = 5,
    eTT_Snow = 6,
    eTT_Sand = 7,
    eTT_Carpet = 8,
    eTT_Water = 9,
    eTT_Leaf = 10,
};

enum class WeatherKind { eW_Rain = 0, eW_Snow = 1, eW_None = 2 };

// For tools that make maps. Here nobody uses them.

enum class PathStepCost { eCostStraight = 10, eCostDiagonal = 14 };
enum class PathFindError { eErrMaxTry = 0, eErrCannotFind = 1, eErrParam = 2, eErrMax = 3 };
enum class SceneSplitType { eEST_Default = 0, eEST_Quadtree = 1 };
enum class SceneLightIndex { eLI_Dight = 0, eLI_DightB = 1, eLI_DightScene = 2 };
/// What a thing of a map is, as it comes and goes.
enum class DynamicSceneEvent { eDSEF_NONE = 0, eDSEF_UNLOAD = 1, eDSEF_OUTTER = 2, eDSEF_INNER = 3, eDSEF_CREATE = 4 };
enum class RoleKind {
    eOA_DWoman = 0,
    eOA_DMan = 1,
    eOA_MWoman = 2,
    eOA_MMan = 3,
    eOA_FWoman = 4,
    eOA_FMan = 5,
    eOA_YWoman = 6,
    eOA_YMan = 7,
};

namespace MapKindUtil {
/// eVorra and eDefault2D stay, all others become eZR.
MapKind Normalize(int kind);
std::string GetText(int kind);
}  // namespace MapKindUtil

namespace TerrainType {
/// eTT_None for any other number.
TerrainTypeId ToTerrainTypeId(int value);
}  // namespace TerrainType

namespace SceneEnumUtil {
/// Throws engine::DataError for a number that is no weather's.
WeatherKind ToEnum3(int value);
}  // namespace SceneEnumUtil

}  // namespace scene
