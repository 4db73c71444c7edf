/*
 * Shows the player's name in an editable field and asks the server to change it. Load fills the
 * field, IsChanged tells whether a request is due, and Send makes it and waits for the answer. A
 * refusal goes to OnRefused, which restores the stored name and picks the message. While a request
 * runs, _waiting both shows the indicator and blocks a second request.
 */
#include "game/features/settings/NicknameSection.h"

#include "engine/text/Strings.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/settings/Settings.h"
#include "game/features/settings/SettingsTabs.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/Project.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/pages/GUIPager.h"
#include "game/ui/prices/PriceRenderer.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::MessageBox;
using Novaru::Core::Analysis::Log;
using Novaru::Http::Error;

COMPONENT(NicknameSection, _nickName, _nickChangePrice, _lblFirstNickFree, OnNickChanged);

namespace {

std::string Shortened(std::string_view name) {
    return std::string(engine::FirstCharacters(name, Novaru::ProjectLayer::Project::MAX_NAME_LENGTH));
}

/// Waits a frame, so that the caller handles the server's answer first.
engine::Flow AnnounceNewName() {
    co_await engine::NextFrame();
    SignalManager::Bus->Fire(NickNameChangedSignal{});
}

}  // namespace

void NicknameSection::Load() {
    ShowPrice();
    _nickName->SetText(_profileInfo->PlayerName());
}

void NicknameSection::ShowPrice() {
    const auto& price = _gameData->rules.changeNickPrice;
    // The price is optional and is dereferenced below only when isDue, which includes its
    // presence. A player who has not entered a name yet sees the free label instead.
    const bool isDue = _profileInfo->nickEntered && GameData::IsHangarScene() && price;
    _nickChangePrice->Owner().SetActive(isDue);
    _lblFirstNickFree->SetActive(!_profileInfo->nickEntered);
    if (isDue) _nickChangePrice->SetPrice(*price);
}

void NicknameSection::OnNickChanged(engine::Ref<ui::TextInput> input) { input->SetText(Shortened(input->Text())); }

/// Compares with the shortened name, because the field shortens a stored name that is too long.
bool NicknameSection::IsChanged() const { return PlayerName() != Shortened(_profileInfo->PlayerName()); }

engine::Task<bool> NicknameSection::Send(std::string name, engine::Outlives) {
    if (_waiting) co_return false;
    // In the middle of the page, since the submit button has taken the indicator's usual corner.
    auto* tabs = Owner().GetAbove<SettingsTabs>();
    _waiting.emplace(tabs ? &tabs->Owner() : nullptr);
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/changeNickName");
    request.AddField("nick", name);
    const auto answer = co_await _networkProcessor->Ask(request);
    // The section may have been destroyed during the wait, so its members are touched only after
    // this check; the caller gets the result either way.
    if (!IsDestroyed()) _waiting.reset();
    if (!answer) {
        if (!IsDestroyed()) OnRefused(answer.error());
        co_return false;
    }
    *Settings::TransferableSettingsChanged = true;
    AnnounceNewName();
    co_return true;
}

engine::Flow NicknameSection::SendToBank() {
    co_await MessageBox::ShowUntilRead(Localizer::Instance->GetText("lblNotEnoughGoldForNick"));
    // If the bank is not ready once the message has been read, the player stays where he is.
    if (Bank::IsReady()) HangarController::Instance->Navigation().GoToBank(Bank::Tab::Gold);
}

void NicknameSection::OnRefused(const NetworkError& error) {
    Log::Info(this, fmt::format("Change nick error: {}", engine::NameOf(error.ServerError())));
    // With the stored name back in the field, IsChanged is false, and the next submit sends no
    // request unless the player types again.
    _nickName->SetText(_profileInfo->PlayerName());

    if (error.ServerError() == Error::INTERNAL_INVALID_NICKNAME) {
        Inform("lblBadNickName");
        // Outside the EnterName page the section has to lie below a SettingsTabs, whose main tab
        // is opened here.
        if (GUIPager::ActivePageName() != "EnterName") Owner().GetAbove<SettingsTabs>()->Open(SettingsTabs::MAIN);
    } else if (error.ServerError() == Error::SHOP_NOT_ENOUGH_MONEY) {
        SendToBank();
    } else if (error.IsServerError()) {
        // The two codes above need their own handling; other server errors are shown by number,
        // and failures that are not the server's fall to the general message.
        NetworkEx::ExNetworkErrorShow(int(error.ServerError()));
    } else {
        Inform("lblNickNotSent");
    }
}
