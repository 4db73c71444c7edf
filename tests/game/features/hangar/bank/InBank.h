#pragma once
#include "../lobby/InHangar.h"
#include "game/ui/messagebox/MessageBox.h"

/// A veteran's game, with control over the stand-in store.
struct InBank : InHangar {
    static constexpr auto VALIDATE = "/billing/rustore/purchase/validate";

    InBank() { Veteran(); }

    /// An empty fault makes the operation work again.
    void SetStoreFault(std::string_view operation, std::string_view fault) {
        settings.LayOver(
            engine::Json::Parse(fmt::format(R"({{"store":{{"faults":{{"{}":"{}"}}}}}})", operation, fault)));
    }
    void BuyGold() { Take("--click btnBank --click novaru.550_gold --click btnStorePay --wait 2"); }
    bool Shows(std::string_view line) {
        return std::ranges::any_of(Read(), [line](const std::string& each) { return each.contains(line); });
    }
    static bool HasMessage() { return Novaru::MessageBox::MessageBox::IsShown(); }
};
