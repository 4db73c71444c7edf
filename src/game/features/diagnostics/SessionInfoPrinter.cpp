/*
 * Builds two labels from the current state of the profile, the network proxy and the battle
 * server. It writes the player's line once at the start and again whenever loaded data is applied
 * or the proxy's state or the user's choice changes. The battle's line follows the battle id
 * alone.
 */
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/report/BattleServer.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/sync/ISyncService.h"
#include "game/state/profile/ProfileInfo.h"

using engine::On;
using namespace Novaru::Core::Network;

/// Shows what support needs to know about a screenshot: the player's id, the state of the network proxy, and the
/// battle's id.
class SessionInfoPrinter : public engine::Component {
protected:
    void OnStart() override;

private:
    void UpdateText();
    void UpdateBattleId(int id);
    std::string GetFormattedPlayerId() const { return engine::Format("{0}{1}", _playerIdPrefix, _profile->profileId); }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _broker;
    engine::Inject<ProfileInfo> _profile;
    engine::Inject<Http::BattleServer> _battleServer;
    engine::Inject<Proxy::NetworkProxy> _proxy;
    engine::Inject<Sync::ISyncService> _syncService;
    engine::Ref<ui::TextMesh> _playerId, _battleId;
    std::string _playerIdPrefix, _battleIdPrefix;
};

COMPONENT(SessionInfoPrinter, _playerId, _battleId, _playerIdPrefix, _battleIdPrefix);

void SessionInfoPrinter::OnStart() {
    UpdateText();
    _battleServer->BattleId.Subscribe(On<&SessionInfoPrinter::UpdateBattleId>(this));
    // One handler serves three sources with different payloads: it ignores what they send and
    // reads the whole state afresh, so their order does not matter.
    const auto updateText = On<&SessionInfoPrinter::UpdateText>(this);
    _broker->Receive<Novaru::Global::Messages::ApplyLoadedDataMessage>().Subscribe(updateText);
    _proxy->IsEnabledRX().Subscribe(updateText);
    _proxy->UserChoiceRX().Subscribe(updateText);
}

void SessionInfoPrinter::UpdateText() {
    const auto onOrOff = [](bool isOn) { return isOn ? "On" : "Off"; };
    // The line holds the backend's first letter, the user's choice and the proxy's actual state.
    // With the prefix "ID ", profile 42, a backend that starts with P, no choice made and the
    // proxy off, it reads "ID 42 P Alt/Auto/Off".
    _playerId->SetText(GetFormattedPlayerId() + engine::Format(" {0} Alt/{1}/{2}",
                                                               engine::NameOf(_syncService->NetworkBackend()).front(),
                                                               _proxy->UserChoice().transform(onOrOff).value_or("Auto"),
                                                               onOrOff(_proxy->IsEnabled())));
}

void SessionInfoPrinter::UpdateBattleId(int id) {
    // An id of 0 or less, or a live hangar controller, empties the label, so no battle id shows
    // outside a battle.
    _battleId->SetText(id > 0 && !HangarController::Instance ? engine::Format("{0}{1}", _battleIdPrefix, id) : "");
}
