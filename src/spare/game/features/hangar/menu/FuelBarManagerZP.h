#pragma once
#include "game/features/hangar/menu/FuelBarManager.h"

/// Zephrine's fuel bar: twelve sprites, each with the picture of a filled, an empty or a locked can.
class FuelBarManagerZP : public FuelBarManager {
public:
    Sprites GetFuelBonusBars() const override;

protected:
    void OnWake() override;
    void DrawCans(int filled) override;

private:
    void MakeCans(ui::Sprite& first);

    float _spaceBetweenCans = 0;
    std::string _emptyCanSpriteName = "fuel_empty", _filledCanSpriteName = "fuel_filled",
                _disabledCanSpriteName = "fuel_disabled";
    Sprites _fuelBars;
};
