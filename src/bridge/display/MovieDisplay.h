#pragma once

#include "engine/scene/Component.h"
#include "engine/video/VideoPlayer.h"

namespace ui {
class UITexture;
}

namespace bridge {

/// Shows the film of its node's VideoPlayer on the picture of an interface that its node is. When the film is over, its
/// last moment stays until somebody shows something else there. One that is hidden begins anew with its window.
///
/// Scripts that play a film on such a picture get it by themselves, see media::MoviePlayHelper.
class MovieDisplay : public engine::Component {
    ENGINE_TYPE(MovieDisplay);

public:
    engine::VideoPlayer& Player() { return *player_; }

    void Awake() override;
    void LateUpdate() override;

private:
    engine::Handle<engine::VideoPlayer> player_;
    engine::Handle<ui::UITexture> picture_;
};

}  // namespace bridge
