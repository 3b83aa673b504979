#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/Type.h"

namespace engine {

/// A colour that changes from time 0 to 1. Colour and transparency have keys of their own.
class Gradient : public Record {
    ENGINE_TYPE(Gradient);

public:
    enum class Mode : std::int32_t {
        Blend = 0,
        Fixed = 1  ///< each key's colour reaches back to the key before it
    };
    struct ColorKey {
        float time = 0;
        Color color;  ///< its own alpha counts for nothing
    };
    struct AlphaKey {
        float time = 0, alpha = 0;
    };

    Mode mode = Mode::Blend;

    const std::vector<ColorKey>& ColorKeys() const { return colors_; }
    const std::vector<AlphaKey>& AlphaKeys() const { return alphas_; }
    void SetKeys(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

    /// White where there are no colour keys, opaque where there are no alpha keys.
    Color Evaluate(float time) const;

private:
    std::vector<ColorKey> colors_;
    std::vector<AlphaKey> alphas_;
};

}  // namespace engine
