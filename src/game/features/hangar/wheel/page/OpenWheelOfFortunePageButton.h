#pragma once
#include "game/features/hangar/wheel/WheelView.h"

namespace Novaru::Core::UI::Toolkit {
class UniAligner;
}
namespace Novaru::Hangar::Messages {
struct RightPanelButtonsMessage;
}
namespace ui {
class TextMesh;
}

/// Runs the wheel's tile in the drawer, with its countdown and badge. It hides the tile, so it must not sit on it.
class OpenWheelOfFortunePageButton : public WheelView {
public:
    OpenWheelOfFortunePageButton() : WheelView("OpenWheelOfFortunePageButton") {}

private:
    void Prepare() override;
    void Subscribe(WheelOfFortuneData& data) override;
    void UpdateTimer(float secondsLeft);
    void OnWheelStateChanged(WheelState state);
    void RightPanelButtonsMessageHandler(const Novaru::Hangar::Messages::RightPanelButtonsMessage& message);
    void OpenPage();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Ref<engine::SceneObject> _button, _indicator;
    engine::Ref<ui::TextMesh> _timer;
    engine::OptionalRef<Novaru::Core::UI::Toolkit::UniAligner> _aligner;
};
