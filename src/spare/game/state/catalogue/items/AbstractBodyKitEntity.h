#pragma once
#include "game/common/scene/AssetNames.h"
#include "game/state/catalogue/items/AbstractBodyKitPatternTextureParams.h"

/// The base of a body kit that is described by a template of its own, whose name ends in the kit's id.
class AbstractBodyKitEntity : public engine::Component {
public:
    using Keys = AbstractBodyKitPatternTextureParams;

    struct PropertyKeyColorPair {
        std::string propertyKey;
        ui::Color color;
    };
    /// Another scale of the mask for one unit.
    struct VehicleMaskScalePair {
        int vehicleId = 0;
        glm::vec2 scale{1};
    };

    int Id() const { return _id; }
    /// The number with which its name ends; none if the name ends otherwise.
    std::optional<int> ParsedId() const;

    std::string maskPropertyKey = Keys::MASK_TEX_KEY;
    ObjectPath texturePath;
    std::vector<PropertyKeyColorPair> colors{
        {Keys::COLOR_FIRST_KEY, {}}, {Keys::COLOR_SECOND_KEY, {}}, {Keys::COLOR_THIRD_KEY, {}}};
    glm::vec2 scale{1};
    std::vector<VehicleMaskScalePair> scales;

private:
    int _id = 0;
};
