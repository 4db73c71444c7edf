#include "engine/interface/TextMesh.h"
#include "engine/network/Http.h"
#include "engine/network/Uri.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/servers/ServerChooser.h"
#include "game/state/config/GameData.h"
#include "game/state/network/servers/ServersList.h"

namespace Novaru::Loading {

/// Names the server that does not answer while the start-up is still retrying, which can take minutes. When the only
/// server is back, such as a friend's in the morning, the start goes on by itself.
class ServerDownNotice : public engine::Component {
protected:
    void OnWake() override { Watch(UntilDestroyed()); }

private:
    engine::Flow Watch(engine::CancelToken token);
    std::vector<std::string> Addresses() const;
    void Show(const std::vector<std::string>& addresses);

    engine::Inject<GameData> _gameData;
    engine::Inject<Core::Network::ServersList> _serversList;
    engine::Ref<engine::SceneObject> _wrapper;
    engine::Ref<ui::TextMesh> _lblServerDown;
    engine::Ref<ServerChooser> _chooser;
    bool _wasDown = false;
};

namespace {

constexpr double PAUSE_SECONDS = 3, PROBE_TIMEOUT_SECONDS = 5;
constexpr std::size_t MOST_ADDRESSES_SHOWN = 3;

/// Any HTTP status counts as an answer.
engine::Task<bool> Answers(std::string address, engine::CancelToken token) {
    auto request = engine::HttpRequest::Get(std::move(address));
    request.timeout = PROBE_TIMEOUT_SECONDS;
    const engine::HttpResponse response = co_await engine::SendWebRequest(request, token);
    co_return !response.IsConnectionFailure();
}

engine::Task<bool> AnyAnswers(std::vector<std::string> addresses, engine::CancelToken token) {
    std::vector<engine::Task<bool>> probes;
    probes.reserve(addresses.size());
    for (const std::string& address : addresses) probes.push_back(Answers(address, token));
    bool hasAnswered = false;
    for (auto& probe : probes) hasAnswered |= co_await probe;
    co_return hasAnswered;
}

/// Leaves out the path and any password.
std::string HostOf(const std::string& address) {
    const auto uri = engine::Uri::Parse(address);
    return uri ? uri->Authority() : "?";
}

}  // namespace

engine::Flow ServerDownNotice::Watch(engine::CancelToken token) {
    co_await engine::Seconds(PAUSE_SECONDS);
    while (!_gameData->ServerDataReceived()) {
        const std::vector<std::string> addresses = Addresses();
        if (addresses.empty() || co_await AnyAnswers(addresses, token)) {
            _wrapper->SetActive(false);
            if (_wasDown && _chooser->GoOnWithoutChoice()) _wasDown = false;
        } else if (!_gameData->ServerDataReceived()) {
            Show(addresses);
        }
        co_await engine::Seconds(PAUSE_SECONDS);
    }
    _wrapper->SetActive(false);
}

/// The chosen server; before one is chosen, all known servers; without any, the hosts of the servers list.
std::vector<std::string> ServerDownNotice::Addresses() const {
    if (const auto& server = _serversList->Current()) return {server->EndPoint()};
    std::vector<std::string> addresses;
    for (const auto& server : _serversList->GetAvailableServers()) addresses.push_back(server->EndPoint());
    return addresses.empty() ? _serversList->CommandServerListUris() : addresses;
}

void ServerDownNotice::Show(const std::vector<std::string>& addresses) {
    const auto hosts = addresses | std::views::take(MOST_ADDRESSES_SHOWN) | std::views::transform(HostOf);
    std::string text = Localizer::Instance->GetText("lblServerDown", fmt::format("{}", fmt::join(hosts, ", ")));
    if (!std::exchange(_wasDown, true)) engine::LogWarning("{}", text);
    if (!_chooser->IsThereAChoice()) text += "\n" + Localizer::Instance->GetText("lblServerAwaited");
    _lblServerDown->SetText(text);
    _wrapper->SetActive(true);
}

}  // namespace Novaru::Loading

COMPONENT(Novaru::Loading::ServerDownNotice, _wrapper, _lblServerDown, _chooser);
