#pragma once

#include <memory>
#include <optional>

#include "cutscene/data/CutSceneData.h"
#include "engine/render/Camera.h"

namespace render {
class CameraPipeline;
}

namespace cutscene {

/// What the player sees, hears and touches while cut-scenes play, and how all of it was before.
///
/// From Enter to Leave cut-scenes may change it as they like. Leave brings everything back, however they have ended,
/// but for the view of a map that has gone since. A map that opens meanwhile is seen with the cut-scene's camera, and
/// has its own view once that is over. Main thread only.
class CutSceneView {
public:
    CutSceneView();
    ~CutSceneView();

    void Enter();
    void Leave();
    /// A cut-scene begins: it gets the sounds, windows, fog and picking that it wants.
    void Use(const CutSceneData& data);

    /// The cut-scene's camera is on from now on. Null without a render system. Each one that was opened is closed.
    engine::Camera* OpenCamera(const CutSceneData& data);
    /// With the last one the game's own view is back.
    void CloseCamera();
    /// Where the game wants another view of its world since, such as on a new map, the camera takes that. True then:
    /// what the cut-scene itself wants has to come on top.
    bool TakeGameView();
    /// Another cut-scene follows: the last view stays until this one is over.
    void SetKeepsCamera(bool keeps) { keepsCamera_ = keeps; }
    /// It is over. While the next one isn't loaded, the camera of the cut-scenes' own world sees only sky.
    void LookAway();

    /// At the end of each frame, when the camera stands where it should: turns it by as much as it shakes.
    void ShakeCamera();

    /// That of the interface. Null before there is one.
    engine::Camera* UICamera();
    /// Where the windows of cut-scenes hang, on that layer from now on. Null while there is no interface.
    engine::Transform* GetUILayer(core::CameraLayer layer);

private:
    struct Before;
    struct GameView;
    engine::Camera* OpenOwnCamera(const CutSceneData& data);
    void ShowGame();
    void SetOthersSilent(bool silent);

    std::unique_ptr<Before> before_;  ///< none outside of cut-scenes
    std::shared_ptr<render::CameraPipeline> own_;
    engine::Handle<engine::Camera> camera_;  ///< the one that is on
    engine::Handle<engine::Node> uiLayer_;
    int openCameras_ = 0;
    bool keepsCamera_ = false, showsAreas_ = false;
    engine::Quaternion still_, shaken_;  ///< how it looked before the latest shake, and since
};

}  // namespace cutscene
