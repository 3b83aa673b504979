/*
 * Drives flat figures that a skeleton moves, and flat effects that play by themselves. A figure's
 * copied model first gets the skeleton's renderer entered in its option; binding then finds the
 * animation component and hooks a callback to it that feeds the shader. Animations are asked for
 * by number, looked up by name in the table, and played on track 0. The entry that the skeleton
 * returns is kept, so that later changes of speed reach it. Effects have no such entry and pass
 * their speed to their option instead.
 */
#include "object/flat/SkeletonObject2D.h"

#include "object/info/ObjectConfig.h"
#include "object/model/SceneObjectUtil.h"
#include "render/option/GameObjectOption.h"
#include "resource/kinds/AnimationCsv.h"

namespace object {

using resource::AnimationCsv;

ENGINE_DEFINE(SkeletonObject2D, BallObject2D, "Tessark.ObjectSystem.Object2D.SkeletonObject2D") {}
ENGINE_DEFINE(EffectObject2D, Object2DAnimPlayer, "Tessark.ObjectSystem.Object2D.EffectObject2D") {}

// ---- Figures with bones ----

/// Its renderer comes with the bones, not from the model. It has to be there before the figure is hidden or coloured.
engine::Node* SkeletonObject2D::CopyOf(resource::ResourceItem& model, core::CameraLayer layer) {
    engine::Node* copy = BallObject2D::CopyOf(model, layer);
    auto* figure = copy ? copy->GetComponentInChildren<resource::SkeletalAnimation>(true) : nullptr;
    if (figure && figure->GetSkeleton()) {
        auto* renderer = figure->GetNode().GetComponent<engine::MeshRenderer>();
        render::GameObjectOption& option = SceneObjectUtil::EnsureOption(*copy);
        // The option's own entry takes the renderer if it has none yet, or has this very one. If
        // another renderer sits there, the skeleton's gets a node of its own, so that neither
        // displaces the other.
        const bool isFirst = !option._op->renderer || option._op->renderer == renderer;
        (isFirst ? *option._op : option.AddNode(figure->GetNode().name)).AddPart(*renderer);
        option.PutSpritesLast();
    }
    return copy;
}

void SkeletonObject2D::OnBound() {
    BallObject2D::OnBound();
    figure_ = GetNode()->GetComponentInChildren<resource::SkeletalAnimation>(true);
    // The callback points to this object, so Destroy has to take it off again.
    if (figure_) figure_->onUpdated = {this, &SkeletonObject2D::ApplyShaderParams};
}

void SkeletonObject2D::ApplyInfo() {
    // Cleared before the base applies the new info, so that the lean of an earlier one doesn't
    // stay.
    params_ = {};
    BallObject2D::ApplyInfo();
}

// The destructor calls this as well, so it can run twice on one object.
void SkeletonObject2D::Destroy() {
    if (figure_) figure_->onUpdated = {};
    playing_ = nullptr;
    BallObject2D::Destroy();
}

void SkeletonObject2D::ApplyShaderParams(engine::MeshRenderer& renderer) {
    engine::Material* material = renderer.GetMaterial();
    if (!material || !GetNode()) return;
    const engine::Vector3 place = GetNode()->GetTransform().Position();
    material->SetVector("_Params", params_);
    material->SetVector("_WorldPos", {place.x, place.y, place.z, 0});
}

// Null without a skeleton, for numbers from 0 down, for those past the table, and for names that
// the skeleton lacks. HasState and GetClipLength both rest on it.
const engine::SkeletonData::Motion* SkeletonObject2D::FindMotion(int animation) const {
    if (!HasAnimation() || animation <= 0 || animation >= AnimationCsv::GetAnimCount()) return nullptr;
    return figure_->GetSkeleton()->Data().FindMotion(AnimationCsv::GetAnimName(animation));
}

// An unknown animation gives -1. A motion of length 1.2 gives 1.2, but 10,000,000 if its flag is
// set, the same flag that PlayClip hands to SetMotion.
float SkeletonObject2D::GetClipLength(int animation) const {
    constexpr float kEndless = 10'000'000;
    const engine::SkeletonData::Motion* motion = FindMotion(animation);
    if (!motion) return -1;
    return AnimationCsv::GetAnimFlag(animation) ? kEndless : motion->length;
}

void SkeletonObject2D::ApplySpeeds() {
    if (playing_) playing_->timeScale = GetRate();
}

/// What plays already goes on.
void SkeletonObject2D::PlayClip(int animation, float fade, float startTime) {
    constexpr float kNoFade = 0.01f;
    const std::string name = AnimationCsv::GetAnimName(animation);
    engine::Skeleton* skeleton = HasAnimation() ? figure_->GetSkeleton() : nullptr;
    // The kept entry must also be the current one on track 0. A queued one that hasn't begun yet,
    // or one that has been replaced, doesn't stop the call.
    if (!skeleton || (playing_ && skeleton->Current(0) == playing_ && playing_->motion == name)) return;
    playing_ = skeleton->SetMotion(0, name, AnimationCsv::GetAnimFlag(animation));
    if (!playing_) return;
    // Fades of 0.01 or less count as none: 0.01 becomes 0, while 0.2 stays 0.2.
    playing_->mixDuration = fade > kNoFade ? fade : 0;
    playing_->trackTime = startTime;
    ApplySpeeds();
}

// The list must not be empty, as its first animation is read unchecked. That one starts at once
// with the fade; the others line up behind it on the same track, and unknown ones are left out.
void SkeletonObject2D::PlayClipQueue(const std::vector<int>& animations, float fade) {
    PlayClip(animations.front(), fade, 0);
    for (std::size_t i = 1; i < animations.size(); ++i)
        if (HasState(animations[i]))
            playing_ = figure_->GetSkeleton()->AddMotion(0, AnimationCsv::GetAnimName(animations[i]),
                                                         AnimationCsv::GetAnimFlag(animations[i]));
}

// ---- Effects ----

void EffectObject2D::ApplyInfo() {
    Object2DAnimPlayer::ApplyInfo();
    GetOption()->RestartControllers();
}
void EffectObject2D::ApplySpeed() {
    Object2DAnimPlayer::ApplySpeed();
    EffectObjectWrapper::SetSpeed(*GetOption(), UpdateScale());
}

EffectObject2DFactory::EffectObject2DFactory() : EffectObjectFactory(core::ObjectType::eEffectObject2D, "eff2d") {
    constexpr int kCached = 32;
    // With caching of effects switched off, the limit is 0. The setting is read once, when the
    // factory is made.
    SetCacheMax(ObjectConfig::s_bCacheEffect ? kCached : 0);
}

std::shared_ptr<DisplayElement> EffectObject2DFactory::NewObject(std::uint32_t id,
                                                                 std::shared_ptr<render::DisplayInfo> info,
                                                                 const DisplayCreateCallback& onCreated) {
    return std::make_shared<EffectObject2D>(id, std::move(info), GetObjectType(), onCreated);
}

}  // namespace object
