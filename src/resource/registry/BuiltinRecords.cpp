/*
 * Builds the records that have fixed ids: first the rows of a table, then a hundred numbered
 * custom ones. Each call makes new records, so two callers share none.
 */
#include "resource/registry/BuiltinRecords.h"

#include "core/config/GameConfig.h"

namespace resource {

std::vector<ResInfoPtr> GetBuiltinResInfos(bool force) {
    if (!core::GameConfig::UseDevelop() && !force) return {};
    struct Row {
        const char *name, *folder;
        ResType kind;
        int id;
    };
    // The ids are neither in order nor without gaps: 34 and 50 stand before 16, and 5 and 18 are
    // absent. No id appears twice, which a new row has to keep up.
    constexpr Row kRows[] = {
        {"resinfo", "bytes/", ResType::eResInfo, 1},
        {"csv", "bytes/", ResType::eCsvList, 2},
        {"animevent", "bytes/", ResType::eAnimEvent, 3},
        {"footshadow", "errorres/", ResType::eTex, 4},
        {"element", "bytes/", ResType::eElement, 6},
        {"mapblack", "errorres/", ResType::eTex, 7},
        {"allshaderes", "bytes/", ResType::eShader, 8},
        {"errortex", "errorres/", ResType::eTex, 9},
        {"errormode", "errorres/", ResType::eModel, 10},
        {"distortion1", "errorres/", ResType::eTex, 11},
        {"distortion1_a", "errorres/", ResType::eTex, 12},
        {"concomitantevent", "bytes/", ResType::eConcomitant, 13},
        {"transparent", "errorres/", ResType::eTex, 14},
        {"defaulttex", "errorres/", ResType::eTex, 15},
        {"floatstring", "bytes/", ResType::eFloatString, 34},
        {"dynamicres", "bytes/", ResType::eDynamic, 50},
        {"soundcfg", "bytes/", ResType::eSoundConfig, 16},
        {"terrainelement", "bytes/", ResType::eTerrainElement, 17},
        {"merge_dropitem", "errorres/", ResType::eModel, 19},
        {"environment", "bytes/", ResType::eEnvironment, 70},
    };
    std::vector<ResInfoPtr> infos;
    for (const Row& row : kRows)
        infos.push_back(std::make_shared<ResInfo>(row.name, row.folder, 1, row.kind, 0, row.id));
    // The custom ids run from 261 for custom_1 to 360 for custom_100, well above 70, the highest
    // in the table. New rows have to stay out of that range.
    for (int number = 1; number <= 100; ++number)
        infos.push_back(std::make_shared<ResInfo>("custom_" + std::to_string(number), "custom/", 1, ResType::eCustom, 0,
                                                  260 + number));
    return infos;
}

}  // namespace resource
