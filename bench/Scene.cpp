// uses: engine/scene
#include <algorithm>
#include <random>

#include <benchmark/benchmark.h>

#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

namespace {

using namespace engine;

// Measures what the scene costs for a frame, for reading through references and for cloning, with
// plain C++ as the yardstick. Mover and Plain do the same arithmetic, so FrameWithMovingNodes less
// PlainLoop is the engine's share. Both work on this many things and report items by it.
constexpr int kCount = 10000;

class Mover : public Component {
    ENGINE_TYPE(Mover);

public:
    void Update() override {
        // Speed changes before place, as in PlainLoop: the first step makes y 0.99 and moves by
        // that.
        speed_.y -= 0.01f;
        GetTransform().SetLocalPosition(GetTransform().LocalPosition() + speed_);
    }
    int value = 1;

private:
    Vector3 speed_{0.1f, 1, 0};
};
ENGINE_DEFINE(Mover, Component, "Bench.Mover") {}

/// The same data and work without an engine.
struct Plain {
    Vector3 position, speed{0.1f, 1, 0};
};

void PlainLoop(benchmark::State& state) {
    std::vector<Plain> things(kCount);
    for (auto _ : state) {
        for (Plain& thing : things) {
            thing.speed.y -= 0.01f;
            thing.position += thing.speed;
        }
        // Makes the results count as used, so the compiler cannot drop the loop.
        benchmark::DoNotOptimize(things.data());
    }
    state.SetItemsProcessed(state.iterations() * kCount);
}
BENCHMARK(PlainLoop);

void FrameWithMovingNodes(benchmark::State& state) {
    for (int i = 0; i < kCount; ++i) Create<Node>()->AddComponent<Mover>();
    // First-frame work of the new components stays out of the time.
    Frame::Run();
    for (auto _ : state) Frame::Run();
    state.SetItemsProcessed(state.iterations() * kCount);
    Frame::Clear();
}
BENCHMARK(FrameWithMovingNodes);

void IdleFrame(benchmark::State& state) {
    for (auto _ : state) Frame::Run();
}
BENCHMARK(IdleFrame);

/// In random order, as scripts and lists of references do.
template <class Reference>
void Read(benchmark::State& state) {
    std::vector<Mover*> movers;
    for (int i = 0; i < kCount; ++i) movers.push_back(Create<Mover>());
    // The fixed seed gives pointers and handles the same shuffle, so the two results differ by the
    // kind of reference only.
    std::shuffle(movers.begin(), movers.end(), std::mt19937(1));
    std::vector<Reference> references(movers.begin(), movers.end());
    for (auto _ : state) {
        int sum = 0;
        for (const Reference& reference : references) sum += reference->value;
        benchmark::DoNotOptimize(sum);
    }
    state.SetItemsProcessed(state.iterations() * kCount);
    Frame::Clear();
}
BENCHMARK(Read<Mover*>)->Name("ReadThroughPointer");
BENCHMARK(Read<Handle<Mover>>)->Name("ReadThroughHandle");

void CloneFiftyNodes(benchmark::State& state) {
    Node* root = Create<Node>();
    // Starts at 1 because the root is the first of the fifty.
    for (int i = 1; i < 50; ++i) {
        Node* child = Create<Node>();
        child->GetTransform().SetParent(&root->GetTransform());
        child->AddComponent<Mover>();
    }
    for (auto _ : state) {
        DestroyImmediate(root->Clone());
        // Only cloning and destroying are timed; the store's work at the frame's end is left out.
        state.PauseTiming();
        ObjectStore::EndFrame(0);
        state.ResumeTiming();
    }
    Frame::Clear();
}
BENCHMARK(CloneFiftyNodes);

}  // namespace
