/*
 * Draws one icon of the minimap: Setup binds it to a turret or a unit and picks its look by side,
 * and each late frame moves it to its target's place through Minimap::Instance. Units' icons add a
 * chat bubble, and the player's own icon also turns with his aim.
 */
#include "game/features/battle/hud/minimap/MinimapIcon.h"

#include "engine/interface/Sprite.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/ChatBubble.h"
#include "game/features/battle/hud/marks/Pointing.h"
#include "game/features/battle/hud/minimap/Minimap.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/state/project/GameIdentity.h"

COMPONENT(MinimapIcon, _image, _radar, _chatMessageWrapper, _outline, _friendColor, _enemyColor);
COMPONENT(MinimapTankIcon);

namespace {
constexpr int OWN_ORDER = 12, OTHERS_ORDER = 11;
}

void MinimapIcon::Setup(const BaseTurret& turret) {
    const VehicleController* own = BattleController::MyVehicle();
    _radar->SetActive(false);
    // While the player has no unit of his own, the turret is shown as an enemy's.
    Track(turret.Owner(), own && (turret.OwnerID() == own->PlayerId() || turret.IsFriend(*own)));
}

void MinimapIcon::Track(engine::SceneObject& target, bool isFriend) {
    _targetTransform = &target;
    _image->SetImage(isFriend ? "minimap_me" : "minimap_enemy");
    _image->SetColor(isFriend ? _friendColor : _enemyColor);
    // Copies the image just chosen, so it has to follow SetImage.
    if (_outline) _outline->SetImage(_image->Image());
}

void MinimapIcon::OnLateFrame() {
    if (!_targetTransform || !BattleController::MyVehicle()) return;
    const glm::vec3 place(Minimap::Instance->PlaceOf(_targetTransform->WorldPosition()), 0);
    _image->Owner().SetPosition(place);
    // The bubble does not follow the icon by itself, so it is given the same place while it is
    // shown.
    if (_chatMessageWrapper && _chatMessageWrapper->Owner().IsActive()) _chatMessageWrapper->Owner().SetPosition(place);
}

void MinimapTankIcon::Setup(VehicleController& unit) {
    _player = &unit;
    // Minimap reuses hidden icons, so a bubble from an earlier showing may still be open.
    if (_chatMessageWrapper) _chatMessageWrapper->Hide();
    _radar->SetActive(unit.IsMain());
    _image->SetSortingOrder(unit.IsMain() ? OWN_ORDER : OTHERS_ORDER);
    Owner().SetName(unit.PlayerName());
    Track(unit.Owner(), unit.IsMain() || unit.IsMainsFriend());
}

void MinimapTankIcon::SetupChatMessage(const BattleChatPanelItemData& message) {
    // The bubble is not checked here; Minimap passes chat commands on just when the prefab has
    // one.
    if (_player) _chatMessageWrapper->Show(message);
}

void MinimapTankIcon::OnLateFrame() {
    // The base class places the icon first; what follows turns it, and just for the player's own
    // unit with a weapon.
    MinimapIcon::OnLateFrame();
    if (!_player || !_player->IsMain() || !_player->WeaponKit()) return;
    // One game aims along the line from the weapon to the camera's sight point, the others along
    // the weapon itself.
    const glm::vec3 aim = GameIdentity::IsGame(GameIdentity::Game::Vantorra)
                              ? _player->CamSightPoint() - _player->WeaponPosition()
                              : _player->WeaponForward();
    TurnOnScreen(_image->Owner(), Minimap::Instance->HeadingOf(aim));
}
