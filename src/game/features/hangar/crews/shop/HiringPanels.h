#pragma once
#include "game/features/hangar/crews/shop/CrewsPanel.h"

namespace Novaru::SubCore::UI::Shops::Crews {

/// Hires a crew that is not owned, or says why it cannot be hired.
class PurchasePanel : public CrewsPanel {
protected:
    void EnableInternal() override;
    void UpdateState(CrewFlags flags, const CrewState& state) override;
};

/// Installs an owned crew, and counts a temporary one's service down.
class InstallationPanel : public CrewsPanel {
protected:
    void EnableInternal() override;
    void UpdateState(CrewFlags flags, const CrewState& state) override;
    void TickHandler(CrewFlags flags, const CrewState& state) override;
};

}  // namespace Novaru::SubCore::UI::Shops::Crews
