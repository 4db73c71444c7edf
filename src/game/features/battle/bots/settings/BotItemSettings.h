#pragma once

#include "engine/Engine.h"

class JsonPrefs;

/// When and how often a bot uses one consumable. Each kind of consumable has a class of its own below.
class BaseBotConsumableSettings {
public:
    /// From an entry of an asset's "consumables", whose "kind" names the class. Throws for an unknown kind.
    static std::unique_ptr<BaseBotConsumableSettings> Read(const JsonPrefs& entry);

    explicit BaseBotConsumableSettings(const JsonPrefs& entry);
    virtual ~BaseBotConsumableSettings() = default;

    /// From 0 to 1.
    float ChanceOfActivation() const { return _chanceOfActivation; }
    void SetChanceOfActivation(int percent) { _chanceOfActivation = float(percent) / 100; }
    int MaxUsageCount() const { return _maxUsageCount; }
    int ConsumableID() const { return _consumableID; }

private:
    float _chanceOfActivation;
    int _maxUsageCount, _consumableID;
};

class BotGrenadeSettings : public BaseBotConsumableSettings {
public:
    explicit BotGrenadeSettings(const JsonPrefs& entry);

    /// Both are compared with the squared distance to the target.
    float MinDistanceToThrow() const { return _minDistanceToThrow; }
    float MaxDistanceToThrow() const { return _maxDistanceToThrow; }

private:
    float _minDistanceToThrow, _maxDistanceToThrow;
};

class BotLandmineSettings : public BaseBotConsumableSettings {
public:
    using BaseBotConsumableSettings::BaseBotConsumableSettings;
};

class BotMedkitSettings : public BaseBotConsumableSettings {
public:
    explicit BotMedkitSettings(const JsonPrefs& entry);

    /// The share of his armor below which a bot heals himself.
    float PartOfHpRemainToActvite() const { return _partOfHpRemainToActvite; }

private:
    float _partOfHpRemainToActvite;
};

class BotDroneSettings : public BaseBotConsumableSettings {
public:
    explicit BotDroneSettings(const JsonPrefs& entry);

    /// The name of the drone's template.
    const std::string& NameOfDrone() const { return _nameOfDrone; }

private:
    std::string _nameOfDrone;
};

class BotExplosiveDroneSettings : public BotDroneSettings {
public:
    using BotDroneSettings::BotDroneSettings;
};

class BotTurretDroneSettings : public BotDroneSettings {
public:
    using BotDroneSettings::BotDroneSettings;
};
