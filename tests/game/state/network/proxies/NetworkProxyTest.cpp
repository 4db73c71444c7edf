/*
 * Checks when the proxies are in use and what is saved as the player's choice. Each start writes a
 * choice to the preferences, adds a configuration for RU alone and creates the proxy from both;
 * later updates act on that proxy and may write the choice back.
 */
#include "game/state/network/proxies/NetworkProxy.h"

#include "support/Stage.h"

using namespace Novaru::Core::Network::Proxy;

namespace {
struct Proxies : testing::Test, Stage {
    NetworkProxy& Start(const std::string& savedChoice, ProxyChanges presets) {
        // Written before the proxy is created, which takes its choice from here.
        preferences.SetString(NetworkProxy::PLAYER_PREFS_KEY, savedChoice);
        presets.allProxyConfigs = ProxyConfigs{{"RU", {}}};
        return services.Create<NetworkProxy>(presets);
    }
    std::string SavedChoice() { return preferences.GetString(NetworkProxy::PLAYER_PREFS_KEY); }
};
}  // namespace

TEST_F(Proxies, AreInUseByChoiceOrAfterAFailedLoadAndOnlyInTheirCountry) {
    const struct {
        std::string country, choice;
        bool mayTunnel, hasFailed, isEnabled;
    } cases[] = {
        {"", "true", true, true, false},    {"ru", "true", true, true, false},  {"RU", "true", false, false, true},
        {"RU", "false", true, true, false}, {"RU", "null", true, false, false}, {"RU", "null", true, true, true},
        {"RU", "null", false, true, false}, {"RU", "TRUE", true, false, false},
    };
    for (const auto& [country, choice, mayTunnel, hasFailed, isEnabled] : cases) {
        const auto& proxy = Start(
            choice,
            {.detectedCountryCode = country, .isAutoTunnelAllowed = mayTunnel, .isAutomaticallyEnabled = hasFailed});
        EXPECT_EQ(proxy.IsEnabled(), isEnabled) << country << " " << choice << " " << mayTunnel << " " << hasFailed;
    }
}

TEST_F(Proxies, ForbiddingTheAutoTunnelSavesWhatItWasAsThePlayersChoice) {
    auto& proxy = Start("null", {.detectedCountryCode = "RU", .isAutoTunnelAllowed = true});
    // The record opens with the present value, hence the leading false below.
    const auto& enabled = Record(proxy.IsEnabledRX());
    // The permission was true until now, so "true" is saved, and as a choice it switches the proxy
    // on.
    proxy.Update({.isAutoTunnelAllowed = false});
    EXPECT_EQ(SavedChoice(), "true");
    EXPECT_THAT(enabled, testing::ElementsAre(false, true));

    // Here the permission was never given, so "false" is saved, already during creation.
    Start("null", {.isAutoTunnelAllowed = false});
    EXPECT_EQ(SavedChoice(), "false");
}
