/*
 * Keeps colour and alpha keys as two lists sorted by time and samples each on its own. SetKeys
 * puts the keys in order, and Evaluate relies on that order for its binary search, then puts the
 * sampled alpha in place of the colour's own.
 */
#include "engine/motion/Gradient.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/PlainList.h"
#include "engine/objects/Kinds.h"

namespace engine {

// The order of the members is their order in the stored row: two keys give time, colour, time,
// colour.
template <>
struct KindFor<std::vector<Gradient::ColorKey>>
    : PlainList<Gradient::ColorKey, &Gradient::ColorKey::time, &Gradient::ColorKey::color> {};
template <>
struct KindFor<std::vector<Gradient::AlphaKey>>
    : PlainList<Gradient::AlphaKey, &Gradient::AlphaKey::time, &Gradient::AlphaKey::alpha> {};

ENGINE_DEFINE(Gradient, Record, "Gradient") {
    type.Stored("mode", &Gradient::mode)
        .Stored("colorKeys", &Gradient::colors_)
        .Stored("alphaKeys", &Gradient::alphas_);
}

namespace {

template <class Key>
void Sort(std::vector<Key>& keys) {
    // NaN would break the ordering that the sort needs.
    std::erase_if(keys, [](const Key& key) { return !std::isfinite(key.time); });
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

template <class Key, class T>
T At(const std::vector<Key>& keys, T Key::*value, float time, Gradient::Mode mode, T none) {
    if (keys.empty()) return none;
    auto next = std::lower_bound(keys.begin(), keys.end(), time, [](const Key& key, float t) { return key.time < t; });
    if (next == keys.end()) return keys.back().*value;
    if (next == keys.begin() || mode == Gradient::Mode::Fixed) return (*next).*value;
    // This key is strictly earlier than time and the next one isn't, so the divisor is above zero.
    // With keys at 0.2 and 0.6, time 0.3 blends a quarter of the way.
    const Key& before = next[-1];
    return Lerp(before.*value, (*next).*value, (time - before.time) / (next->time - before.time));
}

}  // namespace

void Gradient::SetKeys(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas) {
    Sort(colors);
    Sort(alphas);
    colors_ = std::move(colors);
    alphas_ = std::move(alphas);
}

Color Gradient::Evaluate(float time) const {
    Color color = At(colors_, &ColorKey::color, time, mode, kWhite);
    color.a = At(alphas_, &AlphaKey::alpha, time, mode, 1.0f);
    return color;
}

}  // namespace engine
