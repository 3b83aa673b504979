#include "startup/first/FirstLogoView.h"

#include "engine/canvas/RectTransform.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"
#include "startup/first/FirstTemplates.h"

namespace startup {

using engine::VideoEvent;

ENGINE_DEFINE(FirstLogoView, engine::Component, "CCore.Main.FirstLogoView") {
    type.Stored("movieImg", &FirstLogoView::movieImg).Stored("moviePlayer", &FirstLogoView::moviePlayer);
}

void FirstLogoView::Awake() {
    movieImg->GetNode().SetActive(false);
    moviePlayer->listeners.push_back({this, &FirstLogoView::OnMovieEvent});
}

bool FirstLogoView::ShowLogoMovie() {
    if (!Instance) {
        IsDestory = false;
        Instance = FirstTemplates::MakeFirstLogo()->GetComponent<FirstLogoView>();
    }
    return Instance->Play();
}

bool FirstLogoView::Play() {
    if (!moviePlayer->clip) return false;
    movieImg->GetNode().SetActive(true);
    if (!movieImg->texture) {
        const engine::Rect rect = movieImg->GetRect();
        auto* texture = engine::Create<engine::RenderTexture>(engine::Saturate<int>(rect.width),
                                                              engine::Saturate<int>(rect.height));
        movieImg->texture = texture;
        moviePlayer->targetTexture = texture;
    }
    isMovieFinished = false;
    moviePlayer->Play();
    return true;
}

void FirstLogoView::OnMovieEvent(engine::VideoPlayer&, VideoEvent event, const std::string&) {
    if (event == VideoEvent::Started) engine::Log::Info("_OnMovieStarted");
    if (event == VideoEvent::Prepared) {
        engine::Log::Info("_OnMoviePreareCompleted");
        onPrepare();
    }
    // Nobody would go on after a movie that can't be played.
    if (event == VideoEvent::LoopPoint || event == VideoEvent::Error) {
        engine::Log::Info("_OnMovieLoopPointReached");
        isMovieFinished = true;
        onFinish();
    }
}

void FirstLogoView::Unload() {
    if (!Instance) return;
    FirstTemplates::DestroyWithAssets(Instance->GetNode());
    IsDestory = true;
}

}  // namespace startup
