#include "game/features/hangar/bank/Bank.h"

#include "engine/interface/Ui.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/ui/pages/GUIPager.h"

using Novaru::Core::Analysis::Log;
using Novaru::Core::Prices::Common::PriceCurrency;
using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(Bank);

void Bank::Open(ui::ToggleGroup& currencyTabs, Tab tab, bool addToHistory, bool voiceRequired) {
    PageOptions options{.AddToHistory = addToHistory, .ShowBlackAlphaLayer = true};
    if (voiceRequired) options.VoiceEventId = int(VoiceEventKey::NotEnoughMoney);
    GUIPager::SetActivePage("Bank", options);
    currencyTabs.SetIndex(int(tab));
}

Bank::Tab Bank::CurrencyToTab(PriceCurrency currency, Novaru::Exchange::IMessageBrokerGlobal& broker) {
    broker.Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    if (currency == PriceCurrency::Silver) return Tab::Silver;
    if (currency != PriceCurrency::Gold) Log::Error("Unknown currency!");
    return Tab::Gold;
}
