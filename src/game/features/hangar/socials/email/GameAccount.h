#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "game/common/exchange/Services.h"

class Localizer;
class ProfileInfo;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}
namespace Novaru::Core::Web {
class WebService;
}
namespace NV {
class TweenBase;
}
namespace ui {
class TextInput;
class TextMesh;
}  // namespace ui

/// The page "GameAccount": registers an e-mail address for this account, or logs in to another with it.
class GameAccount : public engine::Component {
public:
    static bool IsMailValid(std::string_view mail);

protected:
    void OnWake() override;

private:
    void SetCaption();
    void OnPageChanged();
    void UpdateFields();
    /// Returns the trimmed address. If it is invalid, shows a message box and returns none.
    std::optional<std::string> ValidateEmailOrShowError() const;
    void OnLoginClick();
    void OnRegisterClick();
    void OnResetPasswordClick();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<Novaru::Core::Web::WebService> _webService;
    engine::Inject<Localizer> _localizer;
    engine::Ref<ui::TextMesh> _lblGameAccountTitle;
    ui::Color _gameTitleColor{"attention"}, _titleColor{"paper"};
    engine::Ref<ui::TextInput> _email, _password;
    engine::OptionalRef<NV::TweenBase> _emailTween, _passTween;
};
