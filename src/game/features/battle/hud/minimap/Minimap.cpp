/*
 * Draws the map's picture once at the start, and from then on keeps one icon per unit or turret id
 * as battle events show, hide or remove them. The scene's two corner objects define the area;
 * DrawMap derives from them the scale that PlaceOf uses, and the icons ask PlaceOf and HeadingOf
 * for their place and turn. Without usable corners the minimap switches itself off. Units and
 * turrets share one map of icons, so an id stands for one or the other.
 */
#include "game/features/battle/hud/minimap/Minimap.h"

#include "engine/interface/Ui.h"
#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/ChatBubble.h"
#include "game/features/battle/hud/minimap/MapPicture.h"
#include "game/features/battle/hud/minimap/MinimapIcon.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleStanding.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

COMPONENT(Minimap, _wrapper, _itemsParent, _itemTankPrefab, _itemPrefab, _sprMap, _sprMinimapGradient, _ourTeamCount,
          _enemyTeamCount, _battleCountGO);

namespace {
constexpr float DEATHMATCH_GRADIENT_HEIGHT = 319;
// Pixels of the picture per interface unit along each axis, so it has four times as many pixels as
// its size in units suggests.
constexpr float PIXELS_PER_UNIT = 2;

glm::vec2 OnGround(const glm::vec3& point) { return {point.x, point.z}; }

// Falls back to the id for a player without a row in the statistics, so that the log still names
// someone.
std::string NameOfPlayer(int playerId) {
    const auto* row = BattleController::GameStat()->Find(playerId);
    return row ? (*row)->playerName : std::to_string(playerId);
}
}  // namespace

void Minimap::OnWake() {
    Instance = this;
    Dispatcher::Subscribe(EventId::ShowEnemy, On<&Minimap::OnShowEnemy>(this));
    Dispatcher::Subscribe(EventId::HideEnemy, On<&Minimap::OnHideEnemy>(this));
    Dispatcher::Subscribe(EventId::TurretKilled, On<&Minimap::OnGone>(this));
    Dispatcher::Subscribe(EventId::TankLeftTheGame, On<&Minimap::OnGone>(this));
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, On<&Minimap::OnStatTableChangeVisibility>(this));
    // Icons for units are copies of this prefab, so without a bubble there the command has nowhere
    // to be shown.
    if (_itemTankPrefab->HasChatBubble())
        Dispatcher::Subscribe(EventId::BattleChatCommand, On<&Minimap::OnChatCommand>(this));
    // Scores are followed just when both texts exist; TeamScoreChanged still checks each by
    // itself, because OnStart calls it regardless.
    if (_ourTeamCount && _enemyTeamCount)
        _messageBrokerGlobal->Receive<Novaru::Global::Messages::TeamScoreChangedMessage>().Subscribe(
            On<&Minimap::TeamScoreChanged>(this));
}

void Minimap::OnStart() {
    // Shows the score as it stands now; later changes arrive as messages.
    TeamScoreChanged();
    if (BattleController::Instance->BattleMode() == BattleController::GameMode::Deathmatch) {
        if (_battleCountGO) _battleCountGO->SetActive(false);
        if (_sprMinimapGradient)
            _sprMinimapGradient->Owner().SetSize({_sprMinimapGradient->Owner().Size().x, DEATHMATCH_GRADIENT_HEIGHT});
    }
    if (FindCorners()) return DrawMap();
    DT::LogError("Cant find corner objects for minimap. Disabling it...");
    Owner().SetActive(false);
}

/// Corners without an area between them count as missing.
bool Minimap::FindCorners() {
    _realMapCornerBL = Scenes::Current().Find("MapCornerBL");
    _realMapCornerTR = Scenes::Current().Find("MapCornerTR");
    // The position is relative to the parent corner, so a zero along x or z means a map without
    // width or depth, by which DrawMap would divide.
    return _realMapCornerBL && _realMapCornerTR && _realMapCornerTR->Position().x != 0 &&
           _realMapCornerTR->Position().z != 0;
}

void Minimap::DrawMap() {
    SceneObject& map = _sprMap->Owner();
    // The sprite's size is read as the available room before it is overwritten below, so a second
    // call would start from the already fitted size. For a map of 200 by 100 in a room of 300 by
    // 300, `fit` is (1.5, 3).
    const glm::vec2 extent = glm::abs(OnGround(_realMapCornerTR->Position())), fit = map.Size() / extent;
    // The smaller ratio keeps the proportions: 1.5 gives 300 by 150. Rounding gives a whole number
    // of pixels, and the floor of 1 keeps a very thin map from vanishing.
    const glm::vec2 size = glm::max(glm::round(extent * std::min(fit.x, fit.y)), 1.f);
    // Taken from the rounded size and not from `fit`, so that the icons match the picture as it is
    // shown.
    _scaleKoef = size / extent;
    // The area is spanned from the upper right corner back by the extent, along the world's axes.
    const glm::vec2 corner = OnGround(_realMapCornerTR->WorldPosition());
    _sprMap->SetImage(
        DrawMapPicture("minimap_" + Scenes::Current().ActiveName(), {corner - extent, corner}, size * PIXELS_PER_UNIT));
    map.SetSize(size);
    map.SetActive(true);
}

// Offsets are zero or negative, since they run left and down from the upper right corner. With a
// scale of 1.5 and the corner at (100, 50), the point (40, 10) gives (-90, -60). Before the
// corners are found it is zero.
glm::vec2 Minimap::PlaceOf(const glm::vec3& position) const {
    return _realMapCornerTR ? -_scaleKoef * glm::abs(OnGround(_realMapCornerTR->WorldPosition() - position))
                            : glm::vec2(0);
}

float Minimap::HeadingOf(const glm::vec3& direction) const {
    if (!_realMapCornerBL) return 0;
    // The conjugate of a unit quaternion is its inverse, so this turns the direction into the
    // corner object's own axes. Height is dropped first. With an unrotated corner, a direction
    // along x gives 0 degrees and one along z gives 90.
    const glm::vec3 local = glm::conjugate(_realMapCornerBL->WorldRotation()) * glm::vec3(direction.x, 0, direction.z);
    return glm::degrees(std::atan2(local.z, local.x));
}

void Minimap::TeamScoreChanged() {
    if (_ourTeamCount) _ourTeamCount->SetText(ToText(*BattleStanding::FriendTeamScore));
    if (_enemyTeamCount) _enemyTeamCount->SetText(ToText(*BattleStanding::EnemyTeamScore));
}

// ---- the icons

MinimapIcon& Minimap::TakeIcon(int id, const MinimapIcon& prefab) {
    // The index operator adds an empty entry for a new id, which is filled at once. An icon that
    // was merely hidden is reused and switched on again, and `prefab` then plays no part.
    Ref<MinimapIcon>& icon = _items[id];
    if (!icon) icon = prefab.Owner().CopyTo(*_itemsParent).Get<MinimapIcon>();
    icon->Owner().SetActive(true);
    return *icon;
}

// Units are looked for before turrets. The cast is to a reference, so it throws std::bad_cast if
// the id already holds a turret's icon.
void Minimap::ShowIcon(int id) {
    if (VehicleController* unit = BattleController::FindVehicle(id))
        dynamic_cast<MinimapTankIcon&>(TakeIcon(id, *_itemTankPrefab)).Setup(*unit);
    else if (BattleController::allTurrets->contains(id)) ShowTurretIcon(id);
    else DT::LogError("CreateIcon. Player {0} was not found in BattleController.allVehicles!", NameOfPlayer(id));
}

void Minimap::ShowTurretIcon(int turretId) {
    // Checked again although ShowIcon has done so, because this method can also be called
    // directly.
    const auto* turret = BattleController::allTurrets->Find(turretId);
    if (turret && *turret) TakeIcon(turretId, *_itemPrefab).Setup(**turret);
    else Log::Error(this, "Turret not found!");
}

void Minimap::HideIcon(int id, bool removeItem) {
    const auto found = _items.find(id);
    if (found == _items.end() || !found->second || id == BattleController::MyPlayerId()) return;
    // A hidden icon stays in the map for TakeIcon to reuse; one that is removed is destroyed and
    // its entry erased.
    if (!removeItem) return found->second->Owner().SetActive(false);
    found->second->Owner().Destroy();
    _items.erase(found);
}

MinimapTankIcon* Minimap::GetItem(int playerId) const {
    const auto found = _items.find(playerId);
    // The cast yields null for a turret's icon, so callers get units' icons or nothing.
    return found == _items.end() ? nullptr : dynamic_cast<MinimapTankIcon*>(found->second.Get());
}

void Minimap::OnShowEnemy(int playerId) { ShowIcon(playerId); }
void Minimap::OnHideEnemy(int playerId) { HideIcon(playerId, false); }
// Serves both killed turrets and units that left, as both kinds of id lead into the same map.
void Minimap::OnGone(int id) { HideIcon(id, true); }
void Minimap::OnStatTableChangeVisibility(bool isShown) { _wrapper->SetActive(!isShown); }

void Minimap::OnChatCommand(const EventInfo_U& command) {
    const auto message = ChatBubble::ReadCommand(command);
    MinimapTankIcon* icon = message ? GetItem(message->photonPlayerId) : nullptr;
    // A hidden icon gets no message, so a chat command does not give away a unit out of sight.
    if (icon && icon->Owner().IsActiveInScene()) icon->SetupChatMessage(*message);
}
