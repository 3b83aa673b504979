#pragma once

#include "engine/canvas/Image.h"
#include "engine/objects/Delegate.h"
#include "engine/video/VideoPlayer.h"

namespace startup {

/// Plays the logo movie over everything else.
class FirstLogoView : public engine::Component {
    ENGINE_TYPE(FirstLogoView);

public:
    using MovieEventHandler = engine::Delegate<void()>;
    static inline MovieEventHandler onFinish, onPrepare;
    static inline bool isMovieFinished = true, IsDestory = false;

    static inline engine::Handle<FirstLogoView> Instance;
    /// False where the package has no such movie.
    static bool ShowLogoMovie();
    static void Unload();

    // The template fills these.
    engine::Handle<engine::RawImage> movieImg;
    engine::Handle<engine::VideoPlayer> moviePlayer;

    void Awake() override;

private:
    bool Play();
    void OnMovieEvent(engine::VideoPlayer&, engine::VideoEvent event, const std::string&);
};

}  // namespace startup
