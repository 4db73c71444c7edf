#pragma once

/// A line that the announcer's voice can say.
enum class VoiceEventKey {
    MapSelection = 32,
    NotEnoughFuel = 33,
    NotEnoughMoney = 37,
    VehicleShopEnter = 38,
    ModuleShopEnter = 40,
    PatternShopEnter = 41,
    AfterBattleStatistic = 42,
    LeaderBoardWindow = 43,
    DecalShopEnter = 45,
    LeaderBoardWindowVIP = 67,
};
