/*
 * Builds and runs the view that shows a film over the whole screen. Make puts together the canvas,
 * picture, skip button and player; waking then connects the button and the player's events.
 * PlayMovie opens a film, and LateUpdate brings its picture to the screen each frame. Skipping,
 * the film's end and errors all lead to Finish, whose callback may destroy the view.
 */
#include "media/movie/MovieView.h"

#include <algorithm>
#include <utility>

#include "client/log/CLog.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/scene/Node.h"

namespace media {

using client::CLog;
using engine::Component, engine::Node, engine::RectTransform, engine::VideoEvent;

// The fields that a template can fill. Make sets them by hand, except btnContainer, which stays
// empty there.
ENGINE_DEFINE(MovieView, engine::Component, "MovieView") {
    type.Stored("skipBtn", &MovieView::skipBtn)
        .Stored("btnContainer", &MovieView::btnContainer)
        .Stored("_player", &MovieView::_player)
        .Stored("picture", &MovieView::picture)
        .Method("SkipMovie", &MovieView::SkipMovie);
}

namespace {

constexpr float kWidth = 1280, kHeight = 720;

RectTransform* AddRect(const char* name, Component& parent, engine::Vector2 size) {
    Node* node = engine::Create<Node>(name);
    node->GetTransform().SetParent(&parent.GetTransform(), false);
    auto* rect = node->AddComponent<RectTransform>();
    rect->size = size;
    return rect;
}

}  // namespace

MovieView* MovieView::Make() {
    // Nothing in it wakes before it is whole.
    Node* root = engine::Create<Node>("MovieView");
    root->SetActive(false);
    auto* canvas = root->AddComponent<engine::Canvas>();
    canvas->referenceSize = {kWidth, kHeight};
    canvas->sortingOrder = 2000;
    MovieView* view = root->AddComponent<MovieView>();

    RectTransform* backdrop = AddRect("backdrop", *canvas, {});
    backdrop->Stretch();
    backdrop->GetNode().AddComponent<engine::Image>()->color = engine::kBlack;
    RectTransform* area = AddRect("bg", *canvas, {kWidth, kHeight});
    view->picture = AddRect("picture", *area, {})->GetNode().AddComponent<engine::RawImage>();

    RectTransform* skip = AddRect("skip", *area, {110, 46});
    skip->pivot = {1, 1};
    // With the pivot in its upper right corner, the button ends 24 units inside the area: at 640 -
    // 24 = 616 and 360 - 24 = 336 from the middle.
    skip->position = {kWidth / 2 - 24, kHeight / 2 - 24};
    skip->GetNode().AddComponent<engine::Image>()->color = {0, 0, 0, 0.5f};
    view->skipBtn = skip->GetNode().AddComponent<engine::Button>();
    auto* label = AddRect("label", *skip, {100, 40})->GetNode().AddComponent<engine::Text>();
    label->text = "»";

    view->_player = root->AddComponent<engine::VideoPlayer>();
    view->_player->playOnAwake = false;
    // Awake uses skipBtn and _player, so both must be set before the node becomes active.
    root->SetActive(true);
    return view;
}

void MovieView::Awake() {
    skipBtn->onClick = {this, &MovieView::SkipMovie};
    _player->listeners.push_back({this, &MovieView::OnPlayerEvent});
}

void MovieView::Start() {
    const engine::Transform* background = GetTransform().Find("bg");
    const auto* area = background ? background->GetNode().GetComponent<RectTransform>() : nullptr;
    const float width = area ? area->GetRect().width : kWidth;
    // On a narrower area the button moves to the corner of a 16:9 picture of that width: for 960
    // it goes to 480 and 960 / 1280 * 720 / 2 = 270. Without a "bg" the width counts as 1280 and
    // the button stays.
    if (width < kWidth)
        skipBtn->GetNode().GetComponent<RectTransform>()->position = {width / 2, width / kWidth * kHeight / 2};
}

void MovieView::PlayMovie(Film film) {
    CLog::Info("PlayMovie path:" + film.path);
    // Comes before Open, whose error event may already call Finish. It also drops the callback of
    // the film before, unheard.
    onFinish_ = std::move(film.onFinish);
    skipBtn->GetNode().SetActive(film.showSkip);
    if (btnContainer) btnContainer->SetActive(film.showButtons);
    // A file that isn't there makes an event too, after which nothing of this may be left.
    if (film.path.empty()) {
        CLog::Warn("======= PlayMovie path IsNullOrEmpty error");
        // Nothing may touch the members after this, since the callback may have destroyed the
        // view.
        Finish();
    } else if (!_player->Open(std::move(film.path), film.isFullPath)) {
        // Only logs: the error event has ended the film already, and calling Finish here could
        // reach a view that is gone.
        CLog::Warn("=======CallFinish:  OpenVideoFromFile error");
    }
}

void MovieView::LateUpdate() {
    engine::Texture* film = _player->Picture();
    picture->texture = film;
    // Until there is a picture the texture stays empty and the black backdrop shows.
    if (!film) return;
    // The smaller factor fits the whole film in without distortion. For 1920 x 800 the factors are
    // 0.667 and 0.9, so it is shown at about 1280 x 533 with black above and below.
    const float scale =
        std::min(kWidth / static_cast<float>(film->Width()), kHeight / static_cast<float>(film->Height()));
    picture->GetNode().GetComponent<RectTransform>()->size = {scale * static_cast<float>(film->Width()),
                                                              scale * static_cast<float>(film->Height())};
}

void MovieView::OnPlayerEvent(engine::VideoPlayer&, VideoEvent event, const std::string& text) {
    if (event == VideoEvent::Error) CLog::Warn("=======CallFinish:  EventType.Error " + text);
    if (event == VideoEvent::Finished) CLog::Info("=======CallFinish:  FinishedPlaying");
    // Last in the method, because Finish may destroy this view. Other events don't end the film.
    if (event == VideoEvent::Error || event == VideoEvent::Finished) Finish();
}

void MovieView::Finish() {
    // Emptied before the call, so an end that follows a skip does nothing. The local copy also
    // outlives the view if the callback destroys it.
    if (const engine::Delegate<void()> onFinish = std::exchange(onFinish_, {})) onFinish();
}

}  // namespace media
