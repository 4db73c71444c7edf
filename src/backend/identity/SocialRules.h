#pragma once
#include <cstdint>
#include <vector>

#include "backend/Call.h"

/// What a link to a social network means for an account. A social id comes without proof, so it never selects one.
namespace backend {

/// Links the ids that the call carries to its player, unless another account holds them. The first link is rewarded.
void LinkSocialIds(Call& call);
/// The other players who hold the ids that the call lists in "friends", on the network "social".
std::vector<std::int64_t> FindSocialFriends(Call& call);
/// Offers the fuel for an invitation again once the day on which it was paid is over.
void RenewFuelForInvite(Call& call);

}  // namespace backend
