#pragma once
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "support/TempFolder.h"

/// What a benchmark should come to, for the table at the end. Without one, its row has only the figure.
struct Aim {
    /// Real time of one round.
    static void Under(std::string benchmark, double milliseconds);
    /// At most so many times the time of another one, plus some milliseconds.
    static void Within(std::string benchmark, double times, std::string other, double plusMilliseconds = 0);
};

/// A line for a benchmark's label: a figure of its own beside the least and the most that it should be.
std::string Figure(std::string_view name, double value, double least, double most);

/// Registers a benchmark with its aim: AIM(FrameOf10000Components, Under, 0.1); AIM(Parse, Within, 3, "ParseAlone");
#define AIM(Benchmark, Kind, ...) \
    BENCHMARK(Benchmark);         \
    static const bool HAS_AIM_##Benchmark = (Aim::Kind(#Benchmark, __VA_ARGS__), true)

/// The engine on a device of its own.
struct Bench : private TempFolder, engine::Runtime {
    Bench() : Runtime(path) {}
};
