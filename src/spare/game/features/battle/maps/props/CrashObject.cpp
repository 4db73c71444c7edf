#include "engine/Engine.h"

/// Swaps a prop for its wreck, when an animation or a button asks for it.
class CrashObject : public engine::Component {
public:
    void Crash() {
        _crashVersion->SetActive(true);
        _defaultVersion->SetActive(false);
    }

private:
    engine::Ref<engine::SceneObject> _defaultVersion, _crashVersion;
};

COMPONENT(CrashObject, _defaultVersion, _crashVersion, Crash);
