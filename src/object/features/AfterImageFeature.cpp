/*
 * Takes a picture of the target's skinned meshes at each interval and draws the pictures until
 * their time is over. Update drives it all: Take bakes the current pose into a snapshot, and Show
 * draws each one or reports that it has ended. Snapshots move between shown_ and free_, so their
 * meshes are used again. SetTarget destroys them along with the material, and must come before
 * Update has any effect.
 */
#include "object/features/AfterImageFeature.h"

#include <algorithm>
#include <utility>

#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "render/graph/GraphManager.h"

namespace object {

ENGINE_DEFINE(AfterImageFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.AfterImageFeature") {}

namespace {
constexpr int kAfterImageShader = 30005;
}

SkinnedAfterImage::~SkinnedAfterImage() {
    SetTarget(nullptr);
}

void SkinnedAfterImage::End(const std::vector<Snapshot>& snapshots) {
    // Handles don't destroy what they point to, so the meshes must be ended by hand.
    for (const Snapshot& snapshot : snapshots)
        for (const Part& part : snapshot.parts) engine::Destroy(part.mesh);
}

void SkinnedAfterImage::SetTarget(engine::Node* target) {
    End(std::exchange(shown_, {}));
    End(std::exchange(free_, {}));
    engine::Destroy(std::exchange(material_, {}));
    // An empty list makes the next Take gather the renderers of the new target.
    renderers_.clear();
    target_ = target;
}

void SkinnedAfterImage::Clear() {
    // The meshes are kept for later pictures; SetTarget is what destroys them.
    std::ranges::move(std::exchange(shown_, {}), std::back_inserter(free_));
}

void SkinnedAfterImage::Update() {
    if (!settings.enable || !target_) return;
    sinceLast_ += engine::Time::DeltaTime();
    // With an interval of 0.2 and frames of 0.06 seconds, the sum passes it at 0.24 in the fourth
    // frame. The count then starts from 0, and the extra 0.04 is dropped.
    if (sinceLast_ > settings.interval) {
        sinceLast_ = 0;
        Take();
    }
    // Show draws while the list is being sorted. Those still alive stay in front in their old
    // order, and the finished ones go to free_.
    const auto over =
        std::stable_partition(shown_.begin(), shown_.end(), [this](Snapshot& each) { return Show(each); });
    std::move(over, shown_.end(), std::back_inserter(free_));
    shown_.erase(over, shown_.end());
}

void SkinnedAfterImage::Take() {
    if (!material_) {
        const auto shader =
            render::GraphManager::Instance ? render::GraphManager::Instance->GetShader(kAfterImageShader) : nullptr;
        // Leaves before a free snapshot is taken, and tries again after the next interval.
        if (!shader) return;
        material_ = engine::Create<engine::Material>(shader.Get());
    }
    // Inactive renderers are gathered too, since each is checked anew for every picture and may be
    // switched on later.
    if (renderers_.empty())
        for (engine::SkinnedMeshRenderer* renderer :
             target_->GetComponentsInChildren<engine::SkinnedMeshRenderer>(true))
            renderers_.emplace_back(renderer);
    Snapshot snapshot;
    if (!free_.empty()) {
        snapshot = std::move(free_.back());
        free_.pop_back();
    }
    snapshot.parts.resize(renderers_.size());
    snapshot.position = target_->GetTransform().Position();
    snapshot.time = engine::Time::RealSeconds();
    snapshot.duration = settings.duration;
    snapshot.tint = settings.mixColor;
    for (std::size_t i = 0; i < renderers_.size(); ++i) {
        Part& part = snapshot.parts[i];
        engine::SkinnedMeshRenderer* renderer = renderers_[i].Get();
        const bool isSeen = renderer && renderer->IsEnabled() && renderer->GetNode().ActiveInHierarchy() &&
                            renderer->GetTransform().IsChildOf(target_->GetTransform());
        if (!part.mesh) part.mesh = engine::Create<engine::Mesh>();
        if (!isSeen) {
            // A reused mesh would still show its old pose. The part itself stays, so that index i
            // goes on matching renderers_[i].
            part.mesh->Clear();
            continue;
        }
        renderer->BakeMesh(*part.mesh);
        const engine::Material* look = renderer->SharedMaterial();
        part.texture = look ? look->MainTexture() : nullptr;
        const engine::Transform& place = renderer->GetTransform();
        // Scale is left at one, so the matrix carries place and rotation alone.
        part.place = engine::Matrix4x4::TRS(place.Position(), place.Rotation(), engine::kOne);
    }
    shown_.push_back(std::move(snapshot));
}

bool SkinnedAfterImage::Show(Snapshot& snapshot) const {
    const auto age = static_cast<float>(engine::Time::RealSeconds() - snapshot.time);
    if (age > snapshot.duration || snapshot.duration <= 0) return false;
    // A picture that lies on the target isn't drawn and doesn't fade, but its age runs on.
    if (engine::Distance(snapshot.position, target_->GetTransform().Position()) < 0.001f) return true;
    // The factor applies to the alpha left from the last drawn frame. With a duration of 1, an
    // alpha of 1 becomes 0.9 at age 0.1, and 0.72 at age 0.2.
    snapshot.tint.a *= 1 - age / snapshot.duration;
    engine::MaterialPropertyBlock look;
    look.SetColor("_Color", snapshot.tint);
    for (const Part& part : snapshot.parts) {
        look.SetTexture("_MainTex", part.texture);
        engine::Graphics::DrawMesh(part.mesh, part.place, material_, {.layer = target_->layer}, &look);
    }
    return true;
}

void AfterImageFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    AfterImageSlot::CopyTo(target, copyFlag);
    auto* other = dynamic_cast<AfterImageFeature*>(target);
    if (!other) return;
    // The target keeps its own alpha: settings with alpha 1 copied onto one with 0.5 bring their
    // color but leave 0.5.
    const float alpha = other->trail_.settings.mixColor.a;
    other->trail_.settings = trail_.settings;
    other->trail_.settings.mixColor.a = alpha;
}

}  // namespace object
