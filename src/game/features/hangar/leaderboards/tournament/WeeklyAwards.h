#pragma once
#include <deque>

#include "game/common/exchange/Services.h"
#include "game/features/hangar/leaderboards/AreaWindow.h"
#include "game/state/catalogue/rewards/WeeklyAward.h"
#include "game/ui/pages/GUIPager.h"

class ProfileInfo;
class ScreenshotSharing;
namespace NV::Models {
class AwardForPlace;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The page that presents the prizes won in the last tournament, one after the other. The server has paid them already.
class WeeklyAwards : public AreaWindow, public IQueueablePage {
public:
    static constexpr std::string_view PAGE = "WeeklyAwards";
    static inline engine::Ref<WeeklyAwards> Instance;

    /// Shows the next prize.
    void BeforeActivation() override;
    void Activated() override {}

protected:
    void OnWake() override;

private:
    void OnProfileLoaded();
    void TakeAwardsFromProfile();
    bool IsKnown(const NV::Models::WeeklyAward& award) const;
    void OnAwardsChanged();
    void TakeWeeklyAwardsBtn();
    void Acknowledge();
    void ShareWeeklyAwardsBtn();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Ref<NV::Models::AwardForPlace> _awardForPlace;
    engine::Ref<ScreenshotSharing> _shareButton;

    std::deque<NV::Models::WeeklyAward> _weeklyAwards;  // still to be shown
    NV::Models::WeeklyAwardsArea _awardArea{};          // of the prize on the page
    std::optional<int> _shownId;                        // its notification, until the server is told that it was seen
};
