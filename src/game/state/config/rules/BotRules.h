#pragma once
#include "game/common/data/JsonPrefs.h"

/// How the master fills a room with bots: the options' "BotSettings". Times are seconds.
struct BotRules {
    static constexpr std::string_view KEY = "BotSettings";
    static constexpr int DEFAULT_LIFETIME = 300;

    /// From a reader inside the section. A missing delay or chance keeps its value; all else has a fixed fallback.
    void Read(const JsonPrefs& section) {
        isBotsEnabled = section.ValueBool("isBotsEnabled", false);
        botLifetime = float(section.ValueInt("botLifetime", DEFAULT_LIFETIME));
        minBotCount = section.ValueInt("minBotCount", 0);
        maxBotCount = section.ValueInt("maxBotCount", 0);
        minBotEngageDelay = section.ValueInt("minBotEngageDelay", minBotEngageDelay);
        maxBotEngageDelay = section.ValueInt("maxBotEngageDelay", maxBotEngageDelay);
        targetHumanChance = section.ValueInt("targetHumanChance", targetHumanChance);
    }
    /// Rules with bots switched off, from which the final read starts.
    static BotRules Off() { return {false, DEFAULT_LIFETIME, 0, 0, 0, 0, 0}; }
    bool operator==(const BotRules&) const = default;

    bool isBotsEnabled = true;
    float botLifetime = 0;
    int minBotCount = 3;
    int maxBotCount = 3;
    int minBotEngageDelay = 5;  // between two bots' entries
    int maxBotEngageDelay = 5;
    int targetHumanChance = 70;  // percent
};
