#pragma once

#include <memory>
#include <string>

#include "engine/maths/Vector.h"
#include "engine/objects/Delegate.h"
#include "engine/scene/Node.h"

namespace cutscene {

/// With the cut-scene's name, and the two numbers that the request has for it.
using CutSceneStartedHandler = engine::Delegate<void(const std::string& name, int triggerId, int argument)>;
using CutSceneStoppedHandler = CutSceneStartedHandler;
/// Of a window. The scripts know it by `objectId`.
using CutSceneObjectCreatedHandler = engine::Delegate<void(int triggerId, int objectId, engine::Node& object)>;
using CutSceneObjectDestroyedHandler = CutSceneObjectCreatedHandler;
using CutSceneLoadProgressHandler = engine::Delegate<void(int triggerId, int argument, int loaded, int needed)>;
/// A cut-scene could begin at once. Without a name, a whole list of them could.
using CutSceneResLoadedHandler = engine::Delegate<void(const std::string& name, int argument)>;

/// How to play a cut-scene, and which one follows it.
struct CutScenePlayRequest {
    int TriggerId = 0;  ///< the caller's, for all handlers
    int StartArg = 0;
    CutSceneStartedHandler OnStarted{};
    int StopArg = 0;
    /// Called once for each cut-scene that ends. Where the whole chain ends early, the last one that the chain has is
    /// called in its place.
    CutSceneStoppedHandler OnStopped{};
    CutSceneObjectCreatedHandler OnObjectCreated{};
    CutSceneObjectDestroyedHandler OnObjectDestroyed{};
    int ProgressArg = 0;
    CutSceneLoadProgressHandler OnLoadProgress{};

    /// Seconds after which it begins, whatever has been loaded. Below 0 it waits for everything, but not for ever.
    float PreloadTime = -1;
    /// Off, it stays loaded until somebody releases it.
    bool AutoDelete = true;

    /// See CutSceneCtrlData.
    bool UseStartTransform = false;
    engine::Vector3 SrcPos{}, DstPos{};
    float YRotAngle = 0;

    std::string NextCutName{};
    std::shared_ptr<CutScenePlayRequest> Next{};
};
using PlayRequestPtr = std::shared_ptr<CutScenePlayRequest>;

}  // namespace cutscene
