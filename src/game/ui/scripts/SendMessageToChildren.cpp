/*
 * On enabling, calls a configured method by name on its own object's components, using a copied
 * list.
 */
#include "game/ui/scripts/SendMessageToChildren.h"

COMPONENT(SendMessageToChildren, _methodName);

void SendMessageToChildren::OnEnabled() {
    for (engine::Component* component : std::vector(Owner().Components())) engine::CallByName(*component, _methodName);
}
