#pragma once

#include "object/flat/Object2DAnimPlayer.h"
#include "object/node/EffectObjectWrapper.h"
#include "resource/components/SkeletalAnimation.h"

namespace object {

/// A flat figure that bones move. Its model holds all of its animations, under their names in the table of animations.
class SkeletonObject2D : public BallObject2D {
    ENGINE_TYPE(SkeletonObject2D);

public:
    using BallObject2D::BallObject2D;
    ~SkeletonObject2D() override { SkeletonObject2D::Destroy(); }

    /// Where its pictures lean, and how much: see WarpFeature.
    void SetShaderParams(engine::Vector4 params) { params_ = params; }

    bool HasAnimation() const override { return figure_ && figure_->GetSkeleton(); }
    bool HasState(int animation) const override { return FindMotion(animation) != nullptr; }
    float GetClipLength(int animation) const override;
    void Destroy() override;

protected:
    engine::Node* CopyOf(resource::ResourceItem& model, core::CameraLayer layer) override;
    void OnBound() override;
    void ApplyInfo() override;
    bool EnsureClip(int animation) override { return HasState(animation); }
    void ApplySpeeds() override;
    void PlayClip(int animation, float fade, float startTime) override;
    void PlayClipQueue(const std::vector<int>& animations, float fade) override;

private:
    const engine::SkeletonData::Motion* FindMotion(int animation) const;
    void ApplyShaderParams(engine::MeshRenderer& renderer);

    engine::Handle<resource::SkeletalAnimation> figure_;
    engine::Skeleton::Entry playing_;
    engine::Vector4 params_;
};

/// An effect of flat games. It plays by itself: nobody can ask for an animation.
class EffectObject2D : public Object2DAnimPlayer {
    ENGINE_TYPE(EffectObject2D);

public:
    using Object2DAnimPlayer::Object2DAnimPlayer;
    bool HasAnimation() const override { return false; }
    float GetClipLength(int) const override { return 0; }
    /// Those that share a limit are counted each frame.
    bool IsIdle() const override { return ROVMask() == 0 && Object2DAnimPlayer::IsIdle(); }

protected:
    void ApplyInfo() override;
    void ApplySpeed() override;
};

class EffectObject2DFactory : public EffectObjectFactory {
public:
    EffectObject2DFactory();

protected:
    std::shared_ptr<DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                              const DisplayCreateCallback& onCreated) override;
};

}  // namespace object
