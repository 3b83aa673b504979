#pragma once

#include <array>
#include <memory>
#include <vector>

#include "object/floating/FloatSprites.h"

namespace object {

class DisplayObject;
class Image3DText;

/// One thing that a holder carries over the screen.
class Image3DObject {
public:
    virtual ~Image3DObject() = default;

    /// The holder's place, in pixels, and the own one as seen from there. Without a screen position it isn't seen.
    void SetScreenPosition(std::optional<engine::Vector2> position) { screen_ = position; }
    void SetLocalPosition(engine::Vector2 position) { local_ = position; }
    virtual void Update(float /*deltaTime*/) {}
    virtual void FillBatches(FloatLayers& /*layers*/) const {}

protected:
    bool IsSeen() const { return screen_.has_value(); }
    engine::Vector2 Position() const { return screen_.value_or(engine::Vector2()) + local_; }

private:
    std::optional<engine::Vector2> screen_ = engine::Vector2();
    engine::Vector2 local_;
};

/// One made of pictures of the atlas that its type has.
class ImageQuadObject : public Image3DObject {
public:
    explicit ImageQuadObject(core::CombineType type) { group_.eType = type; }
    core::CombineType CombineType() const { return group_.eType; }
    void Update(float deltaTime) override;
    void FillBatches(FloatLayers& layers) const override;

protected:
    ImageQuadGroup group_;
};

/// Pictures one after another. The middle of each is at its place.
class Image3DFrameEffect : public ImageQuadObject {
public:
    using ImageQuadObject::ImageQuadObject;

    int FPS = 30;
    bool MLoop = true;
    bool IsFinished = false;
    int FrameIndex() const { return frame_; }
    /// Numbers of pictures. Unknown ones are logged and left out.
    void SetClipData(const std::vector<int>& sprites);
    void Play();
    /// One that doesn't loop shows its first picture in the end.
    void Update(float deltaTime) override;

private:
    void ShowFrame();

    std::vector<std::shared_ptr<const FloatSpriteInfo>> frames_;
    int frame_ = 0;
    float waited_ = 0;
    bool isPlaying_ = false;
};

/// One picture, which begins at its place and has its middle at that height.
class Image3DSprite : public ImageQuadObject {
public:
    using ImageQuadObject::ImageQuadObject;
    int SpriteIndex() const { return sprite_; }
    /// An unknown one changes nothing that is seen.
    void SetSpriteIndex(int sprite);

protected:
    virtual void ShowSprite(const FloatSpriteInfo& info);

private:
    int sprite_ = 0;
};

/// A picture that keeps its borders when it grows. Its lower left corner is at its place.
class Image3DSlicedSprite : public Image3DSprite {
public:
    using Image3DSprite::Image3DSprite;

    /// Pixels. It is never smaller than its picture: less is ignored.
    int Width() const { return width_; }
    int Height() const { return height_; }
    void SetWidth(int width);
    void SetHeight(int height);

protected:
    void ShowSprite(const FloatSpriteInfo& info) override;

private:
    void Arrange();

    std::shared_ptr<const FloatSpriteInfo> info_;
    int width_ = 0, height_ = 0;
};

/// A picture, and over it another one that is shown from its left edge on as far as the value says.
class Image3DProgressBar : public ImageQuadObject {
public:
    using ImageQuadObject::ImageQuadObject;

    /// Numbers of pictures. It isn't seen before it has both.
    int SpriteIndex() const { return sprites_[0]; }
    int StrPreSprite() const { return sprites_[1]; }
    void SetSpriteIndex(int base) { SetSprite(0, base); }
    void SetStrPreSprite(int fill) { SetSprite(1, fill); }

    /// 0 to 1. With mode 1 it gets there in some seconds, else at once.
    void SetValue(float value, int mode = 0, float duration = 0);
    void Update(float deltaTime) override;

private:
    void SetSprite(std::size_t layer, int sprite);

    std::array<int, 2> sprites_{-1, -1};
    std::array<std::shared_ptr<const FloatSpriteInfo>, 2> infos_;
    float value_ = 1, shown_ = 1, from_ = 1;
    float elapsed_ = 0, duration_ = 0;
};

/// Carries things over the screen, above a figure or a point of the world.
///
///     auto holder = FloatStringManager::Instance->CreateHolder();
///     holder->SetTarget(hero, core::eBoneName::eHead, {0, 0.5f, 0});
///     holder->AddProgressBar(bar);
class Image3DHolder {
public:
    void AddFrameEffect(std::shared_ptr<Image3DFrameEffect> effect) { Add(0, std::move(effect)); }
    void AddSprite(std::shared_ptr<Image3DSprite> sprite) { Add(1, std::move(sprite)); }
    void AddText(std::shared_ptr<Image3DText> text);
    void AddProgressBar(std::shared_ptr<Image3DProgressBar> bar) { Add(3, std::move(bar)); }

    /// Follows the mount point, or the figure where it has none, also through changes of its model. Without a figure it
    /// stands at the offset.
    void SetTarget(const DisplayObject* target, core::eBoneName mountPoint, engine::Vector3 offset);
    void Update(float deltaTime);
    /// Frame effects first, progress bars on top.
    void FillBatches(FloatLayers& layers) const;

private:
    void Add(std::size_t kind, std::shared_ptr<Image3DObject> object) { objects_[kind].push_back(std::move(object)); }

    std::array<std::vector<std::shared_ptr<Image3DObject>>, 4> objects_;
    std::weak_ptr<const DisplayObject> target_;
    core::eBoneName mountPoint_ = core::eBoneName::eMax_Bone;
    engine::Vector3 anchor_, offset_;
};

}  // namespace object
