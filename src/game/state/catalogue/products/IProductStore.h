#pragma once
#include "engine/Engine.h"

/// Tells the catalogue which products can be bought for real money now.
class IProductStore {
public:
    static inline engine::Ref<IProductStore> Current;

    /// False until the store is ready, and for a product that it does not know.
    virtual bool IsOnSale(std::string_view productId) const = 0;

protected:
    ~IProductStore() = default;
};
