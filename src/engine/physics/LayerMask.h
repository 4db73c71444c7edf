#pragma once
#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace engine {

/// A set of layers, one bit each. In a scene text: their names, `Default,Terrain`, or `all` or `none`.
struct LayerMask {
    constexpr LayerMask(std::int32_t mask = 0) : bits(mask) {}
    /// Throws for a name that no layer has.
    static LayerMask Of(std::initializer_list<std::string_view> names);

    constexpr bool Has(int layer) const { return (std::uint32_t(bits) >> (layer & 31) & 1) != 0; }
    constexpr LayerMask operator|(LayerMask other) const { return bits | other.bits; }
    constexpr LayerMask operator&(LayerMask other) const { return bits & other.bits; }
    constexpr LayerMask operator~() const { return ~bits; }
    bool operator==(const LayerMask&) const = default;

    std::int32_t bits;
};
bool ReadText(LayerMask& mask, std::string_view names);

inline constexpr LayerMask ALL_LAYERS = -1;
/// The default of queries: all layers but "Ignore Raycast".
inline constexpr LayerMask DEFAULT_LAYERS = ~(1 << 2);

}  // namespace engine
