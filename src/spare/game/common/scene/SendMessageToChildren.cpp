#include "game/common/scene/SendMessageToChildren.h"

COMPONENT(SendMessageToChildren, _methodName);

void SendMessageToChildren::OnEnabled() {
    for (engine::Component* component : std::vector(Owner().Components())) engine::CallByName(*component, _methodName);
}
