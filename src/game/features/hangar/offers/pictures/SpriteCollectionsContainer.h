#pragma once
#include "game/features/hangar/offers/SpecialOfferType.h"
#include "game/features/hangar/offers/pictures/SpriteCollection.h"
#include "game/state/catalogue/rewards/EntityTypes.h"

namespace Novaru::SubCore {

/// Maps kinds of offers and rewards to their pictures; null for a kind without pictures. The template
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
