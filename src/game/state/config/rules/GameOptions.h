#pragma once
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/catalogue/offers/GameOfferCommon.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/rules/BonusRules.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/config/rules/SquadParameters.h"

/// All that GameData keeps of the server's options. Every load refills it; a null Json has not come yet.
struct GameOptions : ConsumableCatalog {
    using GameOffer = Novaru::Core::NovaruOffer::Commoon::GameOfferCommon;

    static constexpr int MIN_PLAYERS = 4;
    static constexpr float BURST_INTERVAL = 0.01f;
    static constexpr float TANK_INDICATOR_USED_CONSUMABLE_SHOWING_TIME = 2;

    // Battles
    GameRules rules;
    MasterHandOver masterHandOver;
    BotRules bots;
    BonusRules bonuses;
    float ClanmateScoreBonusRatio = 0.5f;
    float ClanmateSilverBonusRatio = 0.5f;
    engine::Json mapsList;
    bool AllowBackgroundConnection = false;

    // The hangar and its shops
    engine::Json vehiclesDataStorage;  // "TanksData"
    int hideScoresTillLevel = 15;
    int refuellingTime = 60;
    engine::Template NewYearHat;

    // The bank
    Novaru::Core::Bank::Common::ProductCatalog productCatalog;
    engine::Json DonateCatalogStorage = engine::Json::Array();
    engine::OrderedMap<std::string, int> vipRenewalOffer;
    DiscountOptions discounts;
    int newbieKitsAfterBattleShowingRate = 0;

    // Rewards
    engine::OrderedMap<int, std::optional<GameRules::Price>> dailyBonusesDict;  // by day
    engine::Json questOptionsDict;
    std::optional<JsonPrefs> tournamentAwardsJSONPrefs;
    std::int64_t weeklyTournamentEndTime = 0;
    engine::Json roulettItems;
    int roulettAttemptsCount = 0;
    std::vector<GameOffer> gamesOffers;
    bool adsFree = false;
    int adsFreeDaysQuantity = 0;  // the days without advertising that a purchase brings

    // Other players
    SocialOptions social;
    ChatOptions chat;
    PushOptions push;
    SquadParameters SquadSettings;
    int maxClanMembers = 10;
};
