#include "Allocations.h"

namespace {
thread_local std::int64_t allocations = 0;
}

std::int64_t AllocationCount() { return allocations; }

// Counts for the whole program of benchmarks; the library's operator delete frees what malloc gives.
void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(std::max<std::size_t>(size, 1))) return memory;
    throw std::bad_alloc();
}
