#pragma once
#include <array>

#include "engine/data/Json.h"
#include "engine/physics/LayerMask.h"
#include "engine/scene/Layers.h"

namespace engine {

class Collider;

/// Which layers block each other: the section "collisions" of `project.json`. Those of "meetNothing" make no contact of
/// any kind, and those of "blockNothing" only set off triggers. Those of a row of "passes" go "through" some others,
/// and set off their triggers.
class LayerTable {
public:
    explicit LayerTable(const Json& table);

    bool BlocksAnything(int layer) const { return _blocked[std::size_t(layer)] != LayerMask(); }
    /// Whether the two can make a contact of any kind.
    bool Meet(const Collider& one, const Collider& other) const;
    /// Whether both are solid and keep each other out.
    bool Block(const Collider& one, const Collider& other) const;

private:
    void LetPass(LayerMask ones, LayerMask others);

    LayerMask _meetNothing;
    std::array<LayerMask, Layers::COUNT> _blocked;
};

}  // namespace engine
