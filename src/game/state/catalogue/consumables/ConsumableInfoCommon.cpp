/*
 * Parses a consumable's dictionary into plain data: its own values, the object it throws or
 * places, and a list of effects. The item is read first, as a member initializer, then the
 * required values, and last the effects, which need the duration read just before. Missing values
 * leave defaults behind, but an effect that is no object throws and so ends the construction of
 * the whole consumable.
 */
#include "game/state/catalogue/consumables/ConsumableInfoCommon.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"

using CollectionExtensions::Extract;
using CollectionExtensions::ExtractOrDefault;
using Novaru::Core::Analysis::Log;

namespace Novaru::Core::Consumables::Common {

// The duration is handed in by the caller; a "duration" inside the effect's own dictionary is not
// read.
ConsumableInfoEffectsData::ConsumableInfoEffectsData(const engine::Json& dictionary, float duration)
    : type(ExtractOrDefault(dictionary, "parameter", EffectDataParameterType::None)),
      modType(ExtractOrDefault(dictionary, "modifier", ModifierType::Sum)),
      modifierValue(ExtractOrDefault(dictionary, "value", 0.f)),
      duration(duration) {
    // The check stands in the body, so it runs only after the initializers above have already
    // tried to read from the value.
    if (!dictionary.IsObject()) throw std::invalid_argument("an effect of a consumable is no object");
}

ConsumableInfoItemData::ConsumableInfoItemData(const engine::Json& consumable) {
    engine::Json item = engine::Json::Object();
    // Has is asked first, so a consumable without an item does not reach the read that treats the
    // item as required.
    if (!consumable.Has("item") || !Extract(consumable, "item", item, true) || !item.IsObject()) return;
    // The remaining fields are read whatever this flag says, so a disabled item still carries its
    // values and users have to look at isEnabled.
    isEnabled = ExtractOrDefault(item, "enabled", false);
    range = ExtractOrDefault(item, "range", 0.f);
    radius = ExtractOrDefault(item, "radius", 0.f);
    activationRadius = ExtractOrDefault(item, "activationRadius", 0.f);
    activationTime = ExtractOrDefault(item, "activationTime", 0.f);
    // These four fall back to -1 when an item exists but lacks them, whereas a consumable without
    // an item leaves them at 0.
    interceptionProbability = ExtractOrDefault(item, "interceptionProbability", -1.f);
    flightDistance = ExtractOrDefault(item, "flightDistance", -1.f);
    flightSpeed = ExtractOrDefault(item, "flightSpeed", -1.f);
    captureTime = ExtractOrDefault(item, "captureTime", -1.f);
    powerValue = ExtractOrDefault(item, "value", 0.f);
    powerContext = ExtractOrDefault(item, "context", powerContext);
    powerParameter = ExtractOrDefault(item, "parameter", powerParameter);
    powerModifier = ExtractOrDefault(item, "modifier", powerModifier);
}

ConsumableInfoCommon::ConsumableInfoCommon(const engine::Json& dictionary) : ItemData(dictionary) {
    // The id is formatted after the read, so the message names the consumable, or 0 if the id
    // itself was missing.
    if (!ReadRequiredValues(dictionary))
        Log::Error(fmt::format("Hangar consumable parsing errors!!! consumable id = {0}", id));
    prefabName = ExtractOrDefault(dictionary, "prefabName", prefabName);
    targetType = ExtractOrDefault(dictionary, "target", targetType);
    effectsContext = ExtractOrDefault(dictionary, "effectsContext", effectsContext);
    EffectsDataList = GetConsumableInfoEffectsList(dictionary, duration);
}

ConsumableInfoCommon::ConsumableInfoCommon(const JsonPrefs& prefs)
    : ConsumableInfoCommon(prefs.GetDataAsDictionary()) {}

// The &= evaluates every read, so one missing value does not keep the later ones from being filled
// in; the result is false if at least one failed.
bool ConsumableInfoCommon::ReadRequiredValues(const engine::Json& dictionary) {
    bool isWhole = true;
    const auto read = [&](std::string_view key, auto& value) { isWhole &= Extract(dictionary, key, value, true); };
    engine::Json priceDictionary = engine::Json::Object();
    read("id", id);
    read("name", name);
    read("localizationKey", localizationKey);
    read("position", position);
    read("availabilityLevel", availabilityLevel);
    read("isHidden", isHidden);
    read("isVip", isVip);
    read("isSpecial", isSpecial);
    read("isSuperWeapon", isSuperWeapon);
    read("isTutorial", isTutorial);
    read("price", priceDictionary);
    read("countToBuy", countToBuy);
    read("maxInBattle", maxInBattle);
    read("lifetime", lifetime);
    read("icon", iconName);
    read("firstDelay", firstDelay);
    read("reloadTime", reloadTime);
    read("duration", duration);
    // The price stays empty unless the dictionary holds an object here, which lets users tell "no
    // price" from a price of zero.
    if (dictionary["price"].IsObject()) price = Prices::Common::SimplePrice::FromDictionary(priceDictionary);
    return isWhole;
}

// Keeps the order of the JSON list and gives each effect the same duration; an empty list yields
// an empty vector.
std::vector<ConsumableInfoEffectsData> ConsumableInfoCommon::GetConsumableInfoEffectsList(
    const engine::Json& dictionary, float duration) {
    std::vector<ConsumableInfoEffectsData> effects;
    for (const engine::Json& element : dictionary["effects"].Items()) effects.emplace_back(element, duration);
    return effects;
}

}  // namespace Novaru::Core::Consumables::Common
