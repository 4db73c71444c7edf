// Lets libFuzzer drive the fuzz target that the environment names: ./test --fuzz Json.Parse
#include <cstdlib>

#include "support/Fuzz.h"

static const FuzzTarget* target = nullptr;

/// Runs before the corpus is read, to which it adds the target's seeds.
extern "C" int LLVMFuzzerInitialize(int* /*count*/, char*** /*arguments*/) {
    const char* name = std::getenv("FUZZ_TARGET");
    target = &FuzzTarget::Named(name ? name : "");
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, std::size_t size) {
    target->Read({bytes, size});
    if (testing::Test::HasFailure()) std::abort();
    return 0;
}
