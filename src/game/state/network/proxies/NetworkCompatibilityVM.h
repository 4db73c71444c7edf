#pragma once
#include "game/common/async/DisposableWithCts.h"
#include "game/state/network/Services.h"
#include "game/state/network/proxies/NetworkProxy.h"

class Localizer;

namespace Novaru::Core::Network::UI {

/// What the proxy button and its window show. The player's choice takes effect when the window closes.
class NetworkCompatibilityVM : public DisposableWithCts {
public:
    /// How the button that opens the window looks.
    struct ButtonView {
        bool operator==(const ButtonView&) const = default;

        bool isOn = false;
        std::string label;
    };

    Proxy::ProxyChoice UserChoice() const { return _userChoiceRX.Value(); }
    void SetUserChoice(Proxy::ProxyChoice choice) { _userChoiceRX.Set(choice); }
    void ShowWindow();
    void HideWindow();

    const engine::Stream<Proxy::ProxyChoice>& UserChoiceRX() const { return _userChoiceRX; }
    const engine::Stream<bool>& IsButtonOpenVisibleRX() const { return _networkProxy->IsAvailableRX(); }
    const engine::Stream<ButtonView>& ButtonOpenViewRX() const { return _buttonOpenView; }
    const engine::Stream<bool>& IsButtonAutoVisibleRX() const { return _isButtonAutoVisible; }
    const engine::Stream<bool>& IsWindowVisibleRX() const { return _isWindowVisible; }

protected:
    void OnInjected() override;

private:
    void UserChoiceHandler(Proxy::ProxyChoice choice);
    void OnLanguageChanged() { UserChoiceHandler(_networkProxy->UserChoice()); }
    void HideWindowOnBack();

    engine::Property<Proxy::ProxyChoice> _userChoiceRX;
    engine::Property<ButtonView> _buttonOpenView;
    engine::Property<bool> _isButtonAutoVisible;
    engine::Property<bool> _isWindowVisible;
    engine::Inject<AppInitial> _appInitial;
    engine::Inject<Proxy::NetworkProxy> _networkProxy;
    engine::Inject<Localizer> _localizer;
    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};

}  // namespace Novaru::Core::Network::UI
