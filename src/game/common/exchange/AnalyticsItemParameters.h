#pragma once
#include <cstdint>
#include <string>

/// The analytics data of one item bought in the store.
struct AnalyticsItemParameters {
    std::string productID, transactionID, name, SKU;
    double price = 0;
    std::string category;
    std::int64_t quantity = 0;
    std::string currencyCode;
};
