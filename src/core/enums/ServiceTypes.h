#pragma once

#include <string_view>

namespace core {

/// The order in which the services run each frame, the second number that each of them passes to
/// Singleton. Those from eOutBegne to eOutEnd run at a low rate.
namespace SingletonUpdateType {
enum Order : int {
    eMouseManager = 2,
    eKeyManager = 3,
    eTouchManager = 4,
    eParallel = 5,
    eUISingleton = 6,
    eUIObjectSingleton = 7,
    ePackageManager = 8,
    eVersionManager = 9,
    eShaderManager = 10,
    eCustomFontManager = 11,
    eThreadPool = 12,
    eLanguageSingleton = 13,
    eOutBegne = 50,
    eOutEnd = 199,
    eObjectsSingleton = 200,
    eSoundSinleton = 201,
    eElementSingleton = 202,
    eFloatStringEffectManager = 203,
    eUIObjectFactory = 204,
    eCutScenesSingleton = 205,
    ePhotoSingleton = 206,
    eEnvironmentSingleton = 207,
    eSceneSingleton = 208,
    eResourceSingleton = 209,
    eMaterialsSingleton = 210,
    eRenderSingleton = 211,
    eCsvSingleton = 212,
    eDataBlockSingleton = 213,
    eDownloadSingleton = 214,
    eSceneEntityStrategySingleton = 215,
    eTextureSingleton = 216,
    eProgram = 217,
    eContext3DBuffer = 218,
    ePoolSingleton = 219,
    eXlsxSingleton = 220,
    ePostEffectSingleton = 221,
    eBitFactorySingleton = 222,
    eStaticMaterialSingleton = 223,
    eLightingSingleton = 224,
    eShadowMapManagerSingleton = 225,
    eUIResourceSingleton = 226,
    eLuaSingleton = 227,
    eTerrainElementSingleton = 228,
    eMergeEquipManager = 229,
    eVideoSingleton = 230,
    eVectorCacheManager = 231,
    eTerrainAreaEffectManager = 232,
    eCustomLateSingletones = 233,
};
}

/// How far the client has come with its start.
enum class InitState : int {
    eUnInit = 0,
    eInitEngine = 1,
    eInitLogic = 2,
    eNetConnected = 3,
    eListenAdded = 4,
    eQuestDownLoadResinfo = 5,
    eQuestUpdateResVersion = 6,
    eQuestProLoadResource = 7,
    eInited = 8,
};

namespace InitStateUtil {
/// eUnInit for an unknown number and for eListenAdded.
InitState FromInt(int value);
}  // namespace InitStateUtil

/// The kinds of pooled records. Each is also the place of its pool in the registry.
enum class PoolObjectType : int {
    eRenderState = 0,
    eObjectBaseInfo = 1,
    eDisplayInfo = 2,
    eVector3D = 3,
    eStaticMat = 4,
    eDynamicMat = 5,
    eBitAny = 6,
    eBit32 = 7,
    eBit64 = 8,
    eBit128 = 9,
    eLong = 10,
    eBounds = 11,
    eParticleMinMaxCurve = 12,
    eParticleInstData = 13,
    eSaveFileTask = 14,
    eElementLocation = 15,
    eEventData = 16,
    eGameObjectOpS = 17,
    eObjectCacheNode = 18,
    eUIMergerDrawNode = 19,
    eSoundParam = 20,
    eThreadWorkItem = 21,
    eOutPoolObject = 64,  ///< belongs to no pool
    eMaxPoolObject = 256,
};

namespace PoolObjectTypeUtil {
/// eMaxPoolObject also for some kinds that are never given by number.
PoolObjectType FromInt(int value);
}  // namespace PoolObjectTypeUtil

enum class WaitResult : int { eSF_Error = -1, eSF_Wait = 0, eSF_Ok = 1 };

/// Throws OutOfRangeError for an unknown number, like the two after it.
namespace WaitResultUtil {
WaitResult FromInt(int value);
}

enum class ExecCode : int { eEC_Stop = 0, eEC_OK = 1, eEC_Wait = 2 };

namespace ExecCodeUtil {
std::string_view ToName(ExecCode code);
}

/// The state of a worker's task.
enum class TaskState : int { eTS_Unstart = 0, eTS_Starting = 1, eTS_Complete = 2, eTS_Cancel = 3 };

namespace TaskStateUtil {
TaskState FromInt(int value);
}

}  // namespace core
