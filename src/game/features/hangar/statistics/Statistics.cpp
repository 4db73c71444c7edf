#include "game/features/hangar/statistics/Statistics.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/achievements/AchievementTables.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using engine::On;
using Novaru::Hangar::Messages::FromStatisticsPageMessages;
using Novaru::Helpers::RuntimeTools::RuntimeTools;

COMPONENT(Statistics, _battlesCount, _givenDamage, _shoots, _hits, _accuracy, _frags, _deaths, _maxKillsRow,
          _btnAchievements, _btnRating, _btnClans, _btnOk, _gameCenterButtonsWraper, _btnClansAgents, CloseStatistics);

void Statistics::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<ClanChangedMessage>().Subscribe(On<&Statistics::UpdateL10NAgents>(this));
    _messageBrokerGlobal->Receive<GameCenterDisabledMessage>().Subscribe(On<&Statistics::HideGameCenterButtons>(this));
    // The message may have come already.
    _gameCenterButtonsWraper->SetActive(AchievementsIds::CurrentPlayService() !=
                                        AchievementsIds::PlayServiceType::Disabled);

    using ButtonType = FromStatisticsPageMessages::ButtonType;
    const auto announce = [this](engine::Ref<engine::SceneObject> button, ButtonType type) {
        const auto publish = [this, type] { _messageBrokerHangar->Publish(FromStatisticsPageMessages{type}); };
        RuntimeTools::Subscribe(button, On(this, publish), _unsubscribeActions);
    };
    announce(_btnAchievements, ButtonType::btnAchievements);
    announce(_btnRating, ButtonType::btnRating);
    announce(_btnClans, ButtonType::btnClans);
}

void Statistics::ShowStatistics() {
    GUIPager::SetActivePage("Statistics", {.ShowBlackAlphaLayer = true});
    const auto show = [this](ui::TextMesh& label, std::string_view key) {
        label.SetText(BattleStatistics::GetOverallBattleStatStringSafely(key, *_gameData));
    };
    show(*_battlesCount, "BattlesCount");
    show(*_givenDamage, "TotalGivenDemage");
    show(*_shoots, "TotalShoots");
    show(*_hits, "TotalHits");
    show(*_accuracy, "OverralAccuracy");
    show(*_frags, "TotalFrags");
    show(*_deaths, "TotalDeaths");
    show(*_maxKillsRow, "MaxKillsInARow");
    SetupButtons();
}

void Statistics::SetupButtons() {
    if (!_btnAchievements || !_btnRating) return;
    _btnAchievements->SetActive(true);
    _btnRating->SetActive(true);
    if (_btnClans) _btnClans->SetActive(_profileInfo->Level() >= _gameData->rules.accountManagementMinLevel);
    UpdateL10NAgents();
}

void Statistics::UpdateL10NAgents() {
    if (!_btnClans) return;
    if (_btnClansAgents.empty()) _btnClansAgents.emplace_back(&_btnClans->Below<LabelLocalizationAgent>("lblClans"));
    for (const auto& agent : _btnClansAgents) agent->SetKey(_profileInfo->Clan() ? "lblClan" : "lblClanJoin");
}

void Statistics::CloseStatistics() { GUIPager::Back(); }

void Statistics::WorkaroundForBrumalotClanButton() {
    Owner().ForEachBelow([this](engine::SceneObject& child) {
        if (child.Name() == "btnOk") _btnOk = &child;
        if (child.Name() == "btnClans") _btnClans = &child;
    });
}
