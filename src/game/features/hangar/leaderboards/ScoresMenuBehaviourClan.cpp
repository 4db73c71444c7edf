/*
 * Remembers the clan of the clicked row, opens the context menu for it, and carries out the chosen
 * entry. Joining takes two steps: OnClanApplyToJoin asks the player to confirm, then
 * ClanApplyToJoin sends the request and reports the outcome. The handlers take no arguments, so
 * _scoresClan is the link between the click and the choice.
 */
#include "game/features/hangar/leaderboards/ScoresMenuBehaviourClan.h"

#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/Waiting.h"
#include "game/features/social/Refusals.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/web/IWebPageManager.h"
#include "game/ui/menus/ContextMenu.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/sizing/ForeignNames.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::MessageBox;
using NV::Models::Clan;

COMPONENT(ScoresMenuBehaviourClan, ShowClanInfo, OnClanApplyToJoin);

void ScoresMenuBehaviourClan::ShowContextMenu(const ui::TouchItem& clicked, const Clan& clan) {
    // Set before SetUpSpecialButtons, which reads the member count from it.
    _scoresClan = clan;
    SetUpSpecialButtons();
    MenuBehaviour::ShowContextMenu(clicked);
}

void ScoresMenuBehaviourClan::SetUpSpecialButtons() {
    // Joining is offered to a player without a clan who has at least the minimum level, and only
    // while the clan has a free seat: with a maximum of 50, a clan of 49 shows the entry and one
    // of 50 does not.
    const bool mayJoin = !_profileInfo->Clan() && _profileInfo->Level() >= _gameData->rules.accountManagementMinLevel;
    ContextMenu().SetMenuItemShown("ClanJoin", mayJoin && _scoresClan.MembersCount < _gameData->maxClanMembers);
}

void ScoresMenuBehaviourClan::ShowClanInfo() {
    HideContextMenu();
    _webPageManager->OpenParticularClanWebPage(_scoresClan);
}

engine::Flow ScoresMenuBehaviourClan::OnClanApplyToJoin() {
    HideContextMenu();
    // A local copy, because a click on another row may replace _scoresClan while the question is
    // open.
    const Clan clan = _scoresClan;
    if (co_await MessageBox::Ask(
            Localizer::Instance->GetText("lblClanApplyToJoin", ForeignNames::ForMessage(clan.Name))))
        ClanApplyToJoin(clan);
}

engine::Flow ScoresMenuBehaviourClan::ClanApplyToJoin(Clan clan) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/addClanRequest");
    request.AddField("clanId", clan.Id);
    // Stays in scope across the request, until the coroutine ends.
    const Waiting waiting;
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    if (answer) {
        const std::string wait = Clock::GetTimerString(_gameData->chat.chatModeratorAvailableBanTime, true);
        co_return Inform("lblClanAppliedToJoin", ForeignNames::ForMessage(clan.Name), wait);
    }
    using enum Novaru::Http::Error;
    // These four refusals get a text of their own; they can still occur because the clan's data in
    // the row may be out of date.
    Refusals::Tell(answer.error(), {{CLAN_LOW_LEVEL_FOR_JOIN_CLAN, "lblClanLevelTooLow"},
                                    {CLAN_IS_FULL, "lblClanIsFull"},
                                    {CLAN_MEMBER_ALREADY_IN_CLAN, "lblClanAlreadyMember"},
                                    {CLAN_PLAYER_ALREADY_ADDED_REQUEST, "lblClanAlreadyApplied"}});
}
