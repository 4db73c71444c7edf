#include "game/ui/elements/TouchableAreaChanger.h"

#include "game/exchange/MessageBrokers.h"
#include "game/exchange/messages/HangarMessages.h"

COMPONENT(TouchableAreaChanger);

void TouchableAreaChanger::Announce() {
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::TouchableAreaChangedMessage{});
}
