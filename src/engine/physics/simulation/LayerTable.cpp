#include "engine/physics/simulation/LayerTable.h"

#include "engine/physics/Collider.h"

namespace engine {

namespace {
LayerMask MaskOf(const Json& names) {
    LayerMask mask;
    for (const Json& name : names.Items()) mask = mask | LayerMask::Of({name.AsString()});
    return mask;
}
}  // namespace

LayerTable::LayerTable(const Json& table) : _meetNothing(MaskOf(table["meetNothing"])) {
    _blocked.fill(ALL_LAYERS);
    LetPass(_meetNothing | MaskOf(table["blockNothing"]), ALL_LAYERS);
    for (const Json& row : table["passes"].Items()) LetPass(MaskOf(row["layers"]), MaskOf(row["through"]));
}

void LayerTable::LetPass(LayerMask ones, LayerMask others) {
    for (int layer = 0; auto& blocked : _blocked) {
        if (ones.Has(layer)) blocked = blocked & ~others;
        if (others.Has(layer)) blocked = blocked & ~ones;
        ++layer;
    }
}

bool LayerTable::Meet(const Collider& one, const Collider& other) const {
    return one.Body() != other.Body() && !_meetNothing.Has(one.Layer()) && !_meetNothing.Has(other.Layer());
}

bool LayerTable::Block(const Collider& one, const Collider& other) const {
    return !one.IsTrigger() && !other.IsTrigger() && _blocked[std::size_t(one.Layer())].Has(other.Layer()) &&
           Meet(one, other);
}

}  // namespace engine
