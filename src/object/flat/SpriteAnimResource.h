#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/AnimatorController.h"
#include "resource/items/ResourceItem.h"

namespace object {

/// How far a picture lies beside its figure's place. Files have pixels, "64_-128|"; here they are units of the world.
struct SpriteOffsetPoint {
    float x = 0, y = 0;

    /// What is malformed reads as 0. A piece counts only with "|" behind it.
    static std::vector<SpriteOffsetPoint> ParseList(std::string_view text);
    static std::string ListToText(const std::vector<SpriteOffsetPoint>& points);
};
/// The same with a time: "64_-128_0.5|".
struct SpriteOffsetKey : SpriteOffsetPoint {
    float time = 0;
    static std::vector<SpriteOffsetKey> ParseList(std::string_view text);
};

/// One animation of a sprite figure: a controller with a state for each direction, which all share, and where the
/// pictures of each lie. The first byte of the record's m_ResExr is the animation's number.
class SpriteAnimResource : public resource::ResourceItem {
    ENGINE_TYPE(SpriteAnimResource);

public:
    explicit SpriteAnimResource(resource::ResInfoPtr info);
    int AnimationIndex() const { return animation_; }
    /// By direction; see DirSpriteObject2D.
    const std::vector<SpriteOffsetKey>& OffsetKeys() const { return offsets_; }
    /// None until it is loaded.
    engine::Handle<engine::AnimatorController> Controller() const { return controller_; }

    resource::ResFormat Format() const override;
    void OnAssetLoaded(engine::Object* asset) override;
    bool Parse() override { return IsLoaded(); }
    bool IsLoaded() const override { return static_cast<bool>(controller_); }
    engine::Value Instantiate(core::CameraLayer) override { return controller_; }

protected:
    void ReleaseAssets() override { controller_ = {}; }

private:
    int animation_;
    std::vector<SpriteOffsetKey> offsets_;
    engine::Handle<engine::AnimatorController> controller_;
};

}  // namespace object
