/*
 * Gives flat figures two effects: a disc that shows the view range, and a lean of the pictures.
 * The disc is made when first placed, which needs a model; until then Apply just keeps its values
 * and Update tries again. The lean moves from a start to a target within a duration, and while
 * active its present state goes to a SkeletonObject2D as shader parameters.
 */
#include "object/flat/FlatFeatures.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "object/display/DisplayObject.h"
#include "object/flat/SkeletonObject2D.h"

namespace object {

using engine::Vector2;
using engine::Vector3;

ENGINE_DEFINE(ViewMaskFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.ViewMaskFeature") {}
ENGINE_DEFINE(WarpFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.WarpFeature") {}

namespace {

constexpr int kDiscLayer = 14;

/// One unit wide, for all discs.
engine::Handle<engine::Mesh> DiscMesh() {
    // Made at first use and shared by all discs, so a feature's Destroy must not destroy it.
    static engine::Handle<engine::Mesh> shared;
    if (shared) return shared;
    constexpr int kCorners = 100;
    std::vector<Vector3> corners;
    std::vector<int> triangles;
    // A fan of 100 corners at radius 0.5 around a center, which is added last as index 100. The
    // modulo closes the circle: the last triangle is 99, 0, 100.
    for (int i = 0; i < kCorners; ++i) {
        const float angle = static_cast<float>(i) * 2 * engine::kPi / kCorners;
        corners.push_back({std::sin(angle) / 2, std::cos(angle) / 2, 0});
        for (int corner : {i, (i + 1) % kCorners, kCorners}) triangles.push_back(corner);
    }
    corners.push_back({});
    shared = engine::Create<engine::Mesh>();
    shared->SetVertices(corners);
    shared->SetTriangles(triangles);
    return shared;
}

/// The short way round, while its length changes evenly.
Vector2 TurnTo(Vector2 from, Vector2 to, float part) {
    const float start = std::atan2(from.y, from.x), end = std::atan2(to.y, to.x);
    // The remainder picks the shorter arc. From 170 to -170 degrees the difference of -340 becomes
    // 20, so halfway lies 180, not 0.
    const float angle = start + std::remainder(end - start, 2 * engine::kPi) * part;
    const float length = engine::Lerp(std::hypot(from.x, from.y), std::hypot(to.x, to.y), part);
    return Vector2{std::cos(angle), std::sin(angle)} * length;
}

}  // namespace

// ---- How far it sees ----

void ViewMaskFeature::MakeDisc() {
    disc_ = engine::Create<engine::Node>("viewRange");
    disc_->layer = kDiscLayer;
    material_ = engine::Create<engine::Material>(engine::Shader::Find("tessark/2d/effect/view_mask"));
    disc_->AddComponent<engine::MeshFilter>()->SetSharedMesh(DiscMesh());
    disc_->AddComponent<engine::MeshRenderer>()->SetMaterial(material_);
    // Takes over a SetActive that came before there was a disc.
    disc_->SetActive(isActive_);
}

void ViewMaskFeature::SetActive(bool on) {
    isActive_ = on;
    if (disc_) disc_->SetActive(on);
}

void ViewMaskFeature::Apply(float range, float edge) {
    range_ = range;
    edge_ = edge;
    if (IsInited()) Place();
}

void ViewMaskFeature::Place() {
    if (!disc_) MakeDisc();
    isPlaced_ = true;
    constexpr float kLeast = 0.001f;
    // The lower limits keep the divisions by size and edge below from dividing by zero.
    const float size = std::max(displayObject()->GetDisplaySize().x, kLeast), edge = std::max(edge_, kLeast);
    // The range counts from the figure's rim on both sides: a size of 2 and a range of 3 give a
    // width of 8.
    const float width = 2 * range_ + size;
    engine::Transform& place = disc_->GetTransform();
    place.SetParent(&Handle()->GetNode()->GetTransform(), false);
    place.SetLocalPosition({});
    place.SetLocalEulerAngles({});
    // Undoes the figure's own scale of size / (2 * base), which the disc inherits. With base 0.5,
    // size 2 and width 8 the local scale is 4; times the figure's 2 that makes 8.
    place.SetLocalScale(displayObject()->GetBaseSize() * (2 / size * width));
    // The radius at which the soft edge begins: a width of 8 and an edge of 0.5 give 3.5, and the
    // parameters 3.5, 2 and 7.
    const float inner = width / 2 - edge;
    material_->SetVector("_Param", {inner, 1 / edge, inner / edge, 0});
}

void ViewMaskFeature::Update(float, float) {
    if (!isPlaced_ && IsInited()) Place();
}

/// It waits for the next model.
void ViewMaskFeature::OnDisplayChanged(int) {
    isPlaced_ = false;
    // Takes the disc off the old model's node, so that it can be reused under the next one.
    if (disc_) disc_->GetTransform().SetParent(nullptr, false);
}

void ViewMaskFeature::Destroy() {
    engine::DestroyImmediate(disc_);
    engine::DestroyImmediate(material_);
    ObjectFeature::Destroy();
}

void ViewMaskFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    ObjectFeature::CopyTo(target, copyFlag);
    auto* other = dynamic_cast<ViewMaskFeature*>(target);
    if (!other) return;
    // Goes through Apply, so a target that has its model places its disc at once.
    other->Apply(range_, edge_);
    other->SetActive(isActive_);
}

// ---- Wind ----

void WarpFeature::SetWarp(float x, float y, float strength, float duration) {
    constexpr float kStill = 0.01f;
    from_ = now_;
    // The wind comes from x and y, so the pictures lean the opposite way.
    to_ = {{-x, -y}, strength};
    // With almost no lean yet, it starts in the target direction and only grows, instead of
    // swinging round from an old one.
    if (now_.strength < kStill) from_.offset = to_.offset;
    wanted_ = strength;
    duration_ = duration;
    elapsed_ = 0;
}

void WarpFeature::SetEnabled(bool on) {
    // Switching off leaves the feature active, so that Update can still fade the lean out. The
    // wanted strength is kept for switching on again.
    isActive_ = isActive_ || on;
    from_.strength = now_.strength;
    to_.strength = on ? wanted_ : 0;
    elapsed_ = 0;
}

void WarpFeature::Update(float, float deltaTime) {
    constexpr float kNothing = 0.001f;
    if (!isActive_) return;
    elapsed_ += deltaTime;
    // A duration of 0 never gets to the division and takes the target at once.
    if (elapsed_ < duration_) {
        const float part = elapsed_ / duration_;
        now_ = {TurnTo(from_.offset, to_.offset, part), engine::Lerp(from_.strength, to_.strength, part)};
    } else {
        now_ = to_;
    }
    // Both must be near zero, or a lean that is just starting would stop. The parameters are still
    // sent once after this, so the figure gets the final state.
    if (now_.strength < kNothing && to_.strength < kNothing) isActive_ = false;
    if (auto* figure = dynamic_cast<SkeletonObject2D*>(Handle().get())) figure->SetShaderParams(Params());
}

void WarpFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    ObjectFeature::CopyTo(target, copyFlag);
    auto* other = dynamic_cast<WarpFeature*>(target);
    if (!other) return;
    other->now_ = now_;
    other->from_ = from_;
    other->to_ = to_;
    other->wanted_ = wanted_;
    other->duration_ = duration_;
    other->elapsed_ = elapsed_;
    other->isActive_ = isActive_;
}

}  // namespace object
