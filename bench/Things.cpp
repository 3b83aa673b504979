// uses: object/registry render/scenery resource/registry resource/template core/parallel engine/window scene/things
#include <malloc.h>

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

// Stands first among the bases of Map. Bases are constructed in the order they are listed, so the
// thing types are registered before bench::World and before all members of Map.
struct Known {
    Known() { scene::RegisterThingTypes(); }
};

/// A square of 1,000 units, and somebody who sees 60 far.
class Map : Known, public bench::World {
public:
    Map() {
        resource::TemplateWriter writer;
        writer.AddRenderer(writer.AddNode({.name = "stone"}), {.primitive = engine::Primitive::Cube});
        // Stored under the id that each thing below carries as its resource, so one template
        // serves them all.
        Add(kStone, resource::ResType::eModel, 1, writer.Write());
        std::vector<engine::Bounds> boxes;
        for (int i = 0; i < kThings; ++i) {
            auto thing = std::make_shared<render::DisplayInfo>();
            thing->m_uResID = kStone;
            thing->m_eObjectType = core::ObjectType::eSceneObject3D;
            // A grid with 141 things in a row and 7 units between them: thing 142 stands at (7, 0,
            // 7), the last, 19,999, at (826, 0, 987).
            thing->m_pos = {static_cast<float>(i % 141) * 7, 0, static_cast<float>(i / 141) * 7};
            // The tree is built from the boxes alone, so box i has to belong to object i. Both
            // lists are filled in the same step for that reason.
            boxes.push_back({thing->m_pos, {1, 1, 1}});
            file.entities->objects.push_back(std::move(thing));
        }
        // One entry for each thing, like the objects and the boxes.
        file.staticInfo->near.resize(kThings);
        file.tree->root = scene::BlockTreeNode::Build(boxes);
        camera = engine::Create<engine::Node>()->AddComponent<engine::Camera>();
        camera->farClipPlane = 60;
        camera->GetTransform().SetPosition({500, 3, 500});
        // The box tests take no camera as an argument, so it has to be bound before the first Tick
        // and before TestBoxes calls them.
        render::MainCameraFrustum::Rebind(camera);
        things = std::make_unique<scene::MapThings>(std::make_shared<scene::MapInfo>(map), file);
        // Loads what is in view before anything is timed. As the camera never moves afterwards,
        // the measured ticks find nothing new.
        while (!things->IsReady()) {
            things->Tick();
            Frame();
        }
    }
    // `things` works on the file and on the world around it, so it goes first, while both still
    // stand.
    ~Map() { things.reset(); }

    // Must be declared before `file`, whose initializer uses it.
    scene::MapInfo map;
    scene::SceneDataFile3D file{map};
    engine::Handle<engine::Camera> camera;
    std::unique_ptr<scene::MapThings> things;
};

void WalkAmongThings(benchmark::State& state) {
    Map map;
    // Taken after the map is complete, so that the allocations of loading don't count.
    const std::size_t before = bench::s_allocations;
    for (auto _ : state) map.things->Tick();
    bench::ShowAllocations(state, before);
    state.counters["things"] = map.things->CountThings().total;
}
BENCHMARK(WalkAmongThings);

void TestBoxes(benchmark::State& state) {
    using render::MainCameraFrustum::TestBox;
    Map map;
    // Pointers into the tree of the map, which must not change while they are in use.
    std::vector<const scene::BlockTreeNode*> visited{&map.file.tree->root};
    // The list grows while it is walked, so the loop asks for its size each time and uses an
    // index: push_back may move the elements and would break iterators. Children are added only
    // where the box of their parent passes, but boxes that fail stay in the list, because a walk
    // has to test them too.
    for (std::size_t i = 0; i < visited.size(); ++i)
        if (TestBox(visited[i]->center, visited[i]->halfSize))
            for (const scene::BlockTreeNode& child : visited[i]->children) visited.push_back(&child);
    // Copied out into one flat list, so the timed loop doesn't follow pointers through the tree.
    std::vector<std::pair<Vector3, Vector3>> boxes;
    for (const scene::BlockTreeNode* node : visited) boxes.emplace_back(node->center, node->halfSize);
    // One iteration tests the whole list. Dividing its time by the counter "boxes" gives the cost
    // of one test.
    for (auto _ : state)
        for (const auto& [center, halfSize] : boxes) benchmark::DoNotOptimize(TestBox(center, halfSize));
    state.counters["boxes"] = static_cast<double>(boxes.size());
}
BENCHMARK(TestBoxes);

// ---- 2,000 stones in a few merged meshes, and one by one ----

constexpr int kStones = 2000, kMeshes = 4;

/// A camera that sees all of them, on so small a picture that it hardly counts.
class Picture {
public:
    Picture() {
        // Else the software renderer gives its memory back to the system after each call, and gets it again.
        for (int option : {M_TRIM_THRESHOLD, M_TOP_PAD, M_MMAP_THRESHOLD}) mallopt(option, 32 << 20);
        engine::Window::Open({.headless = true});
        engine::Graphics::Start();
        // Objects can be made only now, with the window open and the graphics started; the
        // destructor goes the opposite way.
        camera = engine::Create<engine::Node>()->AddComponent<engine::Camera>();
        camera->orthographic = true;
        camera->orthographicSize = 60;
        camera->GetTransform().SetPosition({50, 50, -10});
        camera->SetTargetTexture(engine::Create<engine::RenderTexture>(16, 16));
    }
    // The engine's objects are cleared while the graphics still run. Callers must let go of their
    // own meshes before this.
    ~Picture() {
        engine::Frame::Clear();
        engine::Graphics::Stop();
        engine::Window::Close();
    }
    // To be called once the scene is complete: it warms up first and then times nothing but the
    // drawing by this camera.
    void Measure(benchmark::State& state) {
        for (int i = 0; i < 3; ++i) engine::Frame::Run();
        for (int i = 0; i < 100; ++i) camera->Render();  // a new context's memory comes with its first pictures
        // Draw calls as they stand after the warm-up. They show how far the two ways of drawing
        // the stones differ, apart from the time.
        state.counters["calls"] = engine::Frame::Costs().drawCalls;
        // Renders directly and runs no frames, so updates of nodes and components stay out of the
        // measurement.
        for (auto _ : state) camera->Render();
    }

    engine::Camera* camera;
};

// Fifty stones in a row, two units apart: stone 75 stands at (50, 2), the last, 1999, at (98, 78).
// Both ways of drawing use these places.
Vector3 PlaceOf(int stone) {
    return {static_cast<float>(stone % 50) * 2, static_cast<float>(stone / 50) * 2, 0};
}

/// One triangle: the processor also does the graphics card's work here, and merging saves none of that.
scene::MergeMesh Stone() {
    // The 3 is a count here: three equal vertices, of which the second and the third are then
    // moved to make a triangle.
    scene::MergeMesh stone{.vertices = {3, scene::MergeMesh::Vertex()}, .indices = {0, 1, 2}};
    stone.vertices[1].position = {0, 1, 0};
    stone.vertices[2].position = {1, 0, 0};
    return stone;
}

void DrawMergedStones(benchmark::State& state) {
    Picture picture;
    auto data = std::make_shared<scene::MergeDataSet>();
    // The mesh has to be there before Count is called below, as the records are counted against
    // this data.
    data->meshes = {Stone()};
    data->textures.resize(1);
    data->shaderIds = {0};
    for (int i = 0; i < kMeshes; ++i) {
        scene::MergeRecord record{.groups = {{}}};
        // Deals the stones out like cards: record 1 gets 1, 5, 9 and so on up to 1997. Each of the
        // four records ends up with 500 stones, scattered over the whole field.
        for (int stone = i; stone < kStones; stone += kMeshes)
            record.groups[0].instances.push_back({.position = PlaceOf(stone)});
        // Counted when all instances are in, and before the record is copied into the data.
        record.counts = data->Count(record);
        // The same box for all records, because the stones of each one are spread over the whole
        // field.
        record.bounds = {{50, 50, 0}, {50, 50, 1}};
        data->records.push_back(record);
    }
    const auto merges = scene::MeshMergeProcess::Create(data, nullptr);
    std::vector<scene::MergedMeshPtr> meshes;
    for (int i = 0; i < kMeshes; ++i) {
        // The number in the key picks the record, so each merged mesh stands for one of the four.
        meshes.push_back(merges->BuildMergedMesh({scene::MergeKey::eLightMapped, i}, {}));
        meshes.back()->material->SetShader(engine::Shader::Find("Hidden/merge/static/diffuse"));
    }
    picture.Measure(state);
    // The merged meshes go before `picture` stops the graphics.
    meshes.clear();
}
BENCHMARK(DrawMergedStones)->Unit(benchmark::kMicrosecond);

void DrawStones(benchmark::State& state) {
    Picture picture;
    // Material, light map and mesh are shared by all stones. What differs is the transform and the
    // property block of each.
    auto* material = engine::Create<engine::Material>(engine::Shader::Find("tessark/surface/diffuse"));
    auto* lightMap = engine::Create<engine::Texture2D>(4, 4);
    auto* mesh = engine::Create<engine::Mesh>();
    std::vector<Vector3> corners;
    for (const scene::MergeMesh::Vertex& vertex : Stone().vertices) corners.push_back(vertex.position);
    mesh->SetVertices(corners);
    // One normal for each of the three vertices; the lists of a mesh have to match in length.
    mesh->SetNormals(std::vector<Vector3>(3));
    mesh->SetTriangles(std::array{0, 1, 2});
    for (int i = 0; i < kStones; ++i) {
        auto* stone = engine::Create<engine::Node>();
        stone->GetTransform().SetPosition(PlaceOf(i));
        stone->AddComponent<engine::MeshFilter>()->SetSharedMesh(mesh);
        auto* renderer = stone->AddComponent<engine::MeshRenderer>();
        renderer->SetSharedMaterial(material);
        // In merged meshes it is baked in which part of the light map is theirs.
        engine::MaterialPropertyBlock light;
        // The third number follows the column of the stone: stone 75 is in column 25 and gets 0.5.
        // So neighbours in a row have different blocks, though they share a material.
        light.SetVector("_LightMapOffset", {0.02f, 0.02f, static_cast<float>(i % 50) / 50, 0});
        light.SetTexture("_LightMap", lightMap);
        light.SetFloat("_DecodeConst", 2);
        renderer->SetPropertyBlock(&light);
    }
    picture.Measure(state);
}
BENCHMARK(DrawStones)->Unit(benchmark::kMicrosecond);

}  // namespace
