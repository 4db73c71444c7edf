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

    /// None outside the hangar.
    static inline engine::Ref<Bank> Instance;

    static bool IsReady() { return Instance && Instance->isInitialized; }
    /// Shows its page. The voice says that the money is short.
    static void Open(ui::ToggleGroup& currencyTabs, Tab tab, bool addToHistory, bool voiceRequired);
    /// Also plays the common click.
    static Tab CurrencyToTab(Novaru::Core::Prices::Common::PriceCurrency currency,
                             Novaru::Exchange::IMessageBrokerGlobal& broker);

    bool isInitialized = false;
};
