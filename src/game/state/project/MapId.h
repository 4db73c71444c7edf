#pragma once
#include "engine/core/Enum.h"

/// A scene and its number on the servers. Each value has the name of its scene; random_map requests any map.
NAMED_ENUM(MapId, std::int32_t, LoadingScene = 0, Hangar_Marrowgate_Standart = 21, Hangar_Marrowgate_Premium = 22,
           Hangar_Vantorra_Standart = 23, scnb_Marrowgate_1 = 701, scnb_Marrowgate_2 = 702, scnb_Marrowgate_3 = 703,
           scnb_Marrowgate_4 = 704, scnb_Marrowgate_5 = 705, scnb_Marrowgate_6 = 706, scnb_Marrowgate_7 = 707,
           scnb_Marrowgate_8 = 708, scnb_Vantorra_1 = 801, scnb_Vantorra_2 = 802, scnb_Vantorra_3 = 803,
           scnb_Vantorra_4 = 804, scnb_Vantorra_5 = 805, scnb_Vantorra_6 = 806, random_map = 1000);
