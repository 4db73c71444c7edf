#pragma once
#include "engine/Engine.h"

/// The store as the catalogue sees it: which products can be bought for real money now.
class IProductStore {
public:
    static inline engine::Ref<IProductStore> Current;

    /// False until the store is ready, and for an unknown product.
    virtual bool IsOnSale(std::string_view productId) const = 0;

protected:
    ~IProductStore() = default;
};
