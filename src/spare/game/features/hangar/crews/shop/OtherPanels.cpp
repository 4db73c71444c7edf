#include "game/features/hangar/crews/shop/CrewsPanel.h"
#include "game/features/hangar/crews/shop/CrewsShop.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"

namespace Novaru::SubCore::UI::Shops::Crews {

using namespace SubCore::Crews::CrewDisplay;
using enum Core::Crews::Views::CrewFlags;

/// An owned crew's name, level, training and service time.
class DetailsPanel : public CrewsPanel {
protected:
    void EnableInternal() override;
    void UpdateState(CrewFlags flags, const CrewState& state) override;
    void TickHandler(CrewFlags flags, const CrewState& state) override;
};

/// An owned crew's next level as one button, without a countdown.
class LevelsCompactPanel : public CrewsPanel {
protected:
    void EnableInternal() override;
    void UpdateState(CrewFlags flags, const CrewState& state) override;
};

void DetailsPanel::EnableInternal() { Build("Details", "cd-root"); }

void DetailsPanel::UpdateState(CrewFlags flags, const CrewState& state) {
    const bool isAtTop = HasAny(flags, UpgradedMaximally);
    if (!ResetRoot(HasAny(flags, Purchased), {{"cd-flag-temporary", HasAny(flags, Temporary)},
                                              {"cd-flag-maximally", isAtTop},
                                              {"cd-flag-waiting", !isAtTop && HasAny(flags, WaitingNextLevel)}}))
        return;
    SetText("cd-name", NameOf(state));
    SetText("cd-level", std::to_string(state.Level));
    ShowProgress(Element("cd-service-progress"), 0);
    TickHandler(flags, state);
}

void DetailsPanel::TickHandler(CrewFlags flags, const CrewState& state) {
    if (HasAny(flags, WaitingNextLevel)) SetText("cd-level-progress", Countdown(state.NextLevelDeliveryTime));
    if (HasAny(flags, WaitingServiceTimeEnd)) ShowProgress(Element("cd-service-progress"), state.ServiceTimeProgress);
}

void LevelsCompactPanel::EnableInternal() {
    Build("LevelsCompact", "cl-root");
    ConnectButton(engine::On<&CrewsShop::LevelsPanelClicked>(_crewsShop.Get()));
}

void LevelsCompactPanel::UpdateState(CrewFlags flags, const CrewState& state) {
    const bool isAtTop = IsAtTop(flags, state), isWaiting = !isAtTop && HasAny(flags, WaitingNextLevel);
    if (!ResetRoot(HasAny(flags, Purchased), {{"cl-flag-maximally", isAtTop}, {"cl-flag-waiting", isWaiting}})) return;
    _root->GetBelow<ui::Button>(engine::Inactive::Too)->SetEnabled(!isAtTop);
    SetTask(fmt::format("{} {}", state.Level, isWaiting));
    if (isAtTop) return SetLocalizedText("cl-button-label", "lblInstalledCrewUpgrades");
    SetLocalizedText("cl-button-label", isWaiting ? "lblDeliverCrew" : "lblCrewLevelUp");
    ShowPrice("cl-button-price", "cl-button-currency", isWaiting ? state.DeliveryNextLevelPrice : state.NextLevelPrice);
}

}  // namespace Novaru::SubCore::UI::Shops::Crews

COMPONENT(Novaru::SubCore::UI::Shops::Crews::DetailsPanel);
COMPONENT(Novaru::SubCore::UI::Shops::Crews::LevelsCompactPanel);
