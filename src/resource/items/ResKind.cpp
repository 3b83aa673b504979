/*
 * Tells what each kind of resource is called, which extension its files have on each platform and
 * which ids belong to it. The constant rows of kKinds are the source: ResKindUtil::Init copies
 * names and extensions into s_kinds, where RegisterKind can still change them, while id ranges and
 * enumerator names are read from the rows directly. Names and extensions are therefore right only
 * after Init.
 */
#include "resource/items/ResKind.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <limits>
#include <utility>

#include "client/config/ResNameEncoder.h"
#include "core/config/ConfigNames.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/enums/EnumTable.h"
#include "engine/log/Log.h"

namespace resource {

using core::DynamicResId;

namespace {

// One slot for each number from 0 to eUnDefine. Find and RegisterKind turn away the numbers
// outside.
constexpr int kKindCount = static_cast<int>(ResType::eUnDefine) + 1;
constexpr const char* kWebPlayer = ".web3d";

// These values stay in a slot until RegisterKind replaces them, and for each text that it gets
// empty.
struct Kind {
    ResType type = ResType::eUnDefine;
    std::string name = "undefine";
    std::string development = ".err", webPlayer = kWebPlayer, web = ".kq", device = ".kq";
};
std::array<Kind, kKindCount> s_kinds;

// A slot is found by its number even if nothing was registered for it; its type is then eUnDefine.
// Null only outside the array.
const Kind* Find(ResType kind) {
    int number = static_cast<int>(kind);
    return number >= 0 && number < kKindCount ? &s_kinds[static_cast<std::size_t>(number)] : nullptr;
}

// An empty name keeps the row out of s_kinds; an empty extension leaves the slot's default. Rows
// without ids have 0 for both ends.
struct KindRow {
    ResType kind;
    const char* enumerator;
    const char *name = "", *development = "", *webPlayer = "", *web = "", *device = "";
    DynamicResId firstId{};
    int lastId = 0;
};
constexpr int kNoLimit = std::numeric_limits<int>::max();
// Gives the value and its spelling at once: KIND(eTex) stands for ResType::eTex, "eTex".
#define KIND(kind) ResType::kind, #kind
// The order of the rows doesn't matter, as they are found by kind. Some kinds share a range, such
// as eTex with eUITex and eShader with eMaterial, so an id alone doesn't tell the kind.
constexpr KindRow kKinds[] = {
    {KIND(eTex), "tex", ".png", kWebPlayer, ".kq", ".assetbundle", DynamicResId::Texture, 49'999'999},
    {KIND(eBone), "bone", "", kWebPlayer, ".kq", ".kq", DynamicResId::Bone, 79'999'999},
    {KIND(eEffect), "effect", ".prefab", kWebPlayer, ".kq", ".kq", DynamicResId::Effect, 34'999'999},
    {KIND(eModel), "model", ".prefab", kWebPlayer, ".kq", ".kq", DynamicResId::Model, 29'999'999},
    {KIND(eSceneCfg), "scenecfg", ".sc", "", ".sc", ".sc", DynamicResId::SceneConfig, 72'499'999},
    {KIND(eCsvList), "csvlist", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eResInfo), "resinfo", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eShader), "shader", ".bytes", ".bytes", ".bytes", ".assetbundle", DynamicResId::Shader, 69'999'999},
    {KIND(eSprite2D), "sprite2d", ".png", kWebPlayer, ".kq", ".kq", DynamicResId::Sprite2D, 99'999'999},
    {KIND(eAnim), "anim", ".anim", kWebPlayer, ".kq", ".kq", DynamicResId::Animation, 59'999'999},
    {KIND(eAnimEvent), "animevent", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eUITex), "uitex", ".png", kWebPlayer, ".kq", ".assetbundle", DynamicResId::Texture, 49'999'999},
    {KIND(eElement), "element", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eUVAnim), "uvanim", ".prefab", kWebPlayer, ".kq", ".kq", DynamicResId::UVAnimation, 89'999'999},
    {KIND(eXlsxList), "xlsxlist", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eMaterial), "material", "", kWebPlayer, ".kq", ".kq", DynamicResId::Shader, 69'999'999},
    {KIND(eTerrain), "", "", "", "", "", DynamicResId::Terrain, 139'999'999},
    {KIND(eMerger), "merge", ".merge", kWebPlayer, ".kq", ".kq", DynamicResId::Merger, 134'999'999},
    {KIND(eDynamic), "dynamic_res", ".bytes", ".bytes", ".zip", ".zip"},
    {KIND(eUIPanelResource), "uipanel", ".prefab", kWebPlayer, ".kq", ".assetbundle", DynamicResId::UIResource,
     119'999'999},
    {KIND(eMesh), "mesh", "", kWebPlayer, ".kq", ".kq", DynamicResId::Mesh, 129'999'999},
    {KIND(eFloatString), "floatstring", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eSound), "sound", "", kWebPlayer, ".kq", ".kq", DynamicResId::Sound, 94'999'999},
    {KIND(eCutScene), "cut", ".cut", "", ".cut", ".cut", DynamicResId::CutScene, kNoLimit},
    {KIND(eEnvironment), "environment", ".bytes", ".bytes", ".bytes", ".bytes", DynamicResId::Environment, 74'999'999},
    {KIND(eConcomitant), "ccevent", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eUIAtlas), "uiatlas", ".prefab", kWebPlayer, ".kq", ".assetbundle", DynamicResId::UIAtlas, 104'999'999},
    {KIND(eUIFont), "uifont", ".prefab", kWebPlayer, ".kq", ".assetbundle", DynamicResId::UIFont, 109'999'999},
    {KIND(eFont), "font", ".ttf", "", ".bytes", ".assetbundle", DynamicResId::Font, 0},
    {KIND(eSprite), "overridecontroller", ".overridecontroller", "", ".bytes", ".bytes", DynamicResId::Sprite,
     140'999'999},
    {KIND(eSkeletonModel2D), "smodel2d", ".prefab", kWebPlayer, ".kq", ".kq", DynamicResId::Skeleton2D, 144'999'999},
    {KIND(eSoundConfig), "soundcfg", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eTerrainElement), "terrainelement", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eUIData), "uidata", ".bytes", ".bytes", ".bytes", ".bytes"},
    {KIND(eCustom), "custom", ".kq", ".kq", ".kq", ".kq", DynamicResId::Custom, 0},
    {KIND(eVideo), "video", ".mp4", ".bytes", ".bytes", ".bytes", DynamicResId::Video, 0},
    {KIND(eFontConfig), "fontconfig", "", "", "", ""},
    {KIND(eOriginScene), "scene", ".assetbundle", ".assetbundle", "", ".assetbundle"},
    {KIND(eOriginMovie), "movie", ".mp4", ".mp4", ".mp4", ".mp4", DynamicResId::OriginalMovie, kNoLimit},
    {KIND(eUnDefine)},
    {KIND(eMaxResTypeNum)},
};
#undef KIND

const KindRow* FindRow(ResType kind) {
    auto row = std::ranges::find(kKinds, kind, &KindRow::kind);
    return row == std::end(kKinds) ? nullptr : row;
}

}  // namespace

std::string ResTypeName(ResType kind) {
    const KindRow* row = FindRow(kind);
    // The enumerator's spelling, not the registered name: "eTex" here, where GetKindName has
    // "tex". A kind without a row comes out as its number.
    return row ? row->enumerator : std::to_string(static_cast<int>(kind));
}

bool IsWebPlatform() {
    // eWebGLEngine isn't among them; GetKindExtension asks for it separately and gives it the
    // webPlayer extension.
    switch (core::PlatformHolder::EngineRuntimePlatform()) {
        case core::PlatformType::eFlash:
        case core::PlatformType::eWebGLWindows:
        case core::PlatformType::eWebGLAndroid:
        case core::PlatformType::eWebGLIOS:
            return true;
        default:
            return false;
    }
}

ResIdRange GetIdRange(ResType kind) {
    const KindRow* row = FindRow(kind);
    return row ? ResIdRange{static_cast<int>(row->firstId), row->lastId} : ResIdRange{};
}

void ResKindTable::Init() {
    // Puts all slots back to their defaults. ResKindUtil::Init fills them only once, so a later
    // call of this one leaves them empty of kinds.
    s_kinds = {};
}

void ResKindTable::RegisterKind(int kind, std::string_view name, std::string_view development,
                                std::string_view webPlayer, std::string_view web, std::string_view device) {
    // The number becomes an index below, so one without a slot has to end here.
    if (kind < 0 || kind >= kKindCount)
        return engine::Log::Error("无效的资源类型: " + std::to_string(kind) + ", " + std::string(name) + ", " +
                                  std::string(development));
    Kind& entry = s_kinds[static_cast<std::size_t>(kind)];
    entry.type = static_cast<ResType>(kind);
    auto set = [](std::string& text, std::string_view value) {
        // An empty text changes nothing. For eSceneCfg the empty webPlayer leaves ".web3d", and a
        // second registration replaces only what it names.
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
    // A number without a slot and a slot without a registration give the same answer.
    return entry ? entry->type : ResType::eUnDefine;
}

std::string ResKindTable::GetKindExtension(ResType kind, bool forceDevelop) {
    // Comes before the table and the platform, so nothing registered for this kind counts.
    if (kind == ResType::eOriginScene) return ".assetbundle";
    const Kind* entry = Find(kind);
    // The slot of eUnDefine is the last in the array and always exists, so entry isn't null from
    // here on.
    if (!entry) entry = Find(ResType::eUnDefine);
    // Development goes before any platform. By the rows, eTex has ".png" there, ".kq" on the web,
    // ".web3d" in the web player and ".assetbundle" on a device.
    if (core::GameConfig::UseDevelop() || forceDevelop) return entry->development;
    if (IsWebPlatform()) return entry->web;
    const bool isWebPlayer = core::PlatformHolder::EngineRuntimePlatform() == core::PlatformType::eWebGLEngine;
    return isWebPlayer ? entry->webPlayer : entry->device;
}

ResType ResKindTable::GetKindByName(std::string_view name, bool logUnknown) {
    // The lowest number with exactly this name wins. "undefine" matches a slot that was never
    // registered, which gives eUnDefine without a message.
    for (const Kind& entry : s_kinds)
        if (entry.name == name) return entry.type;
    if (logUnknown) engine::Log::Error("未知的资源类型" + std::string(name));
    return ResType::eUnDefine;
}

std::string ResKindTable::GetKindName(ResType kind) {
    // A slot that was never registered answers "undefine" silently; only a number outside the
    // array is logged.
    if (const Kind* entry = Find(kind)) return entry->name;
    engine::Log::Error("未知的类型");
    return "undefine";
}

void ResKindUtil::Init() {
    static bool isFilled = false;
    // Only the first call fills the table, so what RegisterKind changed afterwards outlasts
    // further calls.
    if (std::exchange(isFilled, true)) return;
    ResKindTable::Init();
    for (const KindRow& row : kKinds)
        if (*row.name)
            ResKindTable::RegisterKind(static_cast<int>(row.kind), row.name, row.development, row.webPlayer, row.web,
                                       row.device);
    constexpr const char* kPlain = ".bytes";
    // Has to follow the loop, which would otherwise put the row's ".web3d" and ".kq" back for
    // sounds.
    if (!core::GameConfig::s_bUseAudioEngine)
        ResKindTable::RegisterKind(static_cast<int>(ResType::eSound), "sound", kPlain, kPlain, kPlain, kPlain);
}

const std::string& ResKindUtil::ResExtEnc() {
    // Encoded and logged at the first call only; later calls return the same text.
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
    // States count from 1: 1 is "Idle", 7 is "HttpStop", and 0 or 8 throws.
    if (state < 1 || state > static_cast<int>(std::size(kNames))) throw core::OutOfRangeError();
    return kNames[state - 1];
}

}  // namespace resource
