#pragma once
#include "engine/interface/Interface.h"

/// Lowers some pictures on screens of 5:4.
class SpriteHelper : public engine::Component {
protected:
    void OnStart() override;

private:
    engine::Inject<ui::Interface> _interface;
    std::vector<engine::Ref<engine::SceneObject>> _ladies;
};
