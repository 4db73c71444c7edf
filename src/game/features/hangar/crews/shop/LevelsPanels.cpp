/*
 * Draws an owned crew's next level in one of three states: at the top, training, or ready to
 * train. UpdateState picks the state and calls TickHandler for a training crew, so the first
 * drawing and the later ticks share the same code. The button leads to the page, which starts or
 * finishes the training.
 */
#include "game/features/hangar/crews/shop/LevelsPanels.h"

#include "game/features/hangar/crews/shop/CrewsShop.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"

COMPONENT(Novaru::SubCore::UI::Shops::Crews::LevelsPanel);

namespace Novaru::SubCore::UI::Shops::Crews {

using namespace SubCore::Crews::CrewDisplay;
using enum Core::Crews::Views::CrewFlags;

void LevelsPanel::EnableInternal() {
    Build("Levels", "cl-root");
    ConnectButton(engine::On<&CrewsShop::LevelsPanelClicked>(_crewsShop.Get()));
}

void LevelsPanel::UpdateState(CrewFlags flags, const CrewState& state) {
    // Being at the top wins over a running training, so the two classes are never set together.
    const bool isAtTop = IsAtTop(flags, state), isWaiting = !isAtTop && HasAny(flags, WaitingNextLevel);
    if (!ResetRoot(HasAny(flags, Purchased), {{"cl-flag-maximally", isAtTop},
                                              {"cl-flag-waiting", isWaiting},
                                              {"cl-flag-installed", HasAny(flags, Installed)}}))
        return;
    _root->GetBelow<ui::Button>(engine::Inactive::Too)->SetEnabled(!isAtTop);
    // At level 3 the task is "3 false", and it becomes "3 true" when training starts. That change
    // guards the button, so a second press does not pay for finishing at once.
    SetTask(fmt::format("{} {}", state.Level, isWaiting));
    SetLocalizedText("cl-header", isAtTop || isWaiting ? "lblCrewDeliverLevelUp" : "lblCrewLevelUp");
    if (isAtTop) return SetLocalizedText("cl-bottom-label", "lblInstalledCrewUpgrades");
    // Both prices use the same label: the next level's price here, the price of finishing in
    // TickHandler.
    if (!isWaiting) return ShowPrice("cl-price", "cl-bottom-currency", state.NextLevelPrice);
    SetLocalizedText("cl-bottom-label", "lblDeliverCrew");
    // Fills in the time, progress and price now, without waiting for the next tick.
    TickHandler(flags, state);
}

void LevelsPanel::TickHandler(CrewFlags flags, const CrewState& state) {
    if (!HasAny(flags, WaitingNextLevel)) return;
    SetText("cl-top-label", Countdown(state.NextLevelDeliveryTime));
    ShowProgress(Element("cl-progress"), state.NextLevelDeliveryProgress);
    ShowPrice("cl-price", "cl-bottom-currency", state.DeliveryNextLevelPrice);
}

}  // namespace Novaru::SubCore::UI::Shops::Crews
