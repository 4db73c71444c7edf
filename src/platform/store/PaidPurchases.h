#pragma once
#include "engine/storage/Files.h"
#include "platform/store/BillingClient.h"

/// The file in which the stand-in store keeps one buyer's purchases from their payment until their confirmation.
namespace platform::PaidPurchases {

/// Leaves out damaged entries.
std::vector<BillingPurchase> Parse(std::string_view text);
std::vector<BillingPurchase> Read(const engine::Path& file);
/// Throws if it fails.
void Write(const engine::Path& file, const std::vector<BillingPurchase>& purchases);

}  // namespace platform::PaidPurchases
