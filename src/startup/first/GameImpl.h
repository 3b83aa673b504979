#pragma once

#include "core/objects/QelmarBehaviour.h"
#include "engine/host/Screen.h"

namespace startup {

/// Starts the client, drives the engine bridge each frame, hands it the application's events, and shuts
/// everything down with the root node.
class GameImpl : public core::QelmarBehaviour {
    ENGINE_TYPE(GameImpl);

public:
    /// The user interface has to fit the screen anew, as soon as it can.
    bool NeedMoveAnchor = false;

    void Awake() override;
    void Update() override;
    void LateUpdate() override;
    void OnDestroy() override;
    void OnApplicationFocus(bool hasFocus) override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

private:
    /// The start mostly waits for files and other threads, so short frames make it shorter.
    void HurryStart();
    void FollowScreen();

    engine::ScreenOrientation lastOrientation_ = engine::ScreenOrientation::Unknown;
    engine::Vector2 lastScreenSize_;
    bool focusRegained_ = false, isStarting_ = false;
    double startTime_ = 0;
};

}  // namespace startup
