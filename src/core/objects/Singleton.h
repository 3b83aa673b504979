#pragma once

#include <memory>

#include "engine/objects/Type.h"

namespace core {

class RenderContext;

/// The kinds of services. A few services use plain numbers between eOutBegine and eOutEnd.
enum SingletonId {
    eMouseManager = 2,
    eKeyManager = 3,
    eTouchManager = 4,
    eParallel = 5,
    eUISingleton = 6,
    eUIObjectSingleton = 7,
    ePackageManager = 8,
    eVersionManager = 9,
    eShaderManager = 10,
    eThreadPool = 12,
    eVectorCacheManager = 13,
    eOutBegine = 50,
    eOutEnd = 199,
    eMergeEquipManager = 200,
    eTextureSingleton = 201,
    eTerrainAreaEffectManager = 202,
    eResourceSingleton = 203,
    eObjectsSingleton = 204,
    eSceneSingleton = 205,
    eElementSingleton = 206,
    eSoundSinleton = 207,
    eFloatStringEffectManager = 208,
    eUIObjectFactory = 209,
    eCutScenesSingleton = 210,
    ePhotoSingleton = 211,
    eEnvironmentSingleton = 212,
    eMaterialsSingleton = 213,
    eRenderSingleton = 214,
    eCsvSingleton = 215,
    eDataBlockSingleton = 216,
    eDownloadSingleton = 217,
    eProgram = 218,
    eContext3DBuffer = 219,
    ePoolSingleton = 220,
    eXlsxSingleton = 221,
    ePostEffectSingleton = 222,
    eBitFactorySingleton = 223,
    eLightingSingleton = 224,
    eShadowMapManagerSingleton = 225,
    eUIResourceSingleton = 226,
    eLuaSingleton = 227,
    eTerrainElementSingleton = 228,
    eVideoSingleton = 229,
    eCustomFontManager = 230,
    eLanguageSingleton = 231,
    eCustomLateSingletones = 1000,
};
using SingletonType = SingletonId;

/// The base of every framework service.
///
/// Its owner makes the one instance and registers it with the SingletonManager, which initialises it, hands it the
/// engine's events, runs its phases each frame, from QuestIOData to PrepareRender as they stand here, and
/// uninitialises it. The phases get the game's time and the frame's delta, in seconds. Main thread only.
class Singleton : public engine::Record, public std::enable_shared_from_this<Singleton> {
    ENGINE_TYPE(Singleton);

public:
    /// Services with an update order from eOutBegine to eOutEnd run at a low rate. Their frames are longer: the delta
    /// counts from the last one that they took part in.
    Singleton(bool autoUpdate, int updateOrder, int singletonType);

    int SingletonType() const { return singletonType_; }
    int SingletonUpdateType() const { return updateOrder_; }
    float FrameTimeOutTime() const { return 4.0f; }

    bool IsLowRate() const { return lowRate_; }
    /// Whether the phases run in this frame. `force` is true on the frames of low-rate services.
    virtual bool IsAutoUpdate(bool force) const { return (force || !lowRate_) && autoUpdate_; }

    virtual void InitSingleton();
    virtual void UnInitSingleton();
    /// Whether the service is uninitialised also when the application quits.
    virtual bool UnInitOnQuit() const { return true; }

    virtual void QuestIOData(float /*time*/, float /*deltaTime*/) {}
    virtual void UpdateForCreate(float /*time*/, float /*deltaTime*/) {}
    virtual void SingletonUpdate(float /*time*/, float /*deltaTime*/) {}
    virtual void UpdateForDestroy(float /*time*/, float /*deltaTime*/) {}
    virtual bool WaitForSync(float /*time*/, float /*deltaTime*/) { return false; }
    virtual void PrepareRender() {}
    virtual void OnRestTime(float /*restTime*/) {}

    virtual void OnFrameTimeOut() {}
    virtual void OnCanStartRender() {}
    virtual void OnEngineQualityLevelChange(int /*level*/) {}
    virtual void OnEngineInitedAndProLoadResLoaded() {}
    virtual void OnReSize(float /*width*/, float /*height*/) {}
    virtual void PauseSingleton(bool /*paused*/) {}
    virtual void FocusSingleton(bool /*focused*/) {}
    virtual void OnDeviceReCreate(RenderContext* /*context*/) {}
    virtual void OnLowMemoryCallback() {}

    /// The phase that the manager is in: 0 create, 1 update, 2 late. Scripts read and write it.
    static inline int s_CurFrameState = 0;

private:
    bool autoUpdate_, lowRate_;
    int singletonType_, updateOrder_;
};

/// A service without a class of its own.
class PlainSingleton : public Singleton {
    ENGINE_TYPE(PlainSingleton);

public:
    using Singleton::Singleton;
};

}  // namespace core
