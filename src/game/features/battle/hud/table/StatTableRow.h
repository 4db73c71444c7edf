#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "game/features/report/PlayerStat.h"

class GameData;
class ProfileInfo;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// One player's line in the score table. It is grey while his unit is dead, and at the battle's end it offers to
/// befriend him.
class StatTableRow : public engine::Component {
public:
    void Show(const PlayerStat& player, int rank);
    int Id() const { return _player.playerId; }

    /// Marks the player who has last killed the own unit.
    void SetIsOffender(bool isOffender) { _sprKiller->SetActive(isOffender); }
    void SetIsGoldRushLeader(bool isLeader) { _sprGoldRushLeader->SetActive(isLeader); }
    /// Marks the unit that the camera follows.
    void SetIsWatched(bool isWatched) { _enlightment->SetActive(isWatched); }
    /// Rows of an even index have the lighter background.
    void SetupInterlacedBackgrounds(int index);

private:
    void ShowName();
    void ShowLife();
    void ShowFlag();
    bool MayBefriend() const;
    engine::Flow AddToFriends();

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TextMesh> _lblRank, _lblPlayerName, _lblScore, _lblKills, _lblDeaths;
    /// Without this label the clan follows the name, in its colour.
    engine::OptionalRef<ui::TextMesh> _lblClanName;
    engine::Ref<ui::Sprite> _sprFlag;
    engine::Ref<engine::SceneObject> _sprPremiumIcon, _sprKiller, _sprGoldRushLeader, _enlightment;
    engine::OptionalRef<engine::SceneObject> _btnAddToFriends, _interlacedBackground;
    float _lblPlayerNameMaxWidth = 400, _lblClanNameMaxWidth = 400;
    ui::Color _clanNameColor{1, 1, .09f};
    /// {0} is the colour's code, {1} the clan.
    std::string _clanNameFormatString = "{0}[{1}]";

    PlayerStat _player;
    bool _lockAddFriends = false;
};
