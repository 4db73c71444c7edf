/*
 * Formats money by the culture found for the currency code, or else with two decimals and the code
 * in capitals.
 */
#include "game/common/localization/DecimalExtensions.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"

std::string DecimalExtensions::FormatCurrency(double amount, std::string_view currencyCode) {
    if (const auto culture = engine::Culture::OfCurrency(currencyCode))
        return engine::Format(*culture, "{0:C}", amount);
    return engine::Format("{0:0.00} {1}", amount, engine::ToUpperAscii(currencyCode));
}
