#pragma once
#include "game/features/hangar/wheel/WheelView.h"

class WheelSector;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// Presents the prize that the server has paid, also to a player who has left the wheel's page during the spin.
class RewardPanel : public WheelView {
public:
    RewardPanel() : WheelView("RewardPanel") {}

protected:
    void OnFrame() override;

private:
    void Subscribe(WheelOfFortuneData& data) override;
    void OnWheelStateChanged(WheelState state);
    std::vector<WheelSector*> GetWheelSectors() const;
    void ShowRewardPanel(const WheelSector& sector);
    void OnButtonPressed();
    void PageChangedMessageHandler();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<engine::SceneObject> _wrapper, _sectorsParent, _prize;
    engine::Ref<ui::Sprite> _sprite;
    engine::Ref<ui::TextMesh> _amount, _prizeName;
    bool _alreadyGetReward = true;
};
