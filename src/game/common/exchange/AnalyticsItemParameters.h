#pragma once
#include <cstdint>
#include <optional>
#include <string>

/// The analytics data of one item bought in the store. Setters can be chained; an empty optional leaves its field
/// unchanged.
struct AnalyticsItemParameters {
    using Text = const std::optional<std::string>&;

    const std::string& GetProductID() const { return productID; }
    const std::string& GetTransactionID() const { return transactionID; }
    const std::string& GetName() const { return name; }
    const std::string& GetSKU() const { return SKU; }
    double GetPrice() const { return price; }
    const std::string& GetCategory() const { return category; }
    std::int64_t GetQuantity() const { return quantity; }
    const std::string& GetCurrencyCode() const { return currencyCode; }
    AnalyticsItemParameters& GetThis() { return *this; }

    AnalyticsItemParameters& SetProductID(Text value) { return Set(productID, value); }
    AnalyticsItemParameters& SetTransactionID(Text value) { return Set(transactionID, value); }
    AnalyticsItemParameters& SetName(Text value) { return Set(name, value); }
    AnalyticsItemParameters& SetSKU(Text value) { return Set(SKU, value); }
    AnalyticsItemParameters& SetPrice(double value) { return Set(price, {value}); }
    AnalyticsItemParameters& SetCategory(Text value) { return Set(category, value); }
    AnalyticsItemParameters& SetQuantity(std::int64_t value) { return Set(quantity, {value}); }
    AnalyticsItemParameters& SetCurrencyCode(Text value) { return Set(currencyCode, value); }

    /// Returns the record, or logs a warning and returns none if a field that analytics require is missing.
    std::optional<AnalyticsItemParameters> Validate() const;

    std::string productID, transactionID, name, SKU;
    double price = 0;
    std::string category;
    std::int64_t quantity = 0;
    std::string currencyCode;

private:
    template <class T> AnalyticsItemParameters& Set(T& field, const std::optional<T>& value) {
        if (value) field = *value;
        return *this;
    }
};
