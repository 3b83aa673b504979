/*
 * Puts the current picture of a node's VideoPlayer on the UITexture of the same node, checking in
 * each LateUpdate.
 */
#include "bridge/display/MovieDisplay.h"

#include "engine/scene/Node.h"
#include "ui/sprite/UITexture.h"

namespace bridge {

ENGINE_DEFINE(MovieDisplay, engine::Component, "CCore.Movie.MovieDisplayUI") {}

void MovieDisplay::Awake() {
    picture_ = GetNode().GetComponent<ui::UITexture>();
    player_ = GetNode().GetOrAddComponent<engine::VideoPlayer>();
    // With ApiOnly the player draws nowhere by itself; LateUpdate fetches its picture.
    player_->renderMode = engine::VideoPlayer::RenderMode::ApiOnly;
}

void MovieDisplay::LateUpdate() {
    if (!player_) return;
    player_->playOnAwake = player_->IsPlaying();  // what was over stays so when the window comes back
    engine::Texture* now = player_->IsPlaying() ? player_->Picture() : nullptr;
    // Sets the texture only when it has changed.
    if (now && picture_ && picture_->mainTexture() != now) picture_->SetMainTexture(now);
}

}  // namespace bridge
