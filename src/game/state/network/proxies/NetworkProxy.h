#pragma once
#include "engine/Engine.h"
#include "game/state/network/proxies/CountryProxyConfig.h"

namespace Novaru::Core::Network::Proxy {

/// The player's proxy setting: on, off, or none to let the game decide.
using ProxyChoice = std::optional<bool>;

/// A partial update of the proxy state; omitted fields stay: `proxy.Update({.isAutomaticallyEnabled = true})`.
struct ProxyChanges {
    std::optional<std::string> detectedCountryCode{};
    std::optional<ProxyConfigs> allProxyConfigs{};
    std::optional<bool> isAutoTunnelAllowed{};
    std::optional<bool> isAutomaticallyEnabled{};
    std::optional<bool> isUseReverseProxies{};
};

/// Decides whether traffic goes through the proxies of the player's country, and stores the player's choice.
class NetworkProxy : public engine::Service {
public:
    static constexpr std::string_view PLAYER_PREFS_KEY = "Novaru.Core.Proxy.UserChoice";

    explicit NetworkProxy(const ProxyChanges& presets);

    void Update(const ProxyChanges& changes);

    /// Whether the player's country has proxies.
    bool IsAvailable() const { return _isAvailableRX.Value(); }
    /// Whether traffic goes through the proxies.
    bool IsEnabled() const { return _isEnabledRX.Value(); }
    ProxyChoice UserChoice() const { return _userChoiceRX.Value(); }
    /// Sets the player's choice and saves it immediately.
    void SetUserChoice(ProxyChoice choice);

    const engine::Stream<bool>& IsAvailableRX() const { return _isAvailableRX; }
    const engine::Stream<bool>& IsEnabledRX() const { return _isEnabledRX; }
    const engine::Stream<ProxyChoice>& UserChoiceRX() const { return _userChoiceRX; }

    /// Whether game-server requests use a reverse proxy for each server in place of the forward proxy.
    bool IsUseReverseProxies() const { return _isUseReverseProxies; }
    /// Whether the proxy may be switched on automatically while the player has made no choice.
    bool IsAutoTunnelAllowed() const { return _isAutoTunnelAllowed; }
    /// Whether a failed options load has switched the proxy on.
    bool IsAutomaticallyEnabled() const { return _isAutomaticallyEnabled; }
    const std::string& DetectedCountryCode() const { return _detectedCountryCode; }
    const ProxyConfigs& AllProxyConfigs() const { return _allProxyConfigs; }
    /// The proxies of the player's country, whether or not they are in use.
    const std::optional<CountryProxyConfig>& ActiveProxyConfig() const { return _activeProxyConfig; }

private:
    void SetAutoTunnelAllowed(bool isAllowed);
    void LoadUserChoice();
    void SaveUserChoice() const;
    void ActualizationIsAvailable();
    void ActualizationIsEnabled();

    bool _isUseReverseProxies = false;
    bool _isAutoTunnelAllowed = false;
    bool _isAutomaticallyEnabled = false;
    ProxyConfigs _allProxyConfigs;
    std::optional<CountryProxyConfig> _activeProxyConfig;
    std::string _detectedCountryCode;
    engine::Property<ProxyChoice> _userChoiceRX;
    engine::Property<bool> _isAvailableRX;
    engine::Property<bool> _isEnabledRX;
};

}  // namespace Novaru::Core::Network::Proxy
