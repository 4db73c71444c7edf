/*
 * Fills one calendar cell with its day's reward and switches its decorations according to the
 * state of that day. Initialize sets the day and the cycle's length first, because UpdateElements
 * compares both with the profile. The profile is read afresh at each update, so the same cell can
 * change its state later.
 */
#include "game/features/hangar/rewards/calendar/DailyBattleBonusItem.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/presentation/Pictures.h"
#include "game/features/hangar/offers/pictures/SpriteCollection.h"
#include "game/features/hangar/offers/pictures/SpriteCollectionsContainer.h"
#include "game/state/config/sections/rewards/DailyBattleBonusInfo.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/elements/BackgroundChanger.h"

COMPONENT(Novaru::SubCore::DailyBattleBonus::DailyBattleBonusItem, _bgCollider, _currentDay, _sprite, _lblDayNumber,
          _lblCount, _lblCountVip, _currencySprites, _objectsToChangeAlphaWhenDayPassed,
          _objectsToActivateForCurrentDay, _objectsToActivateInFutureDays, _objectsToActivateInMissedDays,
          _specialActivator, _backgroundChanger, _useConsumableSpriteWithFrame, _useManualDimensionsSprite,
          _isPassedDaysActivated, _isCurrentDayActivated, _isFutureDaysActivated, _isMissedDaysActivated);

namespace Novaru::SubCore::DailyBattleBonus {

void DailyBattleBonusItem::Initialize(const DailyBattleBonusInfo& info, const SpriteCollectionsContainer& pictures,
                                      int cycleLength) {
    // Days count from 1 and indexes from 0, so day 1 becomes index 0. Day 0 and negative days
    // become -1.
    _dayIndex = std::max(info.Day, 0) - 1;
    _cycleLength = cycleLength;
    Owner().SetName(fmt::format("day_{:02}", info.Day));
    _backgroundChanger->SetBg(info.BgType);
    _lblDayNumber->SetText(std::to_string(info.Day));
    ShowReward(info, pictures);
    UpdateElements();
}

void DailyBattleBonusItem::ShowReward(const DailyBattleBonusInfo& info, const SpriteCollectionsContainer& pictures) {
    const auto& reward = info.Entity;
    _lblCount->SetText(reward.Text());
    _lblCountVip->SetText(reward.VipText());
    // The currency icons belong to money rewards only; other types hide them.
    for (const auto& coin : _currencySprites) {
        coin->Owner().SetActive(reward.Type == Core::Enums::EntityTypes::money);
        coin->SetImage(reward.SimplePrice.ToPrice().SpriteName());
    }

    const SpriteCollection* collection = pictures[reward.Type];
    // The size is adjusted after the picture is set, since it follows the proportions of the
    // texture. If there is no collection for the type, or it cannot show the picture, the sprite
    // is hidden.
    if (collection && collection->Show(*_sprite, reward.GetSprite(_useConsumableSpriteWithFrame)))
        MiscToolsCommon::ResizeSlicedSpriteAccordingToTextureProportions(*_sprite, _useManualDimensionsSprite);
    else _sprite->Owner().SetActive(false);
}

void DailyBattleBonusItem::UpdateElements() {
    const int day = _dayIndex + 1, today = _profileInfo->dailyBonusDay;
    // Missed days are taken from the end of the cycle: with 30 days and 2 missed, indexes 28 and
    // 29 are missed, which are days 29 and 30. The other states exclude missed days, so exactly
    // one of the four holds. With today at 5, days 1 to 4 are passed and 6 to 28 are future. The
    // subtraction is done in 64 bits so that it cannot overflow.
    const bool isMissed = _dayIndex >= std::int64_t(_cycleLength) - _profileInfo->dailyBonusMissed;
    const bool isCurrent = !isMissed && day == today;
    const bool isPassed = !isMissed && day < today;
    const bool isFuture = !isMissed && day > today;
    const bool isWaiting = isCurrent && _profileInfo->isDailyBonusAvailable;

    _objectsToActivateInMissedDays->SetActivated(isMissed);
    _objectsToActivateForCurrentDay->SetActivated(isCurrent);
    _objectsToChangeAlphaWhenDayPassed->SetActivated(isPassed);
    _objectsToActivateInFutureDays->SetActivated(isFuture);
    _currentDay->SetActive(isCurrent && !isWaiting);
    // The current day counts here only while its reward is waiting, so its activator goes off once
    // the reward is taken.
    _specialActivator->SetActivated((isMissed && _isMissedDaysActivated) || (isWaiting && _isCurrentDayActivated) ||
                                    (isPassed && _isPassedDaysActivated) || (isFuture && _isFutureDaysActivated));
}

}  // namespace Novaru::SubCore::DailyBattleBonus
