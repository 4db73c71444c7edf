#pragma once
#include "game/state/catalogue/offers/GameOfferCommon.h"
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The rewards for installing our other games.
class NovaruOfferGroup : public GameDataItemOf<NovaruOfferGroup> {
public:
    NovaruOfferGroup() : GameDataItemOf("NovaruOffer") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::vector<NovaruOffer::Commoon::GameOfferCommon> GamesOffers;
};

}  // namespace Novaru::Core::Engine
