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

/// Reports the click on an offer, opens the game's store page, and reports the installation, which the server pays.
/// A game is looked for three times after a click or a hangar's start.
class NovaruOffersManager : public OffersManagerBase {
protected:
    OfferButtonBase* CreateButton(const OfferButtonBase::Offer& offer) override;
    engine::Flow OnOfferClicked(engine::Ref<OfferButtonBase> button) override;
    engine::Flow Check() override;

private:
    static constexpr int MAX_REQUESTS_COUNT_PER_OFFER = 3;

    /// Gives the seconds to wait before the next check.
    engine::Task<double> CheckGame(std::string game);

    std::map<std::string, int> _requestsCounter;
};
}  // namespace Novaru::Core::NovaruOffer
