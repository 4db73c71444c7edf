#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Single.h"
#include "engine/data/Json.h"

namespace engine {

/// The names of the 32 layers and the tags that objects may have, from `assets/project.json`.
class Layers : public Single<Layers> {
public:
    static constexpr int COUNT = 32;

    explicit Layers(const Json& project);
    /// -1 for a name that no layer has.
    static int Named(std::string_view name);
    static std::string_view NameOf(int layer);
    /// Shifts by the low five bits, so no layer means bit 31.
    static std::int32_t MaskOf(int layer) { return std::int32_t(1u << (layer & 31)); }
    static bool HasTag(std::string_view tag);

private:
    std::array<std::string, COUNT> _names;
    std::vector<std::string> _tags;
};

}  // namespace engine
