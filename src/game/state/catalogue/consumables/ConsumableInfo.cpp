/*
 * Turns a JSON dictionary into a consumable with a price, effects and an optional thrown or placed
 * object, and later derives from it the player's price, VIP access, icon name and description. The
 * constructor reads the required values before the effects, because each effect takes over the id
 * and duration found there. Price updates, VIP checks and texts go through the GameData,
 * ProfileInfo and Localizer instances, so these have to exist by the time they are asked.
 */
#include "game/state/catalogue/consumables/ConsumableInfo.h"

#include "engine/text/Format.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"

using CollectionExtensions::Extract;
using CollectionExtensions::ExtractOrDefault;
using Novaru::Core::Analysis::Log;

ConsumableInfo::ConsumableInfo(const engine::Json& dictionary) {
    // A failed read is logged but does not stop construction, so a consumable with partly default
    // values can result.
    if (!ReadRequiredValues(dictionary)) Log::Error("Hangar supply parsing errors!!!");
    // The negated test also catches NaN, besides zero and negative delays; each of them becomes
    // 0.01.
    if (!(firstDelay > 0)) firstDelay = MIN_FIRST_DELAY;
    LoadEffects(dictionary["effects"]);
    prefabName = ExtractOrDefault(dictionary, "prefabName", prefabName);
    targetType = ExtractOrDefault(dictionary, "target", targetType);
    ReadItem(dictionary);
}

/// Stops at the first missing value; the ones after it keep their defaults.
bool ConsumableInfo::ReadRequiredValues(const engine::Json& dictionary) {
    const auto read = [&](std::string_view key, auto& value) { return Extract(dictionary, key, value, true); };
    engine::Json price = engine::Json::Object();
    // The && chain fixes the reading order: if "price" is missing, for instance, id to isVip are
    // set, while countToBuy and all that follows stay at their defaults.
    const bool isWhole = read("id", id) && read("name", name) && read("position", position) &&
                         read("availabilityLevel", _availabilityLevel) && read("isHidden", _isHidden) &&
                         read("isVip", _isVip) && read("price", price) && read("countToBuy", countToBuy) &&
                         read("maxInBattle", maxInBattle) && read("firstDelay", firstDelay) &&
                         read("reloadTime", reloadTime) && read("duration", duration) && read("icon", icon) &&
                         read("target", target);
    // Runs even after a failed read, with the empty object if no price was reached. Both prices
    // start equal, and _basePrice is not changed afterwards.
    _price = _basePrice = SimplePrice::FromDictionary(price);
    return isWhole;
}

void ConsumableInfo::LoadEffects(const engine::Json& list) {
    // SetDuration replaces the duration that the effect read for itself, so all effects last as
    // long as the consumable: with a duration of 15, each gets 15.
    for (const engine::Json& element : list.Items())
        effects.emplace_back(element, VehicleEffect::BonusType::Consumable, id).SetDuration(duration);
}

void ConsumableInfo::ReadItem(const engine::Json& dictionary) {
    engine::Json item = engine::Json::Object();
    // An item that is absent or not enabled leaves the radius, range, times and power values at
    // their defaults, even if the JSON lists them.
    if (!Extract(dictionary, "item", item, true) || !ExtractOrDefault(item, "enabled", false)) return;
    const auto read = [&](std::string_view key, auto& value) { Extract(item, key, value, false); };
    read("radius", radius);
    read("range", range);
    read("activationTime", activationTime);
    read("activationRadius", activationRadius);
    read("context", powerContext);
    read("parameter", powerParameter);
    read("modifier", powerModifier);
    read("value", powerValue);
}

bool ConsumableInfo::IsVip(int consumableId) {
    const ConsumableInfo* consumable = GameData::Instance->consumableInfos.Find(consumableId);
    return consumable && consumable->_isVip;
}

// Multiplies _basePrice and not _price, so repeated calls do not compound: a base of 200 with a
// multiplier of 1.5 gives 300 each time. A value set through SetPrice is overwritten.
void ConsumableInfo::UpdatePrice() {
    const bool isMultiplied = GameData::Instance->rules.isPriceMultiplierEnabled;
    _price.value =
        engine::ToInt(double(_basePrice.value) * (isMultiplied ? ProfileInfo::Instance->CurrentPriceMultiplier() : 1));
}

bool ConsumableInfo::IsEnabledByVipStatus() const { return !_isVip || ProfileInfo::Instance->IsPlayerVIP(); }

std::string ConsumableInfo::IconWithFrame() const {
    return icon + std::string(GameData::CONSUMABLES_SPRITE_FRAMED_VERSION_SUFFIX);
}

// Looks up a key made from the id, such as "ConsumableName_7", and passes the effects' bonus lines
// to the text as its argument. Without that key the plain name is returned and the effects are not
// mentioned.
std::string ConsumableInfo::LocalizedDescription() const {
    const std::string key = fmt::format("ConsumableName_{}", id);
    if (!Localizer::Instance->ContainsKey(key)) return name;
    std::vector<std::string> lines;
    lines.reserve(effects.size());
    for (const VehicleEffect& effect : effects) lines.push_back(effect.BonusString());
    return Localizer::Instance->GetText(key, engine::Join(lines, "\n"));
}
