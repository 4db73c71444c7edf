/*
 * Reads a `Clan` from a JSON object, compares two clans and writes one as short JSON text. Both
 * league fields go through one helper, so they treat bad numbers alike.
 */
#include "game/common/identity/Clan.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/identity/CutName.h"
#include "game/common/math/HelpTools.h"

using namespace NV::Models;
using Novaru::Core::Enums::League;

namespace {

// A number that matches no league becomes `League::None`.
League ReadLeague(const JsonPrefs& prefs, std::string_view key) {
    return engine::FromNumber<League>(prefs.ValueInt(key)).value_or(League::None);
}

// Returns a tuple of references, so the clan must outlive it. A new field counts in `operator==`
// once it is listed here.
auto ComparedPartsOf(const Clan& clan) {
    return std::tie(clan.Id, clan.Name, clan.Slogan, clan.Place, clan.Score, clan.MembersCount, clan.Image, clan.League,
                    clan.LastLeague);
}

}  // namespace

Clan Clan::Create(const JsonPrefs& prefs) {
    // The leagues arrive as numbers but the rank as a name; a name that is not found gives
    // `Rank::None`.
    return {
        .Id = prefs.ValueInt("id"),
        .Name = CutName(prefs.ValueString("name")),
        .Slogan = prefs.ValueString("slogan"),
        .Place = prefs.ValueInt("place"),
        .Score = prefs.ValueInt("score"),
        .MembersCount = prefs.ValueInt("membersCount"),
        .Image = prefs.ValueString("image"),
        .League = ReadLeague(prefs, "league"),
        .LastLeague = ReadLeague(prefs, "lastLeague"),
        .PlayerRank = HelpTools::FindEnumValue<Rank>(prefs.ValueString("rank"), true).value_or(Rank::None),
    };
}

bool Clan::operator==(const Clan& other) const { return ComparedPartsOf(*this) == ComparedPartsOf(other); }

std::string Clan::ToString() const {
    return engine::Json::Object({{"id", Id}, {"name", Name}, {"place", Place}, {"score", Score}}).ToText();
}
