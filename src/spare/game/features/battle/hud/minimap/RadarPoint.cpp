/*
 * Places one unit's mark on the radar by turning its offset from the own unit into units of the
 * interface. Redraw does this each frame and hides the mark out of range, while RedrawForALD holds
 * it at the rim. Colour and size change apart from that, with the target and with the main enemy.
 */
#include "game/features/battle/hud/minimap/RadarPoint.h"

#include "engine/interface/Sprite.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/ChatBubble.h"
#include "game/features/battle/hud/marks/Pointing.h"
#include "game/features/battle/hud/minimap/RadarController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

COMPONENT(RadarPoint, _mainPoint, _additionalSpritesToScale, _chatMessageWrapper);

namespace {
constexpr float MAIN_ENEMY_SCALE_MULTIPLIER = 1.5f;
}

void RadarPoint::OnWake() {
    // A quarter of the mark's width is kept free at the rim: a radar 200 wide and a mark 20 wide
    // give 100 - 5 = 95.
    _maxPointDistance = RadarController::MaxPointDistance() - _mainPoint->Owner().Size().x / 4;
    _regularScale = _mainPoint->Owner().Scale();
    if (_chatMessageWrapper) _chatMessageWrapper->Hide();
    // Friend or foe is judged against the main unit, so the colour is worked out again when that
    // one appears.
    Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&RadarPoint::Colorize>(this));
}

VehicleController* RadarPoint::Target() const { return _target.Get(); }

void RadarPoint::SetTarget(VehicleController* unit) {
    _target = unit;
    if (!unit) {
        engine::LogInfo("<color=red>NULL as target disables Radar point</color>");
        return Owner().SetActive(false);
    }
    Colorize();
    Redraw();
}

void RadarPoint::SetIsMain(bool isMain) {
    _isMain = isMain;
    const float factor = isMain ? MAIN_ENEMY_SCALE_MULTIPLIER : 1;
    // Starts from the scale recorded in OnWake, not the current one, so repeated calls don't
    // multiply up.
    const glm::vec3 scale = _regularScale * glm::vec3(factor, factor, 1);
    _mainPoint->Owner().SetScale(scale);
    for (const auto& sprite : _additionalSpritesToScale) sprite->SetScale(scale);
}

void RadarPoint::Colorize() {
    if (_target) _mainPoint->SetColor(_target->IsMainsFriend() ? ui::Color(0, 1, 0) : ui::Color(1, 0, 0));
}

// Empty without an own unit or a target; the callers then leave the point where it was. If the
// radius is 80 units and the range 100 metres, a unit 50 metres away lands 40 units from the
// middle.
std::optional<glm::vec3> RadarPoint::Place() const {
    const VehicleController* own = BattleController::MyVehicle();
    if (!own || !_target) return std::nullopt;
    return glm::vec3(SeenFromAbove(own->Owner(), _target->Position()) * RadarController::DisplayRatio(), 0);
}

void RadarPoint::Redraw() {
    const auto place = Place();
    if (!place) return;
    Owner().SetPosition(*place);
    const bool isInRange = glm::length(*place) <= _maxPointDistance;
    // Only the mark is switched. The point's own object stays active and keeps its position up to
    // date.
    if (_mainPoint->Owner().IsActive() != isInRange) _mainPoint->Owner().SetActive(isInRange);
}

void RadarPoint::RedrawForALD() {
    const auto place = Place();
    if (!place) return;
    Owner().SetPosition(engine::ClampLength(*place, _maxPointDistance));
    _mainPoint->Owner().SetActive(true);
}

// Needs a bubble: callers check HasChatBubble first, as the radar does before it subscribes.
void RadarPoint::SetupChatMessage(const BattleChatPanelItemData& message) { _chatMessageWrapper->Show(message); }
