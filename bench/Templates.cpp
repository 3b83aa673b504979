// uses: resource/components
#include <benchmark/benchmark.h>

#include "engine/graphics/Primitives.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "resource/template/TemplateResource.h"
#include "resource/template/TemplateWriter.h"

namespace {

using namespace resource;

constexpr int kInstances = 1000, kNodes = 50;

/// A tree in which every second node shows something.
std::shared_ptr<TemplateResource> LoadTree() {
    TemplateWriter writer;
    std::vector<int> nodes;
    for (int i = 0; i < kNodes; ++i) {
        // Gives each node up to three children: nodes 1 to 3 hang under 0, 4 to 6 under 1, and the
        // last, 49, under 16. A parent always has a smaller number, so its index is already in the
        // list.
        nodes.push_back(writer.AddNode({.name = "node", .parent = i == 0 ? -1 : nodes[(i - 1) / 3]}));
        if (i % 2 == 1) writer.AddRenderer(nodes.back(), {.primitive = engine::Primitive::Cube});
    }
    auto tree = std::make_shared<TemplateResource>(std::make_shared<ResInfo>("tree", "", 0, ResType::eModel, 0, 7));
    // Parse reads what SetStream has handed over, so the order of these two matters.
    tree->SetStream(std::make_shared<core::QelmarStream>(writer.Write()));
    tree->Parse();
    return tree;
}

/// What the engine alone takes for the same nodes.
void CloneTrees(benchmark::State& state) {
    std::shared_ptr<TemplateResource> tree = LoadTree();
    // The copies are taken from one real instance, so both benchmarks deal with the same nodes and
    // components.
    auto* source = static_cast<engine::Node*>(tree->CreateInstance().AsObject().Peek());
    // The source stays switched off during the frames; each copy is switched on within the timed
    // loop.
    source->SetActive(false);
    for (auto _ : state) {
        for (int i = 0; i < kInstances; ++i) source->Clone()->SetActive(true);
        state.PauseTiming();
        // Walks a copy of the list of roots, since destroying a node changes the list itself.
        // Copies are known by the name that LoadTree gives to its nodes, and the source is spared
        // for the next iteration.
        for (engine::Node* node : std::vector(engine::Node::Roots()))
            if (node != source && node->name == "node") engine::DestroyImmediate(node);
        engine::Frame::Run();
        state.ResumeTiming();
    }
    // One item is a whole tree of 50 nodes, here and in InstantiateTemplates.
    state.SetItemsProcessed(state.iterations() * kInstances);
    engine::Frame::Clear();
}
BENCHMARK(CloneTrees)->Unit(benchmark::kMillisecond);

void InstantiateTemplates(benchmark::State& state) {
    std::shared_ptr<TemplateResource> tree = LoadTree();
    std::vector<engine::Value> instances;
    for (auto _ : state) {
        for (int i = 0; i < kInstances; ++i) instances.push_back(tree->CreateInstance());
        state.PauseTiming();
        // Instances go back to the template outside the timed part, so the next iteration doesn't
        // start with a thousand more.
        for (const engine::Value& instance : instances) tree->ReleaseInstance(instance);
        instances.clear();
        engine::Frame::Run();
        state.ResumeTiming();
    }
    state.SetItemsProcessed(state.iterations() * kInstances);
    engine::Frame::Clear();
}
BENCHMARK(InstantiateTemplates)->Unit(benchmark::kMillisecond);

void LoadTemplates(benchmark::State& state) {
    // The time includes writing the template with TemplateWriter, not just parsing it, because
    // LoadTree does both.
    for (auto _ : state) LoadTree()->Destroy();
    engine::Frame::Clear();
}
BENCHMARK(LoadTemplates)->Unit(benchmark::kMicrosecond);

}  // namespace
