/*
 * Writes the number of tasks on the badge, and hides the badge while the number is below 1.
 */
#include "game/features/hangar/rewards/tasks/QuestsIndicator.h"

#include "engine/interface/TextMesh.h"

COMPONENT(Novaru::SubCore::Quests::QuestsIndicator, _badge, _lblCount);

void Novaru::SubCore::Quests::QuestsIndicator::UpdateCountQuests(int count) {
    _badge->SetActive(count >= 1);
    _lblCount->SetText(std::to_string(count));
}
