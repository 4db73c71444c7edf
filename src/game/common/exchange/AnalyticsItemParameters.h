#pragma once
#include <cstdint>
#include <string>

/// What analytics are told of one item that was bought in the store.
struct AnalyticsItemParameters {
    std::string productID, transactionID, name, SKU;
    double price = 0;
    std::string category;
    std::int64_t quantity = 0;
    std::string currencyCode;
};
