/*
 * Converts a list of purchases to a JSON array and back. Reading is lenient and drops records it
 * cannot use, while writing replaces the whole file, so a caller changes one purchase by reading,
 * altering and writing the full list.
 */
#include "platform/store/PaidPurchases.h"

namespace platform::PaidPurchases {

using engine::Json;

std::vector<BillingPurchase> Parse(std::string_view text) {
    const Json records = Json::TryParse(text).value_or(Json());
    std::vector<BillingPurchase> purchases;
    for (const Json& record : records.Items()) {
        const BillingPurchase purchase{record["id"].StringOr(""), record["product"].StringOr(""),
                                       engine::FromName<PurchaseState>(record["state"].StringOr("")),
                                       record["token"].StringOr("")};
        // An unknown state name leaves the state empty, and Write needs one, because value()
        // throws without it. An empty token is accepted.
        if (!purchase.purchaseId.empty() && !purchase.productId.empty() && purchase.state)
            purchases.push_back(purchase);
    }
    // A dropped record shows in the count: two purchases out of three records give the warning.
    if (!records.IsArray() || purchases.size() < records.Size())
        engine::LogWarning("The stand-in store's file of purchases is damaged");
    return purchases;
}

// A missing file reads as an empty list, without a warning.
std::vector<BillingPurchase> Read(const engine::Path& file) { return Parse(engine::ReadFile(file).value_or("[]")); }

void Write(const engine::Path& file, const std::vector<BillingPurchase>& purchases) {
    Json records = Json::Array();
    for (const BillingPurchase& purchase : purchases)
        records.Add(Json::Object({{"id", purchase.purchaseId},
                                  {"product", purchase.productId},
                                  {"state", std::string(engine::NameOf(purchase.state.value()))},
                                  {"token", purchase.purchaseToken}}));
    engine::WriteFile(file, records.ToText());
}

}  // namespace platform::PaidPurchases
