#pragma once
#include "game/features/hangar/crews/shop/CrewsPanel.h"

namespace Novaru::SubCore::UI::Shops::Crews {

/// A crew's portrait, name and rank, and an owned one's level in a ring that its training fills.
class DetailsWithPortraitPanel : public CrewsPanel {
protected:
    void EnableInternal() override;
    void UpdateState(CrewFlags flags, const CrewState& state) override;
    void TickHandler(CrewFlags flags, const CrewState& state) override;

private:
    std::string _spriteNameFormat = "crew_preview_{0:00}@1x";
};

/// Explains that a temporary crew's service ends.
class AdditionalInfoPanel : public CrewsPanel {
protected:
    void EnableInternal() override;
    void UpdateState(CrewFlags flags, const CrewState& state) override;
};

}  // namespace Novaru::SubCore::UI::Shops::Crews
