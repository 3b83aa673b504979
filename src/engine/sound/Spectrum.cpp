#include "engine/sound/Spectrum.h"

#include <bit>
#include <cassert>
#include <cmath>
#include <complex>
#include <numbers>

namespace engine {

std::vector<float> FindSpectrum(std::span<const float> samples) {
    using Number = std::complex<float>;
    constexpr float kTurn = 2 * std::numbers::pi_v<float>;
    const std::size_t count = samples.size();
    assert(std::has_single_bit(count) && count > 1);

    // In the order in which halves of halves stand side by side.
    std::vector<Number> waves(count);
    for (std::size_t i = 0, place = 0; i < count; ++i) {
        waves[place] = samples[i] * (0.5f - 0.5f * std::cos(kTurn * static_cast<float>(i) / static_cast<float>(count)));
        std::size_t bit = count / 2;
        for (; bit > 0 && place & bit; bit /= 2) place ^= bit;
        place |= bit;
    }
    for (std::size_t half = 1; half < count; half *= 2) {
        const Number step = std::polar(1.0f, -kTurn / static_cast<float>(half * 2));
        for (std::size_t first = 0; first < count; first += half * 2) {
            Number turn = 1;
            for (std::size_t i = first; i < first + half; ++i, turn *= step) {
                const Number other = waves[i + half] * turn;
                waves[i + half] = waves[i] - other;
                waves[i] += other;
            }
        }
    }
    std::vector<float> bands(count / 2);
    // A full tone has half its strength in each direction, and the window takes half of that.
    for (std::size_t i = 0; i < bands.size(); ++i) bands[i] = std::abs(waves[i]) * 4 / static_cast<float>(count);
    return bands;
}

}  // namespace engine
