#pragma once

#include "game/features/battle/bots/ParamsRange.h"
#include "game/features/battle/bots/settings/BotItemSettings.h"

/// How one kind of bot sees, aims and fires, and which consumables it carries.
class BotSettings {
public:
    /// Below `assets`: "resources/Marrowgate/Settings/BotSettings/TargetBotSettings.json" for the kind "Target".
    static std::string AssetPath(std::string_view resourcesFolder, std::string_view kind);
    /// None for an absent text, and, with a log line, for one that holds no settings.
    static std::optional<BotSettings> Parse(const std::optional<std::string>& text);

    BotSettings() = default;
    /// A missing value keeps its default.
    explicit BotSettings(const JsonPrefs& asset);

    // ---- firing, counted in shots
    int BurstSize() const { return _burstSize; }
    int BurstSizeDeviation() const { return _burstSizeDeviation; }
    int BurstPauseSize() const { return _burstPauseSize; }
    int BurstPauseSizeDeviation() const { return _burstPauseSizeDeviation; }
    int ShotsRemainForFastReload() const { return _shotsRemainForFastReload; }
    float ChanceOfFastReload() const { return _chanceOfFastReload; }

    // ---- aiming; a dispersion is the metres of error for each metre of its cause
    float AimDispersionFromTargetMovement() const { return _aimDispersionFromTargetMovement; }
    float AimDispersionFromSelfMovement() const { return _aimDispersionFromSelfMovement; }
    float AimDispersionFromDistanceToTarget() const { return _aimDispersionFromDistanceToTarget; }
    /// The metres a second by which the aiming point moves.
    float AimingSpeed() const { return _aimingSpeed; }
    int AimingDecisionInertia() const { return _aimingDecisionInertia; }

    // ---- choosing, in metres
    const ParamsRange& BonusSeekingRadius() const { return _bonusSeekingRadius; }
    float OneShotTargetCheckDistance() const { return _oneShotTargetCheckDistance; }
    float MinAgrDistance() const { return _minAgrDistance; }
    float MaxChaseDistance() const { return _maxChaseDistance; }
    /// In percent; 0 until the server's options name it.
    float TargetTurretChance() const { return _targetTurretChance; }

    /// The first record of exactly this class; null if there is none.
    template <class T> const T* GetSettings() const {
        for (const auto& record : _botSettingsList)
            if (const BaseBotConsumableSettings& each = *record; typeid(each) == typeid(T))
                return static_cast<const T*>(&each);
        return nullptr;
    }
    /// Null if there is none.
    BaseBotConsumableSettings* GetSettingsByID(int consumableId);
    /// Takes what the server's options say about this kind of bot.
    void SetSettings(const engine::Json& options);

private:
    int _burstSize = 10, _burstSizeDeviation = 4;
    int _burstPauseSize = 1, _burstPauseSizeDeviation = 1;
    float _aimDispersionFromTargetMovement = 0, _aimDispersionFromSelfMovement = 0;
    float _aimDispersionFromDistanceToTarget = 0;
    float _aimingSpeed = 15;
    int _aimingDecisionInertia = 30;
    int _shotsRemainForFastReload = 0;
    float _chanceOfFastReload = 0;
    ParamsRange _bonusSeekingRadius;
    float _oneShotTargetCheckDistance = 20, _minAgrDistance = 7, _maxChaseDistance = 20;
    std::vector<std::unique_ptr<BaseBotConsumableSettings>> _botSettingsList;
    float _fallbackTurretChance = 50;  // for a value of the server's that is no number
    float _targetTurretChance = 0;
};
