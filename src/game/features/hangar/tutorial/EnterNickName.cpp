#include "game/features/hangar/tutorial/EnterNickName.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TextInput.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/features/settings/Settings.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/Project.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using engine::On;

COMPONENT(EnterNickName, _playerName, _nickChangePrice, _nickChangeCurrencySprite, Submit, EnterNickLater);

static constexpr double SECONDS_TO_RETRY = 10;

void EnterNickName::Init() { _playerName->onChange.Add(On<&EnterNickName::OnNickChanged>(this)); }

void EnterNickName::OnNickChanged() {
    const std::string name(
        engine::FirstCharacters(_playerName->Text(), Novaru::ProjectLayer::Project::MAX_NAME_LENGTH));
    if (name != _playerName->Text()) _playerName->SetText(name);
}

void EnterNickName::ProfileChanged() {
    if (GUIPager::ActivePageName() == PAGE && _profileInfo->nickEntered) GUIPager::ToMainMenu();
}

bool EnterNickName::IsDue() const {
    return !_profileInfo->nickRejected && !_profileInfo->nickEntered &&
           _profileInfo->TutorialIndex() == int(Tutorials::enterName);
}

void EnterNickName::PopUpNicknameWindow() {
    if (!IsDue()) return;
    ShowPrice();
    EnterNickLater();
}

void EnterNickName::ShowPrice() {
    const auto& price = _gameData->rules.changeNickPrice;
    if (!price) return;
    _nickChangePrice->SetText(price->LocalizedValue());
    _nickChangeCurrencySprite->SetImage(price->SpriteName());
}

void EnterNickName::Submit() {
    Play(Sound::Common);
    if (std::exchange(_isButtonLocked, true)) return;
    const std::string name = _playerName->Text();
    NetworkProcessorEx::EnqueueRequestPlayerLog(*_networkProcessor, "enterNicknamePage", "submitNewNickname",
                                                {{"nickname", name}});
    const auto onAnswer = [this, name](bool isAccepted) {
        _isButtonLocked = false;
        if (isAccepted) Finish({ChangeNick::ActionType::NicknameChanged, name});
    };
    Settings::Instance->SetNickName(name, On(this, onAnswer));
}

void EnterNickName::EnterNickLater() {
    Play(Sound::Common);
    Reject();
}

void EnterNickName::Reject() {
    if (_isButtonLocked) return;
    const auto onRejected = [this](const NetworkResponse&) { Finish({ChangeNick::ActionType::NicknameRejected, ""}); };
    _networkProcessor->EnqueueRequest(
        NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/rejectNickName"),
        On(this, onRejected), On<&EnterNickName::OnRejectionFailed>(this), UntilDestroyed());
}

void EnterNickName::OnRejectionFailed(const NetworkError& error) {
    const std::runtime_error failure(
        fmt::format("Server error: {}, HTTP code: {}", engine::NameOf(error.ServerError()), error.HttpCode()));
    NetworkProcessorEx::EnqueueRequestException(*_networkProcessor, "EnterNickName.EnterNickLater", failure);
    engine::CallLater(On<&EnterNickName::RejectAgain>(this), SECONDS_TO_RETRY);
}

/// The guide goes on only after the name was settled. On the open page that is the player's to do.
void EnterNickName::RejectAgain() {
    if (IsDue() && GUIPager::ActivePageName() != PAGE) Reject();
}

/// Another page, which the player or the pager's queue has opened meanwhile, stays open.
void EnterNickName::Finish(const ChangeNick& outcome) {
    if (GUIPager::ActivePageName() == PAGE) GUIPager::ToMainMenu();
    _messageBrokerGlobal->Publish(outcome);
    const bool isEntered = outcome.ChangeNicknameActionType == ChangeNick::ActionType::NicknameChanged;
    SignalManager::Bus->TryFire(EnterNickNameTutorialCompletedSignal{isEntered});
}
