/*
 * Declares one class for each kind of reward, on top of a container that holds the type and the
 * value. Each supplies its id, caption, value text and picture name. Its static ValidateData is
 * the checked way to make one, because the inherited constructors accept whatever value they get.
 * Gold and silver differ only in offer type, id and caption and take the rest from a class between
 * them and the container.
 */
#pragma once
#include "engine/data/Json.h"
#include "game/features/hangar/bank/kits/rewards/RewardContainer.h"

/// The seven kinds of reward.
namespace BankKits::BaseKit {

/// Gold or silver. Its picture is that of the bank's lot with the nearest amount.
class RewardContainerMoney : public RewardContainer {
public:
    using RewardContainer::RewardContainer;
    // Formats the amount in the culture of the game's data.
    std::string GetFriendlyUserValueString() const override;

private:
    // Empty if no active lot with a price sells this currency.
    std::string GetSpriteName() const override;
};

// ValidateData sets the offer type GoldOffer, and by that type the base class picks gold lots for
// the picture.
class RewardContainerGold : public RewardContainerMoney {
public:
    using RewardContainerMoney::RewardContainerMoney;
    static Reward ValidateData(const engine::Json& rawValue, const Collections& collections);
    std::string Id() const override { return "RewardContainerGold"; }
    std::string GetCaption() const override;
};

// For an offer type other than GoldOffer the base class searches the silver lots, which is what
// SilverOffer relies on.
class RewardContainerSilver : public RewardContainerMoney {
public:
    using RewardContainerMoney::RewardContainerMoney;
    static Reward ValidateData(const engine::Json& rawValue, const Collections& collections);
    std::string Id() const override { return "RewardContainerSilver"; }
    std::string GetCaption() const override;
};

// The value is a number of days. It appears in the text only; the picture is the same for each
// number.
class RewardContainerVip : public RewardContainer {
public:
    using RewardContainer::RewardContainer;
    static Reward ValidateData(const engine::Json& rawValue, const Collections& collections);
    std::string Id() const override { return "RewardContainerVip"; }
    std::string GetCaption() const override;
    std::string GetFriendlyUserValueString() const override;

private:
    std::string GetSpriteName() const override;
};

/// A unit shows only its name.
class RewardContainerVehicle : public RewardContainer {
public:
    using RewardContainer::RewardContainer;
    // Null unless the vehicle pool finds the id.
    static Reward ValidateData(const engine::Json& rawValue, const Collections& collections);
    std::string Id() const override { return "RewardContainerVehicle"; }
    std::string GetCaption() const override;
    std::string GetFriendlyUserValueString() const override { return {}; }

private:
    std::string GetSpriteName() const override { return {}; }
};

// The value is a pattern's id, and the text shown for it is the pattern's rent time.
class RewardContainerCamo : public RewardContainer {
public:
    using RewardContainer::RewardContainer;
    static Reward ValidateData(const engine::Json& rawValue, const Collections& collections);
    std::string Id() const override { return "RewardContainerCamo"; }
    std::string GetCaption() const override;
    std::string GetFriendlyUserValueString() const override;

private:
    std::string GetSpriteName() const override;
};

// The value is a decal's id. The text is its rent time, or empty if the lifetime lies above a
// fixed limit.
class RewardContainerDecal : public RewardContainer {
public:
    using RewardContainer::RewardContainer;
    static Reward ValidateData(const engine::Json& rawValue, const Collections& collections);
    std::string Id() const override { return "RewardContainerDecal"; }
    std::string GetCaption() const override;
    std::string GetFriendlyUserValueString() const override;

private:
    std::string GetSpriteName() const override;
};

/// There is no such reward while crews are switched off.
class RewardContainerCrew : public RewardContainer {
public:
    using RewardContainer::RewardContainer;
    static Reward ValidateData(const engine::Json& rawValue, const Collections& collections);
    std::string Id() const override { return "RewardContainerCrew"; }
    std::string GetCaption() const override;
    // Empty for a crew that is not temporary.
    std::string GetFriendlyUserValueString() const override;

private:
    std::string GetSpriteName() const override;
};

}  // namespace BankKits::BaseKit
