/*
 * Turns the options' "DonateCatalog" into products keyed by id. ReadProductCatalog constructs a
 * NovaruProduct from each entry and then adds it to the catalogue. The constructor reads the
 * fields, has ReadAliases gather the product's id in each store, and falls back to default values
 * for the type and the purchase kind.
 */
#include "game/state/catalogue/products/NovaruProduct.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"
#include "game/state/config/OptionRecords.h"

using Novaru::Core::Analysis::Log;
using Novaru::Core::Enums::Store;

namespace Novaru::Core::Bank::Common {
namespace {

// Market names are matched exactly, including the capital in "ruStore".
const std::map<std::string, Store> STORES_BY_MARKET{
    {"google", Store::GooglePlay},     {"appstore_mac", Store::MacAppStore}, {"appstore", Store::AppleAppStore},
    {"winstore", Store::WindowsStore}, {"amazon", Store::AmazonApps},        {"udp", Store::UDPStore},
    {"ruStore", Store::RuStore}};

std::map<Store, std::string> ReadAliases(const engine::Json& list) {
    std::map<Store, std::string> aliases;
    for (const engine::Json& element : list.Items()) {
        const JsonPrefs prefs(element);
        const auto store = STORES_BY_MARKET.find(prefs.ValueString("market"));
        const std::string alias = prefs.ValueString("alias");
        // An unknown market or an empty alias drops just this element, without a log line.
        if (store == STORES_BY_MARKET.end() || alias.empty()) continue;
        // The first alias of a store wins: after "a" and then "b" for "google", GooglePlay keeps
        // "a", and the error names "b".
        if (!aliases.emplace(store->second, alias).second)
            Log::Error(fmt::format("Duplicate alias found: {0} => {1}", alias, engine::NameOf(store->second)), true);
    }
    return aliases;
}

}  // namespace

// A product without a "type" counts as Silver, and an "iapType" outside the known kinds becomes
// Consumable. The prices are optional; BankData counts a missing Price or BonusPrice as 0.
NovaruProduct::NovaruProduct(const JsonPrefs& prefs)
    : ID(prefs.ValueString("id")),
      IDInt(prefs.ValueInt("idInt")),
      Type(CollectionExtensions::ExtractOrDefault(prefs.GetDataAsDictionary(), "type", ProductType::Silver)),
      Title(prefs.ValueString("title")),
      SpriteName(prefs.ValueString("spriteName")),
      Aliases(ReadAliases(prefs.ValueObjectList("aliases"))),
      IAPProductType(
          engine::FromNumber<StoreProductKind>(prefs.ValueInt("iapType")).value_or(StoreProductKind::Consumable)),
      VIPSeconds(prefs.ValueInt("vipSeconds")),
      TrialInSeconds(prefs.ValueInt("trialVipSeconds")),
      Price(prefs.ValuePrice("price")),
      BonusPrice(prefs.ValuePrice("bonusPrice")),
      TrialPrice(prefs.ValuePrice("trialPrice")),
      ShowBonusPrice(prefs.ValueBool("showBonusPrice")),
      CostForPlayer(prefs.ValueDouble("costForPlayer")),
      IsActive(prefs.ValueBool("isActive")),
      Animated(prefs.ValueBool("animated")),
      ForCash(prefs.ValueBool("forCash")),
      Currency(prefs.ValueString("currency")) {}

ProductCatalog ReadProductCatalog(const JsonPrefs& options) {
    ProductCatalog catalog;
    Engine::ForEachEntry(options, "DonateCatalog", [&](const engine::Json& entry) {
        // The braces matter: with parentheses this line would declare a function that takes a
        // JsonPrefs named entry.
        const NovaruProduct product{JsonPrefs(entry)};
        // The id becomes the catalogue's key and later identifies the bank's lot, so an empty one
        // is rejected before it is added.
        if (product.ID.empty()) throw Engine::OptionsError("the product has no id");
        Engine::AddUnique(catalog, product.ID, product);
    });
    return catalog;
}

}  // namespace Novaru::Core::Bank::Common
