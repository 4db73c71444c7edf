/*
 * Handles a press on a notification's button. Setup stores the button's description and subscribes
 * to the touch item, and hiding the button ends that subscription. A press first carries out the
 * action, by opening an address or going to a shop or bank page, then reports to the server in a
 * coroutine of its own, and last runs the window's callback. If the server accepts the report, the
 * consumables named in its answer may be put into free battle slots.
 */
#include "game/features/hangar/notifications/NotificationWindowButton.h"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/interface/controls/TouchItem.h"
#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/consumables/ConsumableInventory.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/notifications/NotificationsManager.h"
#include "game/features/hangar/shops/bodykits/DecalShop.h"
#include "game/features/hangar/shops/bodykits/PatternShop.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/apps/UrlOpener.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Notifications::Models;
using engine::Json;
using Novaru::Core::Analysis::Log;

COMPONENT(NotificationWindowButton, _button);

namespace {
// ---- the ways to other pages; a value that names nothing leaves the page without a selection

void GoToVehicleShopAction(std::string_view vehicleId) {
    // The page is made active before the vehicle is selected on it. "42" selects vehicle 42, while
    // an empty value only opens the page.
    GUIPager::SetActivePage(VehicleShop::Instance->GuiPageName());
    if (const auto id = engine::ParseInteger(vehicleId)) VehicleShop::Instance->SelectVehicle(*id);
}

// Shared by the pattern and the decal shop, which differ here only in the instance passed in.
void GoToBodyKitShop(BodyKitShop& shop, std::string_view itemId) {
    GUIPager::SetActivePage(shop.GuiPageName());
    if (const auto id = engine::ParseInteger(itemId)) shop.SelectBodyKit(*id);
}

void GoToPatternShopAction(std::string_view patternId) { GoToBodyKitShop(*PatternShop::Instance, patternId); }

void GoToDecalShopAction(std::string_view decalId) { GoToBodyKitShop(*DecalShop::Instance, decalId); }

void GoToShopAction(const ShopTabAction& action) {
    switch (action.Tab) {
        case ShopTab::Tank: return GoToVehicleShopAction(action.Value);
        case ShopTab::Camouflage: return GoToPatternShopAction(action.Value);
        case ShopTab::Decal: return GoToDecalShopAction(action.Value);
    }
}

void GoToVipShopAction(std::string_view iapId) {
    HangarController::Instance->Navigation().NavigateToVipShop();
    // The offer is looked for only if the page is ready after the navigation; otherwise the player
    // just arrives there.
    if (VipShopPage::IsReady()) VipShopPage::Instance->GoToNeededOffer(iapId);
}

void GoToBankAction(const BankTabAction& action) {
    // Kits has no destination here, so such an action changes no page. Vip has a page of its own
    // and does not go through GoToBank.
    if (action.Tab == Bank::Tab::Kits) return;
    if (action.Tab == Bank::Tab::Vip) return GoToVipShopAction(action.Value);
    HangarController::Instance->Navigation().GoToBank(action.Tab, false, false);
    // Every tab that gets this far and is not Gold counts as Silver.
    const auto currency = action.Tab == Bank::Tab::Gold ? Bank::PriceCurrency::Gold : Bank::PriceCurrency::Silver;
    if (Bank::IsReady()) Bank::Instance->SetNeededBankLot(currency, action.Value);
}

// ---- the server's answer

/// Fills the free battle slots with the consumables that the player owns, in the order of the answer.
void FillConsumablesSlots(const Json& consumables, const ProfileInfo& profile) {
    for (const auto& [key, entry] : consumables.Members()) {
        // Checked before each entry, because the previous Add may have taken the last free cell.
        if (!ConsumableInventory::Instance || !BattleInventory::HasEmptyCell()) return;
        const auto id = engine::ParseInteger(key);
        // The keys of the object are the consumable ids. A key that is not a number, or one of
        // which the player owns none, is passed over without ending the loop.
        if (id && BattleInventory::OwnedCount(*id, profile) != 0) ConsumableInventory::Instance->Add(*id);
    }
}

void SuccessNotificationServerCallback(const NetworkResponse& response, const ProfileInfo& profile) {
    if (NotificationsManager::Dbg()) engine::LogInfo("Notification acknowledged successfully");
    FillConsumablesSlots(response.Data()["profileChanges"]["Consumables"], profile);
}

void FailNotificationServerCallback(const Novaru::Core::Network::NetworkError& error) {
    Log::Warning(typeid(NotificationWindowButton),
                 fmt::format("Notification acknowledged erroneously! {0}", engine::NameOf(error.ServerError())));
}

/// Independent of the window, which may be destroyed before the server answers.
engine::Flow CallbackOnPress(engine::Ref<INetworkProcessor> networkProcessor, engine::Ref<ProfileInfo> profile,
                             int notificationId, Button pressedButton) {
    // From here on only the parameters are used, never the button. Anything more that the request
    // needs should be passed in the same way.
    auto request = NetworkProcessorEx::CreateRequestWithContent(*networkProcessor, "/player/notification/callback");
    request.AddField("id", notificationId);
    request.AddField("button", std::string(engine::NameOf(pressedButton)));
    const auto answer = co_await networkProcessor->Ask(request);
    if (answer) SuccessNotificationServerCallback(*answer, *profile);
    else FailNotificationServerCallback(answer.error());
}
}  // namespace

// May be called again for the same button: the new values replace the old ones, and the previous
// subscription is ended first, so that one press is not handled twice.
void NotificationWindowButton::Setup(const ActionButton& actionButton, int notificationId,
                                     engine::Callback<> clickedAction) {
    Trace("set up");
    _actionButton = actionButton;
    _notificationId = notificationId;
    _clickedAction = std::move(clickedAction);
    _clicks.End();
    _clicks = Owner().Get<ui::TouchItem>()->onClick.Add(engine::On<&NotificationWindowButton::ClickedHandler>(this));
}

void NotificationWindowButton::OnDisabled() {
    // A button that was hidden without having been set up has nothing to release.
    if (!_clicks.IsActive()) return;
    Trace("released");
    _clicks.End();
}

void NotificationWindowButton::ClickedHandler() {
    Trace("pressed");
    // Always filled, since the subscription that leads here is made in Setup after the value is
    // stored.
    const ActionButton& pressed = _actionButton.value();
    if (pressed.Button == Kind::Action) engine::Guard(*this, "CarryOut", [&] { CarryOut(pressed.Action); });
    // Started before `_clickedAction`, while the button's members are certain to be there. The id
    // and the kind are passed by value, so a later Setup cannot change what is reported.
    CallbackOnPress(&*_networkProcessor, &*_profileInfo, _notificationId, pressed.Button);
    // Has to stay last: for the last queued notification this callback can destroy the window, and
    // this button with it.
    _clickedAction();
}

void NotificationWindowButton::CarryOut(const Action& action) {
    // A button without an action is parsed as a URL with an empty value, and so opens nothing.
    if (action.Type == Type::URL && !action.Value.empty()) _urlOpener->Open(action.Value);
    // Parsing fills at most one of these two, so a press leads to one page at most.
    if (action.ShopTabAction) GoToShopAction(*action.ShopTabAction);
    if (action.BankTabAction) GoToBankAction(*action.BankTabAction);
}

void NotificationWindowButton::Trace(std::string_view step) const {
    if (NotificationsManager::Dbg()) engine::LogInfo("{}: {}", Name(), step);
}
