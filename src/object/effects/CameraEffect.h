#pragma once

#include <map>

#include "core/enums/WorldTypes.h"
#include "engine/objects/Handle.h"
#include "resource/items/ResourceRef.h"

namespace engine {
class Node;
}

namespace object {

/// Shows effects 10 units before a camera, each resource once. They end with it. Main thread only.
class CameraEffect {
public:
    CameraEffect(core::WorldType world, engine::Node& camera) : world_(world), camera_(&camera) {}
    ~CameraEffect();
    CameraEffect(const CameraEffect&) = delete;

    void SetCameraEffect(bool show, int resId) { show ? AddCameraEffect(resId) : RemoveCameraEffect(resId); }
    /// It appears where the camera is once it is loaded, and stays there.
    void AddCameraEffect(int resId);
    /// Also while it loads.
    void RemoveCameraEffect(int resId);
    core::WorldType GetWorldType() const { return world_; }

private:
    struct Effect {
        resource::ResourceRef resource;
        engine::Handle<engine::Node> node;
    };
    void OnCameraEffectLoaded();

    core::WorldType world_;
    engine::Handle<engine::Node> camera_;
    std::map<int, Effect> effects_;
};

}  // namespace object
