#pragma once
#include "engine/interface/Ui.h"
#include "game/state/network/proxies/NetworkCompatibilityVM.h"

namespace Novaru::SubCore {

/// A button that opens the proxy window. It is shown only if the player's country has a proxy.
class UINetworkCompatibilityButton : public engine::Component {
protected:
    void OnWake() override { _wrapper->SetActive(false); }
    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

private:
    using ViewModel = Core::Network::UI::NetworkCompatibilityVM;

    void ShowView(const ViewModel::ButtonView& view);
    void OnClick() { _viewModel->ShowWindow(); }

    engine::Inject<ViewModel> _viewModel;
    engine::Ref<engine::SceneObject> _wrapper;
    engine::Ref<ui::Sprite> _spiteIcon;
    engine::Ref<ui::TextMesh> _textLabel;
    ui::Color _colorIconOn{"good"}, _colorIconOff{"faint"};
    engine::Subscriptions _subscriptions;
};

}  // namespace Novaru::SubCore
