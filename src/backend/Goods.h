#pragma once
#include <cstdint>
#include <map>
#include <optional>

namespace backend {

class Call;

/// What a purchase in the store, a prize or a reward brings. The ids are those of the options' "TanksData".
struct Goods {
    std::int64_t gold = 0, silver = 0;
    std::int64_t vipSeconds = 0;
    std::map<std::int64_t, std::int64_t> consumables = {};  ///< pieces by id
    /// A soldier, who comes with the standard weapon and has the pattern and weapon below installed. For one that the
    /// player owns already, the price is paid out.
    std::optional<std::int64_t> soldier = {};
    /// These go to the soldier above, or without one to the current soldier. A crew that serves already, or does
    /// not fit him, is paid out at its base price.
    std::optional<std::int64_t> pattern = {}, weapon = {}, crew = {};
    /// How long the pattern and the weapon last; without a value, as long as a rent in their shops.
    std::optional<double> rentHours = {};
};

/// Adds the goods to the calling player's account and to the answer's "profileChanges". It charges nothing, and
/// leaves out what the catalogue lacks. A pattern or weapon that the soldier owns for good becomes silver; so does one
/// with `rentHours` and no soldier, if the player lacks its level or VIP status.
void Give(Call& call, const Goods& goods);

}  // namespace backend
