#pragma once
#include "game/ui/lists/ItemsPanel.h"

/// An items panel whose items are all copies of one template.
class SimpleItemsPanel : public ItemsPanel {
public:
    template <class T> T* CreateItem() {
        ScrollableItem* item = CreateLotByGivenTemplate(_lotTemplate.Get());
        return item ? item->Owner().Get<T>() : nullptr;
    }

private:
    engine::Ref<engine::SceneObject> _lotTemplate;
};
