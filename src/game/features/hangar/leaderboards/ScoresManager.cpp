/*
 * Creates the leaderboards box on the hangar's start message, posts the player's name and
 * experience to the server, and passes the "stats" of the answer on to the box. A send runs
 * through SaveScoresToServer, OnScores and FillBox in turn. FillBox uses _controller, so CreateBox
 * has to run before an answer comes in.
 */
#include "game/features/hangar/leaderboards/ScoresManager.h"

#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/leaderboards/AnimatedWindow.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using engine::On;

COMPONENT(ScoresManager, _scoresPrefab, _prefabContainer, _btnToggle);

void ScoresManager::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::AfterHangarInitMessage>().Subscribe(
        On<&ScoresManager::CreateBox>(this));
}

void ScoresManager::CreateBox() {
    // A repeated message keeps the existing box, but still sends the score.
    if (!_controller) {
        engine::SceneObject& box = _scoresPrefab.CopyTo(*_prefabContainer, [](engine::SceneObject& copy) {
            copy.SetName("ScoresBoxWrapper");
            copy.SetActive(false);
        });
        _controller = box.Get<ScoresController>();
        _controller->Window().SetButton(*_btnToggle);
    }
    SaveScoresToServer();
}

engine::Flow ScoresManager::SaveScoresToServer() {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/statistics/setScore");
    request.AddField("nickName", _profileInfo->PlayerName());
    request.AddField("score", _profileInfo->Experience());
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    if (answer) OnScores(answer->Data());
    else engine::LogWarning("Can't send score to our server. Error: {}", engine::ToText(answer.error().ServerError()));
}

void ScoresManager::OnScores(const engine::Json& answer) {
    // Without a "stats" object the answer is dropped here: the box is not refilled and the friends
    // are not refreshed.
    if (!answer.Has("stats")) return engine::LogWarning("Not found 'stats' key in Statistics result");
    if (!answer["stats"].IsObject()) return engine::LogWarning("Can't convert 'stats' object to Dictionary");
    // Hands over the previous routine, so that a second answer waits for the first to be built.
    // ScoresReceived spreads its work over frames, and two fills could otherwise interleave.
    _filling = FillBox(answer["stats"], _filling);
    FriendsManager::Instance->ForceUpdateFriends();
}

/// The routine runs on the manager, because the box is switched off while it is filled.
engine::Routine ScoresManager::FillBox(engine::Json stats, engine::Routine earlier) {
    co_await earlier;
    co_await _controller->ScoresReceived(stats);
}
