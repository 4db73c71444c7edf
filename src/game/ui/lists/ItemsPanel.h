#pragma once
#include "game/ui/lists/ScrollableItem.h"

class ScrollableItemsBehaviour;

/// Makes items from templates, and has its behaviour place them in the order of their making.
class ItemsPanel : public engine::Component {
public:
    /// Where the items lie: in the scroll area, if there is one.
    virtual engine::SceneObject& Parent() const;
    virtual ::ScrollableItemsBehaviour& ScrollableItemsBehaviour() const;
    /// None without a template.
    virtual ScrollableItem* CreateLotByGivenTemplate(const engine::SceneObject* model);

    std::vector<engine::Ref<ScrollableItem>> ScrollableItems;

protected:
    ScrollableItem* Create(const engine::SceneObject* model) const;

private:
    engine::Ref<::ScrollableItemsBehaviour> _scrollableBehaviour;
    engine::OptionalRef<engine::SceneObject> _parent;
};
