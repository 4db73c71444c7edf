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

/// The one way in which the hangar buys, rents and installs: it checks the money, sends the order to the server, and
/// tells the player about a refusal.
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
        /// As the player has seen it. None for what costs nothing, such as an installation.
        std::optional<Novaru::Core::Prices::Common::Price> price = {};
        /// Takes no clicks until the answer comes.
        engine::Ref<ActivatedUpDownButton> button = {};
        /// Played when the order goes out.
        std::optional<Novaru::Global::Messages::PlaySoundMessage::ButtonSounds> sound = {};
        /// Whether the bank speaks when the money does not suffice.
        bool hasVoice = true;
        /// For an order that the player has not given himself: neither the wait nor a refusal is shown.
        bool isQuiet = false;
    };

    /// Whether an order is under way. Shops ignore a click that would buy something else meanwhile.
    bool IsBusy() const;
    /// Whether the player is a VIP. If not, he is asked whether he wants to become one.
    bool RequireVip() const;
    /// Whether the server has carried the order out; the profile has changed by then. If the money does not suffice,
    /// the bank opens in place of a request.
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
