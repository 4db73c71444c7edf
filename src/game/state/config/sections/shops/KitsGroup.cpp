/*
 * Reads the bank's kits from their section in two ways. Newbie and Pro kits are built by Factory
 * and kept by type and item id, while base kits form a plain list. TakePrefs replaces both
 * collections whole, so kits gone from the options do not linger.
 */
#include "game/state/config/sections/shops/KitsGroup.h"

#include "game/state/catalogue/kits/Factory.h"
#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

using namespace BankKits::Common;

namespace {

void ParseKeyAddToDict(const JsonPrefs& section, KitsType type, std::map<KitsType, KitsGroup::KitsById>& kits) {
    const std::string_view key = engine::NameOf(type);
    for (const auto& [name, value] : section.ValueObjectDict(key).Members()) {
        ReadAt(fmt::format("{}/{}", key, name), [&] {
            const std::shared_ptr<const KitCommon> kit = Factory::Get(type, name, value);
            // Leaving before kits[type] is touched keeps a type without kits out of the map, since
            // operator[] would create its entry.
            if (!kit) return;
            // The item id becomes the key below, so a kit cannot be stored without one.
            if (kit->ItemID.empty()) throw OptionsError("'itemId' is missing");
            AddUnique(kits[type], kit->ItemID, kit);
        });
    }
}

std::map<KitsType, KitsGroup::KitsById> GetDictionaryOrEmpty(const JsonPrefs& section) {
    std::map<KitsType, KitsGroup::KitsById> kits;
    for (KitsType type : {KitsType::Newbie, KitsType::Pro}) ParseKeyAddToDict(section, type, kits);
    return kits;
}

std::vector<BaseKitModelCommon> GetBaseKitsListOrEmpty(const JsonPrefs& section) {
    std::vector<BaseKitModelCommon> kits;
    ForEachEntry(section, "Base", [&](const engine::Json& entry) {
        // Each base kit gets the same id, which is why they are kept in a list and not by id. An
        // entry without members adds no kit.
        if (!entry.Members().empty()) kits.emplace_back(KitsType::Base, "novaru.base_kit", nullptr).RefreshData(entry);
    });
    return kits;
}

}  // namespace

bool KitsGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    // The kits and timings of an earlier answer stay as they were.
    if (!section) return false;
    NewbieKitsAfterBattleShowingRate = section->ValueInt("kitsAfterBattleShowingRate");
    OffersCooldown = section->ValueInt("offersCooldown");
    OffersCycle = section->ValueInt("offersCycle");
    NewbieDuration = section->ValueInt("newbieDuration");
    NewbieCooldown = section->ValueInt("newbieCooldown");
    BankKits = GetDictionaryOrEmpty(*section);
    BaseKits = GetBaseKitsListOrEmpty(*section);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
