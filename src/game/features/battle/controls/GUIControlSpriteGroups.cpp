/*
 * Gathers the battle controls' sprites and texts into shared lists when it wakes, and switches
 * groups of them on or off on request. The overloads for one group and for several all end in the
 * same helper. When the main tank appears, the sight circle is shown, except in the tutorial.
 */
#include "game/features/battle/controls/GUIControlSpriteGroups.h"

#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(GUIControlSpriteGroups, _moveJoystickSprites, _upDownJoystickSprites, _primaryFireBtnSprites,
          _secondaryFireBntSprites, _throttleLevelSprites, _gunSightCircleSprites, _zoomSprites, _consumablesSprites,
          _consumablesTexts);

namespace {
// Serves sprites and texts alike. Empty entries are skipped, and the whole owning object is
// switched, but only if its state differs, so repeated calls change nothing.
void Switch(const auto& elements, bool isActive) {
    for (const auto& element : elements)
        if (element && element->Owner().IsActive() != isActive) element->Owner().SetActive(isActive);
}
}  // namespace

void GUIControlSpriteGroups::OnWake() {
    _instance = this;
    *AllBlinkingSprites = {
        _moveJoystickSprites,  _upDownJoystickSprites, _primaryFireBtnSprites, _secondaryFireBntSprites,
        _throttleLevelSprites, _gunSightCircleSprites, _zoomSprites,           _consumablesSprites};
    *AllTextLines = {_consumablesTexts};
    // The lists above are assigned, not extended, so a later instance replaces the groups of an
    // earlier one.
    Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&GUIControlSpriteGroups::OnMainTankAppeared>(this));
}

/// In the tutorial a lesson shows the sight.
void GUIControlSpriteGroups::OnMainTankAppeared() const {
    if (!_profileInfo->IsBattleTutorial()) SetActiveSpriteGroups(_gunSightCircleSprites, true);
}

void GUIControlSpriteGroups::SetActiveSpriteGroups(const Sprites& sprites, bool isActive) { Switch(sprites, isActive); }

void GUIControlSpriteGroups::SetActiveSpriteGroups(const std::vector<Sprites>& groups, bool isActive) {
    for (const Sprites& sprites : groups) Switch(sprites, isActive);
}

void GUIControlSpriteGroups::SetActiveTextGroups(const Texts& texts, bool isActive) { Switch(texts, isActive); }

void GUIControlSpriteGroups::SetActiveTextGroups(const std::vector<Texts>& groups, bool isActive) {
    for (const Texts& texts : groups) Switch(texts, isActive);
}
