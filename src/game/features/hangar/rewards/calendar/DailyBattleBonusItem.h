#pragma once
#include "engine/Engine.h"

class ActivatedUpDownButton;
struct DailyBattleBonusInfo;
class ProfileInfo;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui
namespace Novaru {
class BackgroundChanger;
}
namespace Novaru::SubCore {
class SpriteCollectionsContainer;
}

namespace Novaru::SubCore::DailyBattleBonus {

/// One day's cell of the calendar.
class DailyBattleBonusItem : public engine::Component {
public:
    void Initialize(const DailyBattleBonusInfo& info, const SpriteCollectionsContainer& pictures, int cycleLength);
    /// Shows whether the day is passed, today, still to come or missed.
    void UpdateElements();

    int DayIndex() const { return _dayIndex; }
    glm::vec2 ItemSize() const { return _bgCollider->Size(); }

private:
    void ShowReward(const DailyBattleBonusInfo& info, const SpriteCollectionsContainer& pictures);

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<engine::SceneObject> _bgCollider;
    engine::Ref<engine::SceneObject> _currentDay;  // the shade over today's cell once it is taken
    engine::Ref<ui::Sprite> _sprite;
    engine::Ref<ui::TextMesh> _lblDayNumber, _lblCount, _lblCountVip;
    std::vector<engine::Ref<ui::Sprite>> _currencySprites;
    engine::Ref<ActivatedUpDownButton> _objectsToChangeAlphaWhenDayPassed, _objectsToActivateForCurrentDay,
        _objectsToActivateInFutureDays, _objectsToActivateInMissedDays, _specialActivator;
    engine::Ref<BackgroundChanger> _backgroundChanger;
    bool _useConsumableSpriteWithFrame = true, _useManualDimensionsSprite = false;
    // The states that also switch the special activator on.
    bool _isPassedDaysActivated = false, _isCurrentDayActivated = false, _isFutureDaysActivated = false,
         _isMissedDaysActivated = false;

    int _dayIndex = 0, _cycleLength = 0;
};

}  // namespace Novaru::SubCore::DailyBattleBonus
