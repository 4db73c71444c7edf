#include "game/features/hangar/offers/PatternOffersController.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/offers/frames/PatternOffer.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/IHangar.h"

using namespace Novaru::SubCore::SpecialOffers;
using Novaru::Global::Messages::OnLanguageChangeMessage;

COMPONENT(PatternOffersController, _lblFreeCamo, _freeCamoPlate);

void PatternOffersController::OnWake() {
    BodykitOffersController::OnWake();
    Instance = this;
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(
        engine::On<&PatternOffersController::SetFreePatternDetails>(this));
}

void PatternOffersController::AfterHangarInitMessageHandler() {
    BodykitOffersController::AfterHangarInitMessageHandler();
    SetFreePatternDetails();
}

const engine::Json& PatternOffersController::OffersList() const { return _gameData->discounts.patternOffersList; }

std::shared_ptr<Bodykit> PatternOffersController::FindItem(int itemId) const {
    auto pattern = PatternPool::Find(itemId);
    if (!pattern)
        engine::LogInfo("[PatternOffersController] PatternPool.Instance.GetItemById({0}) returned null", itemId);
    return pattern;
}

bool PatternOffersController::IsListed(int itemId) const {
    return std::ranges::count(PatternPool::Current()->GetActualItems(), itemId, &Pattern::Id) > 0;
}

ShopOffer& PatternOffersController::CreateOfferFor(int itemId) {
    return CreateOffer<PatternOffer>(SpecialOfferType::PatternOffer, std::to_string(itemId));
}

void PatternOffersController::SetFreePatternDetails() {
    if (!IHangar::Current || !IHangar::Current->IsInitialized()) return;
    const auto entry = FreeVehicleCamos.find(GameIdentity::ClearGameFlags(GameIdentity::CurrentGame()));
    if (entry == FreeVehicleCamos.end()) return;
    const auto pattern = PatternPool::Find(entry->second);
    if (!pattern) return engine::LogWarning("PatternShop doesn't contain pattern ID {}", entry->second);
    _lblFreeCamo->SetText(Localizer::Instance->GetText("lblFreeCamo", pattern->damageGain * 100));
    _freeCamoPlate->SetActive(pattern->damageGain > 0);
}
