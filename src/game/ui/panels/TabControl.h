#pragma once
#include "engine/interface/controls/ScrollArea.h"
#include "game/ui/panels/Tab.h"

/// A tab strip with a changing set of tabs, centred while they fit and scrolled otherwise. Its object is a scroll area.
class TabControl : public engine::Component {
public:
    /// Inserts a tab. Throws if its key is missing or already in use.
    void AddTab(int position, Tab& tab);
    void MoveTabLast(const TabKey& key, int position);
    /// Removes a tab. If it was selected, the first remaining tab is selected instead.
    void RemoveTab(const TabKey& key);
    /// Selects the tab with this key; an unknown key is ignored.
    void SwitchTo(const TabKey& key);
    /// The tab with this key, or null.
    Tab* Find(const TabKey& key) const;

    engine::Event<const TabKey&> OnTabChanged;

protected:
    void OnInjected() override;
    void OnReshaped() override { LayOut(); }

private:
    void LayOut();
    void OnGroupChanged();

    engine::Ref<engine::SceneObject> _tabsContainer;  // holds a layout and a toggle group
    bool _alignTabsByCenter = true;
    engine::Ref<ui::ToggleGroup> _toggleButtonGroup;
    engine::Ref<ui::ScrollArea> _scrollableArea;
};
