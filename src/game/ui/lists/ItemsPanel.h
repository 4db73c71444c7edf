#pragma once
#include "game/ui/lists/ScrollableItem.h"

class ScrollableItemsBehaviour;

/// Creates list items from templates; its behaviour lays them out in the order of creation.
class ItemsPanel : public engine::Component {
public:
    /// The parent of the items: the scroll area's content, if there is a scroll area.
    virtual engine::SceneObject& Parent() const;
    virtual ::ScrollableItemsBehaviour& ScrollableItemsBehaviour() const;
    /// Creates an item from the template; returns null if the template is null.
    virtual ScrollableItem* CreateLotByGivenTemplate(const engine::SceneObject* model);

    std::vector<engine::Ref<ScrollableItem>> ScrollableItems;

protected:
    ScrollableItem* Create(const engine::SceneObject* model) const;

private:
    engine::Ref<::ScrollableItemsBehaviour> _scrollableBehaviour;
    engine::OptionalRef<engine::SceneObject> _parent;
};
