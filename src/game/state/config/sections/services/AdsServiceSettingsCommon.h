/*
 * Copies one network's switches, free days and priority out of its reader, so the record does not
 * need that reader afterwards.
 */
#pragma once
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Engine::AdsService::Common {

/// When one network shows an interstitial advertisement.
struct AdsServiceSettingsCommon {
    AdsServiceSettingsCommon(std::string parsingKey, const JsonPrefs& network)
        : AfterBattle(network.ValueBool("afterBattle")),
          BeforeBattle(network.ValueBool("beforeBattle")),
          OnQuit(network.ValueBool("onQuit")),
          FreeAdsDays(network.ValueInt("freeAdsDays")),
          Priority(network.ValueInt("priority")),
          ParsingKey(std::move(parsingKey)) {}

    bool AfterBattle;
    bool BeforeBattle;
    bool OnQuit;
    int FreeAdsDays;
    int Priority;
    // AdsServicesGroup passes its map key here, so a record still names its network when handed on
    // alone.
    std::string ParsingKey;
};

}  // namespace Novaru::Core::Engine::AdsService::Common
