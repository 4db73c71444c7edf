#include "engine/Engine.h"

/// The first of its kind in a run survives all scene loads; later ones destroy themselves.
class IndestructibleObject : public engine::Component {
protected:
    void OnWake() override;

private:
    static inline engine::PerRun<bool> _isInstantiated;
};

COMPONENT(IndestructibleObject);

void IndestructibleObject::OnWake() {
    if (std::exchange(*_isInstantiated, true)) Owner().Destroy();
    else Owner().SetParent(engine::Scenes::Current().Survivors());
}
