#pragma once
#include "game/features/hangar/lobby/ButtonOwner.h"

class GameData;
class ProfileInfo;

/// The main menu's squad button: forms a squad if the player may, and opens its window.
class SquadButton : public ButtonOwner {
private:
    void AddButtons() override;
    void OnSquadClick();

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
};
