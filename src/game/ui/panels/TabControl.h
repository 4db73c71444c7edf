#pragma once
#include "engine/interface/controls/ScrollArea.h"
#include "game/ui/panels/Tab.h"

/// A strip of tabs that come and go: centred while they fit, scrolled when they do not. Its object is a scroll area.
class TabControl : public engine::Component {
public:
    /// Throws if the tab has no key, or one that is there already.
    void AddTab(int position, Tab& tab);
    void MoveTabLast(const TabKey& key, int position);
    /// If it was the chosen one, the first of the others takes over.
    void RemoveTab(const TabKey& key);
    /// A key without a tab changes nothing.
    void SwitchTo(const TabKey& key);
    /// None if there is no such tab.
    Tab* Find(const TabKey& key) const;

    engine::Event<const TabKey&> OnTabChanged;

protected:
    void OnInjected() override;
    void OnReshaped() override { LayOut(); }

private:
    void LayOut();
    void OnGroupChanged();

    engine::Ref<engine::SceneObject> _tabsContainer;  // a layout and a toggle group
    bool _alignTabsByCenter = true;
    engine::Ref<ui::ToggleGroup> _toggleButtonGroup;
    engine::Ref<ui::ScrollArea> _scrollableArea;
};
