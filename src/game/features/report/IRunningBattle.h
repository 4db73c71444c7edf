#pragma once
#include "engine/Engine.h"
#include "game/features/report/PlayerStat.h"

/// The battle as the reporter and the statistics see it. The battle's controller implements it and sets Current.
class IRunningBattle {
public:
    /// The player's own unit at one moment.
    struct OwnUnit {
        float odometer = 0;
        int armor = 0;
        PlayerStat row;
    };

    /// None outside a battle scene.
    static inline engine::Ref<IRunningBattle> Current;

    /// -1 until the own unit exists.
    virtual int OwnPlayerId() const = 0;
    /// Empty while there is no own unit.
    virtual std::optional<OwnUnit> DescribeOwnUnit() const = 0;
    /// The rows of all units that are in the battle now.
    virtual std::vector<PlayerStat> Rows() const = 0;
    /// Whether the player has stayed for the battle's full time.
    virtual bool IsAccomplished() const = 0;
    virtual double SecondsByLocalClock() const = 0;
    virtual double SecondsByNetworkClock() const = 0;

protected:
    ~IRunningBattle() = default;
};
