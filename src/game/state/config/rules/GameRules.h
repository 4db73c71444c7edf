#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Price.h"
#include "game/common/prices/PriceMultiplier.h"
#include "game/state/project/DamageRatios.h"
#include "game/state/project/GameMode.h"

/// The rules of battles and rewards that the server tunes: the options' "GameData". Times are seconds.
struct GameRules {
    using Price = Novaru::Core::Prices::Common::Price;
    using PriceCurrency = Novaru::Core::Prices::Common::PriceCurrency;
    static constexpr std::string_view KEY = "GameData";
    static constexpr float DEFAULT_RECONNECT_TIMEOUT = 45;

    /// Logs that the options lack the section. Always false.
    static bool ReportMissing();

    // All of these expect a reader positioned inside the section. Most values are kept when their key is missing.
    /// Reads the rules that a battle cannot start without.
    void ReadEssentials(const JsonPrefs& section);
    void ReadImmortality(const JsonPrefs& section);
    void ReadBattleDetails(const JsonPrefs& section);
    /// Throws for a currency that does not exist.
    void ReadEconomy(const JsonPrefs& section);
    /// Throws for a switch that is neither on nor off.
    void ReadGameModes(const JsonPrefs& section);

    // Rooms
    std::vector<Novaru::Core::Enums::GameMode> gameModes;
    int maxPlayers = 10;
    int minPlayersForBattleStart = 1;
    float BattleRoomLifetime = 1;  // minutes until a room closes to newcomers
    int playerSandboxLevel = 6;    // up to which beginners play among themselves
    bool isFreeSandboxRespawn = false;
    bool countryFlagsIsOn = false;

    // The course of a battle
    float battleDuration = 300;
    int respawnTime = 10;
    int hastenPrice = 1;  // gold for an early respawn
    float immortalityTime = 1;
    float immortalityBotTime = 1;
    float maxInactivityTime = 60;
    bool IsProlongTimeEnabled = false;
    float prolongTimeAddition = 180;
    float ProlongTimeShow = 0;  // how long before the end prolonging is offered
    bool IsGoldRushEnabled = false;
    float goldRushMinTime = 30;

    // Damage
    float critDamageRatio = DamageRatios::CRIT_DAMAGE_RATIO;
    float normDamageRatio = DamageRatios::NORM_DAMAGE_RATIO;
    float minPercentageDamageForAssist = 1;
    float percentageExpForAssist = 0;
    float shellHitSyncInterval = 0.3f;

    // The connection
    int maxPing = 300;
    int maxMasterPing = 300;
    float pingDetectionPeriod = 8;
    float pingDetectionInterval = 1;
    int deltaAp = 1;
    bool isReconnectEnabled = true;
    float reconnectTimeout = DEFAULT_RECONNECT_TIMEOUT;

    // Rewards and prices
    int accountManagementMinLevel = 4;
    int fuelForInvite = 10;
    bool isAwardForRateGameEnabled = false;
    std::optional<Price> awardForRateGame = Price(5000, PriceCurrency::Silver);
    bool isBonusForSocialActivityEnabled = false;
    std::optional<Price> awardForSocialActivity = Price(50, PriceCurrency::Gold);
    std::optional<Price> socialActivationReward = Price(7, PriceCurrency::Gold);
    std::optional<Price> changeNickPrice = Price(10, PriceCurrency::Gold);
    int levelUpAwardCoefficientSilver = 0;
    float levelUpAwardCoefficientGold = 0;
    bool isPriceMultiplierEnabled = false;
    std::vector<Novaru::Core::Prices::Common::PriceMultiplier> priceMultipliers;
};

/// How often, in whole seconds, a battle checks whether another player would make the better master.
struct MasterHandOver {
    void Read(const JsonPrefs& section);

    int intervalAp = 1;
    int intervalCp = 1;
    int timeMp = 1;
};
