#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/battle/hud/StatTable.h"

class GameData;
class StatTableRow;

/// The ranked rows of the score table: one list in a deathmatch, and one for each side in a team battle. The rows are
/// made once, when the player joins the room.
class StatTableRows : public engine::Component {
public:
    void Fill(const Ranking& ranking);
    void Highlight(int playerId);

protected:
    void OnWake() override;

private:
    /// One list of the table.
    struct Side {
        /// For all players but the own one.
        std::vector<engine::Ref<StatTableRow>> rows;
        std::vector<engine::Ref<engine::SceneObject>> emptyRows;
    };

    void Init();
    Side MakeSide(engine::SceneObject& body, const engine::Template& row, const engine::Template& emptyRow) const;
    int SlotCount() const;
    glm::vec3 PlaceOf(int slot) const { return {0, -float(slot) * _rowHeight, 0}; }
    void FillSide(std::span<const PlayerStat> ranked, const Side& side, bool hasOwnRow);
    void ShowRow(StatTableRow& row, const PlayerStat& player, int rank) const;
    void ShowTeamScores();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Template _ownRowPrefab, _otherRowPrefab, _friendRowPrefab, _friendEmptyRow, _enemyEmptyRow;
    engine::Ref<engine::SceneObject> _tableBody, _tableBody2;
    engine::Ref<ui::TextMesh> _lblMyTeamScore, _lblEnemyTeamScore;
    float _rowSpacing = 4;

    engine::Ref<StatTableRow> _mainRow;
    /// In a deathmatch all players are listed on the own side.
    Side _ownSide, _enemySide;
    float _rowHeight = 0;
};
