#pragma once
#include "engine/data/Json.h"
#include "game/features/hangar/offers/pictures/SpriteCollectionsContainer.h"

namespace BankKits::BaseKit {

class RewardContainer;
using Reward = std::shared_ptr<RewardContainer>;

/// The properties in which the seven kinds of reward differ.
struct RewardKind {
    std::string_view key;  // of a kit's record
    std::string_view id;
    SpecialOfferType type;
    std::string_view captionKey, fixedCaption;  // the second if the key has no text; for a unit, its name
    bool (*exists)(int value);
    std::string (*spriteName)(const RewardContainer& reward);
    std::string (*valueText)(int value);
};

/// One reward of a kit, as a strip shows it: a picture, a caption and a value.
class RewardContainer {
public:
    using Collections = Novaru::SubCore::SpriteCollectionsContainer;

    /// In the order in which a kit lists its rewards.
    static std::span<const RewardKind> Kinds();
    /// Null for a value that is no positive number, and for an item that the catalogue lacks.
    static Reward ValidateData(const RewardKind& kind, const engine::Json& rawValue, const Collections& collections);

    RewardContainer(const RewardKind& kind, int value, const Collections& collections)
        : _kind(&kind), _value(value), _spriteCollection(collections[kind.type]) {}

    std::string Id() const { return std::string(_kind->id); }
    /// An amount, a number of days, or an item's id.
    int Value() const { return _value; }
    ::SpriteCollection* SpriteCollection() const { return _spriteCollection.Get(); }
    SpecialOfferType RewardOfferType() const { return _kind->type; }
    /// Empty for a reward without a picture.
    const std::string& SpriteName() const;
    std::string GetCaption() const;
    std::string GetFriendlyUserValueString() const { return _kind->valueText(_value); }

private:
    const RewardKind* _kind;
    int _value;
    engine::Ref<::SpriteCollection> _spriteCollection;
    mutable std::string _spriteName;
};
using IRewardContainer = RewardContainer;

}  // namespace BankKits::BaseKit
