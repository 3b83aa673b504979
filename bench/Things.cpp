// uses: object/registry render/scenery resource/registry resource/template core/parallel engine/window scene/things
#include "Allocations.h"
#include "World.h"
#include "engine/graphics/Primitives.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/window/Window.h"
#include "render/camera/ViewTests.h"
#include "render/info/DisplayInfo.h"
#include "resource/template/TemplateWriter.h"
#include "scene/things/MapThings.h"
#include "scene/things/Types.h"

namespace {

using engine::Vector3;

// ---- Walking among 20,000 things with nothing new in view, and the box tests of what is visited ----

constexpr int kStone = 411, kThings = 20000;

struct Known {
    Known() { scene::RegisterThingTypes(); }
};

/// A square of 1,000 units, and somebody who sees 60 far.
class Map : Known, public bench::World {
public:
    Map() {
        resource::TemplateWriter writer;
        writer.AddRenderer(writer.AddNode({.name = "stone"}), {.primitive = engine::Primitive::Cube});
        Add(kStone, resource::ResType::eModel, 1, writer.Write());
        std::vector<engine::Bounds> boxes;
        for (int i = 0; i < kThings; ++i) {
            auto thing = std::make_shared<render::DisplayInfo>();
            thing->m_uResID = kStone;
            thing->m_eObjectType = core::ObjectType::eSceneObject3D;
            thing->m_pos = {static_cast<float>(i % 141) * 7, 0, static_cast<float>(i / 141) * 7};
            boxes.push_back({thing->m_pos, {1, 1, 1}});
            file.entities->objects.push_back(std::move(thing));
        }
        file.staticInfo->near.resize(kThings);
        file.tree->root = scene::BlockTreeNode::Build(boxes);
        camera = engine::Create<engine::Node>()->AddComponent<engine::Camera>();
        camera->farClipPlane = 60;
        camera->GetTransform().SetPosition({500, 3, 500});
        render::MainCameraFrustum::Rebind(camera);
        things = std::make_unique<scene::MapThings>(std::make_shared<scene::MapInfo>(map), file);
        while (!things->IsReady()) {
            things->Tick();
            Frame();
        }
    }
    ~Map() { things.reset(); }

    scene::MapInfo map;
    scene::SceneDataFile3D file{map};
    engine::Handle<engine::Camera> camera;
    std::unique_ptr<scene::MapThings> things;
};

void WalkAmongThings(benchmark::State& state) {
    Map map;
    const std::size_t before = bench::s_allocations;
    for (auto _ : state) map.things->Tick();
    bench::ShowAllocations(state, before);
    state.counters["things"] = map.things->CountThings().total;
}
BENCHMARK(WalkAmongThings);

void TestBoxes(benchmark::State& state) {
    using render::MainCameraFrustum::TestBox;
    Map map;
    std::vector<const scene::BlockTreeNode*> visited{&map.file.tree->root};
    for (std::size_t i = 0; i < visited.size(); ++i)
        if (TestBox(visited[i]->center, visited[i]->halfSize))
            for (const scene::BlockTreeNode& child : visited[i]->children) visited.push_back(&child);
    std::vector<std::pair<Vector3, Vector3>> boxes;
    for (const scene::BlockTreeNode* node : visited) boxes.emplace_back(node->center, node->halfSize);
    for (auto _ : state)
        for (const auto& [center, halfSize] : boxes) benchmark::DoNotOptimize(TestBox(center, halfSize));
    state.counters["boxes"] = static_cast<double>(boxes.size());
}
BENCHMARK(TestBoxes);

// ---- 2,000 stones in ten merged meshes, and one by one ----

constexpr int kStones = 2000, kMeshes = 10;

/// A camera that sees all of them, on so small a picture that it hardly counts.
class Picture {
public:
    Picture() {
        engine::Window::Open({.headless = true});
        engine::Graphics::Start();
        auto* camera = engine::Create<engine::Node>()->AddComponent<engine::Camera>();
        camera->orthographic = true;
        camera->orthographicSize = 60;
        camera->GetTransform().SetPosition({50, 50, -10});
        camera->SetTargetTexture(engine::Create<engine::RenderTexture>(16, 16));
    }
    ~Picture() {
        engine::Frame::Clear();
        engine::Graphics::Stop();
        engine::Window::Close();
    }
    void Measure(benchmark::State& state) {
        for (int i = 0; i < 3; ++i) engine::Frame::Run();
        for (auto _ : state) engine::Frame::Run();
        state.counters["calls"] = engine::Frame::Costs().drawCalls;
    }
};

Vector3 PlaceOf(int stone) {
    return {static_cast<float>(stone % 50) * 2, static_cast<float>(stone / 50) * 2, 0};
}

void DrawMergedStones(benchmark::State& state) {
    Picture picture;
    const engine::Mesh& cube = *engine::SharedPrimitive(engine::Primitive::Cube);
    auto data = std::make_shared<scene::MergeDataSet>();
    scene::MergeMesh mesh;
    for (std::size_t i = 0; i < cube.Vertices().size(); ++i)
        mesh.vertices.push_back({cube.Vertices()[i], cube.Normals()[i], {}});
    mesh.indices.assign(cube.Triangles().begin(), cube.Triangles().end());
    data->meshes = {mesh};
    data->textures.resize(1);
    data->shaderIds = {0};
    for (int i = 0; i < kMeshes; ++i) {
        scene::MergeRecord record{.groups = {{}}};
        for (int stone = i; stone < kStones; stone += kMeshes)
            record.groups[0].instances.push_back({.position = PlaceOf(stone)});
        record.counts = data->Count(record);
        record.bounds = {{50, 50, 0}, {50, 50, 1}};
        data->records.push_back(record);
    }
    const auto merges = scene::MeshMergeProcess::Create(data, nullptr);
    std::vector<scene::MergedMeshPtr> meshes;
    for (int i = 0; i < kMeshes; ++i) {
        meshes.push_back(merges->BuildMergedMesh({scene::MergeKey::eLightMapped, i}, {}));
        meshes.back()->material->SetShader(engine::Shader::Find("Hidden/merge/static/diffuse"));
    }
    picture.Measure(state);
    meshes.clear();
}
BENCHMARK(DrawMergedStones)->Unit(benchmark::kMicrosecond);

void DrawStones(benchmark::State& state) {
    Picture picture;
    auto* material = engine::Create<engine::Material>(engine::Shader::Find("tessark/surface/diffuse"));
    for (int i = 0; i < kStones; ++i) {
        auto* stone = engine::Create<engine::Node>();
        stone->GetTransform().SetPosition(PlaceOf(i));
        stone->AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Cube));
        stone->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(material);
    }
    picture.Measure(state);
}
BENCHMARK(DrawStones)->Unit(benchmark::kMicrosecond);

}  // namespace
