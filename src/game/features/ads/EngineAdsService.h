#pragma once
#include "game/features/ads/ThirdPartyAdsService.h"

/// The engine vendor's network, which older options still name. It is not used any more, so it never starts.
class EngineAdsService final : public ThirdPartyAdsService {
public:
    Novaru::Core::Enums::TypeAdsService AdsServiceType() const override {
        return Novaru::Core::Enums::TypeAdsService::EngineAds;
    }
    bool Initialize(const ::AdsVideoSetting&, const engine::CancelToken&) override { return false; }
    bool IsInitialized() const override { return false; }
    void Terminate() override {}
};
