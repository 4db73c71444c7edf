#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/features/hangar/bank/BankLotBase.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/offers/PatternOffersController.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/state/project/GameIdentity.h"

/// The bank's lot for the unit that is given away. It shows the damage that the unit's pattern adds.
class FreeVehicleDetailsPrefab : public BankLotBase {
protected:
    void OnStart() override;

private:
    engine::Ref<ui::TextMesh> _lblGain;
};

COMPONENT(FreeVehicleDetailsPrefab, _lblGain);

void FreeVehicleDetailsPrefab::OnStart() {
    if (!HangarState::Current || !HangarState::Current->IsInitialized()) return;
    const auto& patternIds = Novaru::SubCore::SpecialOffers::PatternOffersController::FreeVehicleCamos;
    const auto found = patternIds.find(GameIdentity::ClearGameFlags(GameIdentity::CurrentGame()));
    if (found == patternIds.end()) return;
    if (const auto pattern = PatternPool::Find(found->second))
        _lblGain->SetText(fmt::format("+{0}%", engine::ToText(pattern->damageGain * 100, "G7")));
    else engine::LogWarning("PatternShop doesn't contain pattern ID {}", found->second);
}
