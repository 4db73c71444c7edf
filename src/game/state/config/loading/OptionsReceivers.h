#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/ads/TypeAdsService.h"

// Interfaces of the features that receive a section of the server's options. The project's container binds them.

/// Receives the options' "MatchmakerSettings".
class IMatchmakerOptionsReceiver {
public:
    /// Replaces the matchmaking rules; null, as from options without such a list, keeps the current ones.
    virtual void SetMatchmakerRules(const engine::Json& rules) = 0;
    /// Sets the countries, in lower case, whose players get teams of their own.
    virtual void SetSpecialCountries(std::set<std::string> countries) = 0;

protected:
    ~IMatchmakerOptionsReceiver() = default;
};

/// Receives the options' "BotSettings".
class IBotOptionsReceiver {
public:
    /// Starts loading the bots' built-in settings, which these then override, and returns immediately. Null overrides
    /// nothing.
    virtual void LoadBotSettings(engine::Json botSettings) = 0;

protected:
    ~IBotOptionsReceiver() = default;
};

/// Receives the options' "AdsServices", one network at a time.
class IAdsOptionsReceiver {
public:
    /// Replaces the settings that the network had.
    virtual void AddInterstitialAdsSetting(Novaru::Core::Enums::TypeAdsService network, engine::Json settings) = 0;

protected:
    ~IAdsOptionsReceiver() = default;
};
