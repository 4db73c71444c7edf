#pragma once
#include "engine/Engine.h"

namespace ServiceSettingsKeys {
NAMED_ENUM(Service, int, EngineAds, GooglePlayGames, Steam)
NAMED_ENUM(Field, int, GameID, RewardedZoneAfterBattle, RewardedZoneSkipDelivery, Interstitial, RewardedZoneKey,
           RewardedZone_2X_Key, InterstitialZoneKey, WheelOfFortune, GettingGoldEventKey, GettingSilverEventKey,
           SpendingGoldEventKey, SpendingSilverEventKey, AppId)
}  // namespace ServiceSettingsKeys

/// The identifiers of this game, its zones and its events at outside services.
class ServiceSettings : public engine::Component {
public:
    /// One identifier.
    struct Field {
        ServiceSettingsKeys::Field name{};
        std::string value;
    };
    /// The identifiers of one service.
    struct Service {
        /// Returns an identifier; a missing one is logged and returned as empty.
        std::string Item(ServiceSettingsKeys::Field field) const;
        /// Replaces an identifier; throws if the field does not exist.
        void SetItem(ServiceSettingsKeys::Field field, std::string value);

        ServiceSettingsKeys::Service name{};
        std::vector<Field> fields;
    };

    static inline engine::Ref<ServiceSettings> Services;
    /// Returns a service's identifiers; a missing service is logged and returned as null.
    Service* Item(ServiceSettingsKeys::Service service);

protected:
    void OnWake() override { Services = this; }

private:
    std::vector<Service> _services;
};
