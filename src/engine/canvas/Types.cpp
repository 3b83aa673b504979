/*
 * Defines the stored field of ScrollRect and asks once for the type of each canvas class, with
 * RectTransform and Widget ahead of the classes derived from them.
 */
#include "engine/canvas/Types.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/canvas/Text.h"

namespace engine {

ENGINE_DEFINE(ScrollRect, Component, "ScrollRect") {
    type.Stored("normalizedPosition", &ScrollRect::normalizedPosition);
}

void RegisterCanvasTypes() {
    TypeOf<RectTransform>();
    TypeOf<Canvas>();
    TypeOf<Widget>();
    TypeOf<Image>();
    TypeOf<RawImage>();
    TypeOf<Text>();
    TypeOf<Button>();
    TypeOf<ScrollRect>();
}

}  // namespace engine
