/*
 * Gives scene nodes their small behaviours and turns legion paths into text. CameraLock works in
 * LateUpdate, and ObstacleDisappear counts in Update once StartDisappear has been called.
 * ShadowGizmo needs Setup before Draw, since Setup fills in the light's offset, the height and the
 * mesh; the plane and materials come through SetTargets. LegionPath joins what its points write.
 */
#include "scene/components/SceneBehaviours.h"

#include <ranges>

#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"
#include "scene/flat/SceneLayerRoots.h"

namespace scene {

using engine::Quaternion;
using engine::Vector3;

ENGINE_DEFINE(CameraLock, engine::Component, "CameraLock") {
    type.Stored("m_target", &CameraLock::m_target)
        .Stored("Dis", &CameraLock::Dis)
        .Stored("RotateX", &CameraLock::RotateX)
        .Stored("RotateY", &CameraLock::RotateY);
}
ENGINE_DEFINE(ObstacleDisappear, engine::Component, "ObstacleDisappear") {
    // The flag and the time are stored as well, so an obstacle can be loaded while it is already
    // vanishing.
    type.Method("StartDisappear", &ObstacleDisappear::StartDisappear)
        .Stored("m_animation", &ObstacleDisappear::animator_)
        .Stored("m_toDestroy", &ObstacleDisappear::isVanishing_)
        .Stored("m_time", &ObstacleDisappear::elapsed_);
}
ENGINE_DEFINE(SceneModelData, engine::Component, "SceneModelData") {
    type.Stored("m_layer", &SceneModelData::layer_);
}
ENGINE_DEFINE(ShadowGizmo, engine::Component, "ShadowGizmo") {
    type.Stored("m_size", &ShadowGizmo::size_).Stored("m_useShadow", &ShadowGizmo::useShadow_);
}
ENGINE_DEFINE(LegionPoint, engine::Component, "LegionPoint") {}
ENGINE_DEFINE(LegionPath, engine::Component, "LegionPath") {
    type.Stored("fromId", &LegionPath::fromId).Stored("toId", &LegionPath::toId).Stored("points", &LegionPath::points);
}

void CameraLock::LateUpdate() {
    constexpr float kEyeHeight = 0.8f;
    if (!m_target) return;
    engine::Transform& own = GetTransform();
    const Vector3 target = m_target->GetTransform().Position();
    // Each frame starts afresh from straight behind the target, so the turns below don't add up
    // from frame to frame.
    own.SetPosition(target - engine::kForward * Dis);
    own.LookAt(target + engine::kUp * kEyeHeight);
    // The order matters. RotateX tilts while the node still stands on the forward axis, then
    // RotateY swings it round. The other way about, with RotateY at 90 the node would lie on the x
    // axis, and RotateX would only roll it.
    for (const Quaternion& turn : {Quaternion::Euler({RotateX, 0, 0}), Quaternion::Euler({0, RotateY, 0})}) {
        // The offset and the rotation take the same turn, so the target keeps its place in the
        // picture.
        own.SetPosition(target + turn * (own.Position() - target));
        own.SetRotation(turn * own.Rotation());
    }
}

void ObstacleDisappear::StartDisappear(const std::string&) {
    isVanishing_ = true;
    elapsed_ = 0;
}

void ObstacleDisappear::Update() {
    constexpr float kSeconds = 1.5f;
    if (!isVanishing_) return;
    elapsed_ += engine::Time::DeltaTime();
    // This takes the whole node, not just the component. At 0.5 seconds a frame, the third Update
    // reaches 1.5 and ends it.
    if (elapsed_ >= kSeconds) engine::Destroy(&GetNode());
}

void SceneModelData::SetLayer(core::SceneLayer2DKind layer) {
    // The stored number and the node's place have to change together, or Layer() would name a
    // layer that the node isn't in.
    layer_ = static_cast<int>(layer);
    StaticObjectLayerRoots::SetLayer(GetNode(), layer);
}

// ---- The shadows' light ----

void ShadowGizmo::Setup(float sceneHeight) {
    // Only the field goes back to black; materials get their colour from SetShadowColor.
    color_ = engine::kBlack;
    GetTransform().SetLocalScale(engine::kOne * size_);
    // With a size of 5 the light stands 5 above the node before the node's rotation tilts it.
    lightOffset_ = engine::kUp * size_;
    sceneHeight_ = sceneHeight;
    const auto* filter = GetNode().GetComponent<engine::MeshFilter>();
    mesh_ = filter ? filter->SharedMesh() : nullptr;
}

void ShadowGizmo::SetTargets(engine::Handle<engine::Node> plane,
                             std::vector<engine::Handle<engine::Material>> materials) {
    // Nothing is sent to the new materials yet: their direction comes with the next Draw, their
    // colour with the next SetShadowColor.
    plane_ = plane;
    materials_ = std::move(materials);
}

void ShadowGizmo::SetShadowColor(engine::Color color) {
    color_ = color;
    for (const auto& material : materials_)
        if (material) material->SetMainColor(color);
}

std::string ShadowGizmo::ShaderMessage() const {
    const auto number = [](float value) { return engine::ToText(value, 3); };
    const Vector3 way = LightOffset().Normalized();
    return "_Dir:(" + number(way.x) + ", " + number(way.y) + ", " + number(way.z) + ")\r\n_Color:RGBA(" +
           number(color_.r) + ", " + number(color_.g) + ", " + number(color_.b) + ", " + number(color_.a) +
           ")\r\n_SceneHeight:" + engine::ToText(sceneHeight_);
}

void ShadowGizmo::Draw() {
    constexpr engine::Color kYellow{1, 1, 0, 1}, kPale{1, 1, 0, 0.05f};
    Vector3 place = GetTransform().Position();
    // Only the height is forced; x and z stay where the node was moved to, and the plane follows.
    place.y = sceneHeight_;
    GetTransform().SetPosition(place);
    if (plane_) plane_->GetTransform().SetPosition(place);
    const Vector3 way = LightOffset();
    engine::Graphics::DrawLine(place + way, place, kYellow);
    // Without a mesh the list is empty, so the loop below never runs and corner never touches the
    // missing mesh.
    const std::vector<int> corners = mesh_ ? mesh_->Triangles() : std::vector<int>();
    const auto corner = [&](std::size_t i) {
        return GetTransform().TransformPoint(mesh_->Vertices().at(static_cast<std::size_t>(corners[i])));
    };
    for (std::size_t i = 0; i < corners.size(); ++i)
        engine::Graphics::DrawLine(corner(i), corner(i % 3 == 2 ? i - 2 : i + 1), kPale);
    // It points from the ground towards the light, with the length taken out so that size_ doesn't
    // matter to the materials.
    const Vector3 direction = way.Normalized();
    for (const auto& material : materials_)
        if (material) material->SetVector("_Dir", {direction.x, direction.y, direction.z, 0});
}

// ---- Legions ----

std::string LegionPoint::ToText() const {
    // The place is relative to the parent, so moving the whole path leaves the text as it is. The
    // height is left out.
    const Vector3 place = GetTransform().LocalPosition();
    return engine::ToText(place.x) + "_" + engine::ToText(place.z) + ";";
}

std::string LegionPath::ToText(int id) const {
    std::string text;
    for (const auto& point : std::views::reverse(points))
        if (point) text += point->ToText();
    // Each point ends in a semicolon, and the last one has to go. A path without points skips
    // this, and id 7 then gives "7:|".
    if (!text.empty()) text.pop_back();
    return std::to_string(id) + ":" + text + "|";
}

}  // namespace scene
