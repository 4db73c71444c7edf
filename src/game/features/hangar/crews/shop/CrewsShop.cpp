/*
 * Runs the crews' page: it opens and closes the panels, sends the player's hire, install and
 * training requests, and compares the unit's parameters on the bars. OnWake attaches the panels,
 * OnOpened enables them, and a frame later Open makes the first selection. The panels' buttons
 * call the two click handlers, which read the view model's current crew, check its flags and await
 * the checkout. Results come back to the panels and the bars through the view model's events.
 */
#include "game/features/hangar/crews/shop/CrewsShop.h"

#include "engine/interface/documents/Document.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/features/hangar/crews/shop/DetailsPanels.h"
#include "game/features/hangar/crews/shop/HiringPanels.h"
#include "game/features/hangar/crews/shop/LevelsPanels.h"
#include "game/features/hangar/crews/shop/SelectorItemsContainer.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/Checkout.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/ui/documents/VisualElementEx.h"
#include "game/ui/indicators/DeltaProgressBar.h"
#include "game/ui/messagebox/MessageBox.h"

COMPONENT(Novaru::SubCore::UI::Shops::Crews::CrewsShop, _panels);

namespace Novaru::SubCore::UI::Shops::Crews {

using namespace Core::Crews::CrewsExtensions;
using namespace Global::Messages;
using Core::Crews::CrewKey, Core::Crews::Views::CrewFlags;
using Core::Prices::Common::Price;
using Core::UI::Elements::VisualElementEx::Query;
using engine::On;

engine::SceneObject& CrewsShop::Document() const { return Owner().Get<ui::Document>()->Root(); }

void CrewsShop::Play(Sound sound) { _messageBrokerGlobal->Publish(PlaySoundMessage{sound}); }

// ---- the page

void CrewsShop::OnWake() {
    // The view model is injected only if bound. Without it no panel is attached, and OnOpened
    // closes the page before any panel is enabled.
    if (!_crewsVM) return;
    if (_panels.empty()) AddDefaultPanels();
    for (const auto& panel : _panels) {
        panel->Attach(*this, *_crewsVM);
        // The first selector row among the panels is remembered. There may be none, so each use of
        // it is checked.
        if (!_container) _container = dynamic_cast<SelectorItemsContainer*>(panel.Get());
    }
}

void CrewsShop::AddDefaultPanels() {
    // The panels are enabled in this order, and so built into the document in it.
    _panels = {&Owner().Add<SelectorItemsContainer>(), &Owner().Add<DetailsWithPortraitPanel>(),
               &Owner().Add<InstallationPanel>(), &Owner().Add<LevelsPanel>()};
}

void CrewsShop::OnOpened() {
    if (!_crewsVM) return StayClosed();
    _crewsVM->SetIsSelectionMode(true);
    for (const auto& panel : _panels) panel->Enable();
    // The selector stays hidden until Open has opened the panels in the next frame.
    Query(Document(), "cs-selector").SetActive(false);
    WhileEnabled(_crewsVM->UpdateStateEvent.Add(On<&CrewsShop::UpdateBars>(this)));
    UpdateBars();
    Open();
    _messageBrokerHangar->Publish(ChangeDisplayHangarUnitsMessage{false});
}

engine::Routine CrewsShop::Open() {
    co_await engine::NextFrame();
    for (const auto& panel : _panels) panel->Open();
    Query(Document(), "cs-selector").SetActive(true);
    // FirstSelect picks an entry, which makes its crew current. Without a selector row there is
    // nothing to pick, so the view model is asked for its event directly.
    if (_container) _container->FirstSelect();
    else _crewsVM->SendEvent();
}

void CrewsShop::OnClosed() {
    for (const auto& panel : _panels)
        if (panel) panel->Disable();
    _crewsVM->SetIsSelectionMode(false);
    _messageBrokerHangar->Publish(ChangeDisplayHangarUnitsMessage{true});
}

// ---- the bars

/// Compares the unit as the crew makes it now with the next step: hiring the crew, or its next level.
void CrewsShop::UpdateBars() {
    if (!Shop::CurrentVehicle) return;
    ParameterMaxima::Instance->RecalcMaxStats(Shop::ItemType::All, Shop::ItemType::None);
    const CrewItem* current = _crewsVM->CurrentItem();
    const Core::Crews::CrewInfo* info = current ? current->Info.get() : nullptr;
    const auto record = current ? current->Upgrades : std::nullopt;
    // An owned crew whose service time is over counts as absent now, yet its record still gives
    // the level for the comparison. For a crew that is not owned, both levels are 1, so the bars
    // compare no crew with a crew at level 1.
    const bool isInService = record && !IsServiceTimeOver(*record);
    const int level = record ? GetActualLevel(*record) : 1;
    // The level moves on only for a crew in service below its maximum. For a crew in service at
    // its maximum, both calculations get the same crew and level, so the bars show no gain.
    const int nextLevel = isInService && !IsCrewUpgradedMaximally(*record) ? GetNextActualLevel(*record) : level;

    _calculator->NewCalculationByCurrentUnit(_crewsVM.Find());
    // The first result is taken before the same calculator is filled again with the next step. A
    // null crew stands for the unit without one.
    const auto now = _calculator->FillCrewGains(isInService ? info : nullptr, level).Calculate();
    ParameterMaxima::Instance->CompareOnBars(now, _calculator->FillCrewGains(info, nextLevel).Calculate());
}

// ---- hiring and training

engine::Flow CrewsShop::InstallationPanelClicked() {
    const CrewItem* crew = _crewsVM->CurrentItem();
    // The checkout handles one request at a time here: a click during a running one is dropped, as
    // is one on a crew that is already installed.
    if (_checkout->IsBusy() || !crew || HasAny(crew->Flags, CrewFlags::Installed)) co_return;
    const bool isOwned = HasAny(crew->Flags, CrewFlags::Purchased);
    // The key and the ownership are copied before the first wait, so the install step uses the
    // crew that was clicked even if another is selected meanwhile.
    const CrewKey key = GetCrewKey(crew->Info.get());
    if (co_await HireAndInstall(key, isOwned)) Play(Sound::SoldierInstall);
}

/// The crews are updated once, after both steps, and also if the hangar is left between them.
engine::Task<bool> CrewsShop::HireAndInstall(CrewKey key, bool isOwned) {
    _crewsVM->SetIsIgnoreUpdate(true);
    // Captures the view model and not the page, so that updates are switched on again without
    // going through this object.
    const engine::Finally update([crews = _crewsVM.Find()] { crews->SetIsIgnoreUpdate(false); });
    // An owned crew skips the purchase. Otherwise a failed purchase ends the chain, and nothing is
    // installed.
    co_return (isOwned || co_await BuyRequest()) && co_await InstallRequest(key);
}

/// Hires the current crew, and returns whether that succeeded. A crew without a price cannot be hired.
engine::Task<bool> CrewsShop::BuyRequest() {
    const CrewItem& crew = *_crewsVM->CurrentItem();
    if (HasAny(crew.Flags, CrewFlags::ForVip) && !_checkout->RequireVip()) co_return false;
    const bool isOnSale = HasAny(crew.Flags, CrewFlags::WaitingDiscountEnd);
    // With a price of 500 and a discount price of 300, a crew on sale is bought for 300. If the
    // sale has no discount price, the purchase is refused and does not fall back to 500.
    const std::optional<Price> price = isOnSale ? crew.State.DiscountPrice : crew.State.Price;
    if (!price) co_return false;
    const CrewKey key = GetCrewKey(crew.Info.get());
    const bool isHired = co_await _checkout->Place(_crewsManager->Requests().Buy(key.UnitId, key.CrewId, *price));
    // Played as soon as the hire succeeds, so it is heard even if the installation then fails.
    if (isHired) Play(Sound::Buying);
    co_return isHired;
}

engine::Task<bool> CrewsShop::InstallRequest(CrewKey key) {
    return _checkout->Place(_crewsManager->Requests().Install(key.UnitId, key.CrewId));
}

engine::Flow CrewsShop::LevelsPanelClicked() {
    const CrewItem* crew = _crewsVM->CurrentItem();
    if (_checkout->IsBusy() || !crew || !HasAny(crew->Flags, CrewFlags::Purchased)) co_return;
    if (HasAny(crew->Flags, CrewFlags::UpgradedMaximally)) co_return;
    const CrewKey key = GetCrewKey(crew->Info.get());
    // The current crew's own training is handled before the search below, so a training crew found
    // there is another one.
    if (HasAny(crew->Flags, CrewFlags::WaitingNextLevel)) {
        const std::optional<Price> price = crew->State.DeliveryNextLevelPrice;
        if (price &&
            co_await _checkout->Place(_crewsManager->Requests().DeliverLevelUp(key.UnitId, key.CrewId, *price)))
            Play(Sound::ModuleInstall);
        co_return;
    }
    // While another crew trains, no new training starts: the player reads the message and is then
    // taken to that crew's entry.
    if (const std::optional<int> training = _container ? _container->TryGetHasWaitingNextLevel() : std::nullopt) {
        co_await MessageBox::MessageBox::ShowUntilRead(Localizer::Instance->GetText("WaitForLevelCrew"));
        co_return _container->Select(*training);
    }
    const std::optional<Price> price = crew->State.NextLevelPrice;
    if (price && co_await _checkout->Place(_crewsManager->Requests().LevelUp(key.UnitId, key.CrewId, *price)))
        Play(Sound::Buying);
}

}  // namespace Novaru::SubCore::UI::Shops::Crews
