/*
 * Publishes the same message on showing and on hiding. It is built without arguments, so it
 * doesn't tell which of the two happened.
 */
#include "game/ui/elements/TouchableAreaChanger.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"

COMPONENT(TouchableAreaChanger);

void TouchableAreaChanger::Announce() {
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::TouchableAreaChangedMessage{});
}
