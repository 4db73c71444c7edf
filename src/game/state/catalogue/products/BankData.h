#pragma once
#include "game/state/catalogue/products/NovaruProduct.h"

/// The bank's price list.
class BankData {
public:
    /// Only the first call of a run counts.
    virtual void Init(const Novaru::Core::Bank::Common::ProductCatalog& products) = 0;

protected:
    ~BankData() = default;
};
