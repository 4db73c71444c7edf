#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/prices/Price.h"

class ActivatedUpDownButton;
class ProfileInfo;
namespace Novaru::Core::Network {
class NetworkError;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Places all of the hangar's orders: purchases, rents and installations. It checks the player's money, sends the order
/// to the server, and shows a refusal.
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
        /// The price that the player was shown; none for free orders, such as installations.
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
    engine::Task<std::optional<Novaru::Core::Network::NetworkError>> Send(Order order);
    void CountOrders(int change);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<ProfileInfo> _profileInfo;
    int _ordersUnderWay = 0;
};
