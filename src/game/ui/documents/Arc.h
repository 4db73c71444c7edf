#pragma once
#include "engine/interface/Element.h"

namespace Novaru::Core::UI::Elements {

/// A ring that fills clockwise. Angles are in degrees: 0 is at the right, -90 at the top.
class Arc : public ui::Element {
public:
    /// Whether the end value is an angle, or the share of the ring that is filled.
    NAMED_ENUM_MEMBER(ArcEndValueEnum, int, Angle, Progress)

    float ArcStartAngle() const { return _arcStartAngle; }
    void SetArcStartAngle(float degrees) { Change(_arcStartAngle, degrees); }
    float ArcEndValue() const { return _arcEndValue; }
    void SetArcEndValue(float value) { Change(_arcEndValue, value); }
    ArcEndValueEnum ArcEndValueType() const { return _arcEndValueType; }
    void SetArcEndValueType(ArcEndValueEnum type);

    /// How much of the ring is filled, from 0 to 360.
    float FilledDegrees() const;
    void Draw(ui::Painter& painter) const override;

private:
    static void Change(float& field, float value);
    void Stroke(ui::Painter& painter, float from, float sweep, const ui::Color& color) const;

    float _arcStartAngle = 0, _arcEndValue = 360;
    ArcEndValueEnum _arcEndValueType = ArcEndValueEnum::Progress;
    float _arcWidth = 1;
    ui::Color _arcFillColor, _arcBackgroundColor{.5f, .5f, .5f};
};

}  // namespace Novaru::Core::UI::Elements
