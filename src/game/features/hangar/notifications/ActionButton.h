#pragma once

#include <optional>
#include <string>

#include "engine/core/Enum.h"
#include "engine/data/Json.h"
#include "game/features/hangar/bank/Bank.h"

/// The buttons of a server's notification. A missing or unknown name is parsed as the first value of its enumeration.
namespace Novaru::Notifications::Models {
NAMED_ENUM(Button, int, OK, Close, Acquire, Action)
NAMED_ENUM(Type, int, URL, Page)
NAMED_ENUM(Page, int, Shop, Bank, Map)
NAMED_ENUM(ShopTab, int, Tank, Camouflage, Decal)

/// A shop, and the id of the item to select there.
struct ShopTabAction {
    ShopTab Tab;
    std::string Value;
};

/// A tab of the bank, and the id of the product to scroll to.
struct BankTabAction {
    ::Bank::Tab Tab;
    std::string Value;
};

/// Where an "Action" button leads.
struct Action {
    explicit Action(const engine::Json& data);
    engine::Json ToJson() const;

    Models::Type Type;
    std::string Value;
    Page Location = Page::Shop;
    std::optional<Models::ShopTabAction> ShopTabAction;
    std::optional<Models::BankTabAction> BankTabAction;
};

/// The description of one button of a notification.
struct ActionButton {
    explicit ActionButton(const engine::Json& data);
    engine::Json ToJson() const;

    Models::Button Button;
    Models::Action Action;
};
}  // namespace Novaru::Notifications::Models
