/*
 * Fills the details pages of the newbie kits. The base class keeps the kit and runs one setup for
 * two occasions, a new kit and a change of language: it names the buy button, writes the prices if
 * the store is ready, and leaves the goods to ShowGoods. The derived classes supply that method
 * and the key of the price line. The vehicle page also looks its goods up in the pools and hides
 * the groups that the kit does not fill.
 */
#include "game/features/hangar/bank/kits/views/NewbieKitsDetails.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/hangar/bank/PriceLocalizationAgent.h"
#include "game/features/hangar/offers/pictures/SpriteCollectionsContainer.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/state/profile/ProfileInfo.h"

using BankKits::NewbieKitModel;
using Novaru::Core::Analysis::Log;

COMPONENT(NewbieKitsDetails, _kitPriceLabels, _lblDescription, _btnBuyKit);
COMPONENT(VipKitDetails, _lblDescriptionVipOfferDetails1, _lblDescriptionVipOfferDetails2);
COMPONENT(GoldKitDetails, _lblDescriptionGoldOfferDetails1, _lblDescriptionGoldOfferDetails2,
          _lblGoldKitFullAwardAmount);
COMPONENT(VehicleKitDetails, _spriteCollections, _vehicleName, _kitPatternStats, _kitDecalStats, _kitVehicleImage,
          _kitPatternImage, _kitDecalImage);

void NewbieKitsDetails::OnWake() {
    // The texts are built in code, so a new language has to run the whole setup again with the
    // kept kit.
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::OnLanguageChangeMessage>().Subscribe(
        engine::On<&NewbieKitsDetails::SetupKitsWindows>(this));
}

void NewbieKitsDetails::Show(std::shared_ptr<NewbieKitModel> kit) {
    _newbieKitModel = std::move(kit);
    SetupKitsWindows();
}

void NewbieKitsDetails::SetupKitsWindows() {
    // The language can change before any kit has been shown; there is nothing to rebuild then.
    if (!_newbieKitModel) return;
    _btnBuyKit->SetName(_newbieKitModel->ItemId());
    // Without the store there are no prices to write. The labels keep what they have, and the
    // goods are shown all the same.
    if (IapManager::IsInitialized()) UpdatePriceLabels();
    ShowGoods(*_newbieKitModel);
}

void NewbieKitsDetails::UpdatePriceLabels() {
    using PriceLocalizationAgent::GetLocalizedString;
    const std::string& productId = _newbieKitModel->ItemId();
    // The first label serves as the model for all of them, so they end up with the same string.
    // With an empty list the loop body never runs, and front() is not reached.
    for (const auto& label : _kitPriceLabels) label->SetText(GetLocalizedString(productId, *_kitPriceLabels.front()));
    _lblDescription->SetText(
        Localizer::Instance->GetText(LocalizeKey(), GetLocalizedString(productId, *_lblDescription)));
}

void VipKitDetails::ShowGoods(const NewbieKitModel&) {
    const Localizer& texts = *Localizer::Instance;
    // RecalcPercent rounds because a float rate is seldom exact: 1.15 is stored slightly low and
    // gives about 14.999998, which would become 14 if it were cut off, but rounds to 15.
    _lblDescriptionVipOfferDetails1->SetText(
        texts.GetText("lblFeaturesVip1", RecalcPercent(_profileInfo->VipExpRate())));
    _lblDescriptionVipOfferDetails2->SetText(
        texts.GetText("lblFeaturesVip2", RecalcPercent(_profileInfo->VipSilverRate())));
}

void GoldKitDetails::ShowGoods(const NewbieKitModel& kit) {
    const Localizer& texts = *Localizer::Instance;
    // The lot in the bank shows the same field, so the two places agree on the amount.
    _lblGoldKitFullAwardAmount->SetText(std::to_string(kit.displayedAmount));
    _lblDescriptionGoldOfferDetails1->SetText(
        texts.GetText("lblOneTimeOfferGoldSubscriptionDetails_1", NewbieKitModel::GOLD_KIT_INAPP_CURRENCY_VAL));
    _lblDescriptionGoldOfferDetails2->SetText(
        texts.GetText("lblOneTimeOfferGoldSubscriptionDetails_2", kit.dailyReward));
}

void VehicleKitDetails::ShowGoods(const NewbieKitModel& kit) {
    // A kit without content leaves the groups as they are.
    if (!kit.HasContent()) return;
    // Switches the label's parent, and with it the whole group, on or off. The fill method runs
    // only for a kind that the content holds, so at() finds its key.
    const auto showGroup = [&](NewbieKitModel::Content kind, const ui::TextMesh& label, auto fill) {
        label.Owner().Parent()->SetActive(kit.content.contains(kind));
        if (kit.content.contains(kind)) (this->*fill)(kit.content.at(kind));
    };
    showGroup(NewbieKitModel::Content::Vehicle, *_vehicleName, &VehicleKitDetails::ShowVehicle);
    showGroup(NewbieKitModel::Content::Pattern, *_kitPatternStats, &VehicleKitDetails::ShowPattern);
    showGroup(NewbieKitModel::Content::Decal, *_kitDecalStats, &VehicleKitDetails::ShowDecal);
}

void VehicleKitDetails::ShowVehicle(int unitId) {
    const auto unit = VehiclePool::Find(unitId);
    // The group was switched on just before this call, so an id that the pool does not know has to
    // switch it off again.
    if (!unit) return _vehicleName->Owner().Parent()->SetActive(false);
    // Preset with the raw name, which is what appears if the lookup writes no translation.
    std::string name = unit->vehicleName;
    Novaru::Core::Ex::LocalizerEx::ExTryGetText(*Localizer::Instance, unit->vehicleName, name);
    _vehicleName->SetText(name);
    (*_spriteCollections)[SpecialOfferType::VehicleOffer]->Show(*_kitVehicleImage, std::to_string(unitId));
}

void VehicleKitDetails::ShowPattern(int patternId) {
    const auto pattern = PatternPool::Find(patternId);
    if (!pattern) return Log::Error("Can't show vehicle_kit's camo!");
    _kitPatternStats->SetText(pattern->GetBonusesText());
    (*_spriteCollections)[SpecialOfferType::PatternOffer]->Show(*_kitPatternImage, pattern->IdString());
}

void VehicleKitDetails::ShowDecal(int decalId) {
    const auto decal = DecalPool::Find(decalId);
    if (!decal) return Log::Error("Can't show vehicle_kit's decal!");
    _kitDecalStats->SetText(decal->GetBonusesText());
    (*_spriteCollections)[SpecialOfferType::DecalOffer]->Show(*_kitDecalImage, decal->IdString());
}
