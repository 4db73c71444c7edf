#pragma once

#include "engine/Engine.h"

class VehicleController;

/// Hands out the nine physics layers of the bots.
class IBotLayers {
public:
    /// None in a battle without bots.
    static inline engine::Ref<IBotLayers> Current;

    /// A free layer for the bot; 0 if all are taken.
    virtual int TakeLayer(const VehicleController& bot) = 0;
    virtual int GetBotsLayerMaskForTeam(int teamId) const = 0;

protected:
    ~IBotLayers() = default;
};

/// Passes the battle's events on to the brains of the bots, on the master.
class IBotBrains {
public:
    /// None in a battle without bots.
    static inline engine::Ref<IBotBrains> Current;

    virtual void BotTakesDamage(int botId, int attackerId) = 0;

protected:
    ~IBotBrains() = default;
};

/// The points between which bots plan their ways.
class IWaypoints {
public:
    /// None on a map without them.
    static inline engine::Ref<IWaypoints> Current;

    virtual std::optional<glm::vec3> GetClosestPoint(const glm::vec3& position) const = 0;

protected:
    ~IWaypoints() = default;
};
