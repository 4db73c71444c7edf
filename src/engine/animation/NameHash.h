#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

/// The name of an animator's parameter or state as a number: `constexpr NameHash IS_RUN = "isRun";`.
struct NameHash {
    std::uint32_t value = 0;

    constexpr NameHash() = default;
    constexpr NameHash(const char* name) : NameHash(std::string_view(name)) {}
    constexpr explicit NameHash(std::string_view name) : value(2166136261u) {
        for (char letter : name) value = (value ^ std::uint8_t(letter)) * 16777619u;
    }
    bool operator==(const NameHash&) const = default;
};

}  // namespace engine
