/*
 * Redraws the badge only when the value changes. Zero and negative values other than ATTENTION
 * hide it.
 */
#include "game/ui/indicators/NumericIndicator.h"

COMPONENT(NumericIndicator, _lblValue, _value);

void NumericIndicator::SetValue(int value) {
    if (std::exchange(_value, value) != value) Show();
}

void NumericIndicator::Show() {
    _lblValue->SetText(_value == ATTENTION ? "!" : std::to_string(std::max(_value, 0)));
    Owner().SetActive(_value > 0 || _value == ATTENTION);
}
