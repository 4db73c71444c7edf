#pragma once
#include <string>

namespace Novaru::Global::Messages {

/// The bank has made its frames.
struct BankInitMessage {};

/// A kit was bought.
struct StarterKitBoughtMessage {
    std::string ProductId;
};

/// Fuel was bought.
struct BuyFuelMessage {};

/// Fuel was given for inviting a friend.
struct BuyFuelForInviteMessage {};

/// VIP time was bought.
struct VipAccountPurchasedMessage {};

/// The VIP shop has set up its offers.
struct VipOffersInstantiatedMessage {};

/// The VIP shop has opened.
struct VipShopOpenMessage {};

/// The special offers are set up.
struct SpecialOffersInitializedMessage {};

/// A rewarded video is being shown.
struct RewardedAdsStartedMessage {
    int RewardType;
    int AdsStatus;
};

}  // namespace Novaru::Global::Messages

/// The data of the wheel of fortune is loaded.
struct WheelOfFortuneInitializedMessage {};
