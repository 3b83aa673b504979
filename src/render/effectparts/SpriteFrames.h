#pragma once

#include <memory>
#include <span>
#include <vector>

#include "core/objects/UIDataObject.h"
#include "engine/graphics/Mesh.h"

namespace render {

/// What all sprites of effects have in common: parts of a texture, and which of them shows when.
///
/// A part is x, y, width and height, in pixels or as texture coordinates from 0 to 1. Both start at the lower left.

/// From pixels to texture coordinates.
engine::Vector4 ToUvRect(engine::Vector4 pixels, int textureWidth, int textureHeight);
/// The smallest rectangle around all of them. All zero without any.
engine::Vector4 BoundsOf(std::span<const engine::Vector4> parts);
/// Where a texture coordinate comes to lie in that part, then scaled by x and y and moved by z and w.
inline engine::Vector2 MapUv(engine::Vector2 uv, engine::Vector4 part, engine::Vector4 scaleOffset) {
    return {scaleOffset.z + scaleOffset.x * (part.x + uv.x * part.z),
            scaleOffset.w + scaleOffset.y * (part.y + uv.y * part.w)};
}

/// One frame, in pixels.
class SpriteRect_o : public core::UIDataObject {
    ENGINE_TYPE(SpriteRect_o);

public:
    float v_StartPixel_X = 0, v_StartPixel_Y = 0, v_PixelNum_X = 32, v_PixelNum_Y = 32;

    engine::Vector4 Pixels() const { return {v_StartPixel_X, v_StartPixel_Y, v_PixelNum_X, v_PixelNum_Y}; }
};

/// Cuts a part of a texture into frames, in the order of reading: the upper row first, each from left to right.
/// What lies outside the texture is left out.
std::vector<engine::Vector4> CutGrid(engine::Vector4 pixels, int rows, int columns, int textureWidth,
                                     int textureHeight);

/// Shows frames one after the other.
class FramePlayer {
public:
    struct Settings {
        float cycleTime = 1;  ///< seconds for all frames that play
        bool loop = true;
        int from = 0, to = 0;  ///< the first and the last that play; all where `to` isn't the larger one
        bool reverse = false;
    };
    void Begin(std::vector<engine::Vector4> frames, const Settings& settings);

    bool HasFrames() const { return !frames_.empty(); }
    /// The frame to show now.
    engine::Vector4 Current() const { return HasFrames() ? frames_[static_cast<std::size_t>(shown_)] : kWhole; }
    /// True when that is another one. At most one frame further, however long it took.
    bool Advance(float seconds);

    /// One that came to its end begins anew when it goes on.
    void SetStop(bool stop) { isStopped_ = stop; }
    bool IsStopped() const { return isStopped_; }
    /// When its effect is shown once more: one that came to its end begins anew.
    void PlayAgain();

    static constexpr engine::Vector4 kWhole{0, 0, 1, 1};

private:
    int Count() const { return static_cast<int>(frames_.size()); }
    int First() const;
    bool IsPast(int frame) const;
    int AfterEnd() const;

    std::vector<engine::Vector4> frames_;
    Settings settings_;
    float interval_ = 0.2f, elapsed_ = 0;
    int shown_ = 0, next_ = 0;
    bool isStopped_ = false;
};

}  // namespace render
