#include "game/features/hangar/leaderboards/ScoresMenuBehaviourClan.h"

#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/features/social/Refusals.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/web/IWebPageManager.h"
#include "game/ui/menus/ContextMenu.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/sizing/ForeignNames.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::MessageBox;
using engine::On;
using NV::Models::Clan;

COMPONENT(ScoresMenuBehaviourClan, ShowClanInfo, OnClanApplyToJoin);

void ScoresMenuBehaviourClan::ShowContextMenu(const ui::TouchItem& clicked, const Clan& clan) {
    _scoresClan = clan;
    SetUpSpecialButtons();
    MenuBehaviour::ShowContextMenu(clicked);
}

void ScoresMenuBehaviourClan::SetUpSpecialButtons() {
    const bool mayJoin = !_profileInfo->Clan() && _profileInfo->Level() >= _gameData->rules.accountManagementMinLevel;
    ContextMenu().SetMenuItemShown("ClanJoin", mayJoin && _scoresClan.MembersCount < _gameData->maxClanMembers);
}

void ScoresMenuBehaviourClan::ShowClanInfo() {
    HideContextMenu();
    _webPageManager->OpenParticularClanWebPage(_scoresClan);
}

void ScoresMenuBehaviourClan::OnClanApplyToJoin() {
    HideContextMenu();
    const auto onAnswer = [this, clan = _scoresClan](MessageBoxAnswer answer) {
        if (answer == MessageBoxAnswer::Yes) ClanApplyToJoin(clan);
    };
    MessageBox::Show(MessageBoxType::Question,
                     Localizer::Instance->GetText("lblClanApplyToJoin", ForeignNames::ForMessage(_scoresClan.Name)),
                     On(this, onAnswer));
}

void ScoresMenuBehaviourClan::ClanApplyToJoin(const Clan& clan) {
    const auto onApplied = [this, name = ForeignNames::ForMessage(clan.Name)] {
        const std::string wait = Clock::GetTimerString(_gameData->chat.chatModeratorAvailableBanTime, true);
        Inform("lblClanAppliedToJoin", name, wait);
    };
    const auto onRefused = [](const Novaru::Core::Network::NetworkError& error) {
        using enum Novaru::Http::Error;
        Refusals::Tell(error, {{CLAN_LOW_LEVEL_FOR_JOIN_CLAN, "lblClanLevelTooLow"},
                               {CLAN_IS_FULL, "lblClanIsFull"},
                               {CLAN_MEMBER_ALREADY_IN_CLAN, "lblClanAlreadyMember"},
                               {CLAN_PLAYER_ALREADY_ADDED_REQUEST, "lblClanAlreadyApplied"}});
    };
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/addClanRequest");
    request.AddField("clanId", clan.Id);
    _networkProcessor->EnqueueRequest(request, On(this, onApplied), On(this, onRefused), UntilDestroyed());
}
