#pragma once

#include <cstddef>
#include <cstdlib>
#include <new>

#include <benchmark/benchmark.h>

/// Counts what a program allocates with `new`. For its one source file.
namespace bench {

inline std::size_t s_allocations = 0;

/// Shows how many there were in each round, of all since there were `before`.
inline void ShowAllocations(benchmark::State& state, std::size_t before) {
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(s_allocations - before), benchmark::Counter::kAvgIterations);
}

}  // namespace bench

[[gnu::noinline]] void* operator new(std::size_t size) {
    ++bench::s_allocations;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
