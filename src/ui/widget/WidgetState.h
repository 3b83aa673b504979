#pragma once

#include <vector>

namespace ui {

/// How a label or picture over the world looks at one size of what it belongs to.
struct WidgetState {
    float key = 0;            ///< the size from which it counts
    float size = 0;           ///< to which the widget is brought
    int fontSize = -1;        ///< up to 0 leaves the label's
    float heightOffset = 0;   ///< upwards
    bool interpolate = true;  ///< towards the next state
    bool active = true;

    friend bool operator==(const WidgetState&, const WidgetState&) = default;
};

/// The states of one widget, added by ascending key.
class WidgetStateSet {
public:
    void Add(WidgetState state) { states_.push_back(state); }
    void Remove(const WidgetState& state);
    void Clear() { states_.clear(); }
    /// Null without states; else valid until the next call.
    const WidgetState* FindState(float key);

private:
    std::vector<WidgetState> states_;
    WidgetState between_;
};

}  // namespace ui
