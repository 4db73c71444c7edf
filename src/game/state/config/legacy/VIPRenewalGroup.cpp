#include "game/state/config/legacy/VIPRenewalGroup.h"

namespace Novaru::Core::Engine {

bool VIPRenewalGroup::TakePrefs(JsonPrefs& options) {
    const JsonPrefs items(options.Value(ParsingKey())["items"]);
    Novaru1_vip = items.ValueInt("novaru.1_vip");
    Novaru3_vip = items.ValueInt("novaru.3_vip");
    Novaru7_vip = items.ValueInt("novaru.7_vip");
    Novaru30_vip = items.ValueInt("novaru.30_vip");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
