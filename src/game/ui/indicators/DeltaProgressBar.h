#pragma once
#include "engine/Engine.h"

class ProgressBar;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// A bar that compares two values of one parameter. It fills to the first, colours the stretch to the second as a gain
/// or a loss, and prints the second value and the difference. Set the four values, then call Calculate.
class DeltaProgressBar : public engine::Component {
public:
    float DeltaValue() const { return SecondaryValue - PrimaryValue; }
    void Calculate();

    float MaxValue = 0, PrimaryValue = 0, SecondaryValue = 0;
    bool IsInverse = false;  // less is better

private:
    /// A value's place on the bar, from 0 to 1.
    float ShareOf(float value) const;
    void PlaceDelta();

    engine::Ref<ProgressBar> _backgroundScrollbar;
    engine::Ref<ui::Sprite> _deltaSprite;  // aligned to the begin of the bar
    engine::Ref<ui::TextMesh> _lblValue, _lblDelta;
    engine::OptionalRef<engine::SceneObject> _equalMark;
    std::string _positiveDeltaColor = "good", _negativeDeltaColor = "danger";
    std::string _valueFormat = "F", _deltaFormat = "+0.00;-0.00";
    float _lean = 0;  // the slant of the bar's ends: the coloured stretch overlaps the fill by this length
    bool _isVertical = false;
};
