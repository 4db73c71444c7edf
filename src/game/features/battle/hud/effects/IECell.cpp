/*
 * Fills an effect cell: picks the icon from a table of bonuses and shows either the timer or the
 * count.
 */
#include "game/features/battle/hud/effects/IECell.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/scene/MiscTools.h"

COMPONENT(IECell, _sprite, _timerTextMesh, _countTextMesh, _bonusesData, _isEffect);

void IECell::SetIconName(const std::string& name) {
    const BonusData* listed = BonusData::Find(_bonusesData, name);
    const BonusData icon = listed ? *listed : BonusData{.name = name, .locKey = "", .sprite = name};
    _sprite->SetImage(ui::Image::Named(icon.sprite));
    _sprite->Owner().SetScale(icon.spriteScale);
    // All rows go off before the chosen one goes on, so an object that two rows share ends up
    // active.
    for (const BonusData& row : _bonusesData) MiscTools::SetObjectsActivity(row.objectsToActivate, false);
    MiscTools::SetObjectsActivity(icon.objectsToActivate, true);
}

void IECell::SetIsEffect(bool isEffect) {
    _isEffect = isEffect;
    _timerTextMesh->Owner().SetActive(isEffect);
    _countTextMesh->Owner().SetActive(!isEffect);
}

void IECell::SetTimer(int seconds) {
    // An update with -3 seconds is stored and shown as 0.
    _timer = std::max(seconds, 0);
    _timerTextMesh->SetText(std::to_string(_timer));
}

void IECell::SetCount(int count) {
    _count = std::max(count, 0);
    _countTextMesh->SetText(std::to_string(_count));
}
