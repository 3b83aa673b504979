/*
 * Draws a ribbon behind a moving node, plain for trails, wobbling and fading for smoke. Update
 * takes the node's place at intervals, drops places that are too old or too many, and writes the
 * rest into a mesh of fixed size: places go into the normals, sides and half widths into the
 * tangents. Virtual calls let the derived classes choose side, colours, widths and texture
 * stretch. OnEnable must first get a slot in a count shared by the class, and after Reset the next
 * Update sets the ribbon up again.
 */
#include "render/ribbons/TrailBehaviour.h"

#include <algorithm>
#include <cmath>

#include "core/config/GameConfig.h"
#include "core/enums/ObjectTypes.h"
#include "core/log/FrameworkLog.h"
#include "core/math/MathEx.h"
#include "core/service/QualityLevel.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"

namespace render {

using core::GameConfig;
using engine::Color;
using engine::Vector3;
using engine::Vector4;

ENGINE_DEFINE(RibbonBehaviour, EffectMaterilBehaviour, "Tessark.RenderSystem.SpeEffect.RibbonBehaviour") {
    type.Stored("billBoard", &RibbonBehaviour::billBoard)
        .Stored("minVertexDistance", &RibbonBehaviour::minVertexDistance)
        .Stored("Time", &RibbonBehaviour::Time)
        .Stored("segementNum", &RibbonBehaviour::segementNum)
        .Stored("width", &RibbonBehaviour::width)
        .Stored("colors", &RibbonBehaviour::colors)
        .Stored("AutoDestruct", &RibbonBehaviour::AutoDestruct)
        .Stored("UVForceExpand", &RibbonBehaviour::UVForceExpand)
        .Stored("AutoResetDistance", &RibbonBehaviour::AutoResetDistance)
        .Method("Reset", &RibbonBehaviour::Reset);
}
ENGINE_DEFINE(TrailBehaviour, RibbonBehaviour, "Tessark.RenderSystem.SpeEffect.TrailBehaviour") {}
ENGINE_DEFINE(SmokeTrailBehaviour, RibbonBehaviour, "Tessark.RenderSystem.SpeEffect.SmokeTrailBehaviour") {
    type.Stored("WidthDecline", &SmokeTrailBehaviour::WidthDecline)
        .Stored("GlobalAlphaDecline", &SmokeTrailBehaviour::GlobalAlphaDecline)
        .Stored("SegmentAlphaDecline", &SmokeTrailBehaviour::SegmentAlphaDecline)
        .Stored("WidthShakeStrong", &SmokeTrailBehaviour::WidthShakeStrong)
        .Stored("WidthSinShake", &SmokeTrailBehaviour::WidthSinShake)
        .Stored("WidthShakeIngoreY", &SmokeTrailBehaviour::WidthShakeIngoreY)
        .Stored("WidthSinCycle", &SmokeTrailBehaviour::WidthSinCycle)
        .Stored("WidthShakeSpeed", &SmokeTrailBehaviour::WidthShakeSpeed)
        .Stored("StartRandomAngle", &SmokeTrailBehaviour::StartRandomAngle);
}

// ---- What they have in common ----

RibbonBehaviour::RibbonBehaviour()
    : width(std::make_shared<engine::Curve>(
          std::vector<engine::Keyframe>{{.time = 0, .value = 1}, {.time = 1, .value = 1}})),
      colors(std::make_shared<engine::Gradient>()) {}

// The target has to be a ribbon already, as the cast to a reference throws otherwise. Curve and
// gradient are shared with the clone, so a change made to one in place shows in both.
void RibbonBehaviour::CloneTo(QelmarBehaviour* target) const {
    auto& ribbon = dynamic_cast<RibbonBehaviour&>(*target);
    ribbon.billBoard = billBoard;
    ribbon.minVertexDistance = minVertexDistance;
    ribbon.Time = Time;
    ribbon.segementNum = segementNum;
    ribbon.width = width;
    ribbon.colors = colors;
    ribbon.AutoDestruct = AutoDestruct;
    ribbon.UVForceExpand = UVForceExpand;
    EffectMaterilBehaviour::CloneTo(target);
}

// The count belongs to the class, not to the object: with five smoke trails on, a sixth leaves
// here with isCounted_ false, and Update does nothing for it.
void RibbonBehaviour::OnEnable() {
    const Limits limits = GetLimits();
    if (ShownCount() >= limits.shown) return core::FrameworkLog::Log(limits.message + std::to_string(limits.shown), 1);
    isCounted_ = true;
    ++ShownCount();
    EnsureRenderer();
}

// Only a ribbon that took a slot gives one back; otherwise a refused one would lower the count and
// let too many in.
void RibbonBehaviour::OnDisable() {
    Reset();
    if (isCounted_) --ShownCount();
    isCounted_ = false;
}

void RibbonBehaviour::Reset() {
    DropMesh();
    points_.clear();
    lastPlace_ = {};
    lastTime_ = startTime_ = 0;
    isActive_ = false;
}

// Without a material isActive_ stays false, so each Update tries again. The settings are checked
// before the mesh is built, since segementNum gives its size.
void RibbonBehaviour::EnsureRenderer() {
    if (!material) return;
    ShowMesh(PrepareMaterial());
    startTime_ = GameConfig::Time();
    ValidateSettings();
    BuildMesh();
    if (!billBoard || camera_ || FindCamera()) AddPoint(0);
    isActive_ = true;
}

void RibbonBehaviour::ValidateSettings() {
    if (Time < 0) Time = 0.1f;
    if (minVertexDistance < 0) minVertexDistance = 0.1f;
    segementNum = segementNum < 0 ? 1 : std::min(segementNum, GetLimits().segments);
    // The defaults give 0.5 / 10 = 0.05, which is over 0.035 and becomes 1/60; 20 segments would
    // give 0.025 and keep it. Zero segments take the 1 instead of dividing, and end at 1/60 too.
    interval_ = segementNum > 0 ? Time / static_cast<float>(segementNum) : 1;
    if (interval_ >= 0.035) interval_ = 1 / 60.0;
}

// 10 segments make 11 joints, 22 corners and 60 indices. The positions aren't places in the world:
// x is the joint's number, y the edge and z the texture stretch.
void RibbonBehaviour::BuildMesh() {
    const auto corners = static_cast<std::size_t>(segementNum) * 2 + 2;
    positions_.resize(corners);
    normals_.assign(corners, {});
    tangents_.assign(corners, {});
    meshColors_.resize(corners);
    std::vector<engine::Vector2> uvs(corners);
    std::vector<int> triangles;
    for (int joint = 0; joint <= segementNum; ++joint) {
        const auto corner = static_cast<std::size_t>(joint) * 2;
        const auto along = static_cast<float>(joint);
        positions_[corner] = {along, -1, 1};
        positions_[corner + 1] = {along, 1, 1};
        uvs[corner] = {along / static_cast<float>(std::max(segementNum, 1)), 0};
        uvs[corner + 1] = {uvs[corner].x, 1};
        if (joint < segementNum)
            for (int next : {0, 1, 2, 2, 1, 3}) triangles.push_back(joint * 2 + next);
    }
    mesh_->SetVertices(positions_);
    mesh_->SetUV(0, uvs);
    mesh_->SetTriangles(triangles);
    mesh_->SetNormals(normals_);
    ApplyColorsAndWidths();
}

void RibbonBehaviour::Update() {
    if (!isCounted_) return;
    const double now = GameConfig::Time();
    if (!isActive_) EnsureRenderer();
    // Advance stands last because it changes state: smoke may shrink and fade only on updates that
    // get past the interval.
    if (!isActive_ || now - lastTime_ <= interval_ || !Advance(now)) return;
    hasChanged_ = false;
    // AddPoint is also true when the node hardly moved, so old places still run out while it
    // stands still.
    if (AddPoint(now) && RebuildPoints(now)) ApplyColorsAndWidths();
}

bool RibbonBehaviour::AddPoint(double now) {
    const Vector3 place = GetTransform().Position();
    if (billBoard && !camera_) FindCamera();
    if (!points_.empty()) {
        movement_ = place - lastPlace_;
        const float moved = movement_.SqrMagnitude();
        if (moved < minVertexDistance * minVertexDistance) return true;
        // Compared as squares: the default of 2 is tested as 4, and so is a distance of zero or
        // less. After a jump, the next Update starts over at the new place.
        if (moved >= (AutoResetDistance > 0 ? AutoResetDistance * AutoResetDistance : 4)) {
            Reset();
            return false;
        }
    }
    // This is the node's real place. Shake may move the point aside, but the next movement is
    // measured along the true way.
    lastPlace_ = place;
    lastTime_ = now;
    TrailPoint point{.position = place, .side = {}, .time = now};
    Shake(point);
    // A first place has no movement behind it, so its side stays zero and RebuildPoints borrows
    // the next one's.
    if (!points_.empty()) point.side = SideOfRibbon().Normalized();
    points_.push_back(point);
    hasChanged_ = true;
    return true;
}

// The cross product is zero when the node moves straight along the view or the up axis; then a
// fixed direction steps in. The length isn't 1, so callers normalise. Without a camera, billBoard
// has no effect here.
Vector3 RibbonBehaviour::AcrossWay(Vector3 otherwise) const {
    const engine::Transform* camera = billBoard ? camera_.Get() : nullptr;
    const Vector3 side = Cross(camera ? camera->Forward() : engine::kUp, movement_);
    if (side != Vector3{}) return side;
    return camera ? camera->Right() : otherwise;
}

bool RibbonBehaviour::RebuildPoints(double now) {
    // Times rise along the list, so everything before the first young place is too old. 12 places
    // on 10 segments are one more than the joints hold; if three are too old as well, three go.
    const auto young = std::ranges::find_if(points_, [&](const TrailPoint& point) { return now < point.time + Time; });
    const auto surplus = std::max<std::ptrdiff_t>(std::ssize(points_) - (Segments() + 1), 0);
    const auto gone = std::max(young - points_.begin(), surplus);
    if (gone == 0 && !hasChanged_) return false;
    points_.erase(points_.begin(), points_.begin() + gone);

    // The newest place stands in for those that are still to come, and the first one has no side of its own.
    const std::size_t count = points_.size();
    // With 3 places and 11 joints, the last eight joints repeat the newest place, so their
    // segments have no length. w is kept because it holds the half width; ApplyColorsAndWidths
    // uploads the tangents afterwards.
    for (std::size_t corner = 0, joint = 0; corner < normals_.size(); corner += 2) {
        const Vector3 place = count ? points_[joint].position : Vector3{};
        const Vector3 side = count ? points_[joint == 0 && count > 1 ? 1 : joint].side : Vector3{};
        normals_[corner] = normals_[corner + 1] = place;
        tangents_[corner] = tangents_[corner + 1] = {side.x, side.y, side.z, tangents_[corner].w};
        if (joint + 1 < count) ++joint;
    }
    mesh_->SetNormals(normals_);
    // 3 places on 10 segments give 10 / 2 = 5: the newest joint has u = 0.2, which stretched by 5
    // reaches 1. A single place would divide by zero.
    if (count > 1) WriteUvScale(UVForceExpand ? static_cast<float>(Segments()) / static_cast<float>(count - 1) : 1);
    return true;
}

void RibbonBehaviour::SetHalfWidth(int joint, float halfWidth) {
    const auto corner = static_cast<std::size_t>(joint) * 2;
    tangents_[corner].w = tangents_[corner + 1].w = halfWidth;
}

// ---- Trails ----

RibbonBehaviour::Limits TrailBehaviour::GetLimits() const {
    return {S_MAX_NUM_VALUE - 1, core::QualityLevel::MaxTrailBehaviour.current, "条带拖kq尾超过使用上限！！"};
}
int TrailBehaviour::GetTypeCode() const {
    return static_cast<int>(core::ExtBehaviourType::eTrailBehaviour);
}

void TrailBehaviour::Update() {
    if (AutoDestruct && IsShown() && GameConfig::Time() >= startTime_ + Time) return engine::Destroy(this);
    RibbonBehaviour::Update();
}

Vector3 TrailBehaviour::SideOfRibbon() const {
    return billBoard ? AcrossWay(GetTransform().Right()) : GetTransform().Up();
}

void TrailBehaviour::WriteUvScale(float scale) {
    if (positions_[0].z == scale) return;
    for (Vector3& position : positions_) position.z = scale;
    mesh_->SetVertices(positions_);
}

void TrailBehaviour::ApplyColorsAndWidths() {
    const Source source{points_.size(), colors.get(), width.get(), mesh_.Get()};
    // Compares the pointers, not what they hold: a curve edited in place shows only once the
    // number of places changes. The sides change without that, so the tangents are uploaded on
    // every call.
    if (source != source_) {
        source_ = source;
        for (int joint = 0; joint <= Segments(); ++joint) {
            SetHalfWidth(joint, width ? width->Evaluate(PartOf(joint)) / 2 : 0.5f);
            if (joint >= std::ssize(points_)) continue;
            const auto corner = static_cast<std::size_t>(joint) * 2;
            meshColors_[corner] = meshColors_[corner + 1] = colors ? colors->Evaluate(PartOf(joint)) : engine::kWhite;
        }
        mesh_->SetColors(meshColors_);
    }
    mesh_->SetTangents(tangents_);
}

// ---- Smoke ----

RibbonBehaviour::Limits SmokeTrailBehaviour::GetLimits() const {
    return {S_MAX_NUM_VALUE - 1, s_MaxDrawNumGameObject, "Smoke条带拖尾超过kq使用上限！！"};
}
int SmokeTrailBehaviour::GetTypeCode() const {
    return static_cast<int>(core::ExtBehaviourType::eSmokeTrailBehaviour);
}

void SmokeTrailBehaviour::CloneTo(QelmarBehaviour* target) const {
    auto& smoke = dynamic_cast<SmokeTrailBehaviour&>(*target);
    smoke.WidthDecline = WidthDecline;
    smoke.GlobalAlphaDecline = GlobalAlphaDecline;
    smoke.SegmentAlphaDecline = SegmentAlphaDecline;
    smoke.WidthShakeStrong = WidthShakeStrong;
    smoke.WidthSinShake = WidthSinShake;
    smoke.WidthShakeIngoreY = WidthShakeIngoreY;
    smoke.WidthSinCycle = WidthSinCycle;
    smoke.WidthShakeSpeed = WidthShakeSpeed;
    smoke.StartRandomAngle = StartRandomAngle;
    RibbonBehaviour::CloneTo(target);
}

void SmokeTrailBehaviour::Reset() {
    RibbonBehaviour::Reset();
    shakes_ = 0;
    widthFactor_ = 1;
    fade_ = 0;
    now_ = 0;
}

void SmokeTrailBehaviour::OnDestroy() {
    engine::DestroyImmediate(ownMaterial_);
}

engine::Handle<engine::Material> SmokeTrailBehaviour::PrepareMaterial() {
    // WriteUvScale sets a parameter on the material, which would stretch other ribbons too if they
    // shared it. The copy outlives Reset and goes in OnDestroy.
    if (!ownMaterial_) ownMaterial_ = material->Copy();
    return ownMaterial_;
}

// The time counts from the start, not from the last update, so the loss grows: with WidthDecline
// 0.1, updates at 1 s and 1.1 s leave 0.9 and 0.79. The call that reaches 0 still returns true, so
// that width can be written before the ribbon is left alone until Reset.
bool SmokeTrailBehaviour::Advance(double now) {
    if (widthFactor_ <= 0) return false;
    now_ = now;
    const auto elapsed = static_cast<float>(now - startTime_);
    widthFactor_ = std::max(widthFactor_ - elapsed * WidthDecline, 0.0f);
    fade_ += elapsed * GlobalAlphaDecline;
    return true;
}

void SmokeTrailBehaviour::Shake(TrailPoint& point) {
    // The first place after a Reset isn't shaken, as there is no movement to go across. A random
    // start of 0 makes the next place draw again.
    if (shakes_ < 1) {
        shakes_ = StartRandomAngle ? static_cast<int>(core::MathEx::RandomRange(0, 5) * 5) : 1;
        return;
    }
    const Vector3 side = AcrossWay(engine::kRight).Normalized();
    float amount = 0;
    if (WidthSinShake) {
        // With a cycle of 4, each place is 45 degrees on: 0.71, 1, 0.71, 0, then likewise to the
        // other side.
        amount = std::sin(engine::kPi / static_cast<float>(WidthSinCycle < 1 ? 4 : WidthSinCycle) *
                          static_cast<float>(shakes_++));
        point.shake = side * amount;
    } else {
        amount = core::MathEx::RandomRange(-1, 1);
        point.shake = side * core::MathEx::RandomRange(-1, 1);
    }
    // Flattens only the drift; the position below still moves along the full side. Normalising
    // leaves just the sign of the sine.
    if (WidthShakeIngoreY) {
        point.shake.y = 0;
        if (WidthSinShake) point.shake = point.shake.Normalized();
    }
    point.position += side * amount * WidthShakeStrong;
}

Vector3 SmokeTrailBehaviour::SideOfRibbon() const {
    return AcrossWay(GetTransform().Right());
}

void SmokeTrailBehaviour::WriteUvScale(float scale) {
    if (ownMaterial_) ownMaterial_->SetVector("_Params", {scale, 1, 0, 0});
}

void SmokeTrailBehaviour::ApplyColorsAndWidths() {
    drifts_.assign(tangents_.size(), {});
    for (int joint = 0; joint <= Segments(); ++joint) {
        const float part = PartOf(joint);
        SetHalfWidth(joint, (width ? width->Evaluate(part) : 1) / 2 * widthFactor_);
        if (joint >= std::ssize(points_)) continue;
        const TrailPoint& point = points_[static_cast<std::size_t>(joint)];
        const auto age = static_cast<float>(now_ - point.time);
        Color color = colors ? colors->Evaluate(part) : engine::kWhite;
        // Both losses add up: a fade_ of 0.2 and an age of 0.5 s at SegmentAlphaDecline 0.4 leave
        // 0.6 of the alpha.
        color.a *= std::max(1 - fade_ - age * SegmentAlphaDecline, 0.0f);
        const auto corner = static_cast<std::size_t>(joint) * 2;
        meshColors_[corner] = meshColors_[corner + 1] = color;
        drifts_[corner] = drifts_[corner + 1] = {point.shake.x, point.shake.y, point.shake.z, age * WidthShakeSpeed};
    }
    mesh_->SetColors(meshColors_);
    mesh_->SetTangents(tangents_);
    mesh_->SetUV(1, drifts_);
}

}  // namespace render
