/*
 * Fills a horizontal selector with the crews that fit the installed unit, and links its selection
 * with the view model's current crew. Entries are added to the selector and to _items together, so
 * one index serves both. A pick passes through the selector to SelectedHandler, which makes that
 * crew current. UpdateState goes the other way and moves the selection without raising the event.
 */
#include "game/features/hangar/crews/shop/SelectorItemsContainer.h"

#include "game/features/hangar/crews/shop/CrewSelectorItem.h"
#include "game/features/hangar/crews/shop/CrewsShop.h"
#include "game/ui/documents/HorizontalSelector.h"

COMPONENT(Novaru::SubCore::UI::Shops::Crews::SelectorItemsContainer, _horizontalSelector, _spriteNameFormat);

namespace Novaru::SubCore::UI::Shops::Crews {

using engine::On;
using enum Core::Crews::Views::CrewFlags;

void SelectorItemsContainer::EnableInternal() {
    if (!_horizontalSelector) _horizontalSelector = &Owner().Add<Core::UI::Elements::HorizontalSelector>();
    _horizontalSelector->Initialize(_crewsShop->Document().Below<ui::ScrollArea>("selector"));
    _horizontalSelector->SelectedEvent.AddOnce(On<&SelectorItemsContainer::SelectedHandler>(this));
    const engine::Template entry = Markup("SelectorItem");
    for (const auto& [id, crew] : _crewsVM->Items()) {
        if (!HasAny(crew->Flags, ForInstalledUnit)) continue;
        // A crew with this flag gets an entry only once it is owned.
        if (HasAny(crew->Flags, HiddenIfNotPurchased) && !HasAny(crew->Flags, Purchased)) continue;
        _items.emplace_back(&_horizontalSelector->AddItem(entry).Owner().Add<CrewSelectorItem>());
        _items.back()->Follow(*crew, _spriteNameFormat);
    }
}

void SelectorItemsContainer::Open() { _horizontalSelector->Enable(); }

void SelectorItemsContainer::DisableInternal() {
    if (_horizontalSelector) _horizontalSelector->Disable();
    // The list is emptied before the entries are released, so the next opening starts with an
    // empty row.
    for (const auto& item : std::exchange(_items, {}))
        if (item) item->Release();
}

std::optional<int> SelectorItemsContainer::FindEntry(CrewFlags flags) const {
    const auto found = std::ranges::find_if(_items, [flags](auto& item) { return HasAny(item->Crew().Flags, flags); });
    // The distance from the start is the selector's index: if the third entry is the first match,
    // the result is 2.
    return found == _items.end() ? std::nullopt : std::optional(int(found - _items.begin()));
}

std::optional<int> SelectorItemsContainer::TryGetHasWaitingNextLevel() const { return FindEntry(WaitingNextLevel); }

// ---- the selection

void SelectorItemsContainer::FirstSelect() {
    // With no entry to select, the view model is given the empty id instead.
    if (_items.empty()) return _crewsVM->SetCurrent(Core::Crews::CrewKey::EMPTY_ID);
    _horizontalSelector->IsAnimationEnabled = false;
    // Index 0 exists here, because an empty row has already returned.
    Select(FindEntry(Selected).value_or(0));
    _horizontalSelector->IsAnimationEnabled = true;
}

void SelectorItemsContainer::Select(int index) {
    // An index past the end is ignored. A negative one is not checked, so callers must pass 0 or
    // more, as the results of FindEntry are.
    if (index < std::ssize(_items)) _horizontalSelector->Select(index);
}

void SelectorItemsContainer::SelectedHandler(int index) {
    _crewsVM->SetCurrent(_items.at(std::size_t(index))->Crew().Info->Id());
    _crewsShop->Play(CrewsShop::Sound::SoldierSelect);
}

/// A change of the profile may make another crew current than the one that the player has picked.
void SelectorItemsContainer::UpdateState(CrewFlags, const CrewState&) {
    // Notifying would run SelectedHandler, which would set the current crew again and play its
    // sound at an update the player did not cause. If no entry is selected, -1 is passed, which is
    // no entry's index.
    _horizontalSelector->SelectWithoutNotify(FindEntry(Selected).value_or(-1));
}

}  // namespace Novaru::SubCore::UI::Shops::Crews
