#pragma once
#include "game/config/GameDataItem.h"
#include "game/hangar/offers/GameOfferCommon.h"

namespace Novaru::Core::Engine {

/// The rewards for installing our other games.
class NovaruOfferGroup : public GameDataItemOf<NovaruOfferGroup> {
public:
    NovaruOfferGroup() : GameDataItemOf("NovaruOffer") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::vector<NovaruOffer::Commoon::GameOfferCommon> GamesOffers;
};

}  // namespace Novaru::Core::Engine
