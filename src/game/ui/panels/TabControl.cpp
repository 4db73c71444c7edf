/*
 * Keeps keyed tabs as children of one container, which is the only record of them: a lookup walks
 * the children and compares keys. Adding or removing a tab lays the strip out again. Selection
 * goes through the container's toggle group, whose change callback finds the chosen tab and raises
 * the event with its key.
 */
#include "game/ui/panels/TabControl.h"

#include "game/common/logging/legacy/DT.h"

COMPONENT(TabControl, _tabsContainer, _alignTabsByCenter);

void TabControl::OnInjected() {
    _scrollableArea = Owner().Get<ui::ScrollArea>();
    _toggleButtonGroup = _tabsContainer->Get<ui::ToggleGroup>();
    _toggleButtonGroup->onChange.Add(engine::On<&TabControl::OnGroupChanged>(this));
}

Tab* TabControl::Find(const TabKey& key) const {
    for (auto* child : _tabsContainer->Children())
        if (auto* tab = child->Get<Tab>(); tab && tab->Room() == key) return tab;
    return nullptr;
}

void TabControl::AddTab(int position, Tab& tab) {
    const TabKey& key = tab.Room().value();
    if (Tab* other = Find(key); other && other != &tab)
        throw std::invalid_argument(fmt::format("there is a tab {} already", key.Name()));
    // Must come before the move, because `MoveTabLast` finds only tabs that are already in the
    // container.
    tab.Owner().SetParent(*_tabsContainer, engine::Keep::Local);
    MoveTabLast(key, position);
    LayOut();
}

void TabControl::MoveTabLast(const TabKey& key, int position) {
    if (Tab* tab = Find(key)) tab->Owner().SetIndex(std::size_t(std::max(position, 0)));
}

void TabControl::RemoveTab(const TabKey& key) {
    Tab* tab = Find(key);
    if (!tab) return DT::LogWarning("Cant delete {0} tab, it doesn't exist!", key.Name());
    bool wasChosen = tab->ToggleButton().IsOn();
    // Clears the choice while the toggle still exists. A new one is made only after the tab is
    // destroyed and the strip laid out.
    if (wasChosen) _toggleButtonGroup->SetIndex(-1);
    tab->Owner().DestroyNow();
    LayOut();
    if (wasChosen && !_tabsContainer->Children().empty()) _toggleButtonGroup->SetIndex(0);
}

void TabControl::SwitchTo(const TabKey& key) {
    if (Tab* tab = Find(key)) _toggleButtonGroup->Choose(tab->ToggleButton());
}

void TabControl::LayOut() {
    float length = _tabsContainer->Size().x, spare = _scrollableArea->VisibleLength() - length;
    _scrollableArea->SetContentLength(length);
    glm::vec3 position = _tabsContainer->Position();
    // Half of the unused room: 500 visible and 300 of tabs give 100, while tabs longer than the
    // visible part give 0.
    if (_alignTabsByCenter) position.x = std::max(spare, 0.f) * .5f;
    _tabsContainer->SetPosition(position);
}

void TabControl::OnGroupChanged() {
    ui::Toggle* chosen = _toggleButtonGroup->Chosen();
    Tab* tab = chosen ? chosen->Owner().Get<Tab>() : nullptr;
    // Passes a copy of the key, which stays valid even if a handler removes the tab.
    if (tab && tab->Room()) OnTabChanged.Raise(TabKey(*tab->Room()));
}
