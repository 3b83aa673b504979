/*
 * Finds how a widget looks at a given size: the nearest end state outside the range of keys, else
 * the lower neighbour or a blend of it with the next one.
 */
#include "ui/widget/WidgetState.h"

#include <algorithm>
#include <cmath>

namespace ui {
namespace {

// With keys 10 and 20, key 15 gives part 0.5. Font size and active are taken from a unblended.
WidgetState Interpolate(const WidgetState& a, const WidgetState& b, float key) {
    float part = (key - a.key) / (b.key - a.key);
    WidgetState state = a;
    state.key = key;
    state.size = std::lerp(a.size, b.size, part);
    state.heightOffset = std::lerp(a.heightOffset, b.heightOffset, part);
    return state;
}

}  // namespace

void WidgetStateSet::Remove(const WidgetState& state) {
    auto found = std::find(states_.begin(), states_.end(), state);
    if (found != states_.end()) states_.erase(found);
}

const WidgetState* WidgetStateSet::FindState(float key) {
    if (states_.empty()) return nullptr;
    if (key >= states_.back().key) return &states_.back();
    if (key <= states_.front().key) return &states_.front();
    // The key lies strictly between the first and last here, so a next state exists.
    auto next = std::find_if(states_.begin() + 1, states_.end(), [key](const WidgetState& s) { return key <= s.key; });
    const WidgetState& state = next[-1];
    if (!state.interpolate || next->key <= state.key) return &state;
    return &(between_ = Interpolate(state, *next, key));
}

}  // namespace ui
