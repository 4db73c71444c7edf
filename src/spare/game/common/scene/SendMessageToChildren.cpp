#include "engine/Engine.h"

/// Each time that it is enabled, calls a method by name on those components of its own object that have it.
class SendMessageToChildren : public engine::Component {
protected:
    void OnEnabled() override {
        for (engine::Component* component : std::vector(Owner().Components()))
            engine::CallByName(*component, _methodName);
    }

private:
    std::string _methodName;
};

COMPONENT(SendMessageToChildren, _methodName);
