#pragma once

#include <array>
#include <limits>
#include <optional>

namespace ui {

class UIPanel;
class UIWidget;

/// What a panel and those above it leave of its own space, and which of its widgets show there.
///
/// It remembers how far that may shift before another widget appears or leaves: a panel that scrolls needn't look at
/// all of them each time. The panel owns it.
class PanelSight {
public:
    explicit PanelSight(UIPanel& panel) : panel_(panel) {}

    /// The panels may have moved since the last step.
    void BeginStep() { limits_.reset(); }
    /// Whether the same widgets show as when all were asked for last.
    bool ShowsTheSame();
    /// All widgets will be asked for. What isn't seen by its place tells nothing about the room that is left.
    void BeginLook(bool goesByPlace) { leeway_ = {.isKnown = goesByPlace}; }
    bool Shows(const UIWidget& widget);

private:
    /// To the right, up, to the left and down; the last two are negative.
    using Sides = std::array<float, 4>;
    /// A widget shows that reaches all four. Not exact where one of the panels is turned.
    struct Limits {
        Sides sides;
        bool isExact;
    };
    /// Where the limits may lie: above the first and up to the second.
    struct Leeway {
        static constexpr float kAny = std::numeric_limits<float>::infinity();
        Sides above{-kAny, -kAny, -kAny, -kAny}, upTo{kAny, kAny, kAny, kAny};
        bool isKnown = false;
    };
    const Limits& FindLimits();

    UIPanel& panel_;
    std::optional<Limits> limits_;
    Leeway leeway_;
};

}  // namespace ui
