#pragma once
#include "engine/Engine.h"

namespace ServiceSettingsKeys {
NAMED_ENUM(Service, int, EngineAds, GooglePlayGames, Steam)
NAMED_ENUM(Field, int, GameID, RewardedZoneAfterBattle, RewardedZoneSkipDelivery, Interstitial, RewardedZoneKey,
           RewardedZone_2X_Key, InterstitialZoneKey, WheelOfFortune, GettingGoldEventKey, GettingSilverEventKey,
           SpendingGoldEventKey, SpendingSilverEventKey, AppId)
}  // namespace ServiceSettingsKeys

/// The identifiers by which outside services know this game, its zones and its events.
class ServiceSettings : public engine::Component {
public:
    /// One identifier.
    struct Field {
        ServiceSettingsKeys::Field name{};
        std::string value;
    };
    /// Those of one service.
    struct Service {
        /// One that is not there is logged, and empty.
        std::string Item(ServiceSettingsKeys::Field field) const;
        /// Throws for one that is not there.
        void SetItem(ServiceSettingsKeys::Field field, std::string value);

        ServiceSettingsKeys::Service name{};
        std::vector<Field> fields;
    };

    static inline engine::Ref<ServiceSettings> Services;
    /// One that is not there is logged, and none.
    Service* Item(ServiceSettingsKeys::Service service);

protected:
    void OnWake() override { Services = this; }

private:
    std::vector<Service> _services;
};
