#pragma once
#include <cstdint>
#include <optional>

#include "engine/data/Json.h"

namespace backend {

class Call;
class World;
struct Account;

/// The weekly sales: which set of offers a session gets, the extras of the store's lots, and flash sales.
class Sales {
public:
    /// How often a player gets a sale's extra, for each of gold, silver and VIP.
    static constexpr int EXTRAS_PER_KIND = 2;
    static constexpr int FLASH_SALE_LEVEL = 5;

    /// The sets are those of "sales.json".
    Sales(World& world, engine::Json sets);

    /// Takes the settings' "sale": "set" pins one set, and "flash" false gives no flash sales.
    void Configure(const engine::Json& settings);
    /// Gives the player this week's sale, perhaps with a flash sale, and returns the section "DiscountOfferItems".
    engine::Json BeginSession(const Account& player);
    /// The percentage that a list of the session's sale, such as "TankOffers", takes off an item now.
    int DiscountOn(Call& call, std::string_view list, std::int64_t itemId);

    /// The gold or silver, or the VIP seconds, that a product gives if it was on offer when it was paid. That uses up
    /// one of the player's extras. Buying a flash sale's lot ends that sale.
    std::optional<std::int64_t> TakeOffer(Call& call, const engine::Json& product, std::int64_t paidAt);
    /// Repeats a running flash sale in the answer's "profileChanges": a client ends the sale when it gets changes
    /// without it.
    void RepeatFlashSale(Call& call) const;

private:
    engine::Json SectionOf(std::int64_t week) const;
    std::int64_t WeekOfSession(std::int64_t playerId);
    std::int64_t TimesTaken(std::int64_t playerId, std::int64_t week, std::string_view kind);
    void NoteTaken(std::int64_t playerId, std::int64_t week, std::string_view kind);
    void UpdateLimits(Account& player, std::int64_t week);
    void UpdateFlashSale(Call& call, std::int64_t week, const engine::Json& section);

    World& _world;
    engine::Json _sets;
    std::optional<std::int64_t> _pinnedSet;
    bool _hasFlashSales = true;
};

}  // namespace backend
