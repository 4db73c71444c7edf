/*
 * Draws the crew's details: one panel shows the portrait, name, rank and level, the other a note
 * for temporary crews. Both build their template when enabled and redraw at each update. Between
 * updates, ticks move only the level ring.
 */
#include "game/features/hangar/crews/shop/DetailsPanels.h"

#include "game/features/hangar/crews/views/CrewDisplay.h"
#include "game/ui/documents/Arc.h"

COMPONENT(Novaru::SubCore::UI::Shops::Crews::DetailsWithPortraitPanel, _spriteNameFormat);
COMPONENT(Novaru::SubCore::UI::Shops::Crews::AdditionalInfoPanel);

namespace Novaru::SubCore::UI::Shops::Crews {

using namespace SubCore::Crews::CrewDisplay;
using Core::UI::Elements::Arc;
using enum Core::Crews::Views::CrewFlags;

void DetailsWithPortraitPanel::EnableInternal() { Build("DetailsWithPortrait", "cd-root"); }

void DetailsWithPortraitPanel::UpdateState(CrewFlags flags, const CrewState& state) {
    // A selected crew that is still coming soon is hidden too. The early return leaves the old
    // portrait and texts in place, unseen.
    if (!ResetRoot(HasAny(flags, Selected) && !HasAny(flags, ComingSoon),
                   {{"cd-flag-purchased", HasAny(flags, Purchased)}}))
        return;
    _root->Below<ui::Sprite>("cd-preview").SetImage(PreviewOf(state, _spriteNameFormat));
    SetText("cd-name", NameOf(state));
    ShowRank(Element("cd-ranks-group"), "cd-rank_active", state.Rank);
    SetText("cd-level", std::to_string(state.Level));
    _root->Below<Arc>("cd-level-progress").SetArcEndValue(LevelProgress(flags, state));
}

void DetailsWithPortraitPanel::TickHandler(CrewFlags flags, const CrewState& state) {
    // Only the ring depends on the running time, so the rest waits for the next update.
    if (HasAny(flags, WaitingNextLevel))
        _root->Below<Arc>("cd-level-progress").SetArcEndValue(LevelProgress(flags, state));
}

void AdditionalInfoPanel::EnableInternal() {
    Build("AdditionalInfo", "cai-root");
    // The text does not depend on the crew, so it is set once per build, and updates only switch
    // the visibility.
    SetLocalizedText("cai-temporary-label", "lblCrewAboutTemporariness");
}

void AdditionalInfoPanel::UpdateState(CrewFlags flags, const CrewState&) { _root->SetActive(HasAny(flags, Temporary)); }

}  // namespace Novaru::SubCore::UI::Shops::Crews
