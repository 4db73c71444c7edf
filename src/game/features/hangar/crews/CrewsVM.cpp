#include "game/features/hangar/crews/CrewsVM.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/config/GameData.h"
#include "game/state/config/sections/shops/CrewsGroup.h"

namespace Novaru::Core::Crews::Views {

using namespace Core::Messages;
using namespace Global::Messages;
using engine::On;

void CrewsVM::Initialize() {
    Instance = this;
    UpdateStateEvent.Add(On<&CrewsVM::UpdateStateHandler>(this));
    for (const auto& info : _crewsManager->Data()->SortedByPosition)
        _items.Set(info->Id(), std::make_unique<Item>(*this, info));
    UpdateItems();
    _isActive = true;
    SetCurrent(InstalledCrewId());
    _crewsManager->TickEvent.Add(On<&CrewsVM::TickHandler>(this));
    _messageBrokerGlobal->Receive<ProfileChangeMessage>().Subscribe(On<&CrewsVM::ProfileChangeHandler>(this));
    _messageBrokerGlobal->Receive<ApplyLoadedDataMessage>().Subscribe(On<&CrewsVM::ProfileChangeHandler>(this));
}

void CrewsVM::Dispose() {
    _isActive = false;
    Instance = nullptr;
}

// ---- the items

const CrewsVM::Item* CrewsVM::InstalledItem() const {
    for (const auto& [id, item] : _items)
        if (HasAny(item->Flags, CrewFlags::Installed)) return item.get();
    return nullptr;
}

int CrewsVM::InstalledCrewId() const { return InstalledItem() ? InstalledItem()->Info->Id() : CrewKey::EMPTY_ID; }

const CrewInfo* CrewsVM::GetTutorialInfo() const { return CrewsExtensions::FindInfo(GameData::TUTORIAL_CREW_ID).get(); }

int CrewsVM::CountDiscounts() const {
    return int(std::ranges::count_if(
        _items, [](const auto& entry) { return HasAny(entry.second->Flags, CrewFlags::WaitingDiscountEnd); }));
}

void CrewsVM::SetDiscountsCount(int count) {
    if (std::exchange(_discountsCount, count) != count) DiscountsChangeEvent.Raise();
}

void CrewsVM::UpdateItems() {
    for (const auto& [id, item] : _items) {
        item->Upgrades = _crewsManager->Profile().TryGetUpgrade(CrewsExtensions::GetCrewKey(item->Info.get()));
        item->Update();
    }
    SetDiscountsCount(CountDiscounts());
}

void CrewsVM::SetIsIgnoreUpdate(bool isIgnoreUpdate) {
    if (std::exchange(_isIgnoreUpdate, isIgnoreUpdate) == isIgnoreUpdate || isIgnoreUpdate) return;
    UpdateItems();
    if (!_isSelectionMode) MakeCurrent(InstalledCrewId());  // the player has left the shop during the purchase
}

void CrewsVM::ProfileChangeHandler() {
    CrewsManager::ProfileProxy& profile = _crewsManager->Profile();
    const bool haveUnitsChanged = profile.InstallUnitState().IsChanged() || profile.UnitsState().IsChanged();
    if (_isIgnoreUpdate || !(haveUnitsChanged || profile.CrewsState().IsChanged())) return;
    UpdateItems();
    if (haveUnitsChanged) SetCurrent(InstalledCrewId());
    else if (!_isSelectionMode) MakeCurrent(InstalledCrewId());  // an expired crew may be back in service
}

void CrewsVM::TickHandler(GameTimeStamp currentTimeStamp) {
    if (_isIgnoreUpdate) return;
    for (const auto& [id, item] : _items) item->Tick(currentTimeStamp);
    SetDiscountsCount(CountDiscounts());
}

// ---- the current item

void CrewsVM::SetCurrent(int crewId) {
    if (!_isActive) return;
    const auto* found = _items.Find(crewId);
    Item* const next = found ? found->get() : nullptr;
    Item* const previous = std::exchange(_currentItem, next);
    if (_isSelectionMode) _selectedCrewId = next ? crewId : CrewKey::EMPTY_ID;
    if (previous) Remove(previous->Flags, CrewFlags::Selected);
    if (next) {
        next->Flags = CrewFlags::Selected;
        engine::Guard(*this, "SetCurrent", [next] { next->Update(); });
    } else if (previous) {
        SendEvent();
    }
}

void CrewsVM::MakeCurrent(int crewId) {
    if (!_currentItem || _currentItem->Info->Id() != crewId) SetCurrent(crewId);
}

void CrewsVM::SetIsSelectionMode(bool isSelectionMode) {
    if (!_isActive || std::exchange(_isSelectionMode, isSelectionMode) == isSelectionMode) return;
    if (isSelectionMode && !_isIgnoreUpdate) UpdateItems();  // the player's level may have unlocked a crew
    if (!isSelectionMode || InstalledItem()) MakeCurrent(InstalledCrewId());
    else if (_selectedCrewId != CrewKey::EMPTY_ID) MakeCurrent(_selectedCrewId);
    else if (!_items.empty()) MakeCurrent(_items.begin()->first);
}

void CrewsVM::SendEvent() {
    if (!_isActive) return;
    if (_currentItem) UpdateStateEvent.Raise(_currentItem->Flags, _currentItem->State);
    else UpdateStateEvent.Raise(CrewFlags::None, CrewState());
}

void CrewsVM::UpdateStateHandler(CrewFlags flags) {
    if (!_isSelectionMode && _currentItem && !HasAny(flags, CrewFlags::Installed)) SetCurrent(CrewKey::EMPTY_ID);
}

}  // namespace Novaru::Core::Crews::Views
