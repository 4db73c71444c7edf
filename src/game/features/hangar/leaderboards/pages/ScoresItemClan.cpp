#include "game/features/hangar/leaderboards/pages/ScoresItemClan.h"

#include "game/common/identity/ClanEmblem.h"
#include "game/features/hangar/leaderboards/ScoresMenuBehaviourClan.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/web/IWebPageManager.h"

COMPONENT(ScoresItemClan, _sprClanImage, _clanStateVisualizer, OnClick);
COMPONENT(ScoresItemCreateClan, OnClick);

ScoresItemClan& ScoresItemClan::Init(const NV::Models::Clan& clan, int place, ScoresMenuBehaviourClan* menu) {
    _clan = clan;
    _scoresMenuBehaviourClan = menu;
    Owner().SetName(fmt::format("Clan_{}", clan.Id));
    SetPlace(place);
    SetScore(clan.Score);
    UpdateData(clan);
    return *this;
}

void ScoresItemClan::UpdateData(const NV::Models::Clan& clan) {
    _clanStateVisualizer->SetState(GetClanState());
    _sprClanImage->SetImage(ClanEmblem(clan.Image));
}

bool ScoresItemClan::IsHighlightedItem() const { return _profileInfo->Clan() && _profileInfo->Clan()->Id == _clan.Id; }

void ScoresItemClan::SetPlace(int place) {
    ScoresItem::SetPlace(place);
    ShowName(". ", "", _clan.Name);
}

void ScoresItemClan::OnClick() {
    if (_scoresMenuBehaviourClan) _scoresMenuBehaviourClan->ShowContextMenu(UiItem(), _clan);
}

void ScoresItemCreateClan::OnClick() { _webPageManager->OpenClansWebPage(); }
