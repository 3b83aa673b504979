/*
 * Plays picture animations for a figure seen from eight directions. An animation's resource is
 * loaded at the first request in EnsureClip; its arrival wakes the player, and PlayClip hands the
 * controller to the animator. A rotation becomes an index from 0 to 7, from which ShowFacing
 * derives the state, the mirroring, the offset and the sort order. Layers are linked players that
 * get the same animation and direction passed on.
 */
#include "object/flat/DirSpriteObject2D.h"

#include <cmath>
#include <string>
#include <utility>

#include "core/config/ScreenConfig.h"
#include "engine/log/Log.h"
#include "resource/kinds/AnimationCsv.h"

namespace object {

ENGINE_DEFINE(DirSpriteObject2D, Object2DAnimPlayer, "Tessark.ObjectSystem.Object2D.DirSpriteObject2D") {}

namespace {

template <class Offset>
SpriteOffsetPoint At(const std::vector<Offset>& offsets, int place) {
    // A list may be shorter than the arts 0 to 4; a missing entry gives a default offset.
    if (place >= std::ssize(offsets)) return {};
    return offsets[static_cast<std::size_t>(place)];
}

}  // namespace

void DirSpriteObject2D::OnBound() {
    Object2DAnimPlayer::OnBound();
    animator_ = GetNode()->GetComponentInChildren<engine::Animator>(true);
    sprite_ = GetNode()->GetComponentInChildren<engine::SpriteRenderer>(true);
    if (!animator_ && sprite_) animator_ = GetNode()->AddComponent<engine::Animator>();
    // PlaceBeside moves this node, and with it all parts mapped to it here. Without a foot the
    // parts stay unmapped.
    foot_ = GetNode()->GetTransform().Find("foot");
    // Whatever hangs on it stands on its foot.
    for (int part = 0; foot_ && part < static_cast<int>(Part::eMax_Bone); ++part)
        SetPartNode(static_cast<Part>(part), &foot_->GetNode());
    if (animator_ && !sprite_) engine::Log::Error("Sprite System.Object can not find sprite renderer!");
}

// Removes the picture the node came with, so that a new layer doesn't show it before its first
// animation.
void DirSpriteObject2D::HideUntilPlaying() {
    if (sprite_ && !IsStarted()) sprite_->sprite = {};
}

void DirSpriteObject2D::Destroy() {
    animations_.clear();
    Object2DAnimPlayer::Destroy();
}

// ---- Animations ----

const SpriteAnimResource* DirSpriteObject2D::FindResource(int animation) const {
    // Null has three causes: never requested, still loading, or a resource of another kind. Asking
    // here doesn't start a load.
    const auto found = animations_.find(animation);
    if (found == animations_.end() || !found->second.IsThere()) return nullptr;
    return dynamic_cast<const SpriteAnimResource*>(found->second.Get());
}

bool DirSpriteObject2D::EnsureClip(int animation) {
    const int id = GetClipResId(animation);
    if (id == 0) return false;
    // The entry is made before the resource arrives, so repeated requests while it loads don't
    // start a second load. Until then the result is false.
    const auto [own, isNew] = animations_.try_emplace(animation);
    if (isNew) {
        const int stand = GetClipResId(resource::AnimationCsv::GetStandAnimId());
        own->second.Load({.id = id, .userData = stand != 0 && stand != id ? engine::Value(stand) : engine::Value()},
                         {this, &DirSpriteObject2D::OnAnimResourceLoaded});
    }
    return HasState(animation);
}

void DirSpriteObject2D::PlayClip(int animation, float, float) {
    const SpriteAnimResource* resource = FindResource(animation);
    if (!resource || !HasAnimation()) return;
    // The controller comes first, as ShowFacing plays a state by name and needs the one that has
    // it.
    animator_->SetController(resource->Controller());
    ApplySpeeds();
    ShowFacing(true);
    OnClipStarted(animation);
    // Runs over a copy, so the loop survives if a child's call changes the list of layers.
    for (Object2DAnimPlayer* child : std::vector(ChildNodes())) child->PlayAnimation(animation, 0, true, 0);
}

// Skips to the last animation of the queue, which must have at least one entry.
void DirSpriteObject2D::PlayClipQueue(const std::vector<int>& animations, float fade) {
    PlayClip(animations.back(), fade, 0);
}

void DirSpriteObject2D::ApplySpeeds() {
    if (animator_) animator_->speed = GetRate();
}

// ---- Directions ----

void DirSpriteObject2D::RotateTo(float direction, float time) {
    if (std::abs(direction - GetRotate()) < 1e-5f) return;
    SetRotate(direction);
    for (Object2DAnimPlayer* child : std::vector(ChildNodes())) child->RotateTo(direction, time);
}

void DirSpriteObject2D::ApplyDirection() {
    if (!std::isfinite(GetRotate())) return;  // a script's way of no length has none
    // Up to 22 degrees to both sides are the same direction.
    const int angle = static_cast<int>(std::fmod(GetRotate(), 360.0f)) + 360;
    // Adding 360 keeps the angle positive, as fmod keeps the sign. -90 becomes 270, and 292 / 45
    // gives 6. 350 becomes 710, and 732 / 45 gives 16, which wraps to 0. 22 still gives 0, while
    // 23 gives 1.
    direction_ = (angle + 22) / 45 % 8;
    if (GetPlayedAnimId() > 0) ShowFacing(false);  // also while the next animation is still on its way
}

SpriteOffsetPoint DirSpriteObject2D::OffsetAt(int animation, int art) const {
    const SpriteAnimResource* resource = FindResource(animation);
    return resource ? At(resource->OffsetKeys(), art) : SpriteOffsetPoint();
}

// Direction 6 plays the state "270" mirrored, with the offsets and sort order of art 2. With
// restart the state begins at time 0.
void DirSpriteObject2D::ShowFacing(bool restart) {
    if (!HasAnimation()) return;
    sprite_->flipX = direction_ > 4;
    const std::string state = std::to_string(direction_ * 45);
    restart ? animator_->Play(state, engine::Animator::kAnyLayer, 0) : animator_->Play(state);
    PlaceBeside();
    ApplySortOrder();
}

/// So that the pictures of all layers fit together.
void DirSpriteObject2D::PlaceBeside() {
    const int animation = GetPlayedAnimId();
    const float mirror = direction_ > 4 ? -1.0f : 1.0f;
    const SpriteOffsetPoint own = OffsetAt(animation, Art());
    if (const auto* parent = dynamic_cast<DirSpriteObject2D*>(ParentNode())) {
        const SpriteOffsetPoint below = parent->OffsetAt(animation, Art());
        // A layer moves by the difference to its parent's offset. With x at 12 and the parent's at
        // 5 that is 7, or -7 when mirrored; y keeps its sign.
        return SetPosXY(mirror * (own.x - below.x), own.y - below.y);
    }
    const auto reference = references_.find(animation);
    // Without a reference for this animation the foot stays where it was last put.
    if (reference == references_.end() || !foot_) return;
    const SpriteOffsetPoint from = At(reference->second, Art());
    foot_->SetLocalPosition({mirror * (own.x - from.x) / core::ScreenConfig::PixelsPerUnit,
                             (own.y - from.y) / core::ScreenConfig::PixelsPerUnit, 0});
}

// Moves nothing yet: the offsets count from the next ShowFacing on.
void DirSpriteObject2D::SetReferenceOffsets(std::map<int, std::vector<SpriteOffsetPoint>> offsets) {
    references_ = std::move(offsets);
}

void DirSpriteObject2D::SetSortOrders(const std::vector<int>* orders) {
    const bool wasLayer = !sortOrders_.empty();
    sortOrders_ = orders ? *orders : std::vector<int>();
    // Gives back the order from the info before new orders apply. With an empty list
    // ApplySortOrder returns at once, so this value stays.
    if (sprite_ && wasLayer) sprite_->sortingOrder = GetInfo()->m_nRenderParam;
    ApplySortOrder();
}

void DirSpriteObject2D::ApplySortOrder() {
    if (!sprite_ || Art() >= std::ssize(sortOrders_)) return;
    sprite_->sortingOrder = sortOrders_[static_cast<std::size_t>(Art())];
    SetPlaceAmongLayers(sprite_->sortingOrder);
}

}  // namespace object
