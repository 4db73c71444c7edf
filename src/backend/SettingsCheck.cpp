/*
 * Checks settings and the options made from them, and throws an error that names the place at
 * fault. RequireNamesOf and RequireKindsOf compare settings with a model, the first on one level
 * and the second down through objects and lists. RequireDistinct and RequirePlayable look at the
 * options themselves: the one for repeated keys, the other through the eyes of a new player's
 * account.
 */
#include "backend/SettingsCheck.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "backend/Call.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"

namespace backend {

using engine::FromName;
using engine::Json;

namespace {

/// Integers and other numbers are alike.
std::string_view KindOf(const Json& value) {
    if (value.IsBool()) return "true or false";
    if (value.IsNumber()) return "a number";
    if (value.IsString()) return "a text";
    // Null would end up as an object here, so RequireKindsOf sorts it out before asking.
    return value.IsArray() ? "a list" : "an object";
}

/// A list of the options that clients read into a table by this key.
struct KeyedList {
    const char *section, *list, *key;
};
// An empty list name means that the section is itself the list, as with "DailyBonus".
constexpr KeyedList KEYED_LISTS[] = {{"TanksData", "tanks", "id"},
                                     {"TanksData", "consumables", "id"},
                                     {"TanksData", "nonConsumables", "id"},
                                     {"TanksData", "kits", "id"},
                                     {"TanksData", "decorations", "id"},
                                     {"BonusesData", "amountDividers", "tankGroupDelta"},
                                     {"DailyBonus", "", "day"},
                                     {"DonateCatalog", "", "id"}};

void RequireDistinct(const Json& list, const char* key, const std::string& name, auto&& counts) {
    std::set<std::string> known;
    for (const Json& item : list.Items())
        if (counts(item[key]) && !known.insert(item[key].ToText()).second)
            throw std::runtime_error(fmt::format("{} has two items with the {} {}, so that players would find no maps",
                                                 name, key, item[key].ToText()));
}

/// One item with the members of all.
Json ModelItem(const Json& list) {
    // Members that only some items have get a kind this way, too: {"id": 1} and {"id": 2, "price":
    // 5} make a model with both "id" and "price".
    Json item = list[0];
    for (const Json& other : list.Items())
        if (item.IsObject() && other.IsObject()) item.Merge(other);
    return item;
}

}  // namespace

void RequireNamesOf(const Json& model, const Json& settings, const std::string& name) {
    // Looks at the top level only; names further down are not compared.
    for (const auto& [key, value] : settings.Members())
        if (!model.Has(key)) throw std::runtime_error(fmt::format("the settings' \"{}\" has no \"{}\"", name, key));
}

void RequireKindsOf(const Json& model, const Json& settings, const std::string& name) {
    // Also ends the descent at members that the model lacks, whose kind is therefore free.
    if (model.IsNull() || settings.IsNull()) return;
    if (KindOf(model) != KindOf(settings)) throw std::runtime_error(fmt::format("{} needs {}", name, KindOf(model)));
    for (const auto& [key, value] : settings.Members())
        RequireKindsOf(model[key], value, fmt::format("{}.{}", name, key));
    if (!settings.IsArray()) return;
    const Json item = ModelItem(model);
    // Each item is held against the merged one, not against the one at its index, so the settings'
    // list may be longer than the model's. The path grows on the way, as in
    // "server.options.Maps[2].mapLevel".
    for (std::size_t index = 0; index < settings.Size(); ++index)
        RequireKindsOf(item, settings[index], fmt::format("{}[{}]", name, index));
}

void RequireDistinct(const Json& options) {
    for (const auto& [section, list, key] : KEYED_LISTS) {
        const bool isSection = std::string_view(list).empty();
        RequireDistinct(isSection ? options[section] : options[section][list], key,
                        fmt::format("server.options.{}{}{}", section, isSection ? "" : ".", list),
                        [](const Json&) { return true; });
    }
    // A second pass over the consumables, by another key: a "prefabName" has to be unique only if
    // MiscGameItem has that name.
    RequireDistinct(options["TanksData"]["consumables"], "prefabName", "server.options.TanksData.consumables",
                    [](const Json& item) {  // of the others there may be several
                        return FromName<ConsumableCatalog::MiscGameItem>(item.StringOr("")).has_value();
                    });
}

void RequirePlayable(World& world) {
    // Made only for this check and not added to the world's accounts.
    const Account newcomer{.profile = world.accounts.StarterProfile()};
    const Json& soldier = newcomer.profile["CurrentTank"];
    // The soldier must be both in the catalogue and among the newcomer's own units; either alone
    // is not enough.
    if (FindById(world.options["TanksData"]["tanks"], soldier).IsNull() ||
        !newcomer.profile["Rozar"].Has(soldier.ToText()))
        throw std::runtime_error(
            "a new player has no soldier: \"TanksData.tanks\" needs the one that his \"CurrentTank\" names");

    // Asks Purse, so that the check uses the same curve as the game; no experience gives level 1.
    const int level = Call(world, newcomer).purse.Level();
    const auto isOpen = [&](const Json& map) {
        // A map without "isEnabled" counts as closed, one without "mapLevel" as open to each
        // level.
        return map["isEnabled"].BoolOr(false) && map["mapLevel"].IntegerOr(0) <= level;
    };
    if (std::ranges::none_of(world.options["Maps"].Items(), isOpen))
        throw std::runtime_error(
            "no map is open to a new player: \"Maps\" needs one that is enabled and has his level");
}

}  // namespace backend
