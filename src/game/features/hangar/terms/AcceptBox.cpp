#include "game/features/hangar/terms/AcceptBox.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarQuit.h"
#include "game/features/hangar/prompts/GameNameText.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/servers/DomainChecker.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"
#include "game/state/project/input/Input.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Browser.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;

COMPONENT(AcceptBox, _wrapper, _acceptCheckbox, _acceptButton, _buttonQuit, _objectsForHidingWhenExit,
          _quitGameQuestionTextColor, _quitGameQuestionGameColor, CheckBoxCheck, OnAcceptPressed, OnDeclinePressed,
          OnEULAPressed, OnPrivacyTermsPressed);

namespace {
constexpr std::string_view PAGE = "EULA";
}  // namespace

void AcceptBox::OnWake() {
    if (Instance) return Owner().Destroy();
    Instance = this;
    _wrapper->SetActive(false);
    _buttonQuit->onClick.Add(engine::On<&AcceptBox::OpenQuitGameDialog>(this));
    _acceptCheckbox->SetOn(true);
    if (SocialSettings::IsWebPlatform()) _buttonQuit->Owner().SetActive(false);
}

void AcceptBox::Show() {
    if (!engine::Scenes::Current().ActiveName().contains("Hangar") || !GUIPager::Instance || !Instance) return;
    GUIPager::SetActivePage(PAGE);
    Instance->_wrapper->SetActive(true);
}

void AcceptBox::OnFrame() {
    if (IsShown() && GUIPager::ActivePageName() == PAGE && Novaru::Input::GetButtonDown("Back")) OpenQuitGameDialog();
}

void AcceptBox::OnAcceptPressed() {
    if (!_acceptCheckbox->IsOn()) return;
    _profileInfo->SetEULAvalue(true);
    SendAcceptance();
    GUIPager::ToMainMenu();
    SignalManager::Bus->TryFire(EulaAcceptedSignal{});
    _messageBrokerGlobal->Publish(EULAAcceptedMessage{});
    _wrapper->SetActive(false);
}

void AcceptBox::SendAcceptance() {
    _networkProcessor->EnqueueRequest(
        NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/eula/accept"));
}

void AcceptBox::OnDeclinePressed() { _projectData->QuitGame(); }

void AcceptBox::OpenDocument(std::string_view page) {
    bool isRussian = Localizer::Instance->Language() == Localizer::LocalizationLanguage::Russian;
    std::string site = DomainChecker::GetOnlyDomain(_projectData->CurInterface(), WorldRegion::Europe);
    _browser->Open(fmt::format("http://{}{}{}", site, isRussian ? "" : "/en", page));
}

engine::Flow AcceptBox::OpenQuitGameDialog() {
    if (SocialSettings::IsWebPlatform()) co_return;
    GUIPager::SetActivePage("QuitGame", {.AddToHistory = false});
    SetActiveStateEULAQuestion(false);
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Back});
    if (co_await MessageBox::Ask(
            GameNameText("QuitGameConfirm", _quitGameQuestionTextColor, _quitGameQuestionGameColor)))
        HangarController::Instance->Quitting().QuitGame(MessageBoxAnswer::Yes);
    else SetActiveStateEULAQuestion(true);
}

void AcceptBox::SetActiveStateEULAQuestion(bool isShown) {
    for (auto& object : _objectsForHidingWhenExit)
        if (object) object->SetActive(isShown);
}
