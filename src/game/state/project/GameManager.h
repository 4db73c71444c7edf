#pragma once
#include "engine/Engine.h"
#include "game/state/project/DamageRatios.h"
#include "game/state/project/MapId.h"

class UserVehicle;

/// The current scene, the constants of battles, and the player's progress in entering one. The components of
/// `features/battle/entry` carry out the entry.
class GameManager : public engine::Component, public DamageRatios {
public:
    using MapId = ::MapId;

    /// A newbie is a player who has fought fewer battles and still has the first unit installed.
    static constexpr int NEWBIE_BATTLES_AMOUNT = 5;
    static constexpr int NEWBIE_VEHICLE_ID = 1;

    // In gold: the first price of a battle, and the factor from one purchase to the next.
    static constexpr int BONUS_START_PRICE = 1;
    static constexpr float BONUS_PRICE_INCREASE_RATIO = 2;
    static constexpr int PROLONG_START_PRICE = 4;
    static constexpr float PROLONG_PRICE_INCREASE_RATIO = 2;

    // What `matchedTeam` holds besides the teams 0 and 1.
    static constexpr int NO_TEAM = -1;
    static constexpr int TEAM_REQUESTED = -2;

    /// The manager of the battle scene; null in any other.
    static inline engine::Ref<GameManager> Instance;

    /// Throws in a scene that has no MapId.
    static MapId CurrentMap();
    /// The current interface's folder below the resources.
    static std::string CurrentResourcesFolder();
    static float MissileAimingDuration() { return 4; }

    static double MyJoinRoomTime() { return Instance ? Instance->myJoinRoomTime : -1; }
    static int MatchedTeam() { return Instance ? Instance->matchedTeam : NO_TEAM; }
    static bool BattleOptionsReceived() { return Instance && Instance->battleOptionsReceived; }
    void ChangeTeam(int teamId) { matchedTeam = teamId; }

    /// In the hangar: fills `MainVehicle` with the unit that goes into the next battle.
    static void SetMainVehicle(const UserVehicle& vehicle, bool isTutorial);
    /// Clears the last battle's properties of the realtime service's local player.
    static void SetPropertiesNUll();
    static void ReturnToHangar();

    int matchedTeam = NO_TEAM;
    double myJoinRoomTime = -1;  // in the realtime service's time
    bool isRoomCreator = false;
    bool battleOptionsReceived = false;  // the game server has answered the battle's start

protected:
    void OnWake() override { Instance = this; }
};
