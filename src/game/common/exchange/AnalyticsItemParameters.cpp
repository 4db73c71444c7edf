/*
 * Decides whether a purchase record is complete enough to send: an empty required text rejects it,
 * a zero price or quantity is only logged.
 */
#include "game/common/exchange/AnalyticsItemParameters.h"

#include "engine/core/Log.h"

std::optional<AnalyticsItemParameters> AnalyticsItemParameters::Validate() const {
    // Only the first gap is named: without name and SKU, the warning says "name".
    const char* missing = transactionID.empty() ? "transaction ID"
                          : name.empty()        ? "name"
                          : SKU.empty()         ? "SKU"
                                                : nullptr;
    if (missing) {
        engine::LogWarning("No {} provided - Item hit cannot be sent.", missing);
        return {};
    }
    if (price == 0) engine::LogInfo("Price in item hit is 0.");
    if (quantity == 0) engine::LogInfo("Quantity in item hit is 0.");
    return *this;
}
