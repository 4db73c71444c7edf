/*
 * Builds layer masks by joining the bits of named layers; an unknown name throws in Of, but makes
 * ReadText return false.
 */
#include "engine/physics/LayerMask.h"

#include <fmt/format.h>

#include "engine/scene/Layers.h"
#include "engine/text/Strings.h"

namespace engine {

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names) {
    LayerMask mask;
    for (std::string_view name : names) {
        const int layer = Layers::Named(name);
        if (layer < 0) ThrowMissing(fmt::format("layer {}", name));
        mask = mask | Layers::MaskOf(layer);
    }
    return mask;
}

bool ReadText(LayerMask& mask, std::string_view names) {
    // The mask is written from the start, so after a false result it holds just the layers named
    // before the unknown one.
    mask = names == "all" ? ALL_LAYERS : LayerMask();
    if (names == "all" || names == "none") return true;
    for (const auto& name : Split(names, ',')) {
        const int layer = Layers::Named(name);
        if (layer < 0) return false;
        mask = mask | Layers::MaskOf(layer);
    }
    return true;
}

}  // namespace engine
