#pragma once
#include "game/features/hangar/crews/shop/CrewsPanel.h"

namespace Novaru::Core::UI::Elements {
class HorizontalSelector;
}

namespace Novaru::SubCore::UI::Shops::Crews {

class CrewSelectorItem;

/// The row of the crews that fit the installed unit. Its markup is that of one entry.
class SelectorItemsContainer : public CrewsPanel {
public:
    void Open() override;
    /// Selects the current crew's entry, or else the first, without an animation.
    void FirstSelect();
    void Select(int index);
    /// The index of the first entry whose crew is training.
    std::optional<int> TryGetHasWaitingNextLevel() const;

protected:
    void EnableInternal() override;
    void DisableInternal() override;
    void UpdateState(CrewFlags flags, const CrewState& state) override;

private:
    std::optional<int> FindEntry(CrewFlags flags) const;
    void SelectedHandler(int index);

    engine::OptionalRef<Core::UI::Elements::HorizontalSelector> _horizontalSelector;  // without one, a default one
    std::string _spriteNameFormat = "crew_preview_{0:00}@1x";
    std::vector<engine::Ref<CrewSelectorItem>> _items;
};

}  // namespace Novaru::SubCore::UI::Shops::Crews
