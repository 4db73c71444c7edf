/*
 * Plays the ads manager and the network behind it in one object: the manager's lookup returns the
 * object itself, so a caller that asks for any placement ends in Show here. Show notes the mode
 * and keeps the callback without calling it, which leaves the advertisement open until the test
 * invokes close.
 */
#pragma once
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/ads/ThirdPartyAdsService.h"

/// An advertising network whose advertisement the test makes ready, and closes.
struct FakeAds : engine::Service, ThirdPartyAdsManager, ThirdPartyAdsService {
    using GamePlacementID = Novaru::Core::Enums::GamePlacementID;

    void AddInterstitialAdsSetting(Novaru::Core::Enums::TypeAdsService, engine::Json) override {}
    bool HasInitializedServices() const override { return true; }
    ThirdPartyAdsService* GetServiceByGamePlacementID(GamePlacementID) override { return this; }
    bool IsInitialized() const override { return true; }
    bool HasAdContentForGamePlacement(GamePlacementID, Novaru::Core::Enums::AdsType) const override { return isReady; }
    void Show(AdsShowingMode place, engine::Callback<> onClosed) override {
        // Throws before anything is noted, so a broken show leaves the list and the kept callback
        // as they were.
        if (isBroken) throw std::runtime_error("no signal");
        shown.push_back(place);
        // A further Show replaces this callback; the earlier one can then no longer be called from
        // here.
        close = onClosed;
    }

    bool isReady = true, isBroken = false;
    std::vector<AdsShowingMode> shown;
    engine::Callback<> close;
};
