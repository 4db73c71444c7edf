#include "game/features/hangar/wheel/disc/WheelSector.h"

#include "game/features/hangar/offers/pictures/SpriteCollection.h"

COMPONENT(WheelSector, _background, _icon, _valueText);

ui::ImagePointer WheelSector::WedgeImage(float radius, float degrees) {
    constexpr int ARC_STEPS = 96;
    const float half = glm::radians(degrees) / 2;
    const glm::vec2 tip{degrees < 180 ? radius * std::sin(half) : radius, std::max(0.f, -radius * std::cos(half))};
    std::vector<glm::vec2> outline;
    if (degrees < 360) outline.push_back(tip);
    for (int step = 0; step <= ARC_STEPS; ++step) {
        const float angle = glm::mix(-half, half, float(step) / ARC_STEPS);
        outline.push_back(tip + radius * glm::vec2(std::sin(angle), std::cos(angle)));
    }
    return std::make_shared<ui::Image>(ui::Image{.name = fmt::format("wedge{}_{}", radius, degrees),
                                                 .size = {2 * tip.x, tip.y + radius},
                                                 .polygons = {std::move(outline)}});
}

void WheelSector::SetShape(const ui::ImagePointer& wedge, float radius, float distanceFromTip) {
    _background->SetImage(wedge);
    _background->Owner().SetSize(wedge->size);
    _background->Owner().SetPosition({0, radius - distanceFromTip - wedge->size.y / 2, 0});
}

void WheelSector::SetIcon(const SpriteCollection& collection, std::string_view spriteName) {
    collection.Show(*_icon, spriteName);
}
