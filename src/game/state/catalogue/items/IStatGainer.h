#pragma once

/// What an item adds to a unit's parameters: shares of the base values, and for the magazine a number of rounds.
class IStatGainer {
public:
    virtual float Damage() const = 0;
    virtual float RocketDamage() const = 0;
    virtual float Armor() const = 0;
    virtual float Speed() const = 0;
    virtual float ROF() const = 0;
    virtual float IRCMROF() const = 0;
    virtual float Magazine() const = 0;
    virtual float Reload() const = 0;

protected:
    ~IStatGainer() = default;
};
