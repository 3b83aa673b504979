#pragma once

#include <map>

#include "engine/motion/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "object/flat/Object2DAnimPlayer.h"
#include "object/flat/SpriteAnimResource.h"

namespace object {

/// A figure made of pictures for eight directions. It never turns its node but shows the pictures of the direction that
/// is nearest, "0" to "315"; those to the right are the left ones, mirrored.
///
/// Each animation is a resource of its own, with the states of an animator. Layers follow what their parent plays.
class DirSpriteObject2D : public Object2DAnimPlayer {
    ENGINE_TYPE(DirSpriteObject2D);

public:
    using Object2DAnimPlayer::Object2DAnimPlayer;
    ~DirSpriteObject2D() override { DirSpriteObject2D::Destroy(); }

    /// 0 to 7, in steps of 45 degrees.
    int Direction() const { return direction_; }
    /// The child "foot", on which others stand. None where it has none.
    engine::Transform* FootTransform() const { return foot_.Get(); }
    /// Of each animation, by direction from 0 to 4: the foot moves as far as the pictures differ from these.
    void SetReferenceOffsets(std::map<int, std::vector<SpriteOffsetPoint>> offsets);
    void SetSortOrders(const std::vector<int>* orders) override;

    void HideUntilPlaying() override;
    bool HasAnimation() const override { return animator_ && sprite_; }
    bool HasState(int animation) const override { return FindResource(animation) != nullptr; }
    float GetClipLength(int) const override { return 1; }
    /// At once.
    void RotateTo(float direction, float time) override;
    void Destroy() override;

protected:
    void OnBound() override;
    bool EnsureClip(int animation) override;
    void ApplySpeeds() override;
    void PlayClip(int animation, float fade, float startTime) override;
    void PlayClipQueue(const std::vector<int>& animations, float fade) override;
    void ApplyDirection() override;
    void ApplyRotation() override { ApplyDirection(); }

private:
    /// Null while it isn't loaded.
    const SpriteAnimResource* FindResource(int animation) const;
    void OnAnimResourceLoaded() { Wake(); }
    void ShowFacing(bool restart);
    void PlaceBeside();
    void ApplySortOrder();
    SpriteOffsetPoint OffsetAt(int animation, int art) const;
    /// The direction whose pictures it shows.
    int Art() const { return direction_ > 4 ? 8 - direction_ : direction_; }

    engine::Handle<engine::Animator> animator_;
    engine::Handle<engine::SpriteRenderer> sprite_;
    engine::Handle<engine::Transform> foot_;
    std::map<int, resource::ResourceRef> animations_;
    std::map<int, std::vector<SpriteOffsetPoint>> references_;
    std::vector<int> sortOrders_;
    int direction_ = 0;
};

}  // namespace object
