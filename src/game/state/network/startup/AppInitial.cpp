#include "game/state/network/startup/AppInitial.h"

#include "game/state/network/NetworkLog.h"

namespace Novaru::Core::Network {

using enum AppInitialFlags;

void AppInitial::AddFlags(AppInitialFlags flags) {
    const AppInitialFlags change = flags & ~_flags;
    _changeFlagsRX.Set(change);
    _flags = _flags | flags;
    Log::Debug(this, engine::Format("_changeFlagsRX: {0,-25}; _flags: {1};", change, _flags), NETWORK);
    FollowOn(change);
}

engine::Stream<AppInitialFlags> AppInitial::ChangeFlagsRX(AppInitialFlags mask) const {
    // The property drops repeated values before the mask is applied; dropping them after it would lose repeated flags.
    return _changeFlagsRX.Where([mask](AppInitialFlags change) { return (change & mask) != None; }).DelayedOneFrame();
}

void AppInitial::FollowOn(AppInitialFlags change) {
    switch (change) {
        case CountryCodeDetectionSuccess:
        case CountryCodeDetectionError: return AddFlags(ServersListUpdateState);
        case ServersListUpdateSuccess:
        case ServersListUpdateCancel: return AddFlags(ServerSelectionState);
        case ServerSelectionSuccess: return AddFlags(OptionsLoadState);
        case OptionsLoadFail: return ReturnToManualSelection(OptionsLoadState | OptionsLoadFail);
        case ProxyUserChoiceChanged:
            if (!HasAny(ServerSelectionSuccess)) ReturnToManualSelection(ProxyUserChoiceChanged);
            return;
        default: return;
    }
}

void AppInitial::ReturnToManualSelection(AppInitialFlags cause) {
    RemoveFlags(cause | ManualServerSelection | PingsUpdated | ProxyUserChoiceChanged | ServerSelectionSuccess);
    AddFlags(ManualServerSelection);
}

}  // namespace Novaru::Core::Network
