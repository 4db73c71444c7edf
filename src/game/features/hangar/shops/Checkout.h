#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/prices/Price.h"

class ActivatedUpDownButton;
class ProfileInfo;
class GameData;
class OptionsLoader;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Places all of the hangar's orders: purchases, rents and installations. It checks the player's money, sends the order
/// to the server, and tells the player why it was not carried out. If an answer is lost, it finds out what has become
/// of that order before it sends another.
class Checkout : public engine::Service {
public:
    /// A field of the request's form.
    struct Field {
        Field(std::string name, std::string text) : name(std::move(name)), value(std::move(text)) {}
        Field(std::string name, int number) : Field(std::move(name), std::to_string(number)) {}

        std::string name, value;
    };

    /// What a shop orders from the server.
    struct Order {
        std::string path;
        std::vector<Field> fields = {};
        /// The price that the player was shown. The server refuses the order if its own differs. None for free orders,
        /// such as installations.
        std::optional<Novaru::Core::Prices::Common::Price> price = {};
        /// Disabled until the server answers.
        engine::Ref<ActivatedUpDownButton> button = {};
        /// Played when the order goes out.
        std::optional<Novaru::Global::Messages::PlaySoundMessage::ButtonSounds> sound = {};
        /// Whether the bank plays its voice line when it opens for lack of money.
        bool hasVoice = true;
        /// For orders that the game places by itself: shows neither the waiting indicator nor a refusal.
        bool isQuiet = false;
    };

    /// Whether an order is pending. Shops ignore clicks on their buy buttons meanwhile.
    bool IsBusy() const;
    /// Returns whether the player is a VIP. If not, offers him the way to the VIP shop.
    bool RequireVip() const;
    /// Returns whether the server has carried out the order; the profile is up to date by then. If the player lacks the
    /// money, opens the bank and sends no request.
    engine::Task<bool> Place(Order order);

private:
    bool RequireMoney(const Order& order) const;
    engine::Task<std::optional<std::string>> Send(Order order);
    engine::Task<std::optional<std::string>> CarryOut(Order order);
    engine::Task<bool> ReloadProfile();
    engine::Task<> FetchProfile();
    engine::Task<> RenewPrices();
    engine::Flow Explain(std::string refusal);
    void CountOrders(int change);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<GameData> _gameData;
    engine::Inject<OptionsLoader> _options;
    int _ordersUnderWay = 0;
    bool _areShopsOutdated = false;  // their prices have changed since the hangar started
    /// The account for which an order's answer was lost, so the server may hold more than the profile shows; 0 for
    /// none.
    static inline engine::PerRun<int> _outdatedAccount;
    /// Whether that order was a purchase, so a page may still offer what is bought already.
    static inline engine::PerRun<bool> _isPurchaseInDoubt;
};
