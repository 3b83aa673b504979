#include "resource/registry/KindManagers.h"

#include "core/config/GameConfig.h"
#include "resource/items/ResourceConfig.h"
#include "resource/registry/DynamicResource.h"
#include "resource/registry/ResInfoResource.h"

namespace resource {

using core::GameConfig;

std::vector<std::unique_ptr<ResMgr>> MakeKindManagers() {
    constexpr float kForGood = 9'999'999;
    struct Row {
        ResType kind;
        const char* name;
        bool autoUnload;
        float delay;
        bool isCached = true;  ///< off, a released resource goes at once
    };
    const Row rows[] = {
        {ResType::eAnim, "anim", true, 30, ResourceConfig::s_bCacheAnim},
        {ResType::eCsvList, "csvlist", false, kForGood},
        {ResType::eMesh, "nfm", true, 30},
        {ResType::eBone, "bone", true, 30},
        {ResType::eMaterial, "material", true, 30, ResourceConfig::s_bCacheMaterial},
        {ResType::eTex, "tex", true, 60, ResourceConfig::s_bCacheUITex},
        {ResType::eUITex, "uitex", true, 60, ResourceConfig::s_bCacheUITex},
        {ResType::eUIAtlas, "uiatlas", true, 30},
        {ResType::eUIFont, "uifont", true, 30},
        {ResType::eShader, "shader", false, kForGood},
        {ResType::eFont, "font", false, kForGood},
        {ResType::eFontConfig, "fontconfig", true, 100},
        {ResType::eUIPanelResource, "uiPanelResource", true, 30},
        {ResType::eMerger, "merge", true, 60, ResourceConfig::s_bCacheMerger},
        {ResType::eCustom, "custom", true, 0},
        {ResType::eUIData, "uidata", true, 10},
        {ResType::eVideo, "video", true, 5},
    };
    std::vector<std::unique_ptr<ResMgr>> managers;
    for (const Row& row : rows)
        managers.push_back(std::make_unique<ResMgr>(row.kind, row.name, row.autoUnload, row.isCached ? row.delay : 0));
    managers.push_back(std::make_unique<ResInfoResMgr>());
    managers.push_back(std::make_unique<DynamicResMgr>());
    return managers;
}

std::vector<ResInfoPtr> GetBuiltinResInfos(bool force) {
    if (!GameConfig::UseDevelop() && !force) return {};
    struct Row {
        const char *name, *folder;
        ResType kind;
        int id;
    };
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
    for (int number = 1; number <= 100; ++number)
        infos.push_back(std::make_shared<ResInfo>("custom_" + std::to_string(number), "custom/", 1, ResType::eCustom, 0,
                                                  260 + number));
    return infos;
}

}  // namespace resource
