/*
 * Does the arithmetic on texture parts and picks the frame that shows at a given time. FramePlayer
 * takes its frames in Begin, moves on in Advance and hands out the shown one in Current. It keeps
 * shown_ apart from next_, so that the end of a run is noticed while the last frame still shows.
 */
#include "render/effectparts/SpriteFrames.h"

#include <algorithm>

namespace render {

using engine::Vector4;

ENGINE_DEFINE(SpriteRect_o, core::UIDataObject, "ZR.EffectMake.SpriteRect_o") {
    type.Stored("v_StartPixel_X", &SpriteRect_o::v_StartPixel_X)
        .Stored("v_StartPixel_Y", &SpriteRect_o::v_StartPixel_Y)
        .Stored("v_PixelNum_X", &SpriteRect_o::v_PixelNum_X)
        .Stored("v_PixelNum_Y", &SpriteRect_o::v_PixelNum_Y);
}

Vector4 ToUvRect(Vector4 pixels, int textureWidth, int textureHeight) {
    // At least 1, so that a texture size of 0 doesn't lead to a division by zero.
    const auto width = static_cast<float>(std::max(textureWidth, 1));
    const auto height = static_cast<float>(std::max(textureHeight, 1));
    return {pixels.x / width, pixels.y / height, pixels.z / width, pixels.w / height};
}

Vector4 BoundsOf(std::span<const Vector4> parts) {
    if (parts.empty()) return {};
    // Here x and y hold the lower left corner, z and w the upper right one; the return turns the
    // latter back into a size.
    Vector4 corners{parts[0].x, parts[0].y, parts[0].x, parts[0].y};
    for (Vector4 part : parts)
        corners = {std::min(corners.x, part.x), std::min(corners.y, part.y), std::max(corners.z, part.x + part.z),
                   std::max(corners.w, part.y + part.w)};
    return {corners.x, corners.y, corners.z - corners.x, corners.w - corners.y};
}

std::vector<Vector4> CutGrid(Vector4 pixels, int rows, int columns, int textureWidth, int textureHeight) {
    const auto width = static_cast<float>(textureWidth), height = static_cast<float>(textureHeight);
    // The start is limited first, as the size is then cut to what remains: x 256 and width 512 in
    // a texture 512 wide leave 256, so four columns get 64 each.
    const float left = std::min(pixels.x, width), lower = std::min(pixels.y, height);
    const float frameWidth = std::min(pixels.z, width - left) / static_cast<float>(columns);
    const float frameHeight = std::min(pixels.w, height - lower) / static_cast<float>(rows);
    std::vector<Vector4> frames;
    // y counts from below, so the upper row has the highest number.
    for (int row = rows - 1; row >= 0; --row)
        for (int column = 0; column < columns; ++column)
            frames.push_back({left + frameWidth * static_cast<float>(column),
                              lower + frameHeight * static_cast<float>(row), frameWidth, frameHeight});
    return frames;
}

// ---- Playing ----

void FramePlayer::Begin(std::vector<Vector4> frames, const Settings& settings) {
    frames_ = std::move(frames);
    settings_ = settings;
    settings_.from = std::max(settings.from, 0);
    const int span = settings.to - settings_.from;
    const int played = span > 0 && settings.to <= Count() ? span : std::max(Count(), 1);
    // elapsed_ starts full, so the first Advance with a positive time shows the first frame at
    // once.
    interval_ = elapsed_ = settings.cycleTime / static_cast<float>(played);
    shown_ = next_ = First();
    isStopped_ = false;
}

int FramePlayer::First() const {
    const int first = settings_.reverse ? settings_.to : settings_.from;
    return first >= 0 && first < Count() ? first : 0;
}

bool FramePlayer::IsPast(int frame) const {
    const int from = settings_.from, to = settings_.to;
    if (settings_.reverse) return frame < (from < Count() ? from : 0);
    return frame >= (from < to && to < Count() ? to + 1 : Count());
}

int FramePlayer::AfterEnd() const {
    // Backwards without a usable `to`, First gives 0, and going back there would repeat frame 0
    // for ever. The last frame follows instead: a loop of four shows 0, 3, 2, 1, 0, 3.
    const bool hasLast = settings_.to >= 1 && settings_.to < Count();
    return settings_.reverse && !hasLast ? Count() - 1 : First();
}

bool FramePlayer::Advance(float seconds) {
    if (isStopped_ || !HasFrames()) return false;
    elapsed_ += seconds;
    if (elapsed_ <= interval_) return false;
    elapsed_ = 0;
    // Comes up when a run without loop has ended and is then set going again.
    if (IsPast(next_)) next_ = AfterEnd();
    shown_ = next_;
    next_ += settings_.reverse ? -1 : 1;
    if (IsPast(next_)) {
        if (settings_.loop)
            next_ = AfterEnd();
        else
            isStopped_ = true;
    }
    return true;
}

void FramePlayer::PlayAgain() {
    // One that was halted midway stays halted, as its next_ is still in range.
    if (!HasFrames() || !IsPast(next_)) return;
    isStopped_ = false;
    elapsed_ = interval_;
}

}  // namespace render
