/*
 * Defines a kit that adds just a sale window to the common fields.
 */
#pragma once
#include "game/state/catalogue/kits/KitCommon.h"

namespace Novaru::Core::BankKits::Common {

/// A kit of VIP time.
class VIPKitCommon : public KitCommon {
public:
    // Create runs Validate first, so both ends of the window are present when they are read here.
    VIPKitCommon(KitsType type, std::string key, const engine::Json& value) : KitCommon(type, std::move(key), value) {
        ReadSaleWindow();
    }
    static bool Validate(const engine::Json& value) { return KitCommon::Validate(value) && HasSaleWindow(value); }
};

}  // namespace Novaru::Core::BankKits::Common
