#pragma once
#include "engine/Engine.h"
#include "game/common/ads/GamePlacementID.h"
#include "game/state/config/loading/OptionsReceivers.h"

class ThirdPartyAdsService;

/// The moment at which a full-screen advertisement is shown.
enum class AdsShowingMode { BeforeBattle = 1, AfterBattle = 2, OnQuit = 4 };

/// Decides which advertisements a player sees, and through which network. Bind it as IAdsOptionsReceiver too.
class ThirdPartyAdsManager : public IAdsOptionsReceiver {
public:
    virtual bool HasInitializedServices() const = 0;
    /// The network that serves this placement; null while no network is initialised.
    virtual ThirdPartyAdsService* GetServiceByGamePlacementID(Novaru::Core::Enums::GamePlacementID placement) = 0;
    /// Calls back when the advertisement is closed, or at once if none can be shown.
    virtual void Show(AdsShowingMode place, engine::Callback<> onClosed) = 0;

protected:
    ~ThirdPartyAdsManager() = default;
};
