#pragma once
#include "game/features/hangar/wheel/WheelView.h"

class ActivatedUpDownButton;

/// Spends an attempt. The button can be pressed only while one is ready.
class SpinButton : public WheelView {
public:
    SpinButton() : WheelView("SpinButton") {}

private:
    void Prepare() override;
    void Subscribe(WheelOfFortuneData& data) override;
    void OnChangeWheelState(WheelState state);
    void OnClick();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<ActivatedUpDownButton> _button;
};
