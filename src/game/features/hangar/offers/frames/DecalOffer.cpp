/*
 * Adapts the pattern offer to weapons by replacing only the steps that differ: the shop, its
 * message, the item with its bonus formatter, and the picture. Prices, ownership, updates and the
 * buy button run through `PatternOffer`, which calls these overrides.
 */
#include "game/features/hangar/offers/frames/DecalOffer.h"

#include "engine/interface/Sprite.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/features/hangar/shops/bodykits/DecalShop.h"
#include "game/features/hangar/shops/cells/ItemPictures.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"

using Novaru::Core::Crews::Views::CrewsVM;
using Novaru::Global::Messages::DecalShopFilledMessage;
using Novaru::SubCore::SpecialOffers::DecalOffer;

COMPONENT(DecalOffer);

BodyKitShop* DecalOffer::ItsShop() const { return DecalShop::Instance.Get(); }

void DecalOffer::SubscribeToShop() {
    _messageBrokerGlobal->Receive<DecalShopFilledMessage>().Subscribe(
        engine::On(this, [this] { UpdateSaleSticker(); }));
}

void DecalOffer::SetShopItem() {
    _bodykit = DecalPool::Find(_id);
    // Created along with the item, because `SetInfo` uses both together.
    _bodykitBonusFormatter = std::make_unique<DecalBonusFormatter>(*_parameterCalculator, CrewsVM::Instance.Get());
}

void DecalOffer::SetSprite() {
    const auto& icon = _bodykit->IconSprite();
    // A weapon without an icon of its own gets the picture found by its id.
    _offerFrame->sprProduct->SetImage(icon ? icon->Image() : ItemPictures::OfWeapon(_id));
}
