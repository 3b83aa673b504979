/*
 * Computes with colours packed into one word by taking the channels apart, changing each as a
 * float and packing them again.
 */
#include "core/math/ColorEx.h"

#include <algorithm>

#include "engine/strings/Convert.h"

namespace core {
namespace {

std::uint32_t Channel(float value) {
    // Half of 255 is 127.5 and becomes 127.
    return engine::Saturate<std::uint8_t>(value);
}

template <class F>
std::uint32_t EachChannel(F change) {
    using namespace ColorEx;
    // Passes the accessors themselves, so that change can read the same channel from one word or,
    // as in Lerp, from two.
    return PackArgb(change(a), change(r), change(g), change(b));
}

}  // namespace

std::uint32_t ColorEx::PackArgbFloat(float a, float r, float g, float b) {
    return PackArgb(Channel(a * 255), Channel(r * 255), Channel(g * 255), Channel(b * 255));
}

std::uint32_t ColorEx::Scale(std::uint32_t word, float factor) {
    return EachChannel([=](auto channel) {
        // 200 times 2 is capped at 255. A result of -10 turns into a huge number when made
        // unsigned, so it ends at 255 as well.
        return std::min(static_cast<std::uint32_t>(engine::Saturate<int>(static_cast<float>(channel(word)) * factor)),
                        255u);
    });
}

std::uint32_t ColorEx::Lerp(std::uint32_t from, std::uint32_t to, float part) {
    return EachChannel([=](auto channel) {
        return Channel(engine::Lerp(static_cast<float>(channel(from)), static_cast<float>(channel(to)), part));
    });
}

engine::Vector4 ColorEx::ToVector4(std::uint32_t word) {
    constexpr float kStep = 1 / 255.0f;
    auto part = [](std::uint32_t channel) { return static_cast<float>(channel) * kStep; };
    // Alpha moves from the highest byte of the word to the last component.
    return {part(r(word)), part(g(word)), part(b(word)), part(a(word))};
}

}  // namespace core
