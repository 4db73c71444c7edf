#pragma once
#include "engine/Engine.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Price.h"

class ConsumableInfo;
struct BonusRules;
struct BotRules;
struct ChatOptions;
struct ConsumableCatalog;
struct DiscountOptions;
struct GameRules;
struct MasterHandOver;
struct PushOptions;
struct SocialOptions;
struct SquadParameters;
namespace Novaru::Core::Bank::Common {
struct NovaruProduct;
}
namespace Novaru::Core::NovaruOffer::Commoon {
struct GameOfferCommon;
}

/// All that GameData keeps of the server's options. Every load refills it; a Json is null until it has been received.
/// Larger parts are held by reference, so that only code that reads a part includes its header.
struct GameOptions {
private:
    struct Parts;
    std::unique_ptr<Parts> _parts;

public:
    using GameOffer = Novaru::Core::NovaruOffer::Commoon::GameOfferCommon;

    static constexpr int MIN_PLAYERS = 4;
    static constexpr float BURST_INTERVAL = 0.01f;
    static constexpr float TANK_INDICATOR_USED_CONSUMABLE_SHOWING_TIME = 2;

    GameOptions();
    ~GameOptions();

    // Battles
    GameRules& rules;
    MasterHandOver& masterHandOver;
    BotRules& bots;
    BonusRules& bonuses;
    float ClanmateScoreBonusRatio = 0.5f;
    float ClanmateSilverBonusRatio = 0.5f;
    engine::Json mapsList;
    bool AllowBackgroundConnection = false;

    // The hangar and its shops
    engine::Json vehiclesDataStorage;  // "TanksData"
    ConsumableCatalog& consumables;
    engine::OrderedMap<int, ConsumableInfo>& consumableInfos;  // those of the catalogue
    int hideScoresTillLevel = 15;
    int refuellingTime = 60;
    engine::Template NewYearHat;

    // The bank
    engine::OrderedMap<std::string, Novaru::Core::Bank::Common::NovaruProduct>& productCatalog;
    engine::Json DonateCatalogStorage = engine::Json::Array();
    engine::OrderedMap<std::string, int> vipRenewalOffer;
    DiscountOptions& discounts;
    int newbieKitsAfterBattleShowingRate = 0;

    // Rewards
    engine::OrderedMap<int, std::optional<Novaru::Core::Prices::Common::Price>> dailyBonusesDict;  // by day
    engine::Json questOptionsDict;
    std::optional<JsonPrefs> tournamentAwardsJSONPrefs;
    std::int64_t weeklyTournamentEndTime = 0;
    engine::Json roulettItems;
    int roulettAttemptsCount = 0;
    std::vector<GameOffer>& gamesOffers;
    bool adsFree = false;
    int adsFreeDaysQuantity = 0;  // the days without advertising that a purchase brings

    // Other players
    SocialOptions& social;
    ChatOptions& chat;
    PushOptions& push;
    SquadParameters& SquadSettings;
    int maxClanMembers = 10;
};
