#include "game/features/hangar/promotion/legacy/NovaruOffersManager.h"

#include <utility>

#include "engine/interface/look/Image.h"
#include "game/state/config/GameData.h"
#include "game/ui/alignment/PanelButton.h"
#include "game/ui/alignment/VerticalPanel.h"
#include "platform/apps/UrlOpener.h"

using engine::LogInfo;

COMPONENT(NovaruOffersManager);

void NovaruOffersManager::OnStart() {
    if (!_buttonsPanel || !_buttonPrefab)
        return engine::LogError("NovaruOffersManager: buttonsPanel and buttonPrefab are required!");
    OffersManagerBase::OnStart();
}

OfferButtonBase* NovaruOffersManager::CreateButton(const OfferButtonBase::Offer& offer) {
    if (!ui::Image::Named(offer.Id)) {
        engine::LogError("Sprite for game offer {} not found!", offer.Id);
        return nullptr;
    }
    engine::SceneObject& tile = _buttonPrefab.CopyTo(_buttonsPanel->Owner());
    auto* button = tile.Get<OfferButtonBase>();
    button->SetGame(offer);
    _buttonsPanel->AddButton(*tile.Get<Novaru::ButtonsPanel::PanelButton>(), int(_buttonsPanel->Buttons().size()) - 1);
    return button;
}

engine::Task<bool> NovaruOffersManager::OfferClick(std::string game) {
    return Instance->SendToServerAsync(PathOf(OFFER_CLICK_ROUTE, game));
}

engine::Task<bool> NovaruOffersManager::OfferInstalled(std::string game) {
    return Instance->SendToServerAsync(PathOf(OFFER_INSTALL_ROUTE, game));
}

engine::Flow NovaruOffersManager::OnOfferClicked(engine::Ref<OfferButtonBase> button) {
    if (std::exchange(_clickSending, true)) co_return;
    const OfferButtonBase::Offer offer = button->GameOffer();
    const bool isAccepted = co_await OfferClick(offer.Id);
    _clickSending = false;
    if (!isAccepted) co_return;
    _urlOpener->Open(offer.Url);
    AddToQueue(offer.Id);
}

void NovaruOffersManager::OnQueued(const std::string& game) { LogInfo("NovaruOffersManager::AddToQueue('{}')", game); }

engine::Flow NovaruOffersManager::Check() {
    LogInfo("NovaruOffersManager::Check - STARTED");
    for (;;) {
        LogInfo("NovaruOffersManager::Check");
        if (_gamesForCheckInstall.empty()) break;
        const double delay = co_await Step();
        co_await engine::Seconds(delay);
    }
    LogInfo("NovaruOffersManager::Check - STOPPED");
    _started = false;
}

engine::Task<double> NovaruOffersManager::Step() {
    const std::string game = _gamesForCheckInstall.front();
    const auto finishTurn = [&](bool comesAgain) {
        _gamesForCheckInstall.pop_front();
        if (comesAgain) _gamesForCheckInstall.push_back(game);
    };
    if (!_buttons.contains(game)) {
        finishTurn(false);
        co_return DELAY_BETWEEN_REQUESTS;
    }
    const std::string package = _buttons.at(game)->GameOffer().BundleId;
    if (!GameData::IsPackageIntalled(package)) {
        LogInfo("NovaruOffersManager::Check - Package '{0}' not installed", package);
        finishTurn(true);
        co_return DELAY_BETWEEN_CHECKS;
    }
    LogInfo("NovaruOffersManager::Check - Package installed, Send info to server");
    const bool isAccepted = co_await OfferInstalled(game);
    LogInfo("NovaruOffersManager::Check - Install request done, result = {}", isAccepted ? "True" : "False");
    finishTurn(!isAccepted);
    co_return DELAY_BETWEEN_REQUESTS;
}
