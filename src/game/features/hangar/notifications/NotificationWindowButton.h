#pragma once

#include <optional>
#include <string_view>

#include "engine/Engine.h"
#include "game/features/hangar/notifications/ActionButton.h"

class ProfileInfo;
namespace platform {
class UrlOpener;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// A button of the notification window. It carries out its action, and reports the press to the server.
class NotificationWindowButton : public engine::Component {
public:
    using ActionButton = Novaru::Notifications::Models::ActionButton;
    using Kind = Novaru::Notifications::Models::Button;

    Kind Button() const { return _button; }
    /// Sets what a press does, until the button is hidden.
    void Setup(const ActionButton& actionButton, int notificationId, engine::Callback<> clickedAction);

protected:
    void OnDisabled() override;

private:
    void ClickedHandler();
    void CarryOut(const Novaru::Notifications::Models::Action& action);
    void Trace(std::string_view step) const;

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<platform::UrlOpener> _urlOpener;
    Kind _button = Kind::OK;
    std::optional<ActionButton> _actionButton;
    int _notificationId = 0;
    engine::Callback<> _clickedAction;
    engine::Subscription _clicks;
};
