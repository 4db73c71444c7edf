/*
 * Reads a catalogue crew with its base gains, its factors per level and its prices per level and
 * per group, then answers queries about prices and gains from these tables. List entries count
 * only when complete; others are logged and dropped. The constructor fills the gains and upgrade
 * prices before it compares their sizes, since each upgrade level is expected in both. Later
 * queries only look up and multiply, without changing the tables.
 */
#include "game/state/catalogue/crews/CrewInfo.h"

#include "game/common/logging/Log.h"
#include "game/common/math/HelpTools.h"
#include "game/common/prices/CrewPrices.h"
#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Crews {

using namespace UnitsData::Common;
using Analysis::Log;
using CollectionExtensions::Extract;
using engine::Json;

namespace {

// Ties each parameter to its key in a "gains" entry. ReadGains requires all of them, so a
// parameter added here becomes mandatory for every level.
constexpr std::pair<UnitParameter, std::string_view> GAIN_KEYS[] = {{UnitParameter::Armor, "armorGain"},
                                                                    {UnitParameter::Damage, "damageGain"},
                                                                    {UnitParameter::Speed, "speedGain"},
                                                                    {UnitParameter::RoF, "rofGain"}};

}  // namespace

CrewInfo::CrewInfo(const JsonPrefs& crew)
    : EntityData(crew),
      CrewName(crew.ValueString("name")),
      TypeOfCrew(HelpTools::GetParsedEnumValue(crew.ValueString("type"), CrewType::Light, false, true)),
      UpgradePriceRatio(crew.ValueFloat("upgradePriceRatio")),
      LifetimeHours(crew.ValueFloat("lifetime")),
      IsForAllUnits(crew.ValueBool("forAllUnits", true)),
      _iconNumber(crew.ValueInt("icon", 1)),
      _baseParams{{UnitParameter::Armor, crew.ValueFloat("baseArmorGain")},
                  {UnitParameter::Damage, crew.ValueFloat("baseDamageGain")},
                  {UnitParameter::Speed, crew.ValueFloat("baseSpeedGain")},
                  {UnitParameter::RoF, crew.ValueFloat("baseRofGain")}} {
    // TargetIds also stays empty for a crew that is limited to certain units but has no list, so
    // an empty value alone does not mean that it serves all.
    if (!IsForAllUnits && crew.Contains("targetIds")) TargetIds = Engine::GetValues<int>(crew, "targetIds");
    _pricesToGroups = ReadPrices(crew, "pricesToGroups", "group");
    ReadGains(crew);
    _upgradesPricesMap = ReadPrices(crew, "upgradesPrices", "level");

    // Sizes are compared after parsing, so dropped entries and repeated levels count: five gains
    // with one incomplete against five prices gives 4 and 5 and is logged. The crew remains
    // usable.
    if (crew.Contains("gains") != crew.Contains("upgradesPrices") || _gains.size() != _upgradesPricesMap.size())
        Log::Error(this, engine::Format("Crew (Id = {0}) gains count not equal upgrades prices count!", Id()),
                   {.color = "#F08080", .isForRelease = true});
}

void CrewInfo::ReadGains(const JsonPrefs& crew) {
    Engine::ForEachEntry(crew, "gains", [&](const Json& entry) {
        int level = 0;
        CrewInfoGains gains;
        bool isComplete = Extract(entry, "level", level);
        // Indexing creates an entry for each of the four parameters, so GetGain, which uses at,
        // finds them in every stored level.
        for (const auto& [parameter, key] : GAIN_KEYS)
            isComplete &= Extract(entry, key, gains.parametersGains[parameter]);
        isComplete &= Extract(entry, "consumableEffectParametersGain", gains.ConsumableEffectParametersGain);
        isComplete &= Extract(entry, "consumableItemParametersGain", gains.ConsumableItemParametersGain);
        // A repeated level replaces the earlier one. A dropped level also lowers
        // CurrentCrewUpgradesMaxLevel, which counts these entries.
        if (isComplete) _gains[level] = std::move(gains);
        else ReportBadElement("gains");
    });
}

// Serves both price lists, which differ only in the list's name and the field that holds the map
// key. A repeated key keeps the last price.
CrewInfo::UpgradesPrices CrewInfo::ReadPrices(const JsonPrefs& crew, std::string_view listKey,
                                              std::string_view keyField) const {
    UpgradesPrices prices;
    Engine::ForEachEntry(crew, listKey, [&](const Json& entry) {
        int key = 0;
        // Starts as an empty object, so that the reads of currency and value have an object to
        // search even if "price" is missing.
        Json written = Json::Object();
        Prices::Common::Price price;
        bool isComplete = Extract(entry, keyField, key);
        isComplete &= Extract(entry, "price", written);
        isComplete &= Extract(written, "currency", price.currency);
        isComplete &= Extract(written, "value", price.value);
        if (isComplete) prices[key] = price;
        else ReportBadElement(listKey);
    });
    return prices;
}

void CrewInfo::ReportBadElement(std::string_view listKey) const {
    Log::Error(engine::Format("Error while parsing '{0}' data in CrewInfo (Id = {1})", listKey, Id()), true);
}

// Pads the number to three digits, so icon 7 gives "007".
std::string CrewInfo::HangarShopItemSprite() const { return engine::Format("{0:D3}", _iconNumber); }

std::optional<Prices::Common::Price> CrewInfo::GetPriceForNextUpgrade(int nextLevel) const {
    const auto found = _upgradesPricesMap.find(nextLevel);
    if (found == _upgradesPricesMap.end()) return {};
    // The listed value is only the starting point: CrewPrices::OfLevel applies the crew's ratio to
    // it, while the currency is taken over unchanged.
    return Prices::Common::Price(CrewPrices::OfLevel(found->second.value, UpgradePriceRatio), found->second.currency);
}

std::optional<Prices::Common::Price> CrewInfo::GetActualPrice(int group) const {
    // The map is keyed from 0 while groups count from 1, so group 1 is found under key 0. A group
    // without an entry gets the result of Price().
    const auto found = _pricesToGroups.find(CrewPrices::KeyOfGroup(group));
    return found == _pricesToGroups.end() ? Price() : found->second;
}

float CrewInfo::FinalGain(UnitParameter parameter, int upgradesLevel) const {
    float baseValue = 0, gainValue = 0;
    return FinalGain(parameter, upgradesLevel, baseValue, gainValue);
}

// Multiplies the base gain by the level's factor: a base of 1.2 and a factor of 1.5 give 1.8. With
// an unknown level or a factor that is not positive, the result is 1.2 alone. Both output
// parameters are set on every path, so callers need not initialize them.
float CrewInfo::FinalGain(UnitParameter parameter, int upgradesLevel, float& baseValue, float& gainValue) const {
    gainValue = 0;
    baseValue = CollectionExtensions::GetValueOrDefault(_baseParams, parameter);
    // Returning here also keeps GetGain from being asked for a parameter outside the four that the
    // levels hold.
    if (baseValue <= 0) return 0;
    if (const auto level = _gains.find(upgradesLevel); level != _gains.end())
        gainValue = level->second.GetGain(parameter);
    return gainValue > 0 ? baseValue * gainValue : baseValue;
}

// Holds an entry for each base parameter, including unchanged ones. Their 0 means "no change" and
// must not be multiplied into a unit's value.
ParameterTable CrewInfo::FinalGains(int upgradesLevel) const {
    ParameterTable gains;
    for (UnitParameter parameter : _baseParams | std::views::keys)
        gains[parameter] = FinalGain(parameter, upgradesLevel);
    return gains;
}

}  // namespace Novaru::Core::Crews
