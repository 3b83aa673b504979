/*
 * Draws a bundle of lines with one mesh of line and joint numbers, which the shader places. Init
 * copies the material once, makes the mesh, and sends the direction and random numbers to the
 * copy; Update later repeats only the sending, the direction when a point has moved and the
 * numbers at each interval. RedrawLine fills a subclass's own arrays and WriteLines uploads them,
 * so it has to come last. Reset, also run on disabling, drops the mesh, and the next OnEnable or
 * Update with a material builds it again.
 */
#include "render/ribbons/LinkLines.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/enums/ObjectTypes.h"
#include "core/math/MathEx.h"
#include "core/math/MatrixEx.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"

namespace render {

using core::GameConfig;
using core::MathEx::RandomRange;
using engine::Vector3;
using engine::Vector4;

ENGINE_DEFINE(LinkLinesBehaviour, EffectMaterilBehaviour, "Tessark.RenderSystem.SpeEffect.LinkLinesBehaviour") {
    type.Stored("segementNum", &LinkLinesBehaviour::segementNum)
        .Stored("uvSpeed", &LinkLinesBehaviour::uvSpeed)
        .Stored("randomInterval", &LinkLinesBehaviour::randomInterval)
        .Stored("randomCenterPos", &LinkLinesBehaviour::randomCenterPos)
        .Stored("randomWidth", &LinkLinesBehaviour::randomWidth)
        .Stored("randomRotate", &LinkLinesBehaviour::randomRotate)
        .Stored("srcPos", &LinkLinesBehaviour::srcPos)
        .Stored("destPos", &LinkLinesBehaviour::destPos)
        .Method("Reset", &LinkLinesBehaviour::Reset);
}
ENGINE_DEFINE(LightingBoltBehaviour, LinkLinesBehaviour, "Tessark.RenderSystem.SpeEffect.LightingBoltBehaviour") {
    type.Stored("height", &LightingBoltBehaviour::height)
        .Stored("randomY", &LightingBoltBehaviour::randomY)
        .Stored("randomXZ", &LightingBoltBehaviour::randomXZ);
}
ENGINE_DEFINE(LinkTargetBehaviour, LinkLinesBehaviour, "Tessark.RenderSystem.SpeEffect.LinkTargetBehaviour") {
    type.Stored("randomHeight", &LinkTargetBehaviour::randomHeight);
}

// ---- What they have in common ----

void LinkLinesBehaviour::CloneTo(QelmarBehaviour* target) const {
    auto& lines = dynamic_cast<LinkLinesBehaviour&>(*target);
    lines.segementNum = segementNum;
    lines.uvSpeed = uvSpeed;
    lines.randomInterval = randomInterval;
    lines.randomCenterPos = randomCenterPos;
    lines.randomWidth = randomWidth;
    lines.randomRotate = randomRotate;
    lines.srcPos = srcPos;
    lines.destPos = destPos;
    EffectMaterilBehaviour::CloneTo(target);
}

void LinkLinesBehaviour::OnEnable() {
    // Only the first enabling records the points, so Reset goes back to what a template gave and
    // not to where the last use left them.
    if (!std::exchange(hasBegun_, true)) firstSource_ = srcPos, firstDestination_ = destPos;
    if (material) Init();
}

// Needs a material. ShowMesh has to come before BuildMesh, which fills the mesh that it makes, and
// paint_ before UpdateDirection and Redraw, which write to it.
void LinkLinesBehaviour::Init() {
    GetTransform().SetRotation({});
    if (!paint_) paint_ = material->Copy();
    ShowMesh(paint_);
    BuildMesh();
    if (randomInterval <= 0) randomInterval = 0.03f;
    paint_->SetVector("_Direction", {});
    // From here a point counts as moved when it is more than 0.03 from the origin on some axis.
    // With both nearer than that, UpdateDirection writes nothing and _Direction stays zero.
    lastSource_ = lastDestination_ = {};
    UpdateDirection();
    Redraw();
}

void LinkLinesBehaviour::Reset() {
    srcPos = firstSource_;
    destPos = firstDestination_;
    DropMesh();
}

void LinkLinesBehaviour::OnDestroy() {
    engine::DestroyImmediate(paint_);
}

void LinkLinesBehaviour::Update() {
    const double now = GameConfig::Time();
    if (!mesh_ && material) Init();
    // At 60 frames a second every other frame gets through, about 0.033 seconds after the last,
    // which is also enough for the default interval of 0.03.
    if (!mesh_ || now < lastUpdate_ + 0.02) return;
    UpdateDirection();
    if (now - lastRedraw_ >= randomInterval) Redraw();
    lastUpdate_ = now;
}

// The points are compared with those last sent, not with the last frame's, so a slow drift adds up
// until it passes 0.03.
void LinkLinesBehaviour::UpdateDirection() {
    auto stayed = [](Vector3 place, Vector3 last) {
        const Vector3 way = place - last;
        return std::max({std::abs(way.x), std::abs(way.y), std::abs(way.z)}) <= 0.03f;
    };
    if (stayed(srcPos, lastSource_) && stayed(destPos, lastDestination_)) return;
    lastSource_ = srcPos;
    lastDestination_ = destPos;
    const Vector3 way = destPos - srcPos, side = Vector3{-way.z, 0, way.x}.Normalized();
    GetTransform().SetPosition(srcPos);
    paint_->SetVector("_Direction", {way.x, way.y, way.z, 1});
    paint_->SetVector("_UpDir", {side.x, way.y, side.z, 0});
}

float LinkLinesBehaviour::Pick(engine::Vector2 range) {
    return RandomRange(range.x, range.y);
}

void LinkLinesBehaviour::Redraw() {
    PerLine info;
    info.fill({1, 0, 0, 0.5f});
    std::array<engine::Matrix4x4, S_MAX_LINK_NUM> turns;
    const Vector3 way = (destPos - srcPos).Normalized();
    for (std::size_t line = 0; line < LineCount(); ++line) {
        // Keeps the number sent to the shader within what BuildMesh makes: a bolt set to 25
        // segments is cut to 20 in both.
        segementNum[line] = std::min(segementNum[line], MostSegments());
        core::MatrixEx::AxisAngleRotation(turns[line], way, Pick(At(randomRotate, line)) * engine::kDegToRad);
        info[line] = RedrawLine(line);
    }
    paint_->SetVectorArray("_LineInfo", info);
    paint_->SetMatrixArray("_RotMatrix", turns);
    WriteLines(*paint_);
    lastRedraw_ = GameConfig::Time();
}

void LinkLinesBehaviour::BuildMesh() {
    std::vector<Vector3> corners;
    std::vector<engine::Vector2> uvs;
    std::vector<int> triangles;
    for (std::size_t line = 0; line < segementNum.size(); ++line) {
        // At least one segment, since the joint's number is divided by it below.
        const int segments = std::clamp(segementNum[line], 1, MostSegments());
        for (int joint = 0; joint <= segments; ++joint) {
            const auto first = static_cast<int>(corners.size());
            const float along = static_cast<float>(joint) / static_cast<float>(segments);
            for (float side : {-0.5f, 0.5f}) {
                // Not a place in space but line number, joint number and side. A line of 2
                // segments has 3 joints, so 6 corners and 4 triangles, with 0, 0.5 and 1 along it.
                corners.push_back({static_cast<float>(line), static_cast<float>(joint), side});
                uvs.push_back({side + 0.5f, along});
            }
            // The corners first + 2 and first + 3 belong to the next joint, which the following
            // turn adds; the last joint has no next.
            if (joint < segments)
                for (int next : {0, 1, 2, 2, 1, 3}) triangles.push_back(first + next);
        }
    }
    mesh_->SetVertices(corners);
    mesh_->SetUV(0, uvs);
    mesh_->SetTriangles(triangles);
}

// ---- Bolts ----

int LightingBoltBehaviour::GetTypeCode() const {
    return static_cast<int>(core::ExtBehaviourType::eLightingBoltBehaviour);
}

void LightingBoltBehaviour::CloneTo(QelmarBehaviour* target) const {
    auto& bolt = dynamic_cast<LightingBoltBehaviour&>(*target);
    bolt.height = height;
    bolt.randomY = randomY;
    bolt.randomXZ = randomXZ;
    LinkLinesBehaviour::CloneTo(target);
}

Vector4 LightingBoltBehaviour::RedrawLine(std::size_t line) {
    const float up = std::abs(At(randomY, line)), aside = At(randomXZ, line);
    // The second and third numbers are the lower end and the width of a range: a randomY of 0.5
    // gives -0.5 and 1, and so does -0.5.
    jumpsUp_[line] = {At(height, line), -up, 2 * up, RandomRange(1, 10)};
    jumpsAside_[line].x = RandomRange(-aside, aside);
    return {static_cast<float>(segementNum[line]), At(uvSpeed, line), Pick(At(randomWidth, line)),
            Pick(At(randomCenterPos, line))};
}

void LightingBoltBehaviour::WriteLines(engine::Material& paint) const {
    paint.SetVectorArray("_LineRandY", jumpsUp_);
    paint.SetVectorArray("_LineRandXZ", jumpsAside_);
}

// ---- Links ----

int LinkTargetBehaviour::GetTypeCode() const {
    return static_cast<int>(core::ExtBehaviourType::eLinkTargetBehaviour);
}

void LinkTargetBehaviour::CloneTo(QelmarBehaviour* target) const {
    dynamic_cast<LinkTargetBehaviour&>(*target).randomHeight = randomHeight;
    LinkLinesBehaviour::CloneTo(target);
}

// The third number returned is the height here, where a bolt has its width; the width of a link
// goes to _LineSize instead.
Vector4 LinkTargetBehaviour::RedrawLine(std::size_t line) {
    sizes_[line].x = Pick(At(randomWidth, line));
    return {static_cast<float>(segementNum[line]), At(uvSpeed, line), Pick(At(randomHeight, line)),
            Pick(At(randomCenterPos, line))};
}

void LinkTargetBehaviour::WriteLines(engine::Material& paint) const {
    paint.SetVectorArray("_LineSize", sizes_);
}

}  // namespace render
