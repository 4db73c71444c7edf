/*
 * Picks the sprite collection for a kind of offer or reward. The two operators have separate
 * switches over the same six collections, so a new collection may need a case in both. Several
 * kinds can share a collection, and callers must be ready for null.
 */
#include "game/features/hangar/offers/pictures/SpriteCollectionsContainer.h"

using Novaru::Core::Enums::EntityTypes;
using Novaru::SubCore::SpriteCollectionsContainer;

COMPONENT(SpriteCollectionsContainer, _bankSpriteCollection, _consumablesSpriteCollection, _crewSpriteCollection,
          _decalSpriteCollection, _patternSpriteCollection, _tanksSpriteCollection);

SpriteCollection* SpriteCollectionsContainer::operator[](SpecialOfferType type) const {
    switch (type) {
        using enum SpecialOfferType;
        case GoldOffer:
        case SilverOffer:
        case VipOffer: return _bankSpriteCollection.Get();
        case VehicleOffer: return _tanksSpriteCollection.Get();
        case CrewOffer: return _crewSpriteCollection.Get();
        case PatternOffer: return _patternSpriteCollection.Get();
        case DecalOffer: return _decalSpriteCollection.Get();
        case ConsumableOffer: return _consumablesSpriteCollection.Get();
    }
    // Reached only by a value outside the cases above. The switch has no default, which lets
    // compilers warn when a new enumerator is not handled.
    return nullptr;
}

SpriteCollection* SpriteCollectionsContainer::operator[](EntityTypes type) const {
    switch (type) {
        case EntityTypes::money:
        case EntityTypes::vip: return _bankSpriteCollection.Get();
        case EntityTypes::consumable: return _consumablesSpriteCollection.Get();
        case EntityTypes::cam: return _patternSpriteCollection.Get();
        // Kits have no collection of their own and are looked up among the decals.
        case EntityTypes::decal:
        case EntityTypes::consumableKit: return _decalSpriteCollection.Get();
        default: return nullptr;
    }
}
