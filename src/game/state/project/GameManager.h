#pragma once
#include "engine/Engine.h"

/// What the whole game asks about the scene that it is in, and the constants of its battles.
class GameManager {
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
    /// Whoever has fought fewer battles and still has the first unit installed is a newbie.
    static constexpr int NEWBIE_BATTLES_AMOUNT = 5;
    static constexpr int NEWBIE_VEHICLE_ID = 1;

    /// Throws in a scene that has no MapId.
    static MapId CurrentMap();
    /// The folder below the resources that holds what belongs to the current interface.
    static std::string CurrentResourcesFolder();
    /// Takes the figures of the last battle off the local player of the realtime service.
    static void SetPropertiesNUll();
};
