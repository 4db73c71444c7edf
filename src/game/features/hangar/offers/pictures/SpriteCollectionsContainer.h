#pragma once
#include "game/features/hangar/offers/SpecialOfferType.h"
#include "game/features/hangar/offers/pictures/SpriteCollection.h"
#include "game/state/catalogue/rewards/EntityTypes.h"

namespace Novaru::SubCore {

/// Hands out the pictures for a kind of offer or reward; null for a kind that has none. The template
/// "Hangar/SpriteCollections" has all collections.
class SpriteCollectionsContainer : public engine::Component {
public:
    SpriteCollection* operator[](SpecialOfferType type) const;
    SpriteCollection* operator[](Core::Enums::EntityTypes type) const;

private:
    engine::OptionalRef<SpriteCollection> _bankSpriteCollection, _consumablesSpriteCollection, _crewSpriteCollection,
        _decalSpriteCollection, _patternSpriteCollection, _tanksSpriteCollection;
};

}  // namespace Novaru::SubCore
