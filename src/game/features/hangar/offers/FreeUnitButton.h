#pragma once
#include "game/features/hangar/lobby/ButtonOwner.h"

/// The button that claims a unit that is given away.
class FreeUnitButton : public ButtonOwner {
private:
    void AddButtons() override;
    void OnRecieveFreeTank();
};
