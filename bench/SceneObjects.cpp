// uses: engine/render engine/scene data/table render/graph render/option render/picking
#include <unordered_map>

#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "core/config/GameConfig.h"
#include "core/enums/TableTypes.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/graphics/Primitives.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "render/graph/GraphManager.h"
#include "render/option/GameObjectOption.h"
#include "render/picking/PhysicsQueryUtil.h"

namespace {

using engine::Node;
using engine::Vector2;

// ---- A touch among 1,000 boxes, and a plain loop over as many rectangles ----

constexpr int kBoxes = 1000;
// Lays the boxes out in rows of 40, two units apart. Number 41 lands at (2, 2), and the last of
// 1000, number 999, at (78, 48), which makes 25 full rows.
Vector2 PlaceOf(int i) {
    return {static_cast<float>(i % 40) * 2, static_cast<float>(i / 40) * 2};
}

// Asks the engine for the colliders under one point. The point (20.1, 20.1) lies just beside the
// centre of box 410, which is in column 10 of row 10 at (20, 20).
void PickPoint(benchmark::State& state) {
    Node* root = engine::Create<Node>();
    for (int i = 0; i < kBoxes; ++i) {
        engine::Transform& place = engine::Create<Node>()->GetTransform();
        place.SetParent(&root->GetTransform());
        place.SetLocalPosition({PlaceOf(i).x, PlaceOf(i).y, 0});
        place.GetNode().AddComponent<render::BoxCollider2DQuick>();
    }
    render::Collider2DQuick* found[50];
    for (auto _ : state) benchmark::DoNotOptimize(render::PhysicsQueryUtil::OverlapPointAll({20.1f, 20.1f}, found));
    engine::Frame::Clear();
}
BENCHMARK(PickPoint);

void LoopOverRectangles(benchmark::State& state) {
    std::vector<engine::Rect> rectangles;
    // The place is the centre, so half a unit is taken off each side. Rectangle 410 reaches from
    // 19.5 to 20.5 both ways, and with gaps of one unit between neighbours it is the only one that
    // holds the point.
    for (int i = 0; i < kBoxes; ++i) rectangles.push_back({PlaceOf(i).x - 0.5f, PlaceOf(i).y - 0.5f, 1, 1});
    const engine::Rect* found[50];
    Vector2 point{20.1f, 20.1f};
    for (auto _ : state) {
        // Makes the compiler treat the point as changed, so it cannot work out the answer once and
        // reuse it.
        benchmark::DoNotOptimize(point);
        int count = 0;
        for (const engine::Rect& rectangle : rectangles)
            if (rectangle.Contains(point) && count < 50) found[count++] = &rectangle;
        benchmark::DoNotOptimize(found);
    }
}
BENCHMARK(LoopOverRectangles);

// ---- The option of a model with 50 nodes, and a copy of the model ----

Node* MakeModel() {
    auto* material = engine::Create<engine::Material>(engine::Shader::Find("tessark/3d/normal/opaque/texture"));
    Node* root = engine::Create<Node>("model");
    engine::Transform* parent = &root->GetTransform();
    for (int i = 1; i < 50; ++i) {
        Node* node = engine::Create<Node>((i % 5 ? "Bip001 bone number " : "mod_part_") + std::to_string(i));
        node->GetTransform().SetParent(parent);
        // Every seventh node becomes the parent of those after it: 1 to 7 hang below the root, 8
        // to 14 below 7, and so on. This must stay ahead of the continue below, or nodes such as 7
        // and 14 would never become parents.
        if (i % 7 == 0) parent = &node->GetTransform();
        // Only multiples of 5 get a mesh, the same ones that are named "mod_part_". That is nine
        // of them, 5 to 45, against 40 bones, and all nine share one material.
        if (i % 5) continue;
        node->AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Quad));
        node->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(material);
    }
    return root;
}

void BuildOption(benchmark::State& state) {
    Node* model = MakeModel();
    // Read after the model is made, so its own allocations are not counted.
    const std::size_t before = bench::s_allocations;
    for (auto _ : state) {
        auto* option = model->AddComponent<render::GameObjectOption>();
        option->BuildNodes(model->GetTransform());
        option->CompactNodes();
        // Removed in each iteration, so the next one adds its option to a model that has none.
        engine::DestroyImmediate(option);
        engine::ObjectStore::EndFrame(0);
    }
    bench::ShowAllocations(state, before);
    engine::Frame::Clear();
}
BENCHMARK(BuildOption);

void CopyModel(benchmark::State& state) {
    const Node* model = MakeModel();
    for (auto _ : state) {
        engine::DestroyImmediate(model->Clone());
        // Counted in the time here, together with the copy and its destruction.
        engine::ObjectStore::EndFrame(0);
    }
    engine::Frame::Clear();
}
BENCHMARK(CopyModel);

// ---- A shader by its number, and a plain look-up ----

void GetShader(benchmark::State& state) {
    data::CsvTableRegistry tables;
    auto table = std::make_shared<data::ShaderIndexTable>();
    int id = 0;
    // Numbers the shaders from 1 without gaps, so afterwards id is both the last number and the
    // count.
    for (const std::string& name : engine::Shader::AllNames()) table->AddRecord({name, ++id, 0, ""});
    // The table has to be in the registry before BuildShaderMaps runs below.
    tables.SetHolder(static_cast<int>(core::CsvKind::eShaderIndex), table);
    core::GameConfig::SetUseDevelop(true);
    render::GraphManager graph;
    graph.BuildShaderMaps();
    int next = 0;
    // Goes round all the numbers: with three shaders it asks for 1, 2, 3 and then 1 again.
    for (auto _ : state) benchmark::DoNotOptimize(graph.GetShader(1 + next++ % id));
    engine::Frame::Clear();
}
BENCHMARK(GetShader);

void LookUp(benchmark::State& state) {
    // Uses the same numbering and the same round as GetShader, so what remains between the two is
    // the manager's own work.
    std::unordered_map<int, engine::Handle<engine::Shader>> shaders;
    int id = 0;
    for (const std::string& name : engine::Shader::AllNames()) shaders[++id] = engine::Shader::Find(name);
    int next = 0;
    for (auto _ : state) benchmark::DoNotOptimize(shaders.find(1 + next++ % id)->second);
    engine::Frame::Clear();
}
BENCHMARK(LookUp);

}  // namespace
