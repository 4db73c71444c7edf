#pragma once
#include "engine/Engine.h"
#include "game/common/async/DisposableWithCts.h"

namespace Novaru::Core::Network {

/// How far the start-up has come: a stage waits for its "State" flag and adds one of its outcomes.
enum class AppInitialFlags : std::int32_t {
    None = 0,
    CountryCodeDetectionState = 1 << 0,
    CountryCodeDetectionSuccess = 1 << 1,
    CountryCodeDetectionError = 1 << 2,
    ServersListUpdateState = 1 << 3,
    ProxyConfigsUpdated = 1 << 4,
    ServersListUpdatedFromCache = 1 << 5,
    ServersListUpdateSuccess = 1 << 6,
    ServersListUpdateCancel = 1 << 7,
    ServerSelectionState = 1 << 8,
    ManualServerSelection = 1 << 9,
    PingsUpdated = 1 << 10,
    ProxyUserChoiceChanged = 1 << 11,
    ServerSelectionSuccess = 1 << 12,
    OptionsLoadState = 1 << 13,
    OptionsLoadSuccess = 1 << 14,
    OptionsLoadFail = 1 << 15,
};

constexpr AppInitialFlags operator|(AppInitialFlags first, AppInitialFlags second) {
    return AppInitialFlags(std::to_underlying(first) | std::to_underlying(second));
}
constexpr AppInitialFlags operator&(AppInitialFlags first, AppInitialFlags second) {
    return AppInitialFlags(std::to_underlying(first) & std::to_underlying(second));
}
constexpr AppInitialFlags operator~(AppInitialFlags flags) { return AppInitialFlags(~std::to_underlying(flags)); }

/// The flags through which the start-up stages wait for each other: country, servers list, server, options.
class AppInitial : public DisposableWithCts {
public:
    AppInitialFlags Flags() const { return _flags; }
    bool HasAny(AppInitialFlags flags) const { return (_flags & flags) != AppInitialFlags::None; }
    /// If the only new flag is a stage's outcome, this also starts the next stage.
    void AddFlags(AppInitialFlags flags);
    /// Clears flags without notifying subscribers.
    void RemoveFlags(AppInitialFlags flags) { _flags = _flags & ~flags; }

    /// Emits the newly set flags of each addition one frame later, if one of them is in the mask. A new subscriber also
    /// receives those of the latest addition.
    engine::Stream<AppInitialFlags> ChangeFlagsRX(AppInitialFlags mask) const;

protected:
    void Initialize() override { AddFlags(AppInitialFlags::CountryCodeDetectionState); }

private:
    void FollowOn(AppInitialFlags change);
    void ReturnToManualSelection(AppInitialFlags cause);

    AppInitialFlags _flags = AppInitialFlags::None;
    engine::Property<AppInitialFlags> _changeFlagsRX;
};

}  // namespace Novaru::Core::Network
