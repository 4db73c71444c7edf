#pragma once
#include "engine/Engine.h"

/// A part of the battle's interface that is shown and hidden as a whole.
class InterfaceModuleBase : public engine::Component {
public:
    virtual void SetActive(bool isShown) { _wrapper->SetActive(isShown); }

protected:
    engine::Ref<engine::SceneObject> _wrapper;
};
