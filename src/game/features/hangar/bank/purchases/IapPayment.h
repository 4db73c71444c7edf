#pragma once
#include "engine/Engine.h"
#include "platform/StoreController.h"

namespace Novaru::SubCore::Iap {

/// A purchase that the game server is to validate, and the result.
struct IapPayment {
    NAMED_ENUM_MEMBER(ValidateState, int, Unknown, Approved, Declined)

    explicit IapPayment(const platform::StoreProduct& product) : Product(product), Receipt(product.receipt) {}

    bool IsValidated() const { return ValidationState == ValidateState::Approved; }

    platform::StoreProduct Product;
    std::string Receipt;  ///< holds the purchase token: never logged
    engine::Date Created = engine::Now();
    ValidateState ValidationState = ValidateState::Unknown;
};

}  // namespace Novaru::SubCore::Iap
