#include "game/features/hangar/offers/DecalOffersController.h"

#include "game/features/hangar/offers/frames/DecalOffer.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"

using namespace Novaru::SubCore::SpecialOffers;

COMPONENT(DecalOffersController);

void DecalOffersController::OnWake() {
    BodykitOffersController::OnWake();
    Instance = this;
}

const engine::Json& DecalOffersController::OffersList() const { return _gameData->discounts.decalOffersList; }

std::shared_ptr<Bodykit> DecalOffersController::FindItem(int itemId) const {
    auto decal = DecalPool::Find(itemId);
    if (!decal)
        engine::LogInfo("[DecalOffersController] DecalShop.Selectors is null or doesn't contain id {0}", itemId);
    return decal;
}

bool DecalOffersController::IsListed(int itemId) const {
    return std::ranges::count(DecalPool::Current()->GetActualItems(), itemId, &Decal::Id) > 0;
}

ShopOffer& DecalOffersController::CreateOfferFor(int itemId) {
    return CreateOffer<DecalOffer>(SpecialOfferType::DecalOffer, std::to_string(itemId));
}
