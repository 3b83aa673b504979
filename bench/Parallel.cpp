// uses: core/parallel
#include <future>
#include <thread>

#include <benchmark/benchmark.h>

#include "core/parallel/WorkerGroup.h"

namespace {

/// Queues a number of jobs at once and drains until the last has called back.
void JobsThroughAGroup(benchmark::State& state) {
    core::WorkerGroup group("bench", 3);
    for (auto _ : state) {
        std::int64_t done = 0;
        for (int i = 0; i < state.range(0); ++i) group.AddWork([](const engine::Value&) {}, [&done](int) { ++done; });
        while (done < state.range(0)) group.DrainFinished();
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(JobsThroughAGroup)->Arg(1)->Arg(100)->UseRealTime();

/// The same with a thread of its own for each job.
void AThreadForEachJob(benchmark::State& state) {
    for (auto _ : state) std::async(std::launch::async, [] {}).wait();
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(AThreadForEachJob)->UseRealTime();

}  // namespace
