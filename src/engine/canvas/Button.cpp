/*
 * Turns touches and the mouse position into clicks and a fading tint. ReadInput, which runs as an
 * input step, records in shared state which button each finger went down on and which one the
 * mouse is over. StateColor reads both, and Update fades the tint towards its answer.
 */
#include "engine/canvas/Button.h"

#include <algorithm>
#include <map>

#include "engine/canvas/Canvas.h"
#include "engine/host/Input.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {
std::map<int, Handle<Button>>& Pressed() {  // by finger
    static std::map<int, Handle<Button>>& pressed = *new std::map<int, Handle<Button>>;
    return pressed;
}
Handle<Button> s_hovered;
}  // namespace

ENGINE_DEFINE(Button, Component, "Button") {
    type.Stored("interactable", &Button::interactable)
        .Stored("normalColor", &Button::normalColor)
        .Stored("highlightedColor", &Button::highlightedColor)
        .Stored("pressedColor", &Button::pressedColor)
        .Stored("disabledColor", &Button::disabledColor)
        .Stored("colorMultiplier", &Button::colorMultiplier)
        .Stored("fadeDuration", &Button::fadeDuration);
}

void Button::ReadInput() {
    std::vector<Touch> touches = Input::Touches();
    // With fingers on the screen nothing counts as hovered.
    s_hovered = touches.empty() ? Canvas::FindButton(Input::MousePosition()) : nullptr;
    for (const Touch& touch : touches) {
        Handle<Button> button = Canvas::FindButton(touch.position);
        if (touch.phase == TouchPhase::Began) Pressed()[touch.fingerId] = button;
        if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) continue;
        // A finger without a recorded start yields a null handle here, which can't match the
        // button found, so it clicks nothing.
        Handle<Button> pressed = Pressed()[touch.fingerId];
        Pressed().erase(touch.fingerId);
        if (touch.phase == TouchPhase::Cancelled || !button || button != pressed) continue;
        if (!button->IsActiveAndEnabled() || !button->interactable) continue;
        Guard(*button, "onClick", [&] { button->onClick(); });
    }
}

Color Button::StateColor() const {
    bool isPressed = std::any_of(Pressed().begin(), Pressed().end(), [&](auto& entry) { return entry.second == this; });
    // Disabled wins over pressed, and pressed over hovered.
    Color color = !interactable       ? disabledColor
                  : isPressed         ? pressedColor
                  : s_hovered == this ? highlightedColor
                                      : normalColor;
    return color * std::max(colorMultiplier, 1.0f);
}

void Button::OnEnable() {
    tint_ = from_ = to_ = StateColor();
}

void Button::Update() {
    Color wanted = StateColor();
    if (wanted != to_) {
        // Starting from the tint shown now keeps a change in mid-fade from jumping.
        from_ = tint_;
        to_ = wanted;
        fading_ = 0;
    }
    fading_ += Time::UnscaledDeltaTime();
    // At 0.05 of 0.1 seconds the tint is half-way. A duration of 0 takes the new colour at once,
    // without dividing.
    tint_ = fading_ < fadeDuration ? Lerp(from_, to_, fading_ / fadeDuration) : to_;
}

}  // namespace engine
