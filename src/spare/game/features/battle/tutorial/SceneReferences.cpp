#include "engine/Engine.h"
#include "engine/interface/controls/TouchItem.h"

/// Names the two collections that a scene takes its images from.
class SpriteCollectionsRefs : public engine::Component {
public:
    const std::string& MarrowgateSpriteCollection() const { return _marrowgateSpriteCollection; }
    const std::string& UniversalSpriteCollection() const { return _uiversalSpriteCollection; }

private:
    std::string _marrowgateSpriteCollection, _uiversalSpriteCollection;
};

/// Links a button with its twin that shows while it is not activated.
class SimulateClick : public engine::Component {
public:
    engine::Ref<ui::TouchItem> Item, nonActivatedItem;
};

COMPONENT(SpriteCollectionsRefs, _marrowgateSpriteCollection, _uiversalSpriteCollection);
COMPONENT(SimulateClick, Item, nonActivatedItem);
