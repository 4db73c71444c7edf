/*
 * Declares the wheel page as a `WheelView` that listens to three sources: the wheel's data through
 * `Subscribe`, the global message broker for page changes, and a countdown in seconds. Its
 * handlers work on two texts and the video icon.
 */
#pragma once
#include "game/features/hangar/wheel/WheelView.h"

namespace Novaru::Global::Messages {
// The handler takes this message by reference, so its name is enough here.
struct PageChangedMessage;
}
namespace ui {
class TextMesh;
}

/// The page's attempts, countdown and video icon. Opening the page fetches a prize that is still unconfirmed.
class WheelOfFortunePage : public WheelView {
public:
    static constexpr std::string_view PAGE_NAME = "WheelOfFortune";

    WheelOfFortunePage() : WheelView("WheelOfFortunePage") {}

private:
    void Prepare() override;
    void Subscribe(WheelOfFortuneData& data) override;
    void UpdateTimer(float secondsLeft);
    void OnWheelStateChanged(WheelState state);
    void UpdateAttemptsInfo();
    void UpdateRewardedVideoIcon();
    void PageChangedMessageHandler(const Novaru::Global::Messages::PageChangedMessage& change);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<ui::TextMesh> _lockedText, _attemptsInfo;
    engine::Ref<engine::SceneObject> _rewardedVideoIcon;
};
