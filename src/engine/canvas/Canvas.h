#pragma once

#include <vector>

#include "engine/canvas/RectTransform.h"

namespace engine {

class Button;
class Widget;

/// Shows the widgets below it over the finished picture, in the order of the tree.
///
/// It is a rectangle as large as the screen, in units of its own. World positions below it are pixels that
/// count from the screen's lower left.
class Canvas : public RectTransform {
    ENGINE_TYPE(Canvas);

public:
    /// Units are as large as they can be while this many fit on the screen. Zero: a unit is a pixel.
    Vector2 referenceSize{1440, 720};
    int sortingOrder = 0;  ///< higher ones lie above lower ones, and younger ones above older ones

    Rect GetRect() const override;
    void Arrange() override;

    void OnEnable() override;
    void OnDisable() override;

    /// The one that a finger at that pixel of the screen means; null where it means none.
    static Button* FindButton(Vector2 point);
    /// Whether a finger there belongs to a widget, so that nothing below the canvases hears of it.
    static bool Catches(Vector2 point) { return FindWidget(point) != nullptr; }

private:
    /// The foremost one there that catches fingers.
    static const Widget* FindWidget(Vector2 point);
    /// Back to front.
    static std::vector<Canvas*> All();
    static void DrawAll();
    float UnitSize() const;
    /// All that can be seen, back to front.
    std::vector<Widget*> Widgets() const;
};

}  // namespace engine
