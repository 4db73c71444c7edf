#include "game/features/loading/AdviceManager.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/legacy/DT.h"

COMPONENT(AdviceManager, _advices);

std::string AdviceManager::GetRandomAdvice() const {
    if (_advices.empty()) {
        DT::LogError("Cant get advice => advices == null:{0} | advices.Count == 0:{1}", false, true);
        return {};
    }
    return Localizer::Instance->GetText(engine::Format("advice_{0}", CollectionExtensions::GetRandomItem(_advices)));
}
