/*
 * Keeps the shops' section unparsed; an answer without one leaves the earlier section in place and
 * still succeeds.
 */
#include "game/state/config/sections/shops/ShopGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool ShopGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    ShopJsonPrefs = section;
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
