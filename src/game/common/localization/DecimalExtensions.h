#pragma once
#include <string>
#include <string_view>

/// Formatting of real-money amounts.
namespace DecimalExtensions {

/// As a country that pays with this ISO currency writes it: "$4.99". Where none does: "4.99 XYZ".
std::string FormatCurrency(double amount, std::string_view currencyCode);

}  // namespace DecimalExtensions
