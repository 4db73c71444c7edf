#include "game/features/settings/controls/KeyButton.h"

COMPONENT(KeyButton, _actionId, _place, _pole, _label, _blink);

void KeyButton::Show(std::string name, bool hasKey) {
    _label->SetText(std::move(name));
    _label->SetColor(ui::Color(hasKey ? "paper" : "faint"));
}
