/*
 * Keeps the larger option parts in one heap object, which the constructor creates and binds the
 * references to; they stay valid exactly as long as the GameOptions that owns them.
 */
#include "game/state/config/rules/GameOptions.h"

#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/catalogue/offers/GameOfferCommon.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/rules/BonusRules.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/config/rules/SquadParameters.h"

struct GameOptions::Parts {
    GameRules rules;
    MasterHandOver masterHandOver;
    BotRules bots;
    BonusRules bonuses;
    ConsumableCatalog consumables;
    Novaru::Core::Bank::Common::ProductCatalog productCatalog;
    DiscountOptions discounts;
    std::vector<GameOffer> gamesOffers;
    SocialOptions social;
    ChatOptions chat;
    PushOptions push;
    SquadParameters squads;
};

// _parts is declared first and so is initialised first; the references after it would otherwise
// bind through a null pointer. consumableInfos refers into the consumables part, so the two change
// together.
GameOptions::GameOptions()
    : _parts(std::make_unique<Parts>()),
      rules(_parts->rules),
      masterHandOver(_parts->masterHandOver),
      bots(_parts->bots),
      bonuses(_parts->bonuses),
      consumables(_parts->consumables),
      consumableInfos(_parts->consumables.consumableInfos),
      productCatalog(_parts->productCatalog),
      discounts(_parts->discounts),
      gamesOffers(_parts->gamesOffers),
      social(_parts->social),
      chat(_parts->chat),
      push(_parts->push),
      SquadSettings(_parts->squads) {}

// Defined here because unique_ptr needs the complete Parts to delete it.
GameOptions::~GameOptions() = default;
