#pragma once

/// What aiming and shooting need to know about a mine. A component at or above the mine's collider implements it.
class ILandmine {
public:
    /// A soldier's own mine that lies nearer to him than this is no target for him.
    static constexpr float MIN_DISTANCE_FOR_EXPLOSION = 3.7f;

    /// The player id of the unit that has placed it.
    virtual int OwnerID() const = 0;

protected:
    ~ILandmine() = default;
};
