/*
 * Measures the content in the parent's space, so the button's own scale counts towards its height.
 */
#include "game/ui/alignment/PanelButton.h"

#include "engine/interface/Element.h"

COMPONENT(Novaru::ButtonsPanel::PanelButton, height, priority);

namespace Novaru::ButtonsPanel {

void PanelButton::CalculateHeight() { height = ui::BoundsOf(Owner(), Owner().Parent()).Size().y; }

}  // namespace Novaru::ButtonsPanel
