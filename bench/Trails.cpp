// uses: engine/window engine/scene engine/render core/config render/ribbons
#include <cmath>

#include <benchmark/benchmark.h>

#include "core/config/GameConfig.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/window/Window.h"
#include "render/ribbons/TrailBehaviour.h"

namespace {

using render::TrailBehaviour;

constexpr int kTrails = 45;

/// A small window with trails that take a new place in each frame.
class Trails {
public:
    Trails() {
        engine::Window::Open({.width = 64, .height = 32, .headless = true});
        engine::Graphics::Start();
        // The clock reads a member of this object, so the object must stay where it is, and the
        // destructor has to take the clock away again.
        engine::Time::SetClock([this] { return now_; });
        camera_ = engine::Create<engine::Node>()->AddComponent<engine::Camera>();
        camera_->GetTransform().SetPosition({0, 0, 10});  // all lies behind it: pixels don't count
        auto* material = engine::Create<engine::Material>(engine::Shader::Find("tessark/other/trail_add"));
        for (int i = 0; i < kTrails; ++i) {
            auto* trail = engine::Create<engine::Node>()->AddComponent<TrailBehaviour>();
            // Set before the first Move, which already updates the trails.
            trail->material = material;
            trails_.push_back(trail);
        }
        // Twenty steps, 0.4 seconds, give the trails some length before anything is measured.
        for (int i = 0; i < 20; ++i) Move();
    }
    ~Trails() {
        // The trails go first, while the clock and the graphics they use are still there.
        engine::Frame::Clear();
        engine::Time::SetClock(nullptr);
        engine::Graphics::Stop();
        engine::Window::Close();
    }
    // One frame by hand: the time moves on, then the place, then each trail is updated. No engine
    // frame runs, so only the trails' own update is paid for.
    void Move() {
        now_ += 0.02;
        // Has to follow the new time and precede the updates; otherwise the trails would be
        // updated with the time of the step before.
        core::GameConfig::UpdateFrameClock();
        // The place runs round a circle of radius 1 by 0.2 radians a step, so a full turn takes
        // about 31 steps and no two steps in a row share a place.
        const auto angle = static_cast<float>(now_ * 10);
        const engine::Vector3 place{std::sin(angle), std::cos(angle), 0};
        for (TrailBehaviour* trail : trails_) {
            trail->GetTransform().SetPosition(place);
            trail->Update();
        }
    }
    void Draw() { camera_->Render(); }
    // The meshes belong to the nodes of the trails, so the pointers are good only as long as this
    // object lives.
    std::vector<engine::Mesh*> Meshes() const {
        std::vector<engine::Mesh*> meshes;
        for (const TrailBehaviour* trail : trails_)
            meshes.push_back(trail->GetNode().GetComponent<engine::MeshFilter>()->SharedMesh());
        return meshes;
    }

private:
    // Has its value before the constructor's body runs, where the clock that reads it is set.
    double now_ = 100;
    engine::Camera* camera_;
    std::vector<TrailBehaviour*> trails_;
};

void MovingTrails(benchmark::State& state) {
    Trails trails;
    for (auto _ : state) {
        // The new samples and the drawing are timed together; MoveOnly shows the first part alone.
        trails.Move();
        trails.Draw();
    }
}
BENCHMARK(MovingTrails)->Unit(benchmark::kMicrosecond);

/// The same meshes get the same lists again.
void WrittenMeshes(benchmark::State& state) {
    Trails trails;
    const std::vector<engine::Mesh*> meshes = trails.Meshes();
    // `auto` without a reference makes copies, so writing to the meshes can't change the lists.
    // Those of the first mesh fit all the others, because all trails have taken the same places at
    // the same times.
    const auto positions = meshes[0]->Vertices(), normals = meshes[0]->Normals();
    const auto tangents = meshes[0]->Tangents();
    const auto colors = meshes[0]->Colors();
    for (auto _ : state) {
        for (engine::Mesh* mesh : meshes) {
            // The lists keep their lengths, so the triangles that the meshes already have still
            // fit.
            mesh->SetVertices(positions);
            mesh->SetNormals(normals);
            mesh->SetTangents(tangents);
            mesh->SetColors(colors);
        }
        // Drawing is included as in MovingTrails; what is missing here is the sampling of the
        // trails.
        trails.Draw();
    }
}
BENCHMARK(WrittenMeshes)->Unit(benchmark::kMicrosecond);

/// Without drawing: the sampling alone.
void MoveOnly(benchmark::State& state) {
    Trails trails;
    for (auto _ : state) trails.Move();
}
BENCHMARK(MoveOnly)->Unit(benchmark::kMicrosecond);

}  // namespace
