/*
 * Builds clan rows from the server's records and, after the shared layout, puts an extra row for
 * founding a clan below them if the player has no clan and a sufficient level.
 */
#include "game/features/hangar/leaderboards/pages/ScoresPageClans.h"

#include "game/common/data/JsonPrefs.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/leaderboards/ScoresMenuBehaviourClan.h"
#include "game/features/hangar/leaderboards/pages/ScoresItemClan.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(ScoresPageClans);

void ScoresPageClans::AddItem(const engine::Json& data) {
    if (!data.IsObject()) return;
    const auto clan = NV::Models::Clan::Create(JsonPrefs(data));
    auto& row = ScoresItem::Create<ScoresItemClan>(Owner(), ScoresItemPrefab());
    Store(clan.Id, row.Init(clan, PlaceOf(data), dynamic_cast<ScoresMenuBehaviourClan*>(Menu())));
}

ScoresItem* ScoresPageClans::Reposition() {
    ScoresItem* own = ScoresPage::Reposition();
    if (_profileInfo->Clan() || _profileInfo->Level() < _gameData->rules.accountManagementMinLevel) return own;
    // Reused by later calls while it exists. It stays outside PageItems, so it gets no place and
    // cannot become the own row.
    if (!_createClanItem) {
        _createClanItem = &ScoresItem::Create<ScoresItem>(Owner(), ScoresController::Instance->CreateClanItemPrefab());
        _createClanItem->Owner().SetName("CreateClan");
    }
    // The base has just computed the length anew, so repeated calls do not add this row's height
    // twice.
    Append(_createClanItem->Owner());
    return own;
}
