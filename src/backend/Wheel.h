#pragma once
#include <random>

#include "engine/data/Json.h"

/// The wheel of fortune. Its state is the profile's "WheelOfFortune", its rules are the options' section of that name.
namespace backend {

class Call;

/// Gives the player a day's attempts, the first of them ready at once. An unpaid prize stays.
void RenewWheelAttempts(Call& call);
/// Pays the prize of the last roll, unless it is paid already.
void PayWheelPrize(Call& call);
/// The number of a sector, counted from 1, drawn by the sectors' "chance"; 0 if none of them has a chance.
int DrawSector(const engine::Json& sectors, std::mt19937_64& random);

}  // namespace backend
