#pragma once
#include <gtest/gtest.h>

#include "engine/Engine.h"

/// Code that reads from outside, with good inputs to start from. As a test it gets damaged ones for a moment;
/// `./test --fuzz Json.Parse` hands it to libFuzzer. It may use EXPECT, and must not throw.
///     FUZZ(Json, Parse, R"({"a":[1,2.5]})", ReadSample()) { Json::TryParse(input); }
#define FUZZ(Suite, Name, ...)                                                                        \
    static void Fuzz##Suite##Name(std::string_view input);                                            \
    static const FuzzTarget FUZZ_##Suite##Name(#Suite "." #Name, Fuzz##Suite##Name,                   \
                                               [] { return std::vector<std::string>{__VA_ARGS__}; }); \
    TEST(Suite, BearsDamagedInputTo##Name) { FUZZ_##Suite##Name.RunForAMoment(); }                    \
    static void Fuzz##Suite##Name(std::string_view input)

class FuzzTarget {
public:
    using Reader = void (*)(std::string_view input);
    using Seeds = std::vector<std::string> (*)();
    FuzzTarget(std::string_view name, Reader read, Seeds seeds);
    /// Also writes its seeds into the folder that FUZZ_CORPUS names.
    static const FuzzTarget& Named(std::string_view name);

    void Read(std::string_view input) const { _read(input); }
    /// The same inputs each time. A seed that is JSON is also damaged value by value, so that it stays JSON.
    void RunForAMoment() const;

private:
    Reader _read;
    Seeds _seeds;
};
