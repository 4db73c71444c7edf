/*
 * Keeps the bank's row of kit lots in step with the kits that KitsManager holds. On each hangar
 * timer tick, RecreateKitsIfNeeded compares the kits to show with those already taken into
 * _baseKits and _activeKits, and new ones lead to BuildRow. Removal comes the other way, through
 * the manager's events, which destroy lots at once. The frames in _kitTransforms decide whether
 * the tab and the hangar's button are visible, so they are updated before
 * UpdateKitsTabStateAndButton is called.
 */
#include "game/features/hangar/bank/kits/BankKitsTab.h"

#include "engine/interface/controls/Button.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/logging/legacy/DT.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/bank/kits/models/NewbieKitModel.h"
#include "game/features/hangar/bank/kits/views/KitLot.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/state/config/GameData.h"
#include "game/ui/pages/GUIPager.h"

using BankKits::AbstractKit;
using BankKits::KitLot;
using BankKits::BaseKit::KitsManager;
using engine::On;

COMPONENT(BankKitsTab, _bank, _kitsHangarButton, _baseKitOfferPrefab);

// KitsManager::Instance must be set by the time this runs.
void BankKitsTab::OnWake() {
    KitsManager::Instance->OnModelDelete.Add(On<&BankKitsTab::OnDeleteModel>(this));
    KitsManager::Instance->OnModelUpdate.Add(On<&BankKitsTab::DeleteAllBaseKits>(this));
}

void BankKitsTab::OnBankInitialized() {
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::HangarTimerTickMessage>().Subscribe(
        On<&BankKitsTab::RecreateKitsIfNeeded>(this));
    GUIPager::EnqueueAction(On<&BankKitsTab::ShowKitsIfItsTime>(this));
}

// ---- building the row

bool BankKitsTab::IsNeededToRecreateKits() const {
    for (const auto& [id, kit] : KitsManager::Instance->NewbieKits())
        if (kit->NeedToShow() != _activeKits.contains(id)) return true;
    // The inequality catches both cases: a kit to show that is not yet taken in, and a hidden one
    // that still is.
    return std::ranges::any_of(KitsManager::Instance->BaseKits(), [this](const auto& kit) {
        return kit->NeedToShow() != _baseKits.contains(kit->ItemId());
    });
}

/// Returns how many kits are new.
int BankKitsTab::FillActiveKitsList() {
    // New kits are counted by the growth of the two maps, as setting an id that is already there
    // adds nothing: from 3 kits to 4 gives 1.
    const std::size_t before = _activeKits.size() + _baseKits.size();
    for (const auto& [id, kit] : KitsManager::Instance->NewbieKits())
        if (kit->NeedToShow()) _activeKits.Set(id, kit);
    for (const auto& kit : KitsManager::Instance->BaseKits())
        if (kit->NeedToShow()) _baseKits.Set(kit->ItemId(), kit);
    return int(_activeKits.size() + _baseKits.size() - before);
}

void BankKitsTab::RecreateKitsIfNeeded() {
    // Even with no change here the tab may be empty, because OnDeleteModel removes a lot at once
    // but does not switch tabs.
    if (!IsNeededToRecreateKits()) return LeaveEmptyTab();
    for (const auto& [id, kit] : _activeKits)
        if (GUIPager::ActivePageName() == kit->Page()) GUIPager::ToMainMenu();
    // PlaceLot appends a frame for each kit, including those whose lot exists already. Without the
    // clearing, such a frame would be in the row twice.
    _kitTransforms.clear();
    _kitsSizes.clear();

    if (FillActiveKitsList() > 0) BuildRow();
    UpdateKitsTabStateAndButton();
    LeaveEmptyTab();
}

/// The last kit may run out while the player looks at it. The gold lots are always there.
void BankKitsTab::LeaveEmptyTab() {
    if (!IsActiveKits() && _bank->TabsGroup().Index() == int(Bank::Tab::Kits))
        _bank->OpenBankCustom(int(Bank::Tab::Gold));
}

void BankKitsTab::BuildRow() {
    for (const auto& [id, kit] : _baseKits)
        PlaceLot(kit, _baseKitOfferPrefab, engine::Path(_baseKitOfferPrefab.File()).stem().string());
    for (const auto& [id, kit] : _activeKits) {
        // A kit without a prefab gets no lot but stays in _activeKits, so the error is not logged
        // again at every tick.
        if (const auto prefab = engine::Template::Find(kit->PrefabPath())) PlaceLot(kit, prefab, kit->PrefabName());
        else DT::LogError("Cant create Bank kit lot {0}", kit->PrefabPath());
    }
    Reposition();
}

/// Appends the kit's lot to the row, and makes it if there is none.
void BankKitsTab::PlaceLot(const std::shared_ptr<AbstractKit>& kit, const engine::Template& prefab,
                           const std::string& prefabName) {
    // Lots are matched by the model's address and not by its id, since a reload of the profile can
    // make a new model with the same id.
    auto lot = std::ranges::find_if(_kitsViews, [&](const auto& view) { return view && view->Kit() == kit.get(); });
    if (lot == _kitsViews.end()) {
        engine::SceneObject& frame = prefab.CopyTo(_bank->KitsScrollArea().Content());
        frame.SetName(prefabName);
        lot = _kitsViews.emplace(lot, frame.Get<KitLot>());
    }
    (*lot)->Show(kit);
    _kitTransforms.emplace_back(&(*lot)->Owner());
    _kitsSizes[&(*lot)->Owner()] = (*lot)->Size();
}

void BankKitsTab::Reposition() {
    ui::ScrollArea& area = _bank->KitsScrollArea();
    _bank->FramesReposition(_kitTransforms, area, &_kitsSizes);
    // A row that has shrunk until it fits would otherwise keep its old scroll position.
    if (area.ContentLength() <= area.VisibleLength()) area.SetValue(0);
}

// ---- removing lots

void BankKitsTab::DeleteAllBaseKits() {
    _baseKits.clear();
    // The newbie kits are still on sale, but their lots go too. Forgetting them here makes the
    // next tick see them as missing and build their lots again.
    _activeKits.clear();
    DestroyKitsViews(std::exchange(_kitsViews, {}));
}

void BankKitsTab::OnDeleteModel(const AbstractKit& kit) {
    const auto forget = [&kit](auto& kits) {
        // The id alone is not enough: the entry may already belong to a newer model, which has to
        // stay.
        if (const auto* shown = kits.Find(kit.ItemId()); shown && shown->get() == &kit) kits.erase(kit.ItemId());
    };
    forget(_baseKits);
    forget(_activeKits);
    const auto lot = std::ranges::find_if(_kitsViews, [&](const auto& view) { return view && view->Kit() == &kit; });
    if (lot != _kitsViews.end()) DestroyKitsViews({*lot});
}

void BankKitsTab::DestroyKitsViews(const Lots& lots) {
    for (const auto& lot : lots) {
        if (!lot) continue;
        engine::SceneObject* frame = &lot->Owner();
        // The frame leaves the row before it is destroyed, as Reposition and IsActiveKits go
        // through these frames afterwards.
        std::erase_if(_kitTransforms, [frame](const auto& placed) { return placed.Get() == frame; });
        _kitsSizes.erase(frame);
        frame->Destroy();
    }
    Reposition();
    UpdateKitsTabStateAndButton();
}

// ---- the ways to the tab

bool BankKitsTab::IsActiveKits() const {
    return std::ranges::any_of(_kitTransforms, [](const auto& frame) { return frame && frame->IsActive(); });
}

void BankKitsTab::UpdateKitsTabStateAndButton() {
    const std::vector<ui::Toggle*> tabs = _bank->TabsGroup().Toggles();
    const auto kitsTab = std::size_t(Bank::Tab::Kits);
    // The bank may have fewer tabs than the index of the kits' tab requires.
    if (tabs.size() <= kitsTab) return;
    tabs[kitsTab]->Owner().SetActive(IsActiveKits());
    if (_kitsHangarButton) _kitsHangarButton->SetActive(IsActiveKits());
}

bool BankKitsTab::ItsTimeToShowNewbieKits() const {
    return *_counterForShowingNewbieKitsAfterBattle >= _gameData->newbieKitsAfterBattleShowingRate && IsActiveKits();
}

void BankKitsTab::ShowKitsIfItsTime() {
    // Such a visit is not counted either.
    if (HangarState::Current->isWaitingForSaving) return;
    if (ItsTimeToShowNewbieKits()) {
        HangarController::Instance->Navigation().GoToBank(Bank::Tab::Kits);
        *_counterForShowingNewbieKitsAfterBattle = 0;
    } else {
        // With a rate of 3 and a count of 0, three visits raise the count to 3 and the fourth
        // opens the tab. The count also grows while no kit is on sale, so the tab may then open on
        // the first visit that has one.
        ++*_counterForShowingNewbieKitsAfterBattle;
    }
}
