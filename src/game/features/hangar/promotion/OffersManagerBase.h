#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>

#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/features/hangar/promotion/OfferButtonBase.h"

class GameData;
class ProfileInfo;
namespace platform {
class UrlOpener;
}
namespace Novaru::ButtonsPanel {
class VerticalPanel;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The base of the two managers of rewarded installs: a tile for each offer, and the queue of games to check.
class OffersManagerBase : public engine::Component {
public:
    using ButtonTable = std::map<std::string, engine::Ref<OfferButtonBase>>;

    /// Hides the tiles of installed games, and queues the clicked ones for a check.
    void OnProfileLoaded();

protected:
    static constexpr std::string_view OFFER_CLICK_ROUTE = "/novaru/offers/click/",
                                      OFFER_INSTALL_ROUTE = "/novaru/offers/install/";
    static constexpr double DELAY_BETWEEN_CHECKS = 3, DELAY_BETWEEN_REQUESTS = 1;  // seconds

    /// The route with the game's id as its last segment.
    static std::string PathOf(std::string_view route, const std::string& game);
    /// Returns whether the server has accepted the request.
    engine::Task<bool> SendToServerAsync(std::string route);

    void OnStart() override;
    /// Makes the offer's tile and puts it into the panel; null if the offer is skipped.
    virtual OfferButtonBase* CreateButton(const OfferButtonBase::Offer& offer) = 0;
    virtual engine::Flow OnOfferClicked(engine::Ref<OfferButtonBase> button) = 0;
    virtual void OnQueued(const std::string& /*game*/) {}
    /// Processes the queue, and clears `_started` when it is empty.
    virtual engine::Flow Check() = 0;

    void AddToQueue(const std::string& game);
    bool IsInstalledByProfile(const std::string& game) const;

    engine::Inject<platform::UrlOpener> _urlOpener;
    engine::OptionalRef<Novaru::ButtonsPanel::VerticalPanel> _buttonsPanel;
    engine::Template _buttonPrefab;
    ButtonTable _buttons;
    std::deque<std::string> _gamesForCheckInstall;
    bool _started = false, _clickSending = false;

private:
    void BuildButtons();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
};
