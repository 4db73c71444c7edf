#include "game/features/hangar/promotion/NovaruOffersManager.h"

#include <exception>
#include <utility>

#include "game/ui/alignment/PanelButton.h"
#include "game/ui/alignment/VerticalPanel.h"
#include "platform/Activity.h"
#include "platform/apps/UrlOpener.h"

COMPONENT(Novaru::Core::NovaruOffer::NovaruOffersManager);

namespace Novaru::Core::NovaruOffer {
bool NovaruGamesInstallationChecker::IsPackageInstalled(std::string_view packageName) {
    try {
        return platform::Activity::Current().CanLaunch(packageName);
    } catch (const std::exception& failure) {
        engine::LogError("IsPackageInstalled exception: {}", failure.what());
        return false;
    }
}

OfferButtonBase* NovaruOffersManager::CreateButton(const OfferButtonBase::Offer& offer) {
    engine::SceneObject& tile = _buttonPrefab.CopyTo(_buttonsPanel->Owner());
    auto* button = tile.Get<OfferButtonBase>();
    button->SetGame(offer);
    auto& panelButton = *tile.Get<ButtonsPanel::PanelButton>();
    panelButton.priority = int(_buttonsPanel->Buttons().size()) + 1;
    _buttonsPanel->AddButton(panelButton, panelButton.priority);
    return button;
}

engine::Flow NovaruOffersManager::OnOfferClicked(engine::Ref<OfferButtonBase> button) {
    if (std::exchange(_clickSending, true)) co_return;
    const OfferButtonBase::Offer offer = button->GameOffer();
    const bool isAccepted = co_await SendToServerAsync(PathOf(OFFER_CLICK_ROUTE, offer.Id));
    _clickSending = false;
    if (!isAccepted) co_return;
    _requestsCounter[offer.Id] = 0;
    _urlOpener->Open(offer.Url);
    AddToQueue(offer.Id);
}

engine::Flow NovaruOffersManager::Check() {
    while (!_gamesForCheckInstall.empty()) {
        const std::string game = _gamesForCheckInstall.front();
        _gamesForCheckInstall.pop_front();
        const double delay = co_await CheckGame(game);
        co_await engine::Seconds(delay);
    }
    _started = false;
}

engine::Task<double> NovaruOffersManager::CheckGame(std::string game) {
    if (!_buttons.contains(game) || IsInstalledByProfile(game) ||
        _requestsCounter[game] >= MAX_REQUESTS_COUNT_PER_OFFER)
        co_return DELAY_BETWEEN_REQUESTS;
    if (!NovaruGamesInstallationChecker::IsPackageInstalled(_buttons.at(game)->GameOffer().BundleId)) {
        ++_requestsCounter[game];
        AddToQueue(game);
        co_return DELAY_BETWEEN_CHECKS;
    }
    const bool isAccepted = co_await SendToServerAsync(PathOf(OFFER_INSTALL_ROUTE, game));
    if (!isAccepted) AddToQueue(game);
    co_return DELAY_BETWEEN_REQUESTS;
}
}  // namespace Novaru::Core::NovaruOffer
