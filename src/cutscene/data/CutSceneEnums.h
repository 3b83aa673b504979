#pragma once

#include <string_view>

/// What files of cut-scenes name by numbers. Each conversion says what an unknown number gives, and logs it.
namespace cutscene {

enum class CutSceneItemType : int {
    eCSI_Camera = 0,
    eCSI_Object = 1,
    eCSI_Element = 2,
    eCSI_UI = 3,
    eCSI_Env = 4,
    eCSI_Sound = 5,
    eCSI_Shake = 6,
    eCSI_NONE = 7,
};

enum class CutSceneKeyType : int {
    ePosition = 1,
    eScale = 2,
    eRotation = 3,
    eColor = 4,
    eAnim = 5,
    eEquip = 6,
    eCamClip = 7,
    eUIText1 = 8,
    eUIText2 = 9,
    eMax = 10,
};

/// Where an item faces.
enum class CutSceneDirType : int {
    eEulerKey = 0,
    eTangent = 1,       ///< along its way
    eLevelTangent = 2,  ///< the same, but never up or down
    eTargetObject = 3,  ///< to a role
};

enum class EquipKeyAction : int {
    eNone = 0,
    eAttachRes = 1,
    eDetachRes = 2,
    eAttachDisplay = 3,
    eDetachDisplay = 4,
    eChangePart = 5,
};

/// How one gets from a key to the next.
enum class CutSceneTransitionMode : int {
    eSmooth = 0,
    eImmediately = 1,  ///< at the first key
    eLazy = 2,         ///< at the next one
};

/// Whether all files of a cut-scene, and of those that follow it, are there.
enum class CutSceneResState : int { eInit = 0, eAllExist = 1, eChecking = 2, eSomeLost = 3 };

enum class CutScenePlayState : int { eStop = 0, eStart = 1, eLoading = 2, ePlaying = 3 };

/// What each version of the file has brought.
enum CutSceneFileVersion : int {
    eCutVer0 = 0,
    eCutVer1_ScreenID = 1,
    eCutVer2_CamAnimClip = 2,
    eCutVer3_DynBindMVP = 3,
    eCutVer4_UIUserDefID = 4,
    eCutVer5_StopTime = 5,
    eCutVer6_TranstionMode = 6,
    eCutVer7_FogConfig = 7,
    eCutVer8_OnlyCutScene = 8,
    eCutVer9_ClonseUse = 9,
    eCutVer10_AnimPlayLength = 10,
    eCutVer11_DynBindMVP3 = 11,
    eCutVer12_TerrainAreaEffect = 12,
    eCutVerMax = 13,
};

namespace CutSceneItemTypeUtil {
/// eCSI_NONE.
CutSceneItemType IntToType(int value);
}  // namespace CutSceneItemTypeUtil

namespace CutSceneKeyTypeUtil {
/// ePosition.
CutSceneKeyType ToType(int value);
/// Empty.
std::string_view TypeToString(CutSceneKeyType type);
}  // namespace CutSceneKeyTypeUtil

namespace CutSceneDirTypeUtil {
/// eEulerKey.
CutSceneDirType IntToType(int value);
}  // namespace CutSceneDirTypeUtil

namespace EquipKeyActionUtil {
/// eNone, which isn't logged.
EquipKeyAction ToType(int value);
}  // namespace EquipKeyActionUtil

namespace CamAnimClipInOutType {
/// eSmooth.
CutSceneTransitionMode ToType(int value);
/// Empty.
std::string_view TypeToString(CutSceneTransitionMode mode);
}  // namespace CamAnimClipInOutType

}  // namespace cutscene
