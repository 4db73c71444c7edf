/*
 * Picks a random number from the list of tips, leaving out the one picked last, and returns the
 * localized text for it.
 */
#include "game/features/loading/AdviceManager.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/legacy/DT.h"

COMPONENT(AdviceManager, _advices);

std::string AdviceManager::GetRandomAdvice() {
    if (_advices.empty()) {
        DT::LogError("Cant get advice => advices == null:{0} | advices.Count == 0:{1}", false, true);
        return {};
    }
    std::vector<int> others = _advices;
    // A single tip has to stay, or nothing would be left to pick from. With tips 1, 2, 3 and 2
    // shown last, the choice is between 1 and 3.
    if (others.size() > 1) std::erase(others, _last);
    _last = CollectionExtensions::GetRandomItem(others);
    return Localizer::Instance->GetText(engine::Format("advice_{0}", _last));
}
