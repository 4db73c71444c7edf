#pragma once
#include "game/state/project/Game.h"
#include "game/state/project/GameMode.h"
#include "game/state/project/Interface.h"

/// Which of the maker's games this build is, with that game's constants and names. Project and GameData inherit
/// it.
class GameIdentity {
public:
    using Game = Novaru::Identity::Game;

    static constexpr int EXTRA_FUEL_VEHICLE_ID = 6;
    static constexpr int STANDART_FUEL_CAN_AMOUNT = 10;
    static constexpr int EXTRA_FUEL_CAN_AMOUNT = 2;
    static constexpr int MAX_GAME_FUEL_AMOUNT = 12;
    static constexpr std::string_view UNKNOWN_FLAG_NAME = "xx";
    static constexpr std::string_view CONSUMABLES_SPRITE_FRAMED_VERSION_SUFFIX = "";

    static Game CurrentGame();
    /// Lets a test reach the branches of another game. Each run begins as Marrowgate.
    static void SetCurrentGame(Game game);
    /// Whether this game is among those of the mask.
    static bool IsGame(Game mask) { return (int(mask) & int(CurrentGame())) != 0; }
    static Interface CurInterface();
    static constexpr Novaru::Core::Enums::GameMode DefaultGameMode() {
        return Novaru::Core::Enums::GameMode::Deathmatch;
    }

    /// Strips the store-build bits from a game value.
    static Game ClearGameFlags(Game game);
    /// Both convert by name, and throw std::invalid_argument if the other enumeration lacks it.
    static Game InterfaceToGame(Interface interface);
    static Interface GameToInterface(Game game);

    static std::string InterfaceShortName() { return GetInterfaceShortName(CurInterface()); }
    static std::string GetInterfaceShortName(Interface interface);
    /// There is one hangar for all players.
    static std::string GetHangarSceneName(bool isVip);

    /// The stores' ids of the maker's games, from the settings.
    static std::map<Game, std::string> AndroidBundleIDs();
};
