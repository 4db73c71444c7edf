#pragma once
#include <string>

#include "game/common/identity/League.h"

class JsonPrefs;

namespace NV::Models {

/// A player's standing in their clan.
NAMED_ENUM(Rank, int, None, Commander, Fighter)

/// A clan as the game server describes it.
struct Clan {
    int Id = 0;
    std::string Name;
    std::string Slogan;
    int Place = 0;
    int Score = 0;
    int MembersCount = 0;
    std::string Image;
    Novaru::Core::Enums::League League{};
    Novaru::Core::Enums::League LastLeague{};
    Rank PlayerRank = Rank::None;

    static Clan Create(const JsonPrefs& prefs);

    /// The player's rank is no property of the clan, and is not compared.
    bool operator==(const Clan& other) const;
    std::string ToString() const;
};

}  // namespace NV::Models
