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
#include "game/state/config/rules/GameRules.h"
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

engine::Flow EnterNickName::Submit() {
    Play(Sound::Common);
    if (std::exchange(_isButtonLocked, true)) co_return;
    const std::string name = _playerName->Text();
    NetworkProcessorEx::EnqueueRequestPlayerLog(*_networkProcessor, "enterNicknamePage", "submitNewNickname",
                                                {{"nickname", name}});
    const bool isAccepted = co_await Settings::Instance->SetNickName(name);
    _isButtonLocked = false;
    if (isAccepted) Finish({ChangeNick::ActionType::NicknameChanged, name});
}

void EnterNickName::EnterNickLater() {
    Play(Sound::Common);
    Reject();
}

/// Retries a failed request, since the tutorial continues only once the name is settled. While the page is open,
/// retrying is left to the player.
engine::Flow EnterNickName::Reject() {
    do {
        if (_isButtonLocked) co_return;
        const auto answer = co_await _networkProcessor->Ask(
            NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/rejectNickName"),
            UntilDestroyed());
        if (answer) co_return Finish({ChangeNick::ActionType::NicknameRejected, ""});
        const std::runtime_error failure(fmt::format("Server error: {}, HTTP code: {}",
                                                     engine::NameOf(answer.error().ServerError()),
                                                     answer.error().HttpCode()));
        NetworkProcessorEx::EnqueueRequestException(*_networkProcessor, "EnterNickName.EnterNickLater", failure);
        co_await engine::Seconds(SECONDS_TO_RETRY);
    } while (IsDue() && GUIPager::ActivePageName() != PAGE);
}

/// Another page, which the player or the pager's queue has opened meanwhile, stays open.
void EnterNickName::Finish(const ChangeNick& outcome) {
    if (GUIPager::ActivePageName() == PAGE) GUIPager::ToMainMenu();
    _messageBrokerGlobal->Publish(outcome);
    const bool isEntered = outcome.ChangeNicknameActionType == ChangeNick::ActionType::NicknameChanged;
    SignalManager::Bus->TryFire(EnterNickNameTutorialCompletedSignal{isEntered});
}
