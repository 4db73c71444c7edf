/*
 * Registers the body kit's fields and reads an id from the end of its name.
 */
#include "game/state/catalogue/items/AbstractBodyKitEntity.h"

#include "engine/text/Strings.h"

RECORD(AbstractBodyKitEntity::PropertyKeyColorPair, propertyKey, color);
RECORD(AbstractBodyKitEntity::VehicleMaskScalePair, vehicleId, scale);
COMPONENT(AbstractBodyKitEntity, _id, maskPropertyKey, texturePath, colors, scale, scales);

std::optional<int> AbstractBodyKitEntity::ParsedId() const {
    const std::string_view name = Name();
    // "Kit12" gives "12"; a name of digits alone is taken whole, since npos + 1 is 0.
    return engine::ParseInteger(name.substr(name.find_last_not_of("0123456789") + 1));
}
