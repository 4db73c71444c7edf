/*
 * Holds what is fitted to a unit and what it rents, and converts both to and from JSON.
 * FromDictionary goes through the constructor and Init, then adds the rentals and the crew. The
 * fitted ids are stored unchecked; CamouflageId and DecalId compare them with the owned lists on
 * each call, and ToDictionary writes what these two return. An id therefore takes effect only
 * while its rental is in the list.
 */
#include "game/state/profile/VehicleUpgrades.h"

#include "engine/data/JsonText.h"
#include "engine/text/Format.h"
#include "game/common/data/JsonConversion.h"
#include "game/common/data/JsonPrefs.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/units/VehicleInfo.h"

using namespace Novaru::Core::UnitsData::Common;
using engine::Json;

namespace {

// The pointer leads into the vector, so it must not be kept across a purchase or a removal.
template <class Purchase> const Purchase* FindById(const std::vector<Purchase>& purchases, int id) {
    const auto found = std::ranges::find(purchases, id, &Purchase::Id);
    return found == purchases.end() ? nullptr : &*found;
}

template <class Purchase> std::vector<Purchase> ReadPurchases(const Json& list) {
    std::vector<Purchase> purchases;
    // Entries that are not objects are skipped, so a list of null and one record gives one
    // purchase.
    for (const Json& record : list.Items())
        if (record.IsObject()) purchases.push_back(PurchasedPattern::FromDictionary<Purchase>(record));
    return purchases;
}

template <class Purchase> Json WritePurchases(const std::vector<Purchase>& purchases) {
    return Json::ArrayOf(purchases | std::views::transform(&Purchase::ToDictionary));
}

// Accepts a number as well as a name, and tries the number first. Text that matches no module
// gives None and a warning; empty text gives None silently, as it simply means that nothing is
// awaited.
ModuleType ReadAwaitedModule(std::string_view text) {
    const auto number = engine::ParseInteger(text);
    const auto type = number ? engine::FromNumber<ModuleType>(*number) : engine::FromName<ModuleType>(text);
    if (!type && !text.empty()) engine::LogWarning("The awaited module is unknown: {}", text);
    return type.value_or(ModuleType::None);
}

}  // namespace

VehicleUpgrades::VehicleUpgrades(int vehicleId, int battlesCount, std::optional<Levels> levels,
                                 ModuleType awaitedModule, GameTimeStamp moduleReadyTime, int camouflageId, int decalId)
    : vehicleId(vehicleId), battlesCount(battlesCount) {
    Init(std::move(levels), awaitedModule, moduleReadyTime, camouflageId, decalId);
}

VehicleUpgrades::VehicleUpgrades(const VehicleInfo& info, std::optional<Levels> levels, ModuleType awaitedModule,
                                 GameTimeStamp moduleReadyTime, int camouflageId, int decalId)
    : VehicleUpgrades(info.id, 0, std::move(levels), awaitedModule, moduleReadyTime, camouflageId, decalId) {}

void VehicleUpgrades::Init(std::optional<Levels> levels, ModuleType awaited, GameTimeStamp readyTime, int camouflageId,
                           int decalId) {
    using enum ModuleType;
    // Missing levels and empty ones differ: the former give five entries at 0, the latter leave
    // the map empty. GetModuleLevel returns 0 in both cases.
    _moduleLevels =
        levels ? std::move(*levels) : Levels{{Reloader, 0}, {Armor, 0}, {Cannon, 0}, {Engine, 0}, {Tracks, 0}};
    awaitedModule = awaited;
    moduleReadyTime = readyTime;
    _camouflageId = camouflageId;
    _decalId = decalId;
}

// The result owns no rentals, so its CamouflageId is NO_CAMOUFLAGE and its DecalId is
// STANDARD_DECAL.
VehicleUpgrades VehicleUpgrades::GetFullModuleUpgrades(const VehicleInfo& info) {
    using enum ModuleType;
    Levels levels;
    for (const ModuleType type : {Armor, Cannon, Engine, Reloader, Tracks})
        levels.Set(type, info.GetMaxUpgradeLevel(type));
    return VehicleUpgrades(info, std::move(levels));
}

VehicleUpgrades VehicleUpgrades::FromDictionary(const Json& dictionary) {
    const JsonPrefs prefs(dictionary);
    VehicleUpgrades upgrades(
        prefs.ValueInt("tankId"), prefs.ValueInt("battlesCount"), ParseModules(prefs.ValueObjectDict("moduleLevels")),
        ReadAwaitedModule(prefs.ValueString("awaitedModule")), GameTimeStamp{prefs.ValueDouble("moduleReadyTime")},
        prefs.ValueInt("camouflageId"), prefs.ValueInt("decalId"));
    // Until the lists are filled, the ids passed to the constructor count as not owned.
    upgrades._ownedCamouflages = ReadPurchases<PurchasedPattern>(dictionary["ownedCamouflages"]);
    upgrades._ownedDecals = ReadPurchases<PurchasedDecal>(dictionary["ownedDecals"]);
    // Text that is not a number becomes NO_CREW, which is -1, so it cannot be mistaken for a crew
    // with id 0.
    upgrades.CrewID = engine::ParseInteger(prefs.ValueString("crew/crewId")).value_or(NO_CREW);
    return upgrades;
}

std::optional<VehicleUpgrades::Levels> VehicleUpgrades::ParseModules(const Json& dictionary) {
    // The empty result makes Init set every listed module to 0, whereas an object without usable
    // entries returns an empty map.
    if (!dictionary.IsObject()) return {};
    Levels levels;
    for (const auto& [name, value] : dictionary.Members()) {
        const auto type = ParseEnum<ModuleType>(name);
        // A bad entry is logged and left out while the rest are kept: an "Armor" of 3 beside an
        // unknown name still gives Armor 3.
        if (int level = 0; type && ConvertJson(value, level)) levels.Set(*type, level);
        else engine::LogWarning("Can't parse module level: {} - {}", name, TextOf(value));
    }
    return levels;
}

Json VehicleUpgrades::ToDictionary() const {
    Json levels = Json::Object();
    // Levels are stored under the modules' names, the form in which ParseModules looks them up.
    for (const auto& [type, level] : _moduleLevels) levels.Set(engine::ToText(type), level);
    // The getters are used for the fitted ids, so a camouflage 7 that is no longer owned is
    // written as 0, and such a decal as 1.
    return Json::Object({
        {"tankId", vehicleId},
        {"awaitedModule", engine::ToText(awaitedModule)},
        {"moduleReadyTime", moduleReadyTime.seconds},
        {"camouflageId", CamouflageId()},
        {"decalId", DecalId()},
        {"battlesCount", battlesCount},
        {"ownedCamouflages", WritePurchases(_ownedCamouflages)},
        {"ownedDecals", WritePurchases(_ownedDecals)},
        {"moduleLevels", levels},
    });
}

// None has level 0 even if the map holds an entry for it.
int VehicleUpgrades::GetModuleLevel(ModuleType type) const {
    const int* level = _moduleLevels.Find(type);
    return level && type != ModuleType::None ? *level : 0;
}

// Being owned means being in the list; whether the rental has run out is not asked here. Expired
// rentals count until they are removed.
int VehicleUpgrades::CamouflageId() const { return FindCamouflage(_camouflageId) ? _camouflageId : NO_CAMOUFLAGE; }

int VehicleUpgrades::DecalId() const { return FindDecal(_decalId) ? _decalId : STANDARD_DECAL; }

const PurchasedPattern* VehicleUpgrades::FindCamouflage(int id) const { return FindById(_ownedCamouflages, id); }

const PurchasedDecal* VehicleUpgrades::FindDecal(int id) const { return FindById(_ownedDecals, id); }

void VehicleUpgrades::PurchaseDecal(const Decal& decal) {
    // With no decals owned, the fitted id may be left over from an earlier rental. If it were
    // still 4, buying decal 4 again would fit it at once; after the reset, DecalId stays at the
    // standard one until SetDecalId is called.
    if (_ownedDecals.empty()) _decalId = 0;
    _ownedDecals.emplace_back(decal.Id(), decal.Lifetime());
}

// Both lists are searched, so a true result does not tell which kind of item has the id.
bool VehicleUpgrades::IsCamoOrDecalInPossession(int id) const { return FindCamouflage(id) || FindDecal(id); }
