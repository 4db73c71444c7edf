#pragma once
#include "engine/Engine.h"

namespace BankKits::BaseKit {

class BaseKitModel;

/// Owns the kits that the player is offered.
class KitsManager : public engine::Component {
public:
    static inline engine::Ref<KitsManager> Instance;

    virtual std::span<const std::shared_ptr<BaseKitModel>> BaseKits() const = 0;
    virtual bool HasNewbieKit(std::string_view itemId) const = 0;
    virtual void DeleteModel(std::string_view itemId) = 0;
};

}  // namespace BankKits::BaseKit
