#pragma once
#include "game/features/hangar/lobby/ButtonOwner.h"

enum class VoiceEventKey : int;

/// The buttons that open the four shops, and the tabs of the armory.
class ShopButtons : public ButtonOwner {
private:
    void AddButtons() override;
    void OnVehicleShopEnter();
    void OnArmoryEnter();
    void OnPatternShopClick();
    void OnWeaponShopClick();
    void EnterShop(Sound sound, std::string_view page, VoiceEventKey voice);
};
