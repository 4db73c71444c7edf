#pragma once
#include "game/features/hangar/offers/pictures/SpriteCollectionsContainer.h"

namespace BankKits::BaseKit {

/// One reward of a kit, as a strip shows it: a picture, a caption and a value.
class IRewardContainer {
public:
    virtual ~IRewardContainer() = default;

    virtual std::string Id() const = 0;
    /// An amount, a number of days, or an item's id.
    virtual int Value() const = 0;
    virtual ::SpriteCollection* SpriteCollection() const = 0;
    virtual SpecialOfferType RewardOfferType() const = 0;
    /// Empty for a reward without a picture.
    virtual const std::string& SpriteName() const = 0;
    virtual std::string GetCaption() const = 0;
    virtual std::string GetFriendlyUserValueString() const = 0;
};
using Reward = std::shared_ptr<IRewardContainer>;

/// The base of the rewards. Each kind is made by its `ValidateData`, which gives null for a value that is no positive
/// number, and for an item that the catalogue lacks.
class RewardContainer : public IRewardContainer {
public:
    using Collections = Novaru::SubCore::SpriteCollectionsContainer;

    RewardContainer(SpecialOfferType type, int value, const Collections& collections)
        : _type(type), _value(value), _spriteCollection(collections[type]) {}

    int Value() const override { return _value; }
    ::SpriteCollection* SpriteCollection() const override { return _spriteCollection.Get(); }
    SpecialOfferType RewardOfferType() const override { return _type; }
    const std::string& SpriteName() const override {
        if (_spriteName.empty()) _spriteName = GetSpriteName();
        return _spriteName;
    }

protected:
    virtual std::string GetSpriteName() const = 0;

private:
    SpecialOfferType _type;
    int _value;
    engine::Ref<::SpriteCollection> _spriteCollection;
    mutable std::string _spriteName;
};

}  // namespace BankKits::BaseKit
