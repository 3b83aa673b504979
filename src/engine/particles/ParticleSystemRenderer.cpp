/*
 * Turns the particles of the system on the same node into quads or one combined mesh for the
 * camera being drawn. Draw has a View place each particle, which gives its center and its axes in
 * the world with size and turn worked in, then puts them in order and hands them to DrawCards or
 * DrawMeshes. The system is looked up anew for each use. What stays between calls is the combined
 * mesh, whose triangles are rebuilt when the source mesh or the number of vertices changes.
 */
#include "engine/particles/ParticleSystemRenderer.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/objects/Kinds.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

// copies_ and copied_ are left out, since DrawMeshes can make them again from the mesh.
ENGINE_DEFINE(ParticleSystemRenderer, Renderer, "ParticleSystemRenderer") {
    type.Stored("renderMode", &ParticleSystemRenderer::renderMode)
        .Stored("mesh", &ParticleSystemRenderer::mesh)
        .Stored("alignment", &ParticleSystemRenderer::alignment)
        .Stored("sortMode", &ParticleSystemRenderer::sortMode)
        .Stored("normalDirection", &ParticleSystemRenderer::normalDirection)
        .Stored("minParticleSize", &ParticleSystemRenderer::minParticleSize)
        .Stored("maxParticleSize", &ParticleSystemRenderer::maxParticleSize)
        .Stored("cameraVelocityScale", &ParticleSystemRenderer::cameraVelocityScale)
        .Stored("lengthScale", &ParticleSystemRenderer::lengthScale)
        .Stored("velocityScale", &ParticleSystemRenderer::velocityScale)
        .Stored("sortingFudge", &ParticleSystemRenderer::sortingFudge)
        .Stored("pivot", &ParticleSystemRenderer::pivot)
        .Stored("activeVertexStreams", &ParticleSystemRenderer::activeVertexStreams);
}

ParticleSystem* ParticleSystemRenderer::FindSystem() const {
    return GetNode().GetComponent<ParticleSystem>();
}

// Fits the space of the particles' positions: with simulationSpace 1 they are in the world
// already, so nothing is left to transform. LocalBounds and View both count on this.
Matrix4x4 ParticleSystemRenderer::LocalToWorld() const {
    const ParticleSystem* system = FindSystem();
    if (!system) return Renderer::LocalToWorld();
    return system->main.simulationSpace == 1 ? Matrix4x4() : system->LocalToWorld();
}

namespace {
// How long a unit along x gets in the world. This one number scales a particle evenly along all
// its axes.
float SizeOf(const ParticleSystem& system) {
    return system.LocalToWorld().MultiplyVector(kRight).Magnitude();
}
}  // namespace

// A radius that holds however the particle is turned, hence the lengths of whole vectors. A card
// of size (1, 1, 1) without a pivot gets 1.73 * 0.5 = 0.87, enough for its corners at 0.71.
float ParticleSystemRenderer::Reach(const ParticleSystem& system, const Particle& particle) const {
    const float size = system.CurrentSize(particle).Magnitude();
    float reach = size * (0.5f + pivot.Magnitude());
    if (renderMode == kMeshes && mesh)
        reach += size * (mesh->bounds.center.Magnitude() + mesh->bounds.extents.Magnitude());
    // The same two parts make up the length in View::Stretch. They count in full, since the card
    // trails behind its particle instead of lying around it.
    if (renderMode == kStretched)
        reach += size * lengthScale + system.CurrentVelocity(particle).Magnitude() * velocityScale;
    return reach;
}

Bounds ParticleSystemRenderer::LocalBounds() const {
    ParticleSystem* system = FindSystem();
    if (!system || system->Particles().empty()) return {};
    // Begins at a particle, not at the origin, which would otherwise always be part of the box.
    Bounds bounds{system->Particles()[0].position, {}};
    float reach = 0;
    for (const Particle& particle : system->Particles()) {
        bounds.Encapsulate(particle.position);
        reach = std::max(reach, Reach(*system, particle));
    }
    // Here the positions are in the world but the sizes are still in the node's units. In the
    // other case the matrix from LocalToWorld scales both.
    if (system->main.simulationSpace == 1) reach *= SizeOf(*system);
    bounds.extents += kOne * reach;
    return bounds;
}

/// One as a camera sees it: a unit of its picture or mesh along each axis.
struct ShownParticle {
    // Points into the system's own list, so it holds only until that list changes.
    const Particle* particle;
    Vector3 center, x, y, z;
};

namespace {

/// Places the particles of a system for one camera.
class View {
public:
    // Keeps references to all it is given, so the matrix must outlive it too; Draw holds that in a
    // local.
    View(const ParticleSystemRenderer& look, const ParticleSystem& system, const Camera& camera, const Matrix4x4& world)
        : look_(look), system_(system), camera_(camera), eye_(camera.GetTransform()), world_(world), turn_(FindTurn()) {
        const int mode = look.renderMode;
        const bool isAligned = mode == ParticleLook::kCards || mode == ParticleLook::kMeshes;
        isFacing_ = isAligned && look.alignment == ParticleLook::kFacing;
        isFlying_ = isAligned && look.alignment == ParticleLook::kFlight;
    }

    ShownParticle Place(const Particle& particle) const {
        Vector3 size = system_.CurrentSize(particle) * scale_;
        ShownParticle shown{&particle, world_.MultiplyPoint3x4(particle.position), {}, {}, {}};
        // Comes before the axes are made, since they have the size worked in.
        if (look_.renderMode == ParticleLook::kCards) size = Limit(size, shown.center);
        if (look_.renderMode == ParticleLook::kStretched)
            Stretch(shown, size);
        else
            Turn(shown, size);
        // The pivot counts in sizes of the particle, along its turned axes: 0.5 in x shifts it by
        // half its width. Stretched ones have no z axis, so pivot.z does nothing to them.
        shown.center += shown.x * look_.pivot.x + shown.y * look_.pivot.y + shown.z * look_.pivot.z;
        return shown;
    }

private:
    struct Axes {
        Vector3 x, y, z;
        explicit Axes(Quaternion turn) : x(turn * kRight), y(turn * kUp), z(turn * kForward) {}
    };

    /// That of all particles, unless each has its own.
    Quaternion FindTurn() const {
        if (look_.renderMode == ParticleLook::kLying) return Quaternion::Euler({90, 0, 0});
        // This cross product has no vertical part, so the cards turn with the camera but stay
        // upright when it looks up or down.
        if (look_.renderMode == ParticleLook::kUpright) return Quaternion::LookRotation(Cross(eye_.Right(), kUp));
        if (look_.alignment == ParticleLook::kWorld) return {};
        return (look_.alignment == ParticleLook::kNode ? look_.GetTransform() : eye_).Rotation();
    }
    /// As large as it may look.
    Vector3 Limit(Vector3 size, Vector3 center) const {
        // How much of the world the view shows from bottom to top at the particle's depth. With a
        // field of view of 60 degrees that is 1.155 * 10 = 11.55 at a depth of 10.
        const float height = height_ * (camera_.orthographic ? 1 : Dot(center - eye_.Position(), eye_.Forward()));
        const float largest = std::max(size.x, size.y), low = look_.minParticleSize * height;
        // Without a size there is nothing to divide by, and at or behind the eye the height means
        // nothing.
        if (!(largest > 0) || !(height > 0)) return size;
        // Scales all sides alike, so the shape stays. With a height of 11.55 and a maxParticleSize
        // of 0.5, a size of 8 shrinks to 5.78. The inner max keeps the upper limit from falling
        // below the lower one, which std::clamp does not allow.
        return size * (std::clamp(largest, low, std::max(low, look_.maxParticleSize * height)) / largest);
    }
    Vector3 Way(Vector3 to) const { return camera_.orthographic ? eye_.Forward() : to - eye_.Position(); }
    Vector3 Flight(const Particle& particle) const { return world_.MultiplyVector(system_.CurrentVelocity(particle)); }

    void Stretch(ShownParticle& shown, Vector3 size) const {
        const Vector3 flight = Flight(*shown.particle);
        Vector3 along = flight.Normalized();
        // A particle that stands still has no direction, so it lies across the view.
        if (along == Vector3()) along = eye_.Right();
        // With size.x 1, lengthScale 2, speed 3 and velocityScale 0.1 the card is 2 + 0.3 = 2.3
        // long.
        shown.x = along * (size.x * look_.lengthScale) + flight * look_.velocityScale;
        // At right angles to both the flight and the line of sight, so the card shows its broad
        // side.
        shown.y = Cross(Way(shown.center), along).Normalized() * size.y;
        // Puts the front end at the particle's place and the rest behind it.
        shown.center -= shown.x / 2;
    }

    void Turn(ShownParticle& shown, Vector3 size) const {
        const Vector3 turn = shown.particle->rotation;
        Axes axes = axes_;
        // Most of the work is saved where a particle only turns about z: the axes shared by all
        // then serve as they are.
        if (isFacing_ || isFlying_ || turn.x != 0 || turn.y != 0) {
            Quaternion own = turn_;
            if (isFacing_ || isFlying_)
                own = Quaternion::LookRotation(isFlying_ ? Flight(*shown.particle) : Way(shown.center), eye_.Up());
            axes = Axes(own * Quaternion::Euler(Vector3{turn.x, turn.y, 0} * kRadToDeg));
        }
        // Turns x and y within their plane, after the other two angles. A quarter turn gives x the
        // old y axis and y the reversed old x axis.
        const float x = std::cos(turn.z), y = std::sin(turn.z);
        shown.x = (axes.x * x + axes.y * y) * size.x;
        shown.y = (axes.y * x - axes.x * y) * size.y;
        shown.z = axes.z * size.z;
    }

    const ParticleSystemRenderer& look_;
    const ParticleSystem& system_;
    const Camera& camera_;
    const Transform& eye_;
    const Matrix4x4& world_;
    const float scale_ = SizeOf(system_);
    /// Of the view, at a distance of 1 where that counts.
    const float height_ =
        2 * (camera_.orthographic ? camera_.orthographicSize : std::tan(camera_.fieldOfView * kDegToRad / 2));
    // The order of these members matters: FindTurn reads look_ and eye_, and axes_ is made from
    // turn_.
    const Quaternion turn_;
    const Axes axes_{turn_};
    bool isFacing_, isFlying_;
};

}  // namespace

void ParticleSystemRenderer::Draw(DrawList& list) {
    ParticleSystem* system = FindSystem();
    if (!system || !SharedMaterial() || renderMode == kDrawsNothing || system->Particles().empty()) return;
    const Matrix4x4 world = LocalToWorld();
    const View view(*this, *system, list.GetCamera(), world);
    // Shared by all renderers of this type, so its contents count only within one call and two
    // calls must not overlap.
    static std::vector<ShownParticle> all;  // its memory is used again
    all.clear();
    for (const Particle& particle : system->Particles()) all.push_back(view.Place(particle));
    // The system lists the oldest first, and what is added last comes out in front.
    if (sortMode == kOldInFront) std::reverse(all.begin(), all.end());
    if (sortMode == kNearInFront)
        std::ranges::stable_sort(all, std::greater(),
                                 [ahead = list.GetCamera().GetTransform().Forward()](const ShownParticle& each) {
                                     // Depth along the view. The eye's own position would shift
                                     // all values alike, so it is left out. The farthest come
                                     // first, and equal depths keep their order.
                                     return Dot(each.center, ahead);
                                 });
    list.SortAsFarther(sortingFudge);
    if (renderMode == kMeshes)
        DrawMeshes(list, *system, all);
    else
        DrawCards(list, *system, all);
}

void ParticleSystemRenderer::DrawCards(DrawList& list, const ParticleSystem& system,
                                       std::span<const ShownParticle> all) {
    // Four corners for each particle, filled in step with the loop: lower left, upper left, upper
    // right, lower right.
    auto corner = list.AddQuads(static_cast<int>(all.size()), *SharedMaterial()).begin();
    for (const ShownParticle& shown : all) {
        const Vector3 across = shown.x / 2, along = shown.y / 2;
        const Color32 color(system.CurrentColor(*shown.particle));
        const float custom = shown.particle->customData[0].x;
        const Vector4 frame = system.CurrentFrame(*shown.particle);
        // A frame of (0.5, 0, 0.5, 0.5) runs from (0.5, 0) to (1, 0.5).
        const Vector2 from{frame.x, frame.y}, to{frame.x + frame.z, frame.y + frame.w};
        *corner++ = {shown.center - across - along, from, color, custom};
        *corner++ = {shown.center - across + along, {from.x, to.y}, color, custom};
        *corner++ = {shown.center + across + along, to, color, custom};
        *corner++ = {shown.center + across - along, {to.x, from.y}, color, custom};
    }
}

void ParticleSystemRenderer::DrawMeshes(DrawList& list, const ParticleSystem& system,
                                        std::span<const ShownParticle> all) {
    // An empty mesh has to end here, since its count is divided by below.
    if (!mesh || mesh->Vertices().empty()) return;
    const std::size_t count = mesh->Vertices().size();
    constexpr std::size_t kMostVertices = 1 << 20;  // whatever a file says
    // A mesh of 24 vertices gets at most 1048576 / 24 = 43690 copies, and one above the limit
    // still gets one. Those at the end of the order are dropped.
    all = all.first(std::min(all.size(), std::max<std::size_t>(kMostVertices / count, 1)));

    static std::vector<Vector3> vertices, normals;  // their memory is used again
    static std::vector<Vector2> uvs, customs;
    static std::vector<Color> colors;
    vertices.clear(), normals.clear(), uvs.clear(), customs.clear(), colors.clear();
    const std::vector<Vector2> ownUvs = mesh->UV();
    const std::vector<Color>& ownColors = mesh->Colors();
    for (const ShownParticle& shown : all) {
        const auto turn = [&](Vector3 v) { return shown.x * v.x + shown.y * v.y + shown.z * v.z; };
        for (Vector3 vertex : mesh->Vertices()) vertices.push_back(shown.center + turn(vertex));
        for (Vector3 normal : mesh->Normals()) normals.push_back(turn(normal));
        const Vector4 frame = system.CurrentFrame(*shown.particle);
        for (Vector2 uv : ownUvs) uvs.push_back({frame.x + uv.x * frame.z, frame.y + uv.y * frame.w});
        const Color color = system.CurrentColor(*shown.particle);
        // Vertices without a color of their own take the particle's, so the list is as long as
        // that of the vertices.
        for (std::size_t i = 0; i < count; ++i) colors.push_back(i < ownColors.size() ? ownColors[i] * color : color);
        customs.insert(customs.end(), count, {shown.particle->customData[0].x, 0});
    }
    if (!copies_) {
        copies_ = Create<Mesh>();
        copies_->MarkDynamic();
        copied_ = nullptr;
    }
    // Has to be asked before SetVertices, which overwrites the old number.
    const bool isOther = copied_ != mesh || copies_->Vertices().size() != vertices.size();
    copies_->SetVertices(vertices);
    copies_->SetNormals(normals);
    copies_->SetUV(0, uvs);
    copies_->SetUV(1, customs);
    copies_->SetColors(colors);
    if (isOther) {
        std::vector<int> triangles;
        // Each copy's indices move on by the vertices before it: with 4 per copy, index 2 of the
        // third becomes 8 + 2 = 10.
        for (std::size_t first = 0; first < vertices.size(); first += count)
            for (int vertex : mesh->Triangles()) triangles.push_back(vertex + static_cast<int>(first));
        copies_->SetTriangles(triangles);
        copied_ = mesh;
    }
    // The vertices are in the world already, so no matrix is needed.
    list.AddMesh(*copies_, {}, *SharedMaterial());
}

// The combined mesh belongs to this renderer and goes with it; the source mesh does not.
void ParticleSystemRenderer::OnDismantle() {
    Renderer::OnDismantle();
    DestroyImmediate(copies_);
}

}  // namespace engine
