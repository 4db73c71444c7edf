#pragma once
#include "game/state/catalogue/kits/BaseKitModelCommon.h"
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The bundles that the bank offers. They are read on the main thread, since a base kit reads the server's clock.
class KitsGroup : public GameDataItem {
public:
    KitsGroup() : GameDataItem("Kits") {}
    bool TakePrefs(JsonPrefs& options) override;

    using KitsById = engine::OrderedMap<std::string, std::shared_ptr<const BankKits::Common::KitCommon>>;

    int NewbieKitsAfterBattleShowingRate = 0;
    int OffersCooldown = 0;
    int OffersCycle = 0;
    int NewbieDuration = 0;
    int NewbieCooldown = 0;
    std::map<BankKits::Common::KitsType, KitsById> BankKits;  // a type that has no kit is not there
    std::vector<Core::BankKits::Common::BaseKitModelCommon> BaseKits;
};

}  // namespace Novaru::Core::Engine
