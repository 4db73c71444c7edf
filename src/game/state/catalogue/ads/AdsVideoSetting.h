#pragma once
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "game/state/catalogue/ads/PlacementType.h"
#include "game/state/catalogue/ads/TypeAdsService.h"

/// The settings of one ad network, from the game server.
struct AdsVideoSetting {
    /// Throws for an unknown network, and where a switch or a list is missing or a value is of the wrong kind.
    explicit AdsVideoSetting(const engine::Json& network);

    std::string AdsUnitId;
    int Priority;  // lower numbers start first
    Novaru::Core::Enums::TypeAdsService TypeAdsService;
    bool IsWheelEnabled;
    bool IsBattleBonusEnabled;
    std::string SecretKey;
    std::map<Novaru::Core::Enums::PlacementType, std::string> AdsPlacements;
};
