#pragma once
#include <benchmark/benchmark.h>

#include <cstdint>

/// How often this thread has called operator new.
std::int64_t AllocationCount();

/// Measures an action that must not allocate.
void RunWithoutAllocating(benchmark::State& state, auto action) {
    action();
    const std::int64_t before = AllocationCount();
    action();
    if (AllocationCount() != before) state.SkipWithError("it allocates");
    for (auto _ : state) action();
}
