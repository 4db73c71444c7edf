#include "engine/Engine.h"
#include "game/common/scene/MiscTools.h"

/// Switches off the objects that are meant for the store of another build.
class AndroidMarket : public engine::Component {
protected:
    void OnStart() override { MiscTools::SetObjectsActivity(_amazonObjects, false); }

private:
    MiscTools::Objects _amazonObjects, _googlePlayObjects;
};

/// Marks the object that stands for links into the game.
class DeepLinks : public engine::Component {};

COMPONENT(AndroidMarket, _amazonObjects, _googlePlayObjects);
COMPONENT(DeepLinks);
