#pragma once

#include <map>
#include <string>
#include <string_view>

#include "game/features/hangar/promotion/OffersManagerBase.h"

namespace Novaru::Core::NovaruOffer {
namespace NovaruGamesInstallationChecker {
/// False, and logged, if the system cannot tell.
bool IsPackageInstalled(std::string_view packageName);
}  // namespace NovaruGamesInstallationChecker

/// Reports the click on an offer, opens the game's store page, and reports the installation, for which the server pays
/// the reward. After a click or the hangar's start, it checks up to three times whether the game is installed.
class NovaruOffersManager : public OffersManagerBase {
protected:
    OfferButtonBase* CreateButton(const OfferButtonBase::Offer& offer) override;
    engine::Flow OnOfferClicked(engine::Ref<OfferButtonBase> button) override;
    engine::Flow Check() override;

private:
    static constexpr int MAX_REQUESTS_COUNT_PER_OFFER = 3;

    /// Returns the seconds to wait before the next check.
    engine::Task<double> CheckGame(std::string game);

    std::map<std::string, int> _requestsCounter;
};
}  // namespace Novaru::Core::NovaruOffer
