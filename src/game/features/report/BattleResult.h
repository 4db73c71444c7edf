#pragma once
#include "game/common/prices/Price.h"

namespace Http {

/// The result of one battle as the game server computed it.
struct BattleResult {
    /// Reads the answer to the end record. A missing key gives 0 or false.
    void load(const engine::Json& answer);

    /// Counts the award, the silver and the experience once more, as the server does for a watched video.
    void DoubleIncome();

    /// Hits for every 100 shots; 0 without a shot.
    int Accuracy() const;
    int AccuracySaclos() const;

    bool isFetched = false;  ///< the server's answer is there
    int place = 100;
    bool isProperBattleEnd = false;
    bool isEnoughPlayers = false;
    Novaru::Core::Prices::Common::Price award;

    int gold = 0;
    int silverBase = 0, silverVIP = 0;
    int questSilverBase = 0, questSilverVIP = 0, questGold = 0;  // what of the above a finished quest has paid
    int experienceBase = 0, experienceVIP = 0;
    int fuel = 0;
    int speedBoosters = 0, reloadBoosters = 0, attackBoosters = 0;
    int heals = 0, mines = 0, missiles = 0;
    int shoots = 0, shootsSaclos = 0, shootsIrcm = 0;
    int hits = 0, hitsSaclos = 0;
    int takenHits = 0, takenHitsSaclos = 0;
    int givenDamage = 0, givenDamageSaclos = 0;
    int takenDamage = 0, takenDamageSaclos = 0;
    int frags = 0, deaths = 0;
    float mileage = 0;
    bool isBattleAsVip = false, isDoubleExp = false, isNewbie = false;
    int maxKillsInARow = 0;
    int assistKills = 0;
};

}  // namespace Http
