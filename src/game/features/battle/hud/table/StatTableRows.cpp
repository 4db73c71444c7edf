/*
 * Builds the table's rows once and afterwards only refills them. Init makes hidden copies of the
 * row templates; Fill then writes a ranking's players into them, places each by rank and switches
 * off what is left over. The own player has a row apart, _mainRow, which also serves as the sign
 * that Init has run. The sides and _rowHeight hold nothing of use before that, so Fill calls Init
 * itself. The team scores are refreshed by each Fill and also by a broker message in between.
 */
#include "game/features/battle/hud/table/StatTableRows.h"

#include "engine/interface/Batch.h"
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/combat/BattleKills.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/table/StatTableRow.h"
#include "game/features/battle/pickups/GoldRush.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleStanding.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/project/ProjectData.h"

using engine::On;
using engine::SceneObject;

COMPONENT(StatTableRows, _ownRowPrefab, _otherRowPrefab, _friendRowPrefab, _friendEmptyRow, _enemyEmptyRow, _tableBody,
          _tableBody2, _lblMyTeamScore, _lblEnemyTeamScore, _rowSpacing);

namespace {
SceneObject& MakeHidden(const engine::Template& model, SceneObject& body) {
    return model.CopyTo(body, [](SceneObject& copy) { copy.SetActive(false); });
}

bool IsOwn(const PlayerStat& player) { return player.playerId == BattleController::MyPlayerId(); }
}  // namespace

void StatTableRows::OnWake() {
    Dispatcher::Subscribe(EventId::PhotonJoinedRoom, On<&StatTableRows::Init>(this));
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::TeamScoreChangedMessage>().Subscribe(
        On<&StatTableRows::ShowTeamScores>(this));
}

// The slots of one list. With maxPlayers at 10, a team battle gets 10 / 2 = 5 for each side and a
// deathmatch 10. The lower bound of 1 keeps the list's height and the slot worked out in ShowRow
// from going negative.
int StatTableRows::SlotCount() const {
    return std::max(_gameData->rules.maxPlayers / (_projectData->IsTeamMode() ? 2 : 1), 1);
}

void StatTableRows::Init() {
    // Both the join event and each Fill come here, and only the first call makes rows.
    if (_mainRow) return;
    SceneObject& own = MakeHidden(_ownRowPrefab, *_tableBody);
    _mainRow = own.Get<StatTableRow>();
    // Needed before MakeSide, which sizes the list and places the empty rows with it.
    _rowHeight = own.Size().y * own.Scale().y + _rowSpacing;
    if (_projectData->IsTeamMode()) {
        _ownSide = MakeSide(*_tableBody, _friendRowPrefab, _friendEmptyRow);
        _enemySide = MakeSide(*_tableBody2, _otherRowPrefab, _enemyEmptyRow);
    } else {
        // Without a template for empty rows MakeSide makes none. _enemySide stays empty, so loops
        // over it do nothing.
        _ownSide = MakeSide(*_tableBody, _otherRowPrefab, {});
    }
}

StatTableRows::Side StatTableRows::MakeSide(SceneObject& body, const engine::Template& row,
                                            const engine::Template& emptyRow) const {
    // No spacing follows the last row: 5 slots with a _rowHeight of 44 and a spacing of 4 give 5 *
    // 44 - 4 = 216.
    body.SetSize({body.Size().x, float(SlotCount()) * _rowHeight - _rowSpacing});
    Side side;
    for (int slot = 0; slot < SlotCount(); ++slot) {
        side.rows.emplace_back(MakeHidden(row, body).Get<StatTableRow>());
        // An empty row keeps its slot for good, while a player's row is placed anew by ShowRow at
        // each fill.
        if (emptyRow) side.emptyRows.emplace_back(&MakeHidden(emptyRow, body))->SetPosition(PlaceOf(slot));
    }
    return side;
}

void StatTableRows::Fill(const Ranking& ranking) {
    Init();
    const VehicleController* own = BattleController::MyVehicle();
    const int ownTeam = own ? own->TeamId() : 0;
    const std::span<const PlayerStat> friends = ranking.Team(ownTeam);

    const ui::Batch batch;
    const bool hasOwnRow = std::ranges::any_of(friends, IsOwn);
    _mainRow->Owner().SetActive(hasOwnRow);
    FillSide(friends, _ownSide, hasOwnRow);
    // The other team is found as 1 - ownTeam, which relies on team ids 0 and 1.
    if (_projectData->IsTeamMode()) FillSide(ranking.Team(1 - ownTeam), _enemySide, false);
    ShowTeamScores();
    if (BattleCamera::Instance) BattleCamera::Instance->MoveEyeInStatTable();
}

/// The own row always has a slot: the last one, if the player ranks below the list's end.
void StatTableRows::FillSide(std::span<const PlayerStat> ranked, const Side& side, bool hasOwnRow) {
    // One slot is held back for the own row. With 5 slots and the own player at rank 7, ranks 1 to
    // 4 take the free rows and the own row goes to slot min(7, 5) - 1 = 4. At rank 3 it takes slot
    // 2, and the others shown are ranks 1, 2, 4 and 5.
    const std::size_t freeRows = side.rows.size() - (hasOwnRow ? 1 : 0);
    std::size_t usedRows = 0;
    for (int rank = 1; const PlayerStat& player : ranked) {
        if (hasOwnRow && IsOwn(player)) {
            ShowRow(*_mainRow, player, rank);
        } else if (usedRows < freeRows) {
            StatTableRow& row = *side.rows[usedRows++];
            ShowRow(row, player, rank);
            // The stripes follow the rank and not the index in rows, as the own row takes a place
            // in the list without using one of these.
            row.SetupInterlacedBackgrounds(rank - 1);
        }
        ++rank;
    }
    // A row may still be on from an earlier, longer ranking.
    for (std::size_t index = usedRows; index < side.rows.size(); ++index) side.rows[index]->Owner().SetActive(false);
    for (std::size_t slot = 0; slot < side.emptyRows.size(); ++slot)
        side.emptyRows[slot]->SetActive(slot >= ranked.size());
}

void StatTableRows::ShowRow(StatTableRow& row, const PlayerStat& player, int rank) const {
    row.Show(player, rank);
    row.SetIsOffender(player.playerId == BattleKills::LastOffender());
    row.SetIsGoldRushLeader(player.playerId == GoldRush::Leader());
    row.Owner().SetPosition(PlaceOf(std::min(rank, SlotCount()) - 1));
    row.Owner().SetActive(true);
}

void StatTableRows::Highlight(int playerId) {
    if (!_mainRow) return;
    // Each row is set, not just the one that matches, so the mark of the player watched before
    // goes away.
    _mainRow->SetIsWatched(_mainRow->Id() == playerId);
    for (const Side* side : {&_ownSide, &_enemySide})
        for (const auto& row : side->rows) row->SetIsWatched(row->Id() == playerId);
}

// Touches only the labels, so the message may arrive before the rows are made.
void StatTableRows::ShowTeamScores() {
    const bool isTeamMode = _projectData->IsTeamMode();
    _lblMyTeamScore->SetText(isTeamMode ? engine::ToText(*BattleStanding::FriendTeamScore) : "");
    _lblEnemyTeamScore->SetText(isTeamMode ? engine::ToText(*BattleStanding::EnemyTeamScore) : "");
}
