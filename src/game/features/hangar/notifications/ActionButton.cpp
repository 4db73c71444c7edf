/*
 * Turns the JSON of a notification's button into typed values and back. An ActionButton parses its
 * kind and its nested Action, and the Action fills the shop or the bank target only when it leads
 * to that page.
 */
#include "game/features/hangar/notifications/ActionButton.h"

#include "engine/text/Strings.h"

namespace Novaru::Notifications::Models {
using engine::Json;
using engine::NameOf;

namespace {
template <class Enum> Enum NamedOrFirst(const Json& name) {
    return engine::FromNameIgnoringCase<Enum>(name.StringOr("")).value_or(Enum{});
}
}  // namespace

Action::Action(const Json& data) : Type(NamedOrFirst<Models::Type>(data["type"])), Value(data["value"].StringOr("")) {
    // For a URL, `Location` keeps its default and carries no meaning. {"type": "Page", "location":
    // "Bank", "tab": "Vip", "value": "x"} fills only BankTabAction, with {Vip, "x"}.
    if (Type != Models::Type::Page) return;
    Location = NamedOrFirst<Page>(data["location"]);
    if (Location == Page::Shop) ShopTabAction = {NamedOrFirst<ShopTab>(data["tab"]), Value};
    if (Location == Page::Bank) BankTabAction = {NamedOrFirst<::Bank::Tab>(data["tab"]), Value};
}

Json Action::ToJson() const {
    Json data = Json::Object({{"type", NameOf(Type)}, {"value", Value}});
    if (Type == Models::Type::Page) data.Set("location", NameOf(Location));
    // The constructor fills at most one of the two targets, so "tab" is written once at most.
    if (ShopTabAction) data.Set("tab", NameOf(ShopTabAction->Tab));
    if (BankTabAction) data.Set("tab", NameOf(BankTabAction->Tab));
    return data;
}

ActionButton::ActionButton(const Json& data)
    : Button(NamedOrFirst<Models::Button>(data["button"])), Action(data["action"]) {}

Json ActionButton::ToJson() const { return Json::Object({{"button", NameOf(Button)}, {"action", Action.ToJson()}}); }
}  // namespace Novaru::Notifications::Models
