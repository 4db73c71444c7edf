#pragma once
#include <string>

#include "engine/data/Json.h"

/// The kits of the options' "Kits", as they are offered and sold to one player. The profile's "KitSales" holds the
/// account's first day and its purchases, and "GoldKit" the daily shares of that kit.
namespace backend {

class Call;

/// The "Kits" of a profile that is loaded now.
engine::Json KitsOnSale(Call& call);
/// Gives the kit's goods and counts the purchase; false for a product that is no kit on offer. A kit that was paid for
/// is given even if its sale has ended since the player saw it.
bool DeliverKit(Call& call, const std::string& productId);

/// Makes the gold kit's next share due, once a day. A day on which the player stays away costs no share.
void SettleGoldKit(Call& call);
/// Pays the share that is due, if any, and tells the client the state.
void TakeGoldKitShare(Call& call);

/// Puts the server's address before the kits' picture addresses that begin with "/".
void CompleteKitPictureAddresses(engine::Json& options, const std::string& serverAddress);

}  // namespace backend
