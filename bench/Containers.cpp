// uses: core/objects core/containers
#include <algorithm>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include <benchmark/benchmark.h>

#include "core/containers/BetterList.h"
#include "core/containers/ObjectPool.h"

using core::BetterList;
using engine::Vector3;

namespace {

// All lists here have this length, so their times can be set side by side.
constexpr int kCount = 1000;

// These overloads give both kinds of list one name for adding, which lets the templates below fill
// either with the same code.
void AddTo(std::vector<Vector3>& list, Vector3 item) {
    list.push_back(item);
}
void AddTo(BetterList<Vector3>& list, Vector3 item) {
    list.Add(item);
}

template <class List>
void FillNew(benchmark::State& state) {
    for (auto _ : state) {
        // Starts empty in each round, so the list's growth is part of the time.
        List list;
        for (int i = 0; i < kCount; ++i) AddTo(list, {1, 2, float(i)});
        // The address counts as used, which keeps the compiler from dropping the filling.
        benchmark::DoNotOptimize(&list[0]);
    }
}
BENCHMARK(FillNew<std::vector<Vector3>>);
BENCHMARK(FillNew<BetterList<Vector3>>);

template <class List>
void SumByIndex(benchmark::State& state) {
    List list;
    for (int i = 0; i < kCount; ++i) AddTo(list, {1, 2, float(i)});
    for (auto _ : state) {
        float sum = 0;
        for (int i = 0; i < kCount; ++i) sum += list[i].z;
        benchmark::DoNotOptimize(sum);
        // Makes the compiler assume that the elements may have changed; otherwise it could add
        // them up once and reuse the sum in each round.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(SumByIndex<std::vector<Vector3>>);
BENCHMARK(SumByIndex<BetterList<Vector3>>);

template <class List>
void SumInLoop(benchmark::State& state) {
    List list;
    for (int i = 0; i < kCount; ++i) AddTo(list, {1, 2, float(i)});
    for (auto _ : state) {
        float sum = 0;
        // Goes through the list's own iterators, where SumByIndex uses its index operator.
        for (const Vector3& item : list) sum += item.z;
        benchmark::DoNotOptimize(sum);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(SumInLoop<std::vector<Vector3>>);
BENCHMARK(SumInLoop<BetterList<Vector3>>);

int ByNumber(int a, int b) {
    // Gives -1, 0 or 1, as the second comparison turns into a number: (3, 5) gives -1, (4, 4)
    // gives 0 and (5, 3) gives 1.
    return a < b ? -1 : a > b;
}
void SortList(std::vector<int>& list) {
    // The standard sort wants to know whether a comes first, so the three-way result is tested for
    // less than zero. BetterList takes that result as it is.
    std::stable_sort(list.begin(), list.end(), [](int a, int b) { return ByNumber(a, b) < 0; });
}
void SortList(BetterList<int>& list) {
    list.Sort([](int a, int b) { return ByNumber(a, b); });
}
void AddTo(std::vector<int>& list, int item) {
    list.push_back(item);
}
void AddTo(BetterList<int>& list, int item) {
    list.Add(item);
}

/// Sorted but for `moved` elements, as lists are from frame to frame.
template <class List>
void Sort(benchmark::State& state) {
    List sorted;
    for (int i = 0; i < kCount; ++i) AddTo(sorted, i);
    // A fixed seed gives both kinds of list the same swaps in each run.
    std::mt19937 random(1);
    // A swap displaces two elements at most, so the argument 2 leaves up to four out of place.
    for (int i = 0; i < state.range(0); ++i) std::swap(sorted[random() % kCount], sorted[random() % kCount]);
    for (auto _ : state) {
        // Copied within the timed part, because after one round the list would be sorted already.
        // The copy's cost is therefore in each result, also in that for 0.
        List list = sorted;
        SortList(list);
        benchmark::DoNotOptimize(&list[0]);
    }
}
BENCHMARK(Sort<std::vector<int>>)->ArgName("moved")->Arg(0)->Arg(2)->Arg(kCount);
BENCHMARK(Sort<BetterList<int>>)->ArgName("moved")->Arg(0)->Arg(2)->Arg(kCount);

// Initialize brings a used record back to its first values. Clearing the vector keeps its memory,
// so a record that is used again can take new offsets without allocating.
struct Request : core::PooledObject {
    Request() : PooledObject(core::PoolObjectType::eSoundParam) {}
    void Initialize() override {
        name.clear();
        volume = 1;
        offsets.clear();
    }

    std::string name;
    float volume = 1;
    std::vector<int> offsets;
};

void Use(Request& request) {
    // With 26 characters the text is too long for the space inside the usual std::string, so a new
    // record has to allocate for it.
    request.name = "sounds/steps/gravel_03.ogg";
    request.offsets.push_back(1);
    benchmark::DoNotOptimize(&request);
}

void RecordAllocated(benchmark::State& state) {
    // The pointer is a temporary that dies with the statement, so each round makes, fills and
    // frees a record.
    for (auto _ : state) Use(*std::make_unique<Request>());
}
BENCHMARK(RecordAllocated);

void RecordPooled(benchmark::State& state) {
    // Made before the loop, so that setting up the pool isn't timed.
    auto pool = core::MakePool<Request>(32);
    // The handle lasts only for this statement, so no two rounds hold a record at once. The cast
    // holds because the pool was made for Request.
    for (auto _ : state) Use(static_cast<Request&>(*pool->Create()));
}
BENCHMARK(RecordPooled);

void RecordAllocatedShared(benchmark::State& state) {
    // make_shared usually puts the record and its counts into one piece of memory, which is the
    // cost to compare with the pooled case below.
    for (auto _ : state) Use(*std::make_shared<Request>());
}
BENCHMARK(RecordAllocatedShared);

void RecordPooledShared(benchmark::State& state) {
    auto pool = core::MakePool<Request>(32);
    // Held by a shared_ptr until the statement ends; set beside RecordPooled, it shows what shared
    // ownership adds.
    for (auto _ : state) Use(static_cast<Request&>(*std::shared_ptr<core::PooledObject>(pool->Create())));
}
BENCHMARK(RecordPooledShared);

}  // namespace
