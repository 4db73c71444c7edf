/*
 * Plays an advertising network that a test steers through static flags and reads back through
 * static counters and lists. Use puts the network into the server's options and registers this
 * type with the factory; Initialize then keeps the instance through which Close reports. Being
 * static, the flags and counters outlast a single game, so a test that changes them also changes
 * what a later one in the same process finds.
 */
#pragma once
#include "backend/World.h"
#include "game/features/ads/AdsServiceFactory.h"
#include "support/Game.h"

/// The only advertising network, whose advertisements the test makes ready, and closes.
struct FakeAds : ThirdPartyAdsService {
    /// To be called before the game has loaded its options.
    static void Use(Game& game) {
        game.server.Visit([](backend::World& world) {
            const auto set = [&world](const char* section, const char* text) {
                world.options.Set(section, engine::Json::Parse(text));
            };
            set("AdsServices", R"({"ApplovinMax": {"beforeBattle": true, "afterBattle": true, "onQuit": true}})");
            set("AdsVideoSettings", R"([{"typeAdsService": "ApplovinMax", "wheelOfFortune": true,
                                         "dailyBattleBonus": true, "appIDs": []}])");
        });
        game.Get<AdsServiceFactory>().Set<FakeAds>(Novaru::Core::Enums::TypeAdsService::ApplovinMax);
    }

    static inline bool isReady = true;  // one of any kind
    static inline bool canLoad = false;
    static inline bool isBroken = false;
    static inline bool isWatched = false;  // the rewarded ones
    static inline int interstitials = 0, videos = 0;
    static inline std::vector<AdsRewardType> offers;  // that were taken
    // Needs an earlier Initialize, since _instance is empty until then.
    static void Close() { _instance->ReportClosing(true); }

    Novaru::Core::Enums::TypeAdsService AdsServiceType() const override {
        return Novaru::Core::Enums::TypeAdsService::ApplovinMax;
    }
    bool Initialize(const ::AdsVideoSetting& setting, const engine::CancelToken&) override {
        _instance = this;
        AdsVideoSetting = setting;
        return true;
    }
    bool IsInitialized() const override { return true; }
    void Terminate() override {}
    bool HasAdContentForGamePlacement(GamePlacementID, AdsType) const override { return isReady; }
    // Loading can only make an advertisement ready, not take one away: with canLoad false the flag
    // stays as it was, and with canLoad true it stays set for later calls as well.
    engine::Task<bool> WarmUpAdPlacementAsync(GamePlacementID, AdsType) override { co_return isReady |= canLoad; }
    void ShowInterstitial() override {
        // Throws before the count, so a failed showing leaves interstitials unchanged.
        if (isBroken) throw std::runtime_error("no signal");
        ++interstitials;
    }
    // Only notes the offer; nothing is reported here, so the closing is left to the test's call of
    // Close.
    void ShowRewardedVideo(AdsRewardType type) override { offers.push_back(type); }
    engine::Task<bool> ShowAdForGamePlacementAsync(GamePlacementID, AdsType) override {
        ++videos;
        co_await engine::Seconds(2);
        // Read after the two seconds, so a test can still decide during the video whether it
        // counts as watched.
        co_return isWatched;
    }

private:
    static inline engine::Ref<FakeAds> _instance;
};
