#pragma once
#include <cstdint>
#include <functional>
#include <optional>

#include "engine/data/Json.h"

namespace backend {

class Call;

/// What the calling player owns. Only the server changes it, and each change goes into the answer's "profileChanges".
class Purse {
public:
    explicit Purse(Call& call) : _call(call) {}

    bool IsVip() const;
    /// Adds to the VIP time that is left. Becoming a VIP fills the larger tank.
    void AddVipTime(std::int64_t seconds);
    int Level() const;

    /// Takes a price of the options, or refuses the call. Null is free; a negative price or an unknown currency is
    /// refused.
    void Charge(const engine::Json& price, std::int64_t multiplier = 1);
    /// Charges for an order of the shops. Refuses it if its "price" and "currency", which the player was shown, are not
    /// these; earlier clients name none.
    void ChargeOrder(const engine::Json& price, std::int64_t multiplier = 1);
    /// Charges the gold for finishing a delivery or a training now. That follows from the minutes that are left, so the
    /// price that the player was shown counts if it was right a moment ago.
    void ChargeForHaste(double secondsLeft, const std::function<std::optional<int>(float minutesLeft)>& priceFor);
    /// Adds a price of the options to the balance. False, and nothing is added, if it is not a valid one.
    bool Award(const engine::Json& price);
    /// The factor by which some prices rise with the player's experience.
    std::int64_t PriceMultiplier() const;
    /// Adds to "Gold", "Silver" or "Experience", or takes from it, within what a client can hold.
    void Add(const char* member, std::int64_t amount);

    /// In cans.
    double Fuel() const;
    double TankSize() const;
    /// Brings the profile's "MaxFuel" up to date; true if that has changed it.
    bool FitTank();
    /// Adds or takes fuel, within the tank's size.
    void AddFuel(double cans);

    /// Adds or takes pieces, never below 0.
    void AddConsumable(std::int64_t id, std::int64_t count);

    /// Ends today's double experience of a unit; false if it had none.
    bool UseDoubleExperience(std::int64_t unitId);

    /// Credits what has accrued since the last call: fuel, and on a new day the units' double experience.
    void CatchUp();
    /// Compares a client's save with the account, and sends the client the account's value where they differ.
    void Correct(const engine::Json& save);

private:
    engine::Json& Profile() const;
    std::int64_t OwedTo(std::string_view currency) const;
    void Refuel();
    void BeginNewDay();

    Call& _call;
};

}  // namespace backend
