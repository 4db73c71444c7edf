#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class GameData;
class ProfileInfo;
class ThirdPartyAdsManager;

/// Decides what the player sees first when the hangar has started, and shows an advertisement before it if one is due.
class HangarAfterBattle : public engine::Component {
public:
    engine::Task<> HandlePostBattleScreenOptimized();
    bool IsInterstitialAdsCanBeShowed() const;

private:
    void ShowAfterScreen();
    engine::Task<> ShowInterstitialAdsNonBlocking();
    engine::Task<> WaitForGraphicsDeviceReady();
    engine::Task<bool> WaitForAdsReady();
    bool IsInterstitialReady() const;
    void OnInterstitialClosed();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<ThirdPartyAdsManager> _adsManager;
    bool _callbackInvoked = false;
};
