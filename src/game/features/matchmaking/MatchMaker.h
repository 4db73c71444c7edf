#pragma once
#include "engine/Engine.h"

namespace Matchmaking {

/// Chooses the room that a player fights in, and the team.
class MatchMaker {
public:
    /// Null, when the options have no list, keeps the rules as they are.
    virtual void SetMatchmakerRules(const engine::Json& rules) = 0;
    /// The countries, in lower case, whose players get teams of their own.
    virtual void SetSpecialCountries(std::set<std::string> countries) = 0;

protected:
    ~MatchMaker() = default;
};

}  // namespace Matchmaking
