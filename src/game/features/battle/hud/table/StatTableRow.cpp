/*
 * Fills one row of the score table from a player's statistics. Show keeps a copy in _player, which
 * the helpers read, so it must be stored before they run. The names are laid out again only when
 * they change, while numbers, life, flag and friend button are set at each call. Life and flag
 * also depend on the player's unit, which is looked up by id and may be absent.
 */
#include "game/features/battle/hud/table/StatTableRow.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/common/math/HelpTools.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pictures/CountryFlags.h"

COMPONENT(StatTableRow, _lblRank, _lblPlayerName, _lblScore, _lblKills, _lblDeaths, _lblClanName, _sprFlag,
          _sprPremiumIcon, _sprKiller, _sprGoldRushLeader, _enlightment, _btnAddToFriends, _interlacedBackground,
          _lblPlayerNameMaxWidth, _lblClanNameMaxWidth, _clanNameColor, _clanNameFormatString, AddToFriends);

namespace {
/// A text from another player, in the form in which this label shows it letter for letter.
std::string Plain(const ui::TextMesh& label, const std::string& text) {
    // A label that doesn't interpret colour codes shows them as ordinary characters, so there the
    // text can stay as it is.
    return label.HasColors() ? ui::WithoutCodes(text) : text;
}

void ShowClamped(ui::TextMesh& label, std::string text, float width) {
    // The size is measured on the label itself, so the text has to be set before it can be found
    // too wide.
    label.SetText(std::move(text));
    if (label.Owner().Size().x > width) HelpTools::ClampLabelText(&label, width);
}
}  // namespace

void StatTableRow::Show(const PlayerStat& player, int rank) {
    // This must be worked out before the copy below, after which both sides would be equal.
    const bool hasNewName = player.playerName != _player.playerName || player.clanName != _player.clanName;
    _player = player;
    if (hasNewName) ShowName();

    const auto showNumber = [this](ui::TextMesh& label, int number) {
        label.SetText(engine::Format(_gameData->cultureInfo, "{0}", number));
    };
    showNumber(*_lblRank, rank);
    // A score of -20 shows as 0, while _player keeps the real value.
    showNumber(*_lblScore, std::max(player.score, 0));
    showNumber(*_lblKills, player.kills);
    showNumber(*_lblDeaths, player.deaths);
    _sprPremiumIcon->SetActive(player.vip);
    ShowLife();
    ShowFlag();
    if (_btnAddToFriends) _btnAddToFriends->SetActive(MayBefriend());
}

void StatTableRow::ShowName() {
    const auto clanFor = [this](const ui::TextMesh& label, const std::string& prefix) {
        // Without this, a player who has no clan would get empty brackets. With the default format
        // and no colour code, the clan ABC gives "[ABC]".
        if (_player.clanName.empty()) return std::string();
        return engine::Format(_clanNameFormatString, prefix, Plain(label, _player.clanName));
    };
    // Plain is applied to name and clan separately, before they are joined; run over the joined
    // text, it would also take out the colour code that is put in front of the clan.
    std::string name = Plain(*_lblPlayerName, _player.playerName);
    if (_lblClanName) ShowClamped(*_lblClanName, clanFor(*_lblClanName, ""), _lblClanNameMaxWidth);
    else name += clanFor(*_lblPlayerName, HelpTools::ToColorCodeString(_clanNameColor));
    // Without a clan label, name and clan share this one width, so a long name can cost the clan
    // its place.
    ShowClamped(*_lblPlayerName, std::move(name), _lblPlayerNameMaxWidth);
}

void StatTableRow::ShowLife() {
    const VehicleController* unit = BattleController::FindVehicle(Id());
    // A player without a unit counts as alive, and once the battle is finished no row is grey.
    const bool isDead = unit && unit->Armor() <= 0 && !BattleController::IsBattleFinished();
    for (const auto& label : {_lblRank, _lblPlayerName, _lblScore, _lblKills, _lblDeaths})
        label->SetColor(isDead ? ui::Color(.5f, .5f, .5f) : ui::Color(1, 1, 1));
}

void StatTableRow::ShowFlag() {
    const VehicleController* unit = BattleController::FindVehicle(Id());
    const AvatarOption option = _profileInfo->avatarOption;
    // showOnlyAvatars rules out every flag, showNothing leaves only the player's own, and any
    // other option lets all through.
    const bool isWanted = option != AvatarOption::showOnlyAvatars &&
                          (option != AvatarOption::showNothing || Id() == BattleController::MyPlayerId());
    const bool isShown = isWanted && !_player.countryCode.empty() && !(unit && unit->Data().hideMyFlag);
    _sprFlag->Owner().SetActive(isShown);
    // The unit's own country goes before the one in the statistics, which serves when no unit is
    // found.
    if (isShown) _sprFlag->SetImage(CountryFlags::Of(unit ? unit->Data().country : _player.countryCode));
}

void StatTableRow::SetupInterlacedBackgrounds(int index) {
    if (_interlacedBackground) _interlacedBackground->SetActive(index % 2 == 0);
}

// ---- friendship

bool StatTableRow::MayBefriend() const {
    if (StatTable::State() != StatTable::TableState::BattleEnd || _profileInfo->IsBattleTutorial()) return false;
    if (Id() == BattleController::MyPlayerId()) return false;
    // A bot is offered without asking FriendsManager, whose check goes by profile id.
    return _player.isBot || !FriendsManager::Instance->CheckIfAlreadyFriends(_player.profileId);
}

engine::Flow StatTableRow::AddToFriends() {
    // The request is awaited, so more clicks may arrive while it is under way, and the lock drops
    // them. It opens again after a failure too, so that the player can retry; success hides the
    // button.
    if (std::exchange(_lockAddFriends, true)) co_return;
    FriendsManager& friends = *FriendsManager::Instance;
    const bool isSent =
        co_await (_player.isBot ? friends.AddToFriendsFake(_player.playerName)
                                : friends.AddToFriends({.Id = _player.profileId, .NickName = _player.playerName}));
    _lockAddFriends = false;
    if (isSent) _btnAddToFriends->SetActive(false);
}
