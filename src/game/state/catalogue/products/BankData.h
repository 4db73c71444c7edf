#pragma once
#include "game/state/catalogue/products/NovaruProduct.h"

/// The bank's price list.
class BankData {
public:
    /// Takes the products; calls after the first of a run are ignored.
    virtual void Init(const Novaru::Core::Bank::Common::ProductCatalog& products) = 0;

protected:
    ~BankData() = default;
};
