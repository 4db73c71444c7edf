#include "game/state/config/legacy/NovaruOfferGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

using NovaruOffer::Commoon::GameOfferCommon;

bool NovaruOfferGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    GamesOffers.clear();
    for (const auto& [id, game] : section->ValueObjectDict("games").Members())
        GamesOffers.push_back(ReadAt("games/" + id, [&] { return GameOfferCommon::FromDictionary(id, game); }));
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
