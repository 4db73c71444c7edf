#include "game/state/network/proxies/NetworkProxy.h"

#include "engine/storage/Preferences.h"
#include "game/state/network/NetworkLog.h"

namespace Novaru::Core::Network::Proxy {

namespace {
std::string ToText(ProxyChoice choice) {
    if (!choice) return "null";
    return *choice ? "true" : "false";
}

ProxyChoice FromText(std::string_view text) {
    if (text != "true" && text != "false") return {};
    return text == "true";
}
}  // namespace

NetworkProxy::NetworkProxy(const ProxyChanges& presets) {
    LoadUserChoice();  // first, since Update may otherwise overwrite the stored choice
    Update(presets);
}

void NetworkProxy::Update(const ProxyChanges& changes) {
    if (changes.detectedCountryCode) {
        _detectedCountryCode = *changes.detectedCountryCode;
        ActualizationIsAvailable();
    }
    if (changes.allProxyConfigs) {
        _allProxyConfigs = *changes.allProxyConfigs;
        ActualizationIsAvailable();
    }
    if (changes.isAutoTunnelAllowed) SetAutoTunnelAllowed(*changes.isAutoTunnelAllowed);
    if (changes.isAutomaticallyEnabled) {
        _isAutomaticallyEnabled = *changes.isAutomaticallyEnabled;
        ActualizationIsEnabled();
    }
    if (changes.isUseReverseProxies) _isUseReverseProxies = *changes.isUseReverseProxies;
}

/// When automatic use is forbidden, a player without a choice gets one: on if it was allowed before, otherwise off.
void NetworkProxy::SetAutoTunnelAllowed(bool isAllowed) {
    const bool wasAllowed = std::exchange(_isAutoTunnelAllowed, isAllowed);
    if (isAllowed || UserChoice().has_value()) ActualizationIsEnabled();
    else SetUserChoice(wasAllowed);
}

void NetworkProxy::SetUserChoice(ProxyChoice choice) {
    Log::Debug(this, engine::Format("userChoice: {0}; ", ToText(choice)), NETWORK);
    _userChoiceRX.Set(choice);
    ActualizationIsEnabled();
    SaveUserChoice();
}

void NetworkProxy::LoadUserChoice() {
    SetUserChoice(FromText(engine::Preferences::Current().GetString(PLAYER_PREFS_KEY)));
}

void NetworkProxy::SaveUserChoice() const {
    auto& preferences = engine::Preferences::Current();
    preferences.SetString(PLAYER_PREFS_KEY, ToText(UserChoice()));
    preferences.Save();
}

void NetworkProxy::ActualizationIsAvailable() {
    const auto* config = _detectedCountryCode.empty() ? nullptr : _allProxyConfigs.Find(_detectedCountryCode);
    _activeProxyConfig = config ? std::optional(*config) : std::nullopt;
    const bool isAvailable = _activeProxyConfig.has_value();
    if (isAvailable != IsAvailable()) Log::Debug(this, engine::Format("IsAvailable: {0}; ", isAvailable), NETWORK);
    _isAvailableRX.Set(isAvailable);
    ActualizationIsEnabled();
}

void NetworkProxy::ActualizationIsEnabled() {
    const bool isEnabled = IsAvailable() && UserChoice().value_or(_isAutomaticallyEnabled && _isAutoTunnelAllowed);
    if (isEnabled != IsEnabled()) Log::Debug(this, engine::Format("IsEnabled: {0}; ", isEnabled), NETWORK);
    _isEnabledRX.Set(isEnabled);
}

}  // namespace Novaru::Core::Network::Proxy
