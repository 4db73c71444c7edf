#pragma once
#include <string>

/// The score table's mark on the unit that the camera follows.
class IWatchedUnitMark {
public:
    /// Highlights that player's row, and names him in the table's label of the watched unit.
    virtual void MarkWatched(int playerId, const std::string& playerName) = 0;

protected:
    ~IWatchedUnitMark() = default;
};
