/*
 * Draws one feed line and lets it time out by itself. Setup stores the line, checks whether it can
 * be shown, fills in the sender and then either the kill or the command, and switches the wrapper
 * on last. CanBeShown must pass before the Show methods run, because ColorOf uses the own unit and
 * ShowKill the victim's row without a test. Afterwards OnFrame hides the row as soon as the line
 * has outlived its time.
 */
#include "game/features/battle/hud/chat/BattleChatPanelItem.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/shells/ShellType.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/ui/pictures/CountryFlags.h"
#include "game/ui/sizing/ForeignNames.h"

COMPONENT(BattleChatPanelItem, _wrapper, _chatIcon, _sprFlag, _skull, _lblPlayerNick, _lblMessage,
          _lblPlayerNickMaxWidth, _ownColor, _allyColor, _enemyColor, _messageColor);

namespace {
std::string_view IconOf(ShellType weapon) {
    switch (weapon) {
        case ShellType::Landmine: return "consumable_mine";
        case ShellType::Grenade: return "bonus_grenade";
        case ShellType::Turret: return "consumable_turret";
        case ShellType::TurretDrone: return "consumable_turret_drone";
        case ShellType::ExplosiveDrone: return "consumable_explosive_drone";
        default: return "killerIcon";
    }
}
}  // namespace

void BattleChatPanelItem::Setup(const BattleChatPanelItemData& line) {
    _data = line;
    if (!CanBeShown()) return Hide();
    // Lives until the method returns and so spans all the changes below; an unnamed temporary
    // would end at once.
    const ui::Batch oneLayoutPass(Owner());
    ShowSender();
    _skull->Owner().SetActive(_data.isNecrolog);
    _chatIcon->SetActive(!_data.isNecrolog);
    if (_data.isNecrolog) ShowKill();
    else ShowCommand();
    _wrapper->SetActive(true);
}

void BattleChatPanelItem::OnFrame() {
    if (_wrapper->IsActive() && !_data.IsLive()) Hide();
}

/// A kill is shown only while the killer is in the battle and the victim has a row in the score table.
bool BattleChatPanelItem::CanBeShown() const {
    if (!BattleController::MyVehicle()) return false;
    // For a kill this is the victim's id, which ShowKill later looks up with at().
    const bool hasRow = BattleController::GameStat()->contains(_data.messageId);
    if (hasRow && !BattleController::FindVehicle(_data.photonPlayerId)) return false;
    return hasRow || !_data.isNecrolog;
}

void BattleChatPanelItem::ShowSender() const {
    _sprFlag->SetImage(CountryFlags::Of(_data.Country()));
    // The flag is hidden only if the unit's data asks for it; a line without a unit keeps it, with
    // the image for "unknown".
    _sprFlag->Owner().SetActive(!_data.veh || !_data.veh->Data().hideMyFlag);
    ForeignNames::Show(*_lblPlayerNick, _data.PlayerNickname(), _lblPlayerNickMaxWidth);
    _lblPlayerNick->SetColor(ColorOf(_data.veh.Get()));
}

void BattleChatPanelItem::ShowKill() const {
    const int victimId = _data.messageId;
    _skull->SetImage(IconOf(ShellType(_data.whatKilledme)));
    ForeignNames::Show(*_lblMessage, BattleController::GameStat()->at(victimId)->playerName, _lblPlayerNickMaxWidth);
    _lblMessage->SetColor(ColorOf(BattleController::FindVehicle(victimId)));
}

void BattleChatPanelItem::ShowCommand() const {
    _lblMessage->SetText(_data.Message());
    _lblMessage->SetColor(_messageColor);
}

// Needs the own unit, whose team it reads. Outside team mode every other player counts as an
// enemy, and so does one whose unit is gone.
ui::Color BattleChatPanelItem::ColorOf(const VehicleController* unit) const {
    const VehicleController* me = BattleController::MyVehicle();
    if (unit == me) return _ownColor;
    const bool isAlly = unit && BattleController::Instance->IsTeamMode() && unit->TeamId() == me->TeamId();
    return isAlly ? _allyColor : _enemyColor;
}
