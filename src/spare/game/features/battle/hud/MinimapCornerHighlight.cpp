#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

/// How an editor marks a corner of the minimap's area. The game shows nothing of it.
class MinimapCornerHighlight : public engine::Component {
public:
    bool drawRaysOnSelected = true;
    ui::Color selectedColor{1, 235 / 255.f, 4 / 255.f}, normalColor{0, 1, 1};
    ui::Color xRayColor{1, 0, 0}, yRayColor{0, 1, 0}, zRayColor{0, 0, 1};
    bool revertRays = false;
    float size = 1;
    bool drawSphereNotCube = true;
};

COMPONENT(MinimapCornerHighlight, drawRaysOnSelected, selectedColor, normalColor, xRayColor, yRayColor, zRayColor,
          revertRays, size, drawSphereNotCube);
