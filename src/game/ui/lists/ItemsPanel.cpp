/*
 * Copies a template under the content parent, lets the behaviour place the copy and then records
 * it in the public list, which the behaviour reads for its layout.
 */
#include "game/ui/lists/ItemsPanel.h"

#include "game/ui/lists/ScrollableItemsBehaviour.h"

COMPONENT(ItemsPanel, _scrollableBehaviour, _parent);

engine::SceneObject& ItemsPanel::Parent() const {
    ui::ScrollArea* area = ScrollableItemsBehaviour().ScrollableArea();
    return area ? area->Content() : *_parent;
}

ScrollableItemsBehaviour& ItemsPanel::ScrollableItemsBehaviour() const { return *_scrollableBehaviour; }

ScrollableItem* ItemsPanel::Create(const engine::SceneObject* model) const {
    // A template without a ScrollableItem is refused before anything is copied.
    if (!model || !model->Get<ScrollableItem>()) return nullptr;
    auto prepare = [model](engine::SceneObject& copy) {
        copy.SetName(model->Name());
        copy.SetActive(true);
    };
    return model->CopyTo(Parent(), prepare).Get<ScrollableItem>();
}

ScrollableItem* ItemsPanel::CreateLotByGivenTemplate(const engine::SceneObject* model) {
    ScrollableItem* item = Create(model);
    if (!item) return nullptr;
    // Must precede the append: the behaviour takes the list's current size as the new item's
    // index, so the reverse order would leave a gap of one place.
    ScrollableItemsBehaviour().PlaceNew(*item);
    ScrollableItems.emplace_back(item);
    return item;
}
