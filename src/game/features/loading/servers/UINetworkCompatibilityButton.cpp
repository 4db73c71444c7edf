#include "game/features/loading/servers/UINetworkCompatibilityButton.h"

COMPONENT(Novaru::SubCore::UINetworkCompatibilityButton, _wrapper, _spiteIcon, _textLabel, _colorIconOn, _colorIconOff,
          OnClick);

namespace Novaru::SubCore {

using engine::On;

void UINetworkCompatibilityButton::OnEnabled() {
    _subscriptions.Add(
        _viewModel->IsButtonOpenVisibleRX().Subscribe(On<&engine::SceneObject::SetActive>(_wrapper.Get())));
    _subscriptions.Add(_viewModel->ButtonOpenViewRX().Subscribe(On<&UINetworkCompatibilityButton::ShowView>(this)));
}

void UINetworkCompatibilityButton::ShowView(const ViewModel::ButtonView& view) {
    _spiteIcon->SetColor(view.isOn ? _colorIconOn : _colorIconOff);
    _textLabel->SetText(view.label);
}

}  // namespace Novaru::SubCore
