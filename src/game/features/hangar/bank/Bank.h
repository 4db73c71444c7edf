#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/prices/Price.h"

namespace ui {
class ToggleGroup;
}

/// The page on which gold, silver, VIP time and kits are bought.
class Bank : public engine::Component {
public:
    NAMED_ENUM_MEMBER(Tab, int, Silver, Gold, Vip, Kits)

    /// The current instance; null outside the hangar.
    static inline engine::Ref<Bank> Instance;

    static bool IsReady() { return Instance && Instance->isInitialized; }
    /// Opens the bank on a tab. With `voiceRequired`, the announcer says that the player lacks money.
    static void Open(ui::ToggleGroup& currencyTabs, Tab tab, bool addToHistory, bool voiceRequired);
    /// Returns the tab that sells the currency, and plays the common click sound.
    static Tab CurrencyToTab(Novaru::Core::Prices::Common::PriceCurrency currency,
                             Novaru::Exchange::IMessageBrokerGlobal& broker);

    bool isInitialized = false;
};
