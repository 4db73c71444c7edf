/*
 * Chooses a kit's class from its type and options key, then leaves it to Create to validate the
 * JSON object and construct the kit. Newbie and Pro have separate sets of keys, so a key is looked
 * up only among those of its own type.
 */
#include "game/state/catalogue/kits/Factory.h"

#include "game/state/catalogue/kits/ContentKits.h"
#include "game/state/catalogue/kits/CurrencyKitCommon.h"
#include "game/state/catalogue/kits/VIPKitCommon.h"

namespace Novaru::Core::BankKits::Common {

using Prices::Common::PriceCurrency;

std::unique_ptr<KitCommon> Factory::Get(KitsType type, const std::string& key, const engine::Json& value) {
    if (type == KitsType::Newbie) {
        if (key == "novaru.vip_kit") return Create<VIPKitCommon>(type, key, value);
        if (key == "novaru.gold_kit") return Create<CurrencyKitCommon>(type, key, value, PriceCurrency::Gold);
        // The same key with type Pro matches nothing and gives null.
        if (key == "novaru.vehicle_kit") return Create<NewbieVehicleKitCommon>(type, key, value);
        if (key == "novaru.crew_kit") return Create<NewbieCrewKitCommon>(type, key, value);
    }
    if (type == KitsType::Pro) {
        if (key == "novaru.gold_kit") return Create<CurrencyKitCommon>(type, key, value, PriceCurrency::Gold);
        if (key == "novaru.silver_kit") return Create<CurrencyKitCommon>(type, key, value, PriceCurrency::Silver);
        // Both keys share one class; the kit's KitEntity still tells them apart.
        if (key == "novaru.vehicle_next_kit" || key == "novaru.vehicle_after_next_kit")
            return Create<ProVehicleKitCommon>(type, key, value);
        if (key == "novaru.crew_next_kit") return Create<ProCrewKitCommon>(type, key, value);
    }
    // Kits of type Base also end here, since no branch above handles them.
    return nullptr;
}

}  // namespace Novaru::Core::BankKits::Common
