/*
 * Maps network types to makers that build their services through the injected context; a further
 * network needs its own Set call in the constructor.
 */
#include "game/features/ads/AdsServiceFactory.h"

#include "game/features/ads/ApplovinMaxAdsService.h"
#include "game/features/ads/EngineAdsService.h"
#include "game/features/ads/playerwon/PlayerWonAdsService.h"

AdsServiceFactory::AdsServiceFactory() {
    Set<EngineAdsService>(TypeAdsService::EngineAds);
    Set<ApplovinMaxAdsService>(TypeAdsService::ApplovinMax);
    Set<PlayerWonAdsService>(TypeAdsService::PlayerWon);
}

engine::Owned<ThirdPartyAdsService> AdsServiceFactory::Create(TypeAdsService type) const {
    const auto maker = _makers.find(type);
    // The maker runs anew on each call.
    return maker == _makers.end() ? nullptr : maker->second(*_instantiator);
}
