// Lets libFuzzer drive the fuzz target that the environment names: ./test --fuzz Json.Parse
#include <cstdlib>

#include "support/Fuzz.h"

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, std::size_t size) {
    static const FuzzTarget& target = FuzzTarget::Named(std::getenv("FUZZ_TARGET"));
    target.Read({bytes, size});
    if (testing::Test::HasFailure()) std::abort();
    return 0;
}
