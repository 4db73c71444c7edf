#pragma once
#include "engine/interface/Ui.h"
#include "game/ui/messagebox/MessageBox.h"

class ProfileInfo;
namespace platform {
class Browser;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Asks the player to accept the licence agreement and the privacy terms, when the server requires it.
class AcceptBox : public engine::Component {
public:
    static inline engine::Ref<AcceptBox> Instance;
    static bool IsShown() { return Instance && Instance->_wrapper->IsActive(); }
    /// Shows the box; this works only in the hangar.
    static void Show();

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    void CheckBoxCheck() { _acceptButton->SetEnabled(_acceptCheckbox->IsOn()); }
    void OnAcceptPressed();
    void OnDeclinePressed();
    void OnEULAPressed() { OpenDocument("/eula"); }
    void OnPrivacyTermsPressed() { OpenDocument("/privacy"); }
    void OpenDocument(std::string_view page);
    void SendAcceptance();
    engine::Flow OpenQuitGameDialog();
    void SetActiveStateEULAQuestion(bool isShown);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<platform::Browser> _browser;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Ref<engine::SceneObject> _wrapper;
    engine::Ref<ui::Toggle> _acceptCheckbox;
    engine::Ref<ui::TouchItem> _acceptButton, _buttonQuit;
    std::vector<engine::Ref<engine::SceneObject>> _objectsForHidingWhenExit;
    ui::Color _quitGameQuestionTextColor, _quitGameQuestionGameColor;
};
