#pragma once

#include <string>
#include <string_view>

namespace resource {

/// The kinds of resources. Tables, packs and scripts store the numbers.
enum class ResType : int {
    eTex = 0,
    eBone = 1,
    eEffect = 2,
    eModel = 3,
    eSceneCfg = 4,
    eCsvList = 5,
    eResInfo = 6,
    eShader = 7,
    eSprite2D = 8,
    eAnim = 9,
    eAnimEvent = 10,
    eUITex = 11,
    eElement = 12,
    eUVAnim = 13,
    eXlsxList = 14,
    eMaterial = 15,
    eTerrain = 16,
    eMerger = 17,
    eDynamic = 18,
    eUIPanelResource = 19,
    eMesh = 20,
    eFloatString = 21,
    eSound = 22,
    eCutScene = 23,
    eEnvironment = 24,
    eConcomitant = 25,
    eUIAtlas = 26,
    eUIFont = 27,
    eFont = 28,
    eSprite = 29,
    eSkeletonModel2D = 30,
    eSoundConfig = 31,
    eTerrainElement = 32,
    eUIData = 33,
    eCustom = 34,
    eVideo = 35,
    eFontConfig = 36,
    eOriginScene = 37,
    eOriginMovie = 38,
    eUnDefine = 39,  ///< no kind
    eMaxResTypeNum = 40,
};

/// The enumerator's own name, for logs; the number where there is none.
std::string ResTypeName(ResType kind);

/// The client runs in a browser, or is told so.
bool IsWebPlatform();

/// The ids of 1000 and more that records of a kind may have. New ones are counted from the first on.
struct ResIdRange {
    int first = 0;  ///< 0 for a kind without ids of its own
    int last = 0;   ///< 0 where no such id is right
};
ResIdRange GetIdRange(ResType kind);

/// What each kind is called in tables, and how its files end: on each group of platforms and in development.
///
/// Init fills the table on the main thread before anything loads. After that any thread may read it, once
/// the main thread has asked for the platform.
namespace ResKindTable {

/// Forgets all kinds: nothing has a kind, a name or a proper extension.
void Init();
/// Empty texts keep what is there. A number that is no kind's is logged and refused.
void RegisterKind(int kind, std::string_view name, std::string_view development, std::string_view webPlayer,
                  std::string_view web, std::string_view device);

/// eUnDefine for any number that isn't a registered kind's.
ResType GetKindType(int kind);
/// With its dot. `forceDevelop` asks for that of development runs.
std::string GetKindExtension(ResType kind, bool forceDevelop = false);
/// Exact spelling; eUnDefine for any other name.
ResType GetKindByName(std::string_view name, bool logUnknown);
/// "undefine" where there is none.
std::string GetKindName(ResType kind);

}  // namespace ResKindTable

namespace ResKindUtil {

/// Registers the client's kinds, once. Sounds follow the configuration of that moment.
void Init();
using ResKindTable::GetKindByName;
using ResKindTable::GetKindExtension;
using ResKindTable::GetKindName;
using ResKindTable::GetKindType;
using ResKindTable::RegisterKind;

/// What packed files end with when names are encoded: the encoded "kq" behind a dot.
const std::string& ResExtEnc();

}  // namespace ResKindUtil

namespace HttpStateNames {
/// Of the states 1 to 7 of a download. Throws core::OutOfRangeError for any other number.
std::string_view GetName(int state);
}  // namespace HttpStateNames

}  // namespace resource
