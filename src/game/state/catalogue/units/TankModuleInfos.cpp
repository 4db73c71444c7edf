/*
 * Converts the module catalogue between its JSON record and the component's fields. SLOTS ties
 * each module type to its JSON key and its field, so loading and saving share one table. Loading
 * fills the fields and copies each module into TankModules; saving takes the modules from there
 * and the two lists of bands from the fields. Prices and delivery times are worked out by
 * ModulePrices from the loaded values.
 */
#include "game/state/catalogue/units/TankModuleInfos.h"

#include "game/common/prices/ModulePrices.h"
#include "game/state/catalogue/units/TankModules.h"
#include "game/state/config/OptionRecords.h"

using namespace Novaru::Core::Engine;
using namespace Novaru::Core::UnitsData::Common;
using engine::Json;

COMPONENT(TankModuleInfos);

namespace {

/// Where the options and the catalogue keep one module.
struct Slot {
    ModuleType type;
    std::string_view key;
    // A pointer to member lets one constant table serve any instance: `this->*` picks the field.
    TankModuleInfos::Module TankModuleInfos::* field;
};
constexpr Slot SLOTS[] = {{ModuleType::Cannon, "cannonInfo", &TankModuleInfos::cannon},
                          {ModuleType::Reloader, "reloaderInfo", &TankModuleInfos::reloader},
                          {ModuleType::Armor, "armorInfo", &TankModuleInfos::armor},
                          {ModuleType::Engine, "engineInfo", &TankModuleInfos::engine},
                          {ModuleType::Tracks, "tracksInfo", &TankModuleInfos::tracks}};

template <class Enum> Enum GetByExactName(const JsonPrefs& module, std::string_view key) {
    // An unknown name throws with the key and the enum's name, so it cannot pass as a default
    // value.
    if (auto value = engine::FromName<Enum>(module.ValueString(key))) return *value;
    throw OptionsError(fmt::format("'{}' names no {}", key, engine::NameOfType<Enum>()));
}

}  // namespace

TankModuleInfos::Module TankModuleInfos::Module::FromDictionary(const Json& record) {
    const JsonPrefs module(record);
    return {GetByExactName<ModuleType>(module, "type"), GetByExactName<UnitParameter>(module, "primaryParameter"),
            GetByExactName<UnitParameter>(module, "secondaryParameter"), module.ValueFloat("priceRatio"),
            GetValues<float>(module, "prices")};
}

Json TankModuleInfos::Module::ToDictionary() const {
    return Json::Object({{"type", engine::NameOf(type)},
                         {"primaryParameter", engine::NameOf(primaryParameter)},
                         {"secondaryParameter", engine::NameOf(secondaryParameter)},
                         {"priceRatio", engine::ToText(priceRatio, "F2")},
                         {"prices", Json::ArrayOf(prices)}});
}

std::optional<int> TankModuleInfos::Module::GetPrice(int level) const {
    return ModulePrices::OfLevel(prices, priceRatio, level);
}

std::optional<int> TankModuleInfos::GetQuickDeliveryPrice(float minutesLeft) {
    // Being static, this reads the bands through Instance, which OnWake sets, so the component
    // must have woken before the first call.
    return ModulePrices::OfQuickDelivery(Instance->inventionTime, Instance->speedupPrices, minutesLeft);
}

Json TankModuleInfos::ToDictionary() const {
    Json record = Json::Object(
        {{"speedupPrices", Json::ArrayOf(speedupPrices)}, {"inventionTime", Json::ArrayOf(inventionTime)}});
    for (const Slot& slot : SLOTS)
        if (const Module* module = TankModules::Find(slot.type))
            record.Set(std::string(slot.key), module->ToDictionary());
    return record;
}

void TankModuleInfos::LoadFromDictionary(const Json& record) {
    const JsonPrefs modules(record);
    // The fields are replaced one after another, so a module that throws leaves the earlier ones
    // already loaded.
    speedupPrices = GetValues<float>(modules, "speedupPrices");
    inventionTime = GetValues<float>(modules, "inventionTime");
    using enum ModuleType;
    for (ModuleType type : {Cannon, Armor, Engine, Tracks, Reloader}) {
        // The search cannot miss, because SLOTS has a row for each of the five types listed above.
        // A type added to that list needs its row first.
        const Slot& slot = *std::ranges::find(SLOTS, type, &Slot::type);
        this->*slot.field = ReadAt(slot.key, [&] { return Module::FromDictionary(modules.ValueObjectDict(slot.key)); });
        // Set takes its module by value, so TankModules gets a copy that does not depend on this
        // component's lifetime.
        TankModules::Set(slot.type, this->*slot.field);
    }
}

float TankModuleInfos::DeliveryMinutes(int currentLevel) const {
    return ModulePrices::DeliveryMinutes(inventionTime, currentLevel);
}
