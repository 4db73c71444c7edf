/*
 * Decides what the main menu offers for the unit in view, and passes other requests on to the
 * player panel, the bank, the statistics and the tutorials. ShowVehiclePrice leads the main path:
 * BoxFor turns the unit's state into a box type, SetActionBoxType shows that box, and then the
 * heading, price and flags are filled in. The static methods reach their fields through Instance,
 * so OnWake must have run before they are called.
 */
#include "game/features/hangar/menu/MenuController.h"

#include "engine/interface/Anchor.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/lobby/UserInfoPanel.h"
#include "game/features/hangar/offers/VehicleOffersController.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/shops/boxes/HangarDeliverBox.h"
#include "game/features/hangar/shops/boxes/HangarSaleBoxes.h"
#include "game/features/hangar/statistics/Statistics.h"
#include "game/features/hangar/tutorial/TutorialParts.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/indicators/DeltaProgressBar.h"

using namespace BankKits::BaseKit;
using namespace Novaru::Core::Analysis;
using Novaru::SubCore::SpecialOffers::VehicleOffersController;

COMPONENT(MenuController, bottomGuiPanel, _userInfo, _actionBoxes, _baseKitBox, _bankCurrencyToggle, armorBar,
          attackBar, rocketAttackBar, speedBar, rofBar, ircmRofBar, reloadSpeedBar, magazineBar, buyingBox,
          saleBuyingBox, rentBox, saleRentBox, rentingBox, rentedBox, deliverBox, installBoxUpDown,
          inaccessibleBoxLabel, OnArrowClick, ShowCommonStat);

void MenuController::OnWake() {
    MenuSounds::OnWake();
    Instance = this;
}

void MenuController::SetActionBoxType(ActionBoxType type) {
    // Show also receives the current box, which CurrentActionBox reads afterwards; a price can
    // therefore be set only after this call.
    Instance->_actionBoxes->Show(type, Instance->_currentActionBox);
    Instance->_baseKitBox->SetActive(type == ActionBoxType::BaseKit);
    // Switched on again each time, because ShowVehiclePrice may have hidden it for the unit viewed
    // before.
    Instance->_baseKitBox->Below("btnBaseKitDetails")->SetActive(true);
}

HangarBuyingBox* MenuController::CurrentActionBox() {
    return Instance->_currentActionBox ? Instance->_currentActionBox->Get<HangarBuyingBox>() : nullptr;
}

void MenuController::SetActionBoxHeading(std::string titleKey, std::string noteKey) {
    Instance->_actionBoxes->SetHeading(std::move(titleKey), std::move(noteKey));
}

// The order of the tests decides, since several can hold at once. A purchased unit that is also on
// sale gives Install, not Sale. A unit on sale that needs level 8 gives Inaccessible to a player
// of level 5, unless it is a VIP unit. A special unit skips the BaseKit box only while it has a
// sale price.
ActionBoxType MenuController::BoxFor(const VehicleInfo& unit) const {
    using enum ActionBoxType;
    const bool isOnSale = VehicleOffersController::SalePriceOf(unit.id).has_value();
    if (unit.isComingSoon) return ComingSoon;
    if (unit.id == Shop::CurrentVehicleId()) return Installed;
    if (unit.IsPurchased()) return Install;
    if (unit.isSpecial && !isOnSale) return BaseKit;
    if (_profileInfo->Level() < unit.availabilityLevel && !unit.isVip) return Inaccessible;
    // From here on the unit has a price, so ShowVehiclePrice can dereference it for Buy and Sale.
    if (!Shop::PriceOf(unit)) return None;
    return isOnSale ? Sale : Buy;
}

void MenuController::ShowVehiclePrice() {
    if (!Shop::VehicleInView) return SetActionBoxType(ActionBoxType::None);
    const VehicleInfo& unit = Shop::VehicleInView->Info();
    const ActionBoxType type = Instance->BoxFor(unit);
    SetActionBoxType(type);
    // The type is appended to a key prefix: "Tank" would give "lblUnitTypeTank". An empty type
    // gives an empty note instead of the bare prefix.
    SetActionBoxHeading(unit.vehicleName, unit.vehicleType.empty() ? "" : "lblUnitType" + unit.vehicleType);
    const bool isInKit = KitsManager::FindBaseKit(&BaseKitModel::UnitId, unit.id) != nullptr;
    if (type == ActionBoxType::BaseKit && !isInKit)
        Instance->_baseKitBox->Below("btnBaseKitDetails")->SetActive(false);  // its kit is not on sale now
    if (type == ActionBoxType::Inaccessible)
        Instance->inaccessibleBoxLabel->SetParameter(std::to_string(unit.availabilityLevel));
    // The other boxes take no price, and for them PriceOf may be empty.
    if (type != ActionBoxType::Buy && type != ActionBoxType::Sale) return;
    CurrentActionBox()->SetPrice(*Shop::PriceOf(unit));
    CurrentActionBox()->SetIsProductVip(unit.isVip);
    CurrentActionBox()->SetIsAlsoInKit(isInKit);
}

void MenuController::ShowUserInfo() { Instance->_userInfo->ShowPlayer(); }

engine::SceneObject& MenuController::InstantiateTutorialPart(const TutorialHolder& holder, std::string_view path,
                                                             int anchor, const glm::vec3& position, float yPos,
                                                             const glm::vec3& eulerAngles, const std::string& partName,
                                                             bool isLocalizationNeded, engine::SceneObject* parent) {
    constexpr float DEPTH = 5;
    // The anchor index is read only when no parent is given, so callers with a parent can pass any
    // number.
    if (!parent) parent = &holder.Anchors().at(std::size_t(anchor))->Owner();
    engine::SceneObject& part = engine::Template(path).CopyTo(*parent);
    part.Get<TutorialSprite>()->Initialize();
    part.SetAngles(eulerAngles);
    // Only x is converted from the world. The point's own y and z are dropped in favour of yPos
    // and DEPTH, which are already in the parent's space.
    part.SetPosition({parent->ToLocal(position).x, yPos, DEPTH});
    // The name goes first, as it is the key of the text that the agent shows.
    if (!partName.empty()) part.SetName(partName);
    if (isLocalizationNeded) part.Add<LabelLocalizationAgent>();
    return part;
}

void MenuController::SetActiveDoubleExpText(int currentVehicleId) {
    if (Owner().IsActiveInScene()) _userInfo->SetActiveDoubleExpText(currentVehicleId);
}

void MenuController::GoToBank(Bank::Tab tab, bool addToHistory, bool voiceRequired) {
    // The request is logged and dropped, not kept until the bank is ready.
    if (!Bank::IsReady()) return Log::Error(this, "Bank is not initialized;");
    Bank::Open(*_bankCurrencyToggle, tab, addToHistory, voiceRequired);
}

void MenuController::OnArrowClick() {
    // HangarSoundController plays this instead of the common click sound.
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::SmallArrow});
}

void MenuController::ShowCommonStat() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    Statistics::Instance->ShowStatistics();
}
