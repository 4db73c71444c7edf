#pragma once
#include "engine/interface/look/Color.h"
#include "game/state/catalogue/items/BodykitInEditor.h"

/// The definition of a pattern: its mask, and the colours that the mask selects from.
class PatternInEditor : public BodykitInEditor {
public:
    struct PropertyKeyColorPair {
        std::string propertyKey;
        ui::Color color;
    };
    /// Another scale of the mask for one unit.
    struct TankMaskScalePair {
        int tank = 0;
        glm::vec2 scale{1};
    };

    glm::vec2 scale{1};  // how often the mask repeats in a metre
    std::string maskPropertyKey = "_CamufTex";
    std::string textureMask;  // the name of a picture in the interface's folder "Camouflages"
    std::vector<PropertyKeyColorPair> colors;
    std::vector<TankMaskScalePair> scales;
};
