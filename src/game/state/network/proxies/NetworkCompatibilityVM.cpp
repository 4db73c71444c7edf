#include "game/state/network/proxies/NetworkCompatibilityVM.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/project/input/Input.h"

namespace Novaru::Core::Network::UI {

using engine::On;

namespace {
constexpr std::string_view LBL_NETWORK_COMPATIBILITY = "lblNetworkCompatibility";
constexpr std::string_view LBL_CONNECTION_ISSUES_Q = "lblConnectionIssues_Q";
}  // namespace

void NetworkCompatibilityVM::OnInjected() {
    _networkProxy->UserChoiceRX().Subscribe(On<&NetworkCompatibilityVM::SetUserChoice>(this));
    _userChoiceRX.Subscribe(On<&NetworkCompatibilityVM::UserChoiceHandler>(this));
    _messageBrokerGlobal->Receive<Global::Messages::OnLanguageChangeMessage>().Subscribe(
        On<&NetworkCompatibilityVM::OnLanguageChanged>(this));
    engine::EveryFrame().Subscribe(On<&NetworkCompatibilityVM::HideWindowOnBack>(this));
}

void NetworkCompatibilityVM::UserChoiceHandler(Proxy::ProxyChoice choice) {
    std::string label;
    Ex::LocalizerEx::ExTryGetText(*_localizer, choice == true ? LBL_NETWORK_COMPATIBILITY : LBL_CONNECTION_ISSUES_Q,
                                  label);
    _buttonOpenView.Set({choice.value_or(true), label});
}

void NetworkCompatibilityVM::ShowWindow() {
    _isButtonAutoVisible.Set(_networkProxy->IsAutoTunnelAllowed());
    _isWindowVisible.Set(true);
}

void NetworkCompatibilityVM::HideWindow() {
    _isWindowVisible.Set(false);
    if (UserChoice() == _networkProxy->UserChoice()) return;
    _networkProxy->SetUserChoice(UserChoice());
    _appInitial->AddFlags(AppInitialFlags::ProxyUserChoiceChanged);
}

void NetworkCompatibilityVM::HideWindowOnBack() {
    if (_isWindowVisible.Value() && Input::GetButtonDown("Back")) HideWindow();
}

}  // namespace Novaru::Core::Network::UI
