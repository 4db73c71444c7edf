#include "game/features/loading/servers/UINetworkCompatibilityWindow.h"

COMPONENT(Novaru::SubCore::UINetworkCompatibilityWindow, _wrapper, _buttonOff, _buttonOn, _buttonAuto,
          _deactivateObjects, _defaultButtonSprite, _toggleButtonSprite, OnClose, OnOff, OnOn, OnAuto);

namespace Novaru::SubCore {

using Core::Network::Proxy::ProxyChoice;
using engine::On;

void UINetworkCompatibilityWindow::OnWake() {
    _viewModel->IsWindowVisibleRX().Subscribe(On<&UINetworkCompatibilityWindow::SetVisible>(this));
}

void UINetworkCompatibilityWindow::OnEnabled() {
    _subscriptions.Add(
        _viewModel->IsButtonAutoVisibleRX().Subscribe(On<&engine::SceneObject::SetActive>(&_buttonAuto->Owner())));
    _subscriptions.Add(_viewModel->UserChoiceRX().Subscribe(On<&UINetworkCompatibilityWindow::ShowChoice>(this)));
}

void UINetworkCompatibilityWindow::SetVisible(bool isVisible) {
    _wrapper->SetActive(isVisible);
    for (const auto& object : _deactivateObjects) object->SetActive(!isVisible);
}

void UINetworkCompatibilityWindow::ShowChoice(ProxyChoice choice) {
    const auto lookOf = [&](ProxyChoice option) {
        return option == choice ? _toggleButtonSprite : _defaultButtonSprite;
    };
    _buttonOff->SetKind(lookOf(false));
    _buttonOn->SetKind(lookOf(true));
    _buttonAuto->SetKind(lookOf(std::nullopt));
}

}  // namespace Novaru::SubCore
