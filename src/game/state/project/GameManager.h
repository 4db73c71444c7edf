#pragma once
#include "engine/Engine.h"

class UserVehicle;

/// The scene that the game is in, the constants of its battles, and how far the player has come on his way into one.
/// The components of `features/battle/entry` take him along that way.
class GameManager : public engine::Component {
public:
    /// Each value bears the name of its scene; random_map stands for the player's
    /// wish for any map.
    NAMED_ENUM_MEMBER(MapId, std::int32_t, LoadingScene = 0, Hangar_Marrowgate_Standart = 21,
                      Hangar_Marrowgate_Premium = 22, Hangar_Vantorra_Standart = 23, scnb_Marrowgate_1 = 701,
                      scnb_Marrowgate_2 = 702, scnb_Marrowgate_3 = 703, scnb_Marrowgate_4 = 704,
                      scnb_Marrowgate_5 = 705, scnb_Marrowgate_6 = 706, scnb_Marrowgate_7 = 707,
                      scnb_Marrowgate_8 = 708, scnb_Vantorra_1 = 801, scnb_Vantorra_2 = 802, scnb_Vantorra_3 = 803,
                      scnb_Vantorra_4 = 804, scnb_Vantorra_5 = 805, scnb_Vantorra_6 = 806, random_map = 1000);

    static constexpr float CRIT_DAMAGE_RATIO = 3;
    static constexpr float NORM_DAMAGE_RATIO = 1;
    static constexpr float RANDOM_DAMAGE_RATIO_LOWER_BOUND = 0.9f;
    static constexpr float RANDOM_DAMAGE_RATIO_UPPER_BOUND = 1.1f;
    /// The share of the damage that a newbie's unit takes.
    static constexpr float NEWBIE_DAMAGE_RATIO = 0.5f;
    /// Whoever has fought fewer battles and still has the first unit installed is a newbie.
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
    /// The folder below the resources that holds what belongs to the current interface.
    static std::string CurrentResourcesFolder();
    static float MissileAimingDuration() { return 4; }

    static double MyJoinRoomTime() { return Instance ? Instance->myJoinRoomTime : -1; }
    static int MatchedTeam() { return Instance ? Instance->matchedTeam : NO_TEAM; }
    static bool BattleOptionsReceived() { return Instance && Instance->battleOptionsReceived; }
    void ChangeTeam(int teamId) { matchedTeam = teamId; }

    /// In the hangar: fills `MainVehicle` with the unit that goes into the next battle.
    static void SetMainVehicle(const UserVehicle& vehicle, bool isTutorial);
    /// Takes the figures of the last battle off the local player of the realtime service.
    static void SetPropertiesNUll();
    static void ReturnToHangar();

    int matchedTeam = NO_TEAM;
    double myJoinRoomTime = -1;  // in the realtime service's time
    bool isRoomCreator = false;
    bool battleOptionsReceived = false;  // the game server has answered the battle's start

protected:
    void OnWake() override { Instance = this; }
};
