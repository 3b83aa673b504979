#include "resource/items/ResKind.h"

#include <array>
#include <iterator>
#include <utility>

#include "client/config/ResNameEncoder.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/enums/EnumTable.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"

namespace resource {

using core::FrameworkLog;

namespace {

constexpr int kKindCount = static_cast<int>(ResType::eUnDefine) + 1;
constexpr const char* kWebPlayer = ".web3d";

struct Kind {
    ResType type = ResType::eUnDefine;
    std::string name = "undefine";
    std::string development = ".err", webPlayer = kWebPlayer, web = ".kq", device = ".kq";
};
std::array<Kind, kKindCount> s_kinds;

const Kind* Find(ResType kind) {
    int number = static_cast<int>(kind);
    return number >= 0 && number < kKindCount ? &s_kinds[static_cast<std::size_t>(number)] : nullptr;
}

struct KindRow {
    ResType kind;
    const char *name, *development, *webPlayer, *web, *device;
};
constexpr KindRow kKinds[] = {
    {ResType::eTex, "tex", ".png", kWebPlayer, ".kq", ".assetbundle"},
    {ResType::eBone, "bone", "", kWebPlayer, ".kq", ".kq"},
    {ResType::eEffect, "effect", ".prefab", kWebPlayer, ".kq", ".kq"},
    {ResType::eModel, "model", ".prefab", kWebPlayer, ".kq", ".kq"},
    {ResType::eSceneCfg, "scenecfg", ".sc", "", ".sc", ".sc"},
    {ResType::eCsvList, "csvlist", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eResInfo, "resinfo", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eShader, "shader", ".bytes", ".bytes", ".bytes", ".assetbundle"},
    {ResType::eSprite2D, "sprite2d", ".png", kWebPlayer, ".kq", ".kq"},
    {ResType::eAnim, "anim", ".anim", kWebPlayer, ".kq", ".kq"},
    {ResType::eAnimEvent, "animevent", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eUITex, "uitex", ".png", kWebPlayer, ".kq", ".assetbundle"},
    {ResType::eElement, "element", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eUVAnim, "uvanim", ".prefab", kWebPlayer, ".kq", ".kq"},
    {ResType::eXlsxList, "xlsxlist", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eMaterial, "material", "", kWebPlayer, ".kq", ".kq"},
    {ResType::eMerger, "merge", ".merge", kWebPlayer, ".kq", ".kq"},
    {ResType::eDynamic, "dynamic_res", ".bytes", ".bytes", ".zip", ".zip"},
    {ResType::eUIPanelResource, "uipanel", ".prefab", kWebPlayer, ".kq", ".assetbundle"},
    {ResType::eMesh, "mesh", "", kWebPlayer, ".kq", ".kq"},
    {ResType::eFloatString, "floatstring", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eCutScene, "cut", ".cut", "", ".cut", ".cut"},
    {ResType::eEnvironment, "environment", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eConcomitant, "ccevent", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eUIAtlas, "uiatlas", ".prefab", kWebPlayer, ".kq", ".assetbundle"},
    {ResType::eUIFont, "uifont", ".prefab", kWebPlayer, ".kq", ".assetbundle"},
    {ResType::eFont, "font", ".ttf", "", ".bytes", ".assetbundle"},
    {ResType::eSprite, "overridecontroller", ".overridecontroller", "", ".bytes", ".bytes"},
    {ResType::eSkeletonModel2D, "smodel2d", ".prefab", kWebPlayer, ".kq", ".kq"},
    {ResType::eSoundConfig, "soundcfg", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eTerrainElement, "terrainelement", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eUIData, "uidata", ".bytes", ".bytes", ".bytes", ".bytes"},
    {ResType::eCustom, "custom", ".kq", ".kq", ".kq", ".kq"},
    {ResType::eVideo, "video", ".mp4", ".bytes", ".bytes", ".bytes"},
    {ResType::eFontConfig, "fontconfig", "", "", "", ""},
    {ResType::eOriginScene, "scene", ".assetbundle", ".assetbundle", "", ".assetbundle"},
    {ResType::eOriginMovie, "movie", ".mp4", ".mp4", ".mp4", ".mp4"},
};
constexpr KindRow kEngineSound = {ResType::eSound, "sound", "", kWebPlayer, ".kq", ".kq"};
constexpr KindRow kPlainSound = {ResType::eSound, "sound", ".bytes", ".bytes", ".bytes", ".bytes"};

void Register(const KindRow& row) {
    ResKindTable::RegisterKind(static_cast<int>(row.kind), row.name, row.development, row.webPlayer, row.web,
                               row.device);
}

}  // namespace

std::string ResTypeName(ResType kind) {
    constexpr std::string_view kNames[] = {"eTex",
                                           "eBone",
                                           "eEffect",
                                           "eModel",
                                           "eSceneCfg",
                                           "eCsvList",
                                           "eResInfo",
                                           "eShader",
                                           "eSprite2D",
                                           "eAnim",
                                           "eAnimEvent",
                                           "eUITex",
                                           "eElement",
                                           "eUVAnim",
                                           "eXlsxList",
                                           "eMaterial",
                                           "eTerrain",
                                           "eMerger",
                                           "eDynamic",
                                           "eUIPanelResource",
                                           "eMesh",
                                           "eFloatString",
                                           "eSound",
                                           "eCutScene",
                                           "eEnvironment",
                                           "eConcomitant",
                                           "eUIAtlas",
                                           "eUIFont",
                                           "eFont",
                                           "eSprite",
                                           "eSkeletonModel2D",
                                           "eSoundConfig",
                                           "eTerrainElement",
                                           "eUIData",
                                           "eCustom",
                                           "eVideo",
                                           "eFontConfig",
                                           "eOriginScene",
                                           "eOriginMovie",
                                           "eUnDefine",
                                           "eMaxResTypeNum"};
    auto number = static_cast<std::size_t>(kind);
    return number < std::size(kNames) ? std::string(kNames[number]) : std::to_string(static_cast<int>(kind));
}

void ResKindTable::Init() {
    s_kinds = {};
}

void ResKindTable::RegisterKind(int kind, std::string_view name, std::string_view development,
                                std::string_view webPlayer, std::string_view web, std::string_view device) {
    if (kind < 0 || kind >= kKindCount)
        return FrameworkLog::Error("无效的资源类型: " + std::to_string(kind) + ", " + std::string(name) + ", " +
                                   std::string(development));
    Kind& entry = s_kinds[static_cast<std::size_t>(kind)];
    entry.type = static_cast<ResType>(kind);
    auto set = [](std::string& text, std::string_view value) {
        if (!value.empty()) text = value;
    };
    set(entry.name, name);
    set(entry.development, development);
    set(entry.webPlayer, webPlayer);
    set(entry.web, web);
    set(entry.device, device);
}

ResType ResKindTable::GetKindType(int kind) {
    const Kind* entry = Find(static_cast<ResType>(kind));
    return entry ? entry->type : ResType::eUnDefine;
}

std::string ResKindTable::GetKindExtension(ResType kind, bool forceDevelop) {
    if (kind == ResType::eOriginScene) return ".assetbundle";
    const Kind* entry = Find(kind);
    if (!entry) entry = Find(ResType::eUnDefine);
    if (core::GameConfig::UseDevelop() || forceDevelop) return entry->development;
    switch (core::PlatformHolder::EngineRuntimePlatform()) {
        case core::PlatformType::eFlash:
        case core::PlatformType::eWebGLWindows:
        case core::PlatformType::eWebGLAndroid:
        case core::PlatformType::eWebGLIOS:
            return entry->web;
        case core::PlatformType::eWebGLEngine:
            return entry->webPlayer;
        default:
            return entry->device;
    }
}

ResType ResKindTable::GetKindByName(std::string_view name, bool logUnknown) {
    for (const Kind& entry : s_kinds)
        if (entry.name == name) return entry.type;
    if (logUnknown) FrameworkLog::Error("未知的资源类型" + std::string(name));
    return ResType::eUnDefine;
}

std::string ResKindTable::GetKindName(ResType kind) {
    if (const Kind* entry = Find(kind)) return entry->name;
    FrameworkLog::Error("未知的类型");
    return "undefine";
}

void ResKindUtil::Init() {
    static bool isFilled = false;
    if (std::exchange(isFilled, true)) return;
    ResKindTable::Init();
    for (const KindRow& row : kKinds) Register(row);
    Register(core::GameConfig::s_bUseAudioEngine ? kEngineSound : kPlainSound);
}

const std::string& ResKindUtil::ResExtEnc() {
    static const std::string extension = [] {
        std::string encoded = "." + client::ResNameEncoder::GetEncodeStr("kq");
        engine::Log::Info("===_ResExtEnc:" + encoded);
        return encoded;
    }();
    return extension;
}

std::string_view HttpStateNames::GetName(int state) {
    constexpr std::string_view kNames[] = {"Idle",      "HttpLoading",     "Uncomplessing", "Done",
                                           "HttpError", "UncomplessError", "HttpStop"};
    if (state < 1 || state > static_cast<int>(std::size(kNames))) throw core::OutOfRangeError();
    return kNames[state - 1];
}

}  // namespace resource
