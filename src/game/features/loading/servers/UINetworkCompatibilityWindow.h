#pragma once
#include "engine/interface/Ui.h"
#include "game/state/network/proxies/NetworkCompatibilityVM.h"

namespace Novaru::SubCore {

/// The window in which the player switches the proxy off or on, or leaves it to the game.
class UINetworkCompatibilityWindow : public engine::Component {
protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

private:
    void SetVisible(bool isVisible);
    void ShowChoice(Core::Network::Proxy::ProxyChoice choice);
    void OnClose() { _viewModel->HideWindow(); }
    void OnOff() { _viewModel->SetUserChoice(false); }
    void OnOn() { _viewModel->SetUserChoice(true); }
    void OnAuto() { _viewModel->SetUserChoice(std::nullopt); }

    engine::Inject<Core::Network::UI::NetworkCompatibilityVM> _viewModel;
    engine::Ref<engine::SceneObject> _wrapper;
    engine::Ref<ui::Button> _buttonOff, _buttonOn, _buttonAuto;
    std::vector<engine::Ref<engine::SceneObject>> _deactivateObjects;  // hidden while the window is shown
    std::string _defaultButtonSprite = "raised", _toggleButtonSprite = "paper";
    engine::Subscriptions _subscriptions;
};

}  // namespace Novaru::SubCore
