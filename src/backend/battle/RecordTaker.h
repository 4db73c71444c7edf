#pragma once
#include "backend/Call.h"

namespace backend {

/// Checks whether the records of a client's battle are plausible, and adds them to the battle's tally. Implausible and
/// unknown records are dropped and logged; a refusal would make the client resend them for ever.
class RecordTaker {
public:
    RecordTaker(Call& call, Battle& battle);

    /// Takes a record unless one with the same "eventId" was taken before.
    void Take(const engine::Json& record);

private:
    // Each returns whether the record was accepted.
    bool TakeByPath(const std::string& path, const engine::Json& record);
    bool TakeKill(const engine::Json& record);
    bool TakeAssist(const engine::Json& record);
    bool TakeDeath(const engine::Json& record);
    bool TakeItem(const engine::Json& record);
    bool TakeConsumable(const engine::Json& record);
    bool TakePurchase(const char* figure, std::int64_t firstPrice);
    bool TakeProlongation();
    bool TakePot(const engine::Json& amount);
    void PayCoveredPots();
    bool TakeHastenedRespawn();
    void CheckRevenge(std::int64_t victimId);
    void TakeStatistics(const engine::Json& statistics);

    bool Earn(const char* figure, const engine::Json& amount, double most);
    bool HasTimeFor(const std::string& item);
    double CountedSeconds() const;
    /// Whose kill has brought an amount: anybody's, if it was picked up.
    enum class Killer { Player, Anybody };
    double MostExperience(Killer killer, const char* playerDivider, const char* botDivider) const;
    double MostSilver() const;
    double LargestShareOfArmor(Killer killer, const char* playerDivider, const char* botDivider) const;
    double LeastDivider(Killer killer, std::int64_t victimGroup, const char* playerDivider,
                        const char* botDivider) const;

    Call& _call;
    Battle& _battle;
    const engine::Json& _options;
    const engine::Json& _rules;
    std::string _room;                          ///< whose pots the player can win
    std::optional<std::int64_t> _highestGroup;  ///< of the units that can be in the room; none if anything goes
    bool _hasMetPlayers;
};

}  // namespace backend
