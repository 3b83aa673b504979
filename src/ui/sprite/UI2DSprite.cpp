/*
 * Draws one engine sprite as a widget, and steps a node through a list of such sprites. A new
 * sprite, material or shader first takes the widget off its panel, because the texture and shader
 * it is drawn with come from them. BuildGeometry turns the sprite's pixels and border into texture
 * coordinates for FillByType. The animation does not change a widget's sprite itself: it leaves
 * the frame in nextSprite, and OnFrameUpdate takes it over.
 */
#include "ui/sprite/UI2DSprite.h"

#include <cmath>

#include "engine/graphics/Material.h"
#include "engine/objects/Kinds.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "ui/draw/UIDefaultAssets.h"
#include "ui/event/RealTime.h"
#include "ui/widget/UIMath.h"

namespace ui {

ENGINE_DEFINE(UI2DSprite, UIBasicSprite, "Tessark.CommonSystem.UICommon.UI.UI2DSprite") {
    type.Stored("mSprite", &UI2DSprite::mSprite, &UI2DSprite::sprite2D, &UI2DSprite::SetSprite2D)
        .Stored("mShader", &UI2DSprite::mShader)
        .Stored("mBorder", &UI2DSprite::mBorder)
        .Stored("mFixedAspect", &UI2DSprite::mFixedAspect, &UI2DSprite::fixedAspect, &UI2DSprite::SetFixedAspect)
        .Stored("mPixelSize", &UI2DSprite::mPixelSize)
        .Stored("nextSprite", &UI2DSprite::nextSprite);
}

// ---- What it shows ----

void UI2DSprite::SetSprite2D(engine::Sprite* sprite) {
    if (mSprite == sprite) return;
    RemoveFromPanel();
    // A sprite set directly wins over an animation frame that still waits.
    nextSprite = nullptr;
    mSprite = sprite;
    mChanged = true;
    FindAndJoinPanel();
}

void UI2DSprite::SetFixedAspect(bool fixed) {
    if (mFixedAspect == fixed) return;
    mFixedAspect = fixed;
    drawRegion_ = {0, 0, 1, 1};
    MarkAsChanged();
}

// A sprite without a texture gives null; the material is asked only where there is no sprite.
engine::Texture* UI2DSprite::mainTexture() const {
    if (mSprite) return mSprite->texture.Get();
    return material_ ? material_->MainTexture() : nullptr;
}

void UI2DSprite::SetMaterial(engine::Material* material) {
    if (material_ == material) return;
    RemoveFromPanel();
    premultiplied_ = -1;
    material_ = material;
    MarkAsChanged();
}

engine::Shader* UI2DSprite::shader() const {
    if (material_) return material_->GetShader();
    return mShader ? mShader.Get() : UIDefaultAssets::DefaultShader();
}

void UI2DSprite::SetShader(engine::Shader* shader) {
    if (mShader == shader) return;
    RemoveFromPanel();
    mShader = shader;
    // With a material, shader() returns the material's own, so the kept premultiplied answer still
    // holds.
    if (material_) return;
    premultiplied_ = -1;
    MarkAsChanged();
}

bool UI2DSprite::GetPremultipliedAlpha() const {
    if (premultiplied_ == -1) {
        const engine::Shader* used = shader();
        premultiplied_ = used && used->name.find("Premultiplied") != std::string::npos;
    }
    return premultiplied_ == 1;
}

// ---- Size ----

void UI2DSprite::SetBorder(engine::Vector4 border) {
    if (mBorder == border) return;
    mBorder = border;
    MarkAsChanged();
}

// Needs mSprite. The margins are what rect has beyond textureRect: with widths of 100 and 80 and
// an offset of 12, left is 12 and right is 100 - 80 - 12 = 8.
UIBasicSprite::Padding UI2DSprite::SpritePadding() const {
    const engine::Sprite& s = *mSprite;
    const engine::Vector2 offset = s.textureRectOffset;
    return {std::nearbyint(offset.x), std::nearbyint(offset.y),
            std::nearbyint(s.rect.width - s.textureRect.width - offset.x),
            std::nearbyint(s.rect.height - s.textureRect.height - offset.y)};
}

engine::Vector4 UI2DSprite::GetDrawingDimensions() const {
    Padding padding;
    engine::Vector2 fullSize, border;
    if (mSprite && type_ != SpriteType::eTiled) {
        padding = SpritePadding();
        fullSize = {std::nearbyint(mSprite->rect.width), std::nearbyint(mSprite->rect.height)};
    }
    // Left and right are summed, as are bottom and top: borders of 4 and 6 pixels at a pixel size
    // of 2 take 20 units. With a fixed aspect the border keeps its default.
    if (!mFixedAspect) border = {(mBorder.x + mBorder.z) * mPixelSize, (mBorder.y + mBorder.w) * mPixelSize};
    return DrawnRectangle(padding, fullSize, border);
}

void UI2DSprite::MakePixelPerfect() {
    UIBasicSprite::MakePixelPerfect();
    if (mSprite && mainTexture()) TakeOwnSize(mPixelSize * mSprite->rect.width, mPixelSize * mSprite->rect.height);
}

// ---- Each frame ----

void UI2DSprite::OnFrameUpdate() {
    if (nextSprite) SetSprite2D(nextSprite.Get());
    // Cleared here as well, since SetSprite2D returns early when the waiting sprite is already
    // shown.
    nextSprite = nullptr;
    UIBasicSprite::OnFrameUpdate();
    if (!mFixedAspect || !mSprite) return;
    const Padding padding = SpritePadding();
    KeepAspect((std::nearbyint(mSprite->rect.width) + padding.left + padding.right) /
               (std::nearbyint(mSprite->rect.height) + padding.bottom + padding.top));
}

void UI2DSprite::BuildGeometry(UIGeometry& geometry) {
    const engine::Texture* texture = mainTexture();
    if (!texture) return;
    const float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    const engine::Rect part = mSprite ? mSprite->textureRect : engine::Rect{0, 0, width, height};
    // The border is cut off the shown part, still in pixels: x 10 and width 100 with borders of 8
    // left and 12 right give x 18 and width 80.
    const engine::Rect inner{part.x + mBorder.x, part.y + mBorder.y, part.width - mBorder.x - mBorder.z,
                             part.height - mBorder.y - mBorder.w};
    auto toUV = [&](engine::Rect r) {
        return engine::Rect{r.x / width, r.y / height, r.width / width, r.height / height};
    };
    FillByType(geometry, toUV(part), toUV(inner));
}

// ---- Animation ----

ENGINE_DEFINE(UI2DSpriteAnimation, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UI2DSpriteAnimation") {
    type.Stored("frameIndex", &UI2DSpriteAnimation::frameIndex)
        .Stored("framerate", &UI2DSpriteAnimation::framerate)
        .Stored("ignoreTimeScale", &UI2DSpriteAnimation::ignoreTimeScale)
        .Stored("loop", &UI2DSpriteAnimation::loop)
        .Stored("frames", &UI2DSpriteAnimation::frames)
        .Method("Play", &UI2DSpriteAnimation::Play)
        .Method("Pause", &UI2DSpriteAnimation::Pause)
        .Method("ResetToBeginning", &UI2DSpriteAnimation::ResetToBeginning);
}

double UI2DSpriteAnimation::Now() const {
    return ignoreTimeScale ? RealTime::time() : engine::Time::Now();
}

// Playing backwards starts at the last frame, 7 of 8. An empty list then gives -1, which HasFrame
// turns down.
void UI2DSpriteAnimation::GoToFirst() {
    frameIndex = framerate < 0 ? static_cast<int>(frames.size()) - 1 : 0;
}

void UI2DSpriteAnimation::Play() {
    if (frames.empty()) return;
    // Rewinds only what had run out: of 8 frames played forwards, 7 + 1 is no frame, so it starts
    // at 0, while one paused at 3 goes on from there.
    if (!IsEnabled() && !loop && !HasFrame(frameIndex + Step())) GoToFirst();
    SetEnabled(true);
    ShowCurrentFrame();
}

void UI2DSpriteAnimation::ResetToBeginning() {
    GoToFirst();
    ShowCurrentFrame();
}

void UI2DSpriteAnimation::Update() {
    if (frames.empty()) return SetEnabled(false);
    // At most one step is taken in an Update, so a slow frame delays the animation and skips no
    // pictures.
    if (framerate == 0 || Now() <= update_) return;
    const int next = frameIndex + Step();
    // frameIndex stays on the last frame, by which Play later knows that the end was reached.
    if (!loop && !HasFrame(next)) return SetEnabled(false);
    // Only a looping animation gets here with an index outside the list.
    frameIndex = UIMath::WrapIndex(next, static_cast<int>(frames.size()));
    ShowCurrentFrame();
}

void UI2DSpriteAnimation::ShowCurrentFrame() {
    if (!engineSprite_ && !widgetSprite_) {
        engineSprite_ = GetNode().GetComponent<engine::SpriteRenderer>();
        widgetSprite_ = GetNode().GetComponent<UI2DSprite>();
        if (!engineSprite_ && !widgetSprite_) return SetEnabled(false);
    }
    // Counted from now, not from the time that was due: 20 frames a second give 0.05 seconds.
    // Negative rates need the absolute value, or the next frame would be due at once.
    if (framerate != 0) update_ = Now() + std::abs(1.0 / framerate);
    // frameIndex is public and may lie outside the list; the picture then stays as it is.
    if (!HasFrame(frameIndex)) return;
    const engine::Handle<engine::Sprite> frame = frames[static_cast<std::size_t>(frameIndex)];
    if (engineSprite_)
        engineSprite_->sprite = frame;
    else
        widgetSprite_->nextSprite = frame;
}

}  // namespace ui
