/*
 * Declares a frame that its owner fills through Setup, which can be repeated whenever the profile
 * or the reward table changes; the rest follows from the profile and the player's click.
 */
#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/prices/Price.h"

class ActivatedUpDownButton;
class ProfileInfo;
namespace ui {
class Sprite;
class TextMesh;
class TouchItem;
}  // namespace ui
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// One day of the older daily bonus page. The current day's frame has the button that takes the bonus.
class BonusFrame : public engine::Component {
public:
    using Price = Novaru::Core::Prices::Common::Price;

    void Setup(int day, const Price& reward, bool isLast);
    const engine::SceneObject& BgFrame() const { return *_bgFrame; }

private:
    void ShowHeap(const Price& reward);
    void SetSpriteDependingOnBonusAmount(int least, int most, int amount, std::string_view spriteName);
    void ShowState(int day);
    void OnClick();
    engine::Flow OnClickObtainDailyBonus();
    void OnDailyBonusObtained();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Ref<ui::TouchItem> _takeBonusBtn;
    // Each is optional, and ShowState skips those that the scene leaves out. They react to a day
    // before, equal to and after the current one, in that order.
    engine::OptionalRef<ActivatedUpDownButton> _objectsToChangeAlphaWhenDayPassed, _objectsToActivateForCurrentDay,
        _objectsToActivateInFutureDays;
    engine::OptionalRef<engine::SceneObject> _sprArrow;
    engine::Ref<ui::Sprite> _sprCurrencyBig, _awardSprite;
    std::vector<engine::Ref<ui::TextMesh>> _dayNumLabels;
    engine::Ref<ui::TextMesh> _awardText;
    engine::Ref<engine::SceneObject> _bgFrame;

    // True from the click until the request has ended, so that further clicks in between send
    // nothing.
    bool _btnDisabled = false;
    engine::Subscription _clicks;  // on the current day
};
