#pragma once
#include <string>
#include <string_view>

/// Formatting of real-money amounts.
namespace DecimalExtensions {

/// Formats the amount as a country with this ISO currency writes it: "$4.99"; for an unknown currency, "4.99 XYZ".
std::string FormatCurrency(double amount, std::string_view currencyCode);

}  // namespace DecimalExtensions
