/*
 * Counts quick presses separately for each action name. A press extends the run if it follows the
 * last one within a quarter of a second; otherwise the count restarts at 1.
 */
#include "game/ui/controls/InputWrapper.h"

#include "game/state/project/input/Input.h"

COMPONENT(InputWrapper);

namespace {
constexpr double MULTIPLE_CLICK_RATE = .25;  // seconds
constexpr double ROUNDING = 1e-6;            // the clock is a sum of frames
}  // namespace

void InputWrapper::ButtonInteraction::RegisterInteraction() {
    const double now = engine::Time().scaled;
    // The exchange stores the new time and yields the old one. Presses at 1.0, 1.2 and 1.6 seconds
    // are counted as 1, 2 and 1.
    const bool follows = now - std::exchange(_lastInteractedTime, now) <= MULTIPLE_CLICK_RATE + ROUNDING;
    _multipleClicksCount = follows ? _multipleClicksCount + 1 : 1;
}

bool InputWrapper::GetButtonDown(std::string_view action, int times) {
    if (!Novaru::Input::GetButtonDown(action)) return false;
    ButtonInteraction& interaction = _instance->_buttonInteractions[std::string(action)];
    interaction.RegisterInteraction();
    return interaction.MultipleClicksCount() >= times;
}
