/*
 * Draws a ring as two strokes, the filled part and the rest, both built from 3-degree steps. Draw
 * turns the end value into degrees through FilledDegrees, and Stroke fetches a cached polygon for
 * the start and step count and tints it. The setters report a change only when a value really
 * differs.
 */
#include "game/ui/documents/Arc.h"

#include <cmath>

COMPONENT(Novaru::Core::UI::Elements::Arc, _arcStartAngle, _arcEndValue, _arcEndValueType, _arcWidth, _arcFillColor,
          _arcBackgroundColor);

namespace Novaru::Core::UI::Elements {

namespace {

constexpr float WHOLE = 360;
constexpr float STEP = 3;  // degrees; it also bounds the number of images that a ring needs

/// An image of a ring segment. Images are cached, so that each is rasterized only once.
ui::ImagePointer Segment(float diameter, float width, float from, int steps) {
    static engine::PerRun<std::map<std::string, ui::ImagePointer>> images;
    // The start angle enters the key as a whole degree, so starts of 10.2 and 10.4 share one
    // image.
    const std::string name = fmt::format("arc {} {} {:.0f} {}", diameter, width, from, steps);
    ui::ImagePointer& image = (*images)[name];
    if (image) return image;

    const float radius = diameter / 2;
    const auto point = [=](int step, float distance) {
        const float angle = glm::radians(from + float(step) * STEP);
        // The negated sine makes growing angles run clockwise with y pointing up: -90 gives the
        // direction (0, 1), the top.
        return glm::vec2(radius) + glm::vec2(std::cos(angle), -std::sin(angle)) * distance;
    };
    std::vector<glm::vec2> outline;
    for (int step = 0; step <= steps; ++step) outline.push_back(point(step, radius));
    // The inner edge runs backwards to close the outline. A width above the radius is cut off at
    // the centre, which gives a solid wedge.
    for (int step = steps; step >= 0; --step) outline.push_back(point(step, std::max(radius - width, 0.f)));
    image = std::make_shared<ui::Image>(ui::Image{.name = name, .size = glm::vec2(diameter), .polygons = {outline}});
    return image;
}

}  // namespace

void Arc::Change(float& field, float value) {
    if (engine::Approximately(field, value)) return;
    field = value;
    engine::SceneObject::NoteChange();
}

void Arc::SetArcEndValueType(ArcEndValueEnum type) {
    if (std::exchange(_arcEndValueType, type) != type) engine::SceneObject::NoteChange();
}

float Arc::FilledDegrees() const {
    if (_arcEndValueType == ArcEndValueEnum::Progress) return engine::Clamp01(_arcEndValue) * WHOLE;
    const float sweep = _arcEndValue - _arcStartAngle;
    // An end before the start wraps around: from -90 to -180 the sweep is -90, so 270 degrees are
    // filled. Longer sweeps stop at a full ring.
    return sweep < 0 ? WHOLE + std::fmod(sweep, WHOLE) : std::min(sweep, WHOLE);
}

void Arc::Draw(ui::Painter& painter) const {
    // Rounding to whole steps lets both strokes meet without a gap: a progress of .33 is 118.8
    // degrees, drawn as 120 filled and 240 background.
    const float filled = std::round(FilledDegrees() / STEP) * STEP;
    Stroke(painter, _arcStartAngle + filled, WHOLE - filled, _arcBackgroundColor);
    Stroke(painter, _arcStartAngle, filled, _arcFillColor);
}

void Arc::Stroke(ui::Painter& painter, float from, float sweep, const ui::Color& color) const {
    const glm::vec2 size(std::min(Owner().Size().x, Owner().Size().y));
    const int steps = engine::RoundToInt(sweep / STEP);
    // An empty or a full ring leaves one of the two strokes with no steps.
    if (steps <= 0 || size.x <= 0) return;
    painter.Draw(Segment(size.x, _arcWidth, from, steps), 1, {{0, 0}, size}, ui::Rect::Around({0, 0}, size), color);
}

}  // namespace Novaru::Core::UI::Elements
