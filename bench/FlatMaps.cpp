// uses: scene/flat scene/blocks
#include "Allocations.h"
#include "scene/blocks/TreeBlocks.h"
#include "scene/flat/EntityStreamer2D.h"

namespace {

// ---- Scrolling over 20,000 things with nothing new in view, and a look at each of them ----

constexpr int kThings = 20000;

/// A square of 1,000 units.
std::vector<engine::Rect> Boxes() {
    std::vector<engine::Rect> boxes;
    for (int i = 0; i < kThings; ++i)
        boxes.push_back({static_cast<float>(i % 141) * 7, static_cast<float>(i / 141) * 7, 3, 3});
    return boxes;
}

/// Back and forth, by less than lies between two things.
engine::Rect View(int frame) {
    return {500.5f + static_cast<float>(frame % 2), 500.5f, 36, 20};
}

void ScrollOverThings(benchmark::State& state) {
    const std::vector<engine::Rect> boxes = Boxes();
    scene::QuadTreeNode2D root;
    root.size = {1000, 1000};
    for (int i = 0; i < kThings; ++i) root.entityIds.push_back(static_cast<std::uint16_t>(i));
    root.Subdivide(boxes);
    scene::EntityStreamer2D view(root, boxes.size());
    const std::size_t before = bench::s_allocations;
    for (int frame = 0; auto _ : state) view.Update(View(frame++));
    bench::ShowAllocations(state, before);
    state.counters["things"] = static_cast<double>(view.GetVisible().size());
}
BENCHMARK(ScrollOverThings);

void LoopOverThings(benchmark::State& state) {
    const std::vector<engine::Rect> boxes = Boxes();
    for (int frame = 0; auto _ : state) {
        const engine::Rect view = View(frame++);
        int visible = 0;
        for (const engine::Rect& box : boxes)
            visible += box.x < view.XMax() && view.x < box.XMax() && box.y < view.YMax() && view.y < box.YMax();
        benchmark::DoNotOptimize(visible);
    }
}
BENCHMARK(LoopOverThings);

}  // namespace
