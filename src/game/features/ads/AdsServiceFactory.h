#pragma once
#include "game/features/ads/ThirdPartyAdsService.h"

/// Makes an advertising network's service by its type.
class AdsServiceFactory : public engine::Service {
public:
    using TypeAdsService = Novaru::Core::Enums::TypeAdsService;
    AdsServiceFactory();

    /// None for a type without a service.
    engine::Owned<ThirdPartyAdsService> Create(TypeAdsService type) const;
    /// Replaces the service that the type had.
    template <class Service> void Set(TypeAdsService type) {
        _makers[type] = [](engine::Context& instantiator) {
            return engine::Owned<ThirdPartyAdsService>(instantiator.Create<Service>());
        };
    }

private:
    engine::Inject<engine::Context> _instantiator;
    std::map<TypeAdsService, std::function<engine::Owned<ThirdPartyAdsService>(engine::Context&)>> _makers;
};
