/*
 * Receives the attribution kit's results as strings through the listener overrides and holds the
 * conversion data in a member, so that the coroutine for the loaded profile can work with it
 * later. The two can come at different times, which is why the data is stored and not passed on
 * directly.
 */
#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "platform/analytics/AttributionKit.h"

namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Reports to the game server, once for each device, how the player has found the game.
class AppsFlyerTrackerCallbacks : public engine::Component, public platform::IAttributionListener {
public:
    void onConversionDataSuccess(const std::string& data) override;
    void onConversionDataFail(const std::string& error) override;
    void onAppOpenAttribution(const std::string& attributionData) override;
    void onAppOpenAttributionFailure(const std::string& error) override;
    // Only stores the text and sends nothing itself; a further call replaces what the earlier one
    // left.
    void didReceiveConversionData(const std::string& data) override { _conversionData = data; }

protected:
    void OnInjected() override;

private:
    engine::Flow ProfileLoaded();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<platform::AttributionKit> _kit;
    std::string _conversionData;
    bool _networkTransferInProgress = false;
};
