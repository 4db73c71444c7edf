#pragma once
#include "game/state/catalogue/kits/KitCommon.h"

namespace Novaru::Core::BankKits::Common {

/// Picks a kit's class by its type and its key in the options.
struct Factory {
    /// None for a key that this type of kit does not have, and for an object that lacks what the kit needs.
    static std::unique_ptr<KitCommon> Get(KitsType type, const std::string& key, const engine::Json& value);
};

}  // namespace Novaru::Core::BankKits::Common
