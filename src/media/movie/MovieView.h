#pragma once

#include <string>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/objects/Delegate.h"
#include "engine/video/VideoPlayer.h"

namespace media {

/// Shows a film over the whole screen.
class MovieView : public engine::Component {
    ENGINE_TYPE(MovieView);

public:
    /// A new node with one, above everything else.
    static MovieView* Make();

    struct Film {
        std::string path{};      ///< a file or an address
        bool isFullPath = true;  ///< off, the path lies in the package's folder
        bool showSkip = false, showButtons = false;
        /// Once: at the end, when it is skipped, and where it can't be played.
        engine::Delegate<void()> onFinish{};
    };
    /// In place of the one before, whose end isn't told.
    void PlayMovie(Film film);
    void SkipMovie() { Finish(); }
    void SetVolume(float volume) { _player->volume = volume; }

    // The template fills these.
    engine::Handle<engine::Button> skipBtn;
    engine::Handle<engine::Node> btnContainer;  ///< further buttons; may be none
    engine::Handle<engine::VideoPlayer> _player;
    engine::Handle<engine::RawImage> picture;

    void Awake() override;
    void Start() override;
    void LateUpdate() override;

private:
    void OnPlayerEvent(engine::VideoPlayer&, engine::VideoEvent event, const std::string& text);
    void Finish();

    engine::Delegate<void()> onFinish_;
};

}  // namespace media
