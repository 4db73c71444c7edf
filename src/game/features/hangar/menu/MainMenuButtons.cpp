/*
 * Names the component's seven button fields to the engine.
 */
#include "game/features/hangar/menu/MainMenuButtons.h"

COMPONENT(MainMenuButtons, _vehicleShopBtn, _moduleShopBtn, _patternShopBtn, _decalShopBtn, _goToBattleBtn, _backBtn,
          _drawerBtn);
