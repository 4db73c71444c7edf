#pragma once
#include "game/features/ads/ThirdPartyAdsService.h"

/// The network of the engine's vendor. Options may name it, but it never starts.
class EngineAdsService final : public ThirdPartyAdsService {
public:
    Novaru::Core::Enums::TypeAdsService AdsServiceType() const override {
        return Novaru::Core::Enums::TypeAdsService::EngineAds;
    }
    bool Initialize(const ::AdsVideoSetting&, const engine::CancelToken&) override { return false; }
    bool IsInitialized() const override { return false; }
    void Terminate() override {}
};
