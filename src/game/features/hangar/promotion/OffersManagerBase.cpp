#include "game/features/hangar/promotion/OffersManagerBase.h"

#include <algorithm>
#include <exception>
#include <utility>

#include "engine/network/PercentEncoding.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/logging/Log.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/alignment/VerticalPanel.h"

using namespace Novaru::Global::Messages;

COMPONENT(OffersManagerBase, _buttonsPanel, _buttonPrefab);

/// Dots are escaped as well, since ".." would lead up the path.
std::string OffersManagerBase::PathOf(std::string_view route, const std::string& game) {
    return std::string(route) + engine::Replace(engine::PercentEncode(game), ".", "%2E");
}

engine::Task<bool> OffersManagerBase::SendToServerAsync(std::string route) {
    using Novaru::Core::Network::ServerSystem::NetworkProcessorEx::CreateRequestWithContent;
    const auto request = CreateRequestWithContent(*_networkProcessor, route);
    co_return bool(co_await _networkProcessor->Ask(request, UntilDestroyed()));
}

void OffersManagerBase::OnStart() {
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(
        engine::On<&OffersManagerBase::BuildButtons>(this));
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(
        engine::On<&OffersManagerBase::OnProfileLoaded>(this));
}

void OffersManagerBase::BuildButtons() {
    for (const GameData::GameOffer& offer : _gameData->gamesOffers) {
        if (!offer.Enabled || _buttons.contains(offer.Id)) continue;
        try {
            OfferButtonBase* button = CreateButton(offer);
            if (!button) continue;
            button->Clicked.Add(engine::On<&OffersManagerBase::OnOfferClicked>(this));
            _buttons[offer.Id] = button;
        } catch (const std::exception& failure) {
            Novaru::Core::Analysis::Log::Exception(failure);
        }
    }
    OnProfileLoaded();
}

void OffersManagerBase::OnProfileLoaded() {
    for (const auto& [game, button] : _buttons) {
        const bool isInstalled = IsInstalledByProfile(game);
        button->Owner().SetActive(!isInstalled);
        if (!isInstalled && _profileInfo->novaruOffers.contains(game)) AddToQueue(game);
    }
}

bool OffersManagerBase::IsInstalledByProfile(const std::string& game) const {
    const auto state = _profileInfo->novaruOffers.find(game);
    return state != _profileInfo->novaruOffers.end() && state->second == ProfileInfo::NovaruOffersStates::Installed;
}

void OffersManagerBase::AddToQueue(const std::string& game) {
    if (std::ranges::count(_gamesForCheckInstall, game) > 0) return;
    _gamesForCheckInstall.push_back(game);
    OnQueued(game);
    if (!std::exchange(_started, true)) Check();
}
