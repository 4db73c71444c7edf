#pragma once
#include "game/features/hangar/crews/shop/CrewsPanel.h"

namespace Novaru::SubCore::UI::Shops::Crews {

/// An owned crew's next level: its price, or the running training and the price of finishing it.
class LevelsPanel : public CrewsPanel {
protected:
    void EnableInternal() override;
    void UpdateState(CrewFlags flags, const CrewState& state) override;
    void TickHandler(CrewFlags flags, const CrewState& state) override;
};

}  // namespace Novaru::SubCore::UI::Shops::Crews
