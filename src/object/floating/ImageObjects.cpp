/*
 * Puts pictures, frame effects and bars on the screen where a holder's point of the world appears.
 * In each frame the holder finds that point, gives the screen position to its objects and updates
 * them, and FillBatches then passes on the quads they have. Quads are relative to the group's
 * position, which is copied in Update, so a new place shows only after the next one.
 */
#include "object/floating/ImageObjects.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "object/display/DisplayObject.h"
#include "object/floating/FlowEffects.h"
#include "object/floating/ImageTexts.h"

namespace object {

using engine::Vector2;

namespace {

// Can be null. Both callers then keep the picture they had, although the number they report is
// already the new one.
std::shared_ptr<const FloatSpriteInfo> FindSprite(int id, core::CombineType type) {
    return FloatSpriteRegistry::Instance->GetSpriteInfo(id, type);
}

}  // namespace

// Overrides call this first, so that the group follows the holder also in frames in which they
// return early.
void ImageQuadObject::Update(float) {
    group_.position = Position();
}
void ImageQuadObject::FillBatches(FloatLayers& layers) const {
    if (IsSeen()) group_.FillBatches(layers);
}

// ---- Frame effects ----

void Image3DFrameEffect::SetClipData(const std::vector<int>& sprites) {
    frames_.clear();
    for (int sprite : sprites)
        if (auto info = FloatSpriteRegistry::Instance->FindForShow(sprite, CombineType()))
            frames_.push_back(std::move(info));
    // Back to the first before ShowFrame, which indexes without a check: the new list can be
    // shorter than the old one.
    frame_ = 0;
    ShowFrame();
}

// Doesn't rewind. A run that ended has already gone back to frame 0, so it starts anew, while one
// in progress simply goes on.
void Image3DFrameEffect::Play() {
    IsFinished = false;
    isPlaying_ = true;
}

void Image3DFrameEffect::ShowFrame() {
    group_.quads.clear();
    if (frames_.empty()) return;
    const FloatSpriteInfo& info = *frames_[static_cast<std::size_t>(frame_)];
    // Begins half its size to the left and below: a picture of 64 by 32 starts at -32, -16.
    group_.quads.push_back({info.Size() * -0.5f, info.Size(), info.Uv()});
}

void Image3DFrameEffect::Update(float deltaTime) {
    ImageQuadObject::Update(deltaTime);
    // FPS is open to callers, and zero would divide by zero below.
    if (IsFinished || !isPlaying_ || frames_.empty() || FPS <= 0) return;
    const float frameTime = 1 / static_cast<float>(FPS);
    // At 10 FPS a frame of 0.25 s moves two pictures on and keeps 0.05 s for the next Update. The
    // cap of one second limits the steps after a long pause.
    for (waited_ += std::min(deltaTime, 1.0f); waited_ > frameTime && !IsFinished; waited_ -= frameTime) {
        if (++frame_ < std::ssize(frames_)) continue;
        // Wraps before it is decided whether to stop, so frame_ is valid in both cases.
        frame_ = 0;
        IsFinished = !MLoop;
    }
    ShowFrame();
}

// ---- Sprites ----

void Image3DSprite::SetSpriteIndex(int sprite) {
    sprite_ = sprite;
    if (const auto info = FindSprite(sprite, CombineType())) ShowSprite(*info);
}

void Image3DSprite::ShowSprite(const FloatSpriteInfo& info) {
    group_.quads.clear();
    group_.AddToRow(info);
}

void Image3DSlicedSprite::ShowSprite(const FloatSpriteInfo& info) {
    // A copy of its own, because Arrange needs the picture again whenever the size changes.
    info_ = std::make_shared<FloatSpriteInfo>(info);
    // Only grows: a width of 100 stays with a picture of 40 and becomes 120 with one of 120.
    width_ = std::max(width_, info.GetSpriteData().width);
    height_ = std::max(height_, info.GetSpriteData().height);
    Arrange();
}

void Image3DSlicedSprite::SetWidth(int width) {
    // Before there is a picture, any width is taken; ShowSprite raises it later if it is too
    // small.
    if (info_ && width < info_->GetSpriteData().width) return;
    width_ = width;
    Arrange();
}
void Image3DSlicedSprite::SetHeight(int height) {
    if (info_ && height < info_->GetSpriteData().height) return;
    height_ = height;
    Arrange();
}

/// Nine pieces, column by column. The middle ones take what is left of the size.
void Image3DSlicedSprite::Arrange() {
    if (!info_) return;
    const ui::UISpriteData& sprite = info_->GetSpriteData();
    struct Edges {
        float at[4];
    };
    // Borders of 10 and 12 cut a width of 100 at 0, 10, 88, 100 and a picture of 40 at 0, 10, 28,
    // 40. The corners keep their size, and the middle goes from 18 to 78.
    const auto edges = [](int first, int last, int size) {
        return Edges{{0, static_cast<float>(first), static_cast<float>(size - last), static_cast<float>(size)}};
    };
    // Rows of the screen count from below, those of the picture from the top.
    const Edges x = edges(sprite.borderLeft, sprite.borderRight, width_);
    const Edges y = edges(sprite.borderBottom, sprite.borderTop, height_);
    const Edges u = edges(sprite.borderLeft, sprite.borderRight, sprite.width);
    const Edges v = edges(sprite.borderTop, sprite.borderBottom, sprite.height);
    group_.quads.clear();
    for (int column = 0; column < 3; ++column)
        for (int row = 0; row < 3; ++row) {
            // Turns the row round for the picture. With a height of 40 and a lower border of 6,
            // the lowest row of the screen takes the picture's rows 34 to 40.
            const int top = 2 - row;
            group_.quads.push_back({{x.at[column], y.at[row]},
                                    {x.at[column + 1] - x.at[column], y.at[row + 1] - y.at[row]},
                                    info_->PartOfAtlas({u.at[column], v.at[top], u.at[column + 1] - u.at[column],
                                                        v.at[top + 1] - v.at[top]})});
        }
}

// ---- Progress bars ----

void Image3DProgressBar::SetSprite(std::size_t layer, int sprite) {
    sprites_[layer] = sprite;
    if (auto info = FindSprite(sprite, CombineType())) infos_[layer] = std::move(info);
}

void Image3DProgressBar::SetValue(float value, int mode, float duration) {
    value = engine::Clamp01(value);
    // Calling again with the same value must not start the way anew, or a bar set in each frame
    // would never arrive.
    if (std::abs(value - value_) < 1e-5f) return;
    value_ = value;
    // Starts from what is seen, not from the last goal. On the way from 0.9 to 0.4, a change at
    // 0.65 goes on from 0.65 without a jump.
    from_ = shown_;
    elapsed_ = 0;
    duration_ = mode == 1 ? duration : 0;
    if (duration_ <= 0) shown_ = value;
}

void Image3DProgressBar::Update(float deltaTime) {
    ImageQuadObject::Update(deltaTime);
    elapsed_ += deltaTime;
    // A duration of 0 never gets to the division, as elapsed_ isn't below it.
    shown_ = elapsed_ < duration_ ? engine::Lerp(from_, value_, elapsed_ / duration_) : value_;
    group_.quads.clear();
    if (!infos_[0] || !infos_[1]) return;
    for (const auto& info : infos_) group_.quads.push_back({{}, info->Size(), info->Uv()});
    // The last quad is the fill. Its width shrinks while its part of the atlas stays whole, so the
    // picture is squeezed: 200 pixels at 0.25 become 50.
    group_.quads.back().size.x *= shown_;
}

// ---- Holders ----

void Image3DHolder::AddText(std::shared_ptr<Image3DText> text) {
    // Defined here because the conversion to the base needs the whole type, which the header only
    // declares. Kind 2 draws between sprites and bars.
    Add(2, std::move(text));
}

void Image3DHolder::SetTarget(const DisplayObject* target, core::eBoneName mountPoint, engine::Vector3 offset) {
    target_ = target ? target->weak_from_this() : std::weak_ptr<const DisplayObject>();
    mountPoint_ = mountPoint;
    offset_ = offset;
    // Forgets the old figure's place, so that without a new one only the offset counts. When a
    // figure dies later, anchor_ isn't reset and the holder stays where it was last.
    anchor_ = {};
}

void Image3DHolder::Update(float deltaTime) {
    if (const auto target = target_.lock()) {
        target->GetPosValue(anchor_);  // before its model is there
        if (const engine::Node* node = FindFloatTarget(target.get(), mountPoint_))
            anchor_ = node->GetTransform().Position();
    }
    const std::optional<Vector2> screen = PlaceOnScreen(anchor_ + offset_);
    for (const auto& kind : objects_)
        for (const auto& object : kind) {
            // Before the object's Update, which reads the position.
            object->SetScreenPosition(screen);
            object->Update(deltaTime);
        }
}

void Image3DHolder::FillBatches(FloatLayers& layers) const {
    for (const auto& kind : objects_)
        for (const auto& object : kind) object->FillBatches(layers);
}

}  // namespace object
