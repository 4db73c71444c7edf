#include "game/features/battle/bots/settings/BotSettings.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/data/JsonPrefs.h"

std::string BotSettings::AssetPath(std::string_view resourcesFolder, std::string_view kind) {
    return fmt::format("resources/{}/Settings/BotSettings/{}BotSettings.json", resourcesFolder, kind);
}

std::optional<BotSettings> BotSettings::Parse(const std::optional<std::string>& text) {
    if (!text) return std::nullopt;
    try {
        const engine::Json asset = engine::Json::Parse(*text);
        if (!asset.IsObject()) throw std::invalid_argument("they are no object");
        return BotSettings(JsonPrefs(asset));
    } catch (const std::exception& failure) {
        engine::LogError("A bot's settings cannot be read: {}", failure.what());
        return std::nullopt;
    }
}

BotSettings::BotSettings(const JsonPrefs& asset) {
    const auto readInt = [&](std::string_view key, int& value) { value = asset.ValueInt(key, value); };
    const auto readFloat = [&](std::string_view key, float& value) { value = asset.ValueFloat(key, value); };
    readInt("burstSize", _burstSize);
    readInt("burstSizeDeviation", _burstSizeDeviation);
    readInt("burstPauseSize", _burstPauseSize);
    readInt("burstPauseSizeDeviation", _burstPauseSizeDeviation);
    readFloat("aimDispersionFromTargetMovement", _aimDispersionFromTargetMovement);
    readFloat("aimDispersionFromSelfMovement", _aimDispersionFromSelfMovement);
    readFloat("aimDispersionFromDistanceToTarget", _aimDispersionFromDistanceToTarget);
    readFloat("aimingSpeed", _aimingSpeed);
    readInt("aimingDecisionInertia", _aimingDecisionInertia);
    readInt("shotsRemainForFastReload", _shotsRemainForFastReload);
    readFloat("chanceOfFastReload", _chanceOfFastReload);
    readFloat("bonusSeekingRadius/min", _bonusSeekingRadius.min);
    readFloat("bonusSeekingRadius/max", _bonusSeekingRadius.max);
    readFloat("oneShotTargetCheckDistance", _oneShotTargetCheckDistance);
    readFloat("minAgrDistance", _minAgrDistance);
    readFloat("maxChaseDistance", _maxChaseDistance);
    readFloat("targetTurretChance", _fallbackTurretChance);

    const engine::Json consumables = asset.Value("consumables");
    for (const engine::Json& entry : consumables.Items())
        _botSettingsList.push_back(BaseBotConsumableSettings::Read(JsonPrefs(entry)));
}

BaseBotConsumableSettings* BotSettings::GetSettingsByID(int consumableId) {
    const auto found = std::ranges::find(_botSettingsList, consumableId, &BaseBotConsumableSettings::ConsumableID);
    return found == _botSettingsList.end() ? nullptr : found->get();
}

void BotSettings::SetSettings(const engine::Json& options) {
    constexpr std::string_view TURRET_CHANCE = "maxTurretRotation";
    if (options.Has(TURRET_CHANCE))
        _targetTurretChance = CollectionExtensions::ExtractOrDefault(options, TURRET_CHANCE, _fallbackTurretChance);
}
