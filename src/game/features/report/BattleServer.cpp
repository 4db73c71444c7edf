// How a battle is opened on the game server, and how its records and its end get there.
#include "game/features/report/BattleServer.h"

#include "engine/input/InputPlayer.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/logging/Log.h"
#include "game/features/report/BattleStanding.h"
#include "game/features/report/BotNames.h"
#include "game/features/report/IMoveRecorder.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/MapId.h"
#include "game/state/project/input/Input.h"
#include "game/state/quests/QuestsInfo.h"
#include "realtime/Client.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using engine::Json;
using Novaru::Core::Analysis::Log;
using Novaru::Core::UnitsData::Common::UnitParameter;

COMPONENT(Http::BattleServer);

namespace Http {

namespace {

constexpr double SEND_EVENTS_SECONDS = 20, SEND_EVENTS_RETRY_SECONDS = 2;
constexpr int SEND_EVENTS_RETRY_COUNT = 3;
/// How long the player waits on the overlay for the answer to the end record. Longer than the timeout of one request,
/// but shorter than that of all twelve attempts.
constexpr double LONGEST_END_SECONDS = 40;
/// A server refuses a form with too many fields, which a long outage would pile up.
constexpr std::size_t MAX_BATCH_SIZE = 400;
constexpr const char* REALTIME_VERSION = "2.50";
constexpr const char* END_PATH = "/battle/end";

constexpr std::pair<const char*, UnitParameter> REPORTED_PARAMETERS[] = {
    {"armor", UnitParameter::Armor}, {"damage", UnitParameter::Damage},     {"rof", UnitParameter::RoF},
    {"speed", UnitParameter::Speed}, {"magazine", UnitParameter::Magazine}, {"reloadTime", UnitParameter::ReloadTime}};

std::string TimeStampText() {
    return std::to_string(engine::ToInt<std::int64_t>(GameData::CurrentTimeStamp().seconds));
}

Json DescribeRoom(const realtime::Room& room) {
    const std::string summary =
        fmt::format("Room: '{}' {},{} {}/{} players.", room.Name(), room.IsVisible() ? "visible" : "hidden",
                    room.IsOpen() ? "open" : "closed", room.PlayerCount(), room.MaxPlayers());
    return Json::Object({{"name", room.Name()},
                         {"maxPlayers", room.MaxPlayers()},
                         {"isOpen", room.IsOpen()},
                         {"isVisible", room.IsVisible()},
                         {"summary", summary}});
}

Json DescribePlayer(const ProfileInfo& profile, const BattleServer::Entry& entry) {
    Json player = Json::Object({{"teamId", entry.teamId},
                                {"isVip", profile.IsPlayerVIP()},
                                {"isNewbie", profile.IsNewbie()},
                                {"level", profile.Level()}});
    for (const auto& [name, parameter] : REPORTED_PARAMETERS)
        player.Set(name, engine::ToText((*entry.parameters)[parameter]));
    return player;
}

/// Replaces the unit's parameters and upgrades with the server's. The magazine stays as the client has it.
void CorrectUnit(const JsonPrefs& unit, const BattleServer::Entry& entry) {
    using enum UnitParameter;
    for (const UnitParameter parameter : {Armor, Damage, RoF, Speed, ReloadTime})
        (*entry.parameters)[parameter] = unit.ValueFloat("parameters/" + engine::ToText(parameter));

    using Module = VehicleUpgrades::ModuleType;
    entry.upgrades->SetCamouflageId(unit.ValueInt("info/camouflageId"));
    entry.upgrades->SetDecalId(unit.ValueInt("info/decalId"));
    for (const Module type : {Module::Armor, Module::Cannon, Module::Reloader, Module::Engine, Module::Tracks})
        entry.upgrades->SetModuleLevel(type, unit.ValueInt("info/moduleLevels/" + engine::ToText(type)));
}

}  // namespace

// ---- the start

void BattleServer::PrepareToBattle() {
    DropBattle();
    options.reset();
    result = {};
    const bool hasQuest = !_profileInfo->IsBattleTutorial() && !QuestsInfo::IsAllQuestsCompleted();
    quest = hasQuest ? std::make_shared<Quest>(*QuestsInfo::CurrentQuest()) : nullptr;
}

engine::Task<bool> BattleServer::StartBattle(const realtime::Room& room, Entry entry) {
    _isBattleBegin = entry.roomWasFulled;
    std::string description = DescribeStart(room, entry).ToText();
    return SendStart(std::move(description), std::move(entry));
}

engine::Task<bool> BattleServer::SendStart(std::string description, Entry entry) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/battle/start");
    request.AddField("timestamp", TimeStampText()).AddField("json", description);
    _gameData->SetInBattle(true);

    const int generation = _generation;
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    if (generation != _generation) throw engine::Cancelled{};
    if (answer) OnStarted(answer->Data(), entry);
    else DropBattle();
    co_return answer.has_value();
}

Json BattleServer::DescribeStart(const realtime::Room& room, const Entry& entry) const {
    const auto property = [&](const char* key) { return realtime::ValueOr(room.CustomProperties(), key, 0); };
    const auto map = engine::FromNumber<MapId>(property("mp"));
    Json consumables = Json::Object();
    for (const auto& [id, count] : entry.consumables) consumables.Set(std::to_string(id), std::to_string(count));

    return Json::Object({{"tank", entry.upgrades->ToDictionary()},
                         {"room", DescribeRoom(room)},
                         {"map", map ? engine::ToText(*map) : std::to_string(property("mp"))},
                         {"mapId", property("mp")},
                         {"player", DescribePlayer(*_profileInfo, entry)},
                         {"level", property("lv")},
                         {"mode", property("gm")},
                         {"fuel", _profileInfo->FuelRequired()},
                         {"realtimeVersion", REALTIME_VERSION},
                         {"protocolVersion", _realtime->appVersion},
                         {"isCreateRoom", entry.isCreateRoom},
                         {"consumablesInBattle", consumables},
                         {"timeStarted", entry.roomWasFulled ? 0 : -1},
                         {"ping", _realtime->roundTripTime}});
}

void BattleServer::OnStarted(const Json& answer, const Entry& entry) {
    const JsonPrefs prefs(answer);
    BattleId.Set(prefs.ValueInt("battleId", -1));
    if (prefs.Contains("tank")) CorrectUnit(JsonPrefs(prefs.ValueObjectDict("tank")), entry);
    if (prefs.Contains("options")) options.load(prefs.ValueObjectDict("options"));
    botNames = std::make_shared<BotNames>(prefs);
    _controllers.emplace(engine::Time().real);
    _secondsToNextBatch = SEND_EVENTS_SECONDS;
}

// ---- the batches

void BattleServer::OnFrame() {
    if (_controllers) _controllers->Follow(Novaru::Input::InputPlayer().LastActiveController(), engine::Time().real);
    if (BattleId.Value() < 1) return;
    if (_isWaitingForBattleEnd) _secondsLeftForEnd -= engine::Time().unscaledDelta;
    if (_isWaitingForBattleEnd && _secondsLeftForEnd < 0) return GiveUpEnd();
    _secondsToNextBatch -= engine::Time().unscaledDelta;
    if (_secondsToNextBatch < 0 && !_isSendingActive && !_events.empty() && _gameData->InBattle()) SendEvents();
}

engine::Flow BattleServer::SendEvents() {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/battle/events");
    request.AddField("timestamp", TimeStampText()).AddField("battleId", BattleId.Value());
    const std::size_t count = std::min(_events.size(), MAX_BATCH_SIZE);
    bool carriesEnd = false;
    for (const std::string& record : std::span(_events).first(count)) {
        request.AddField("events[]", record);
        carriesEnd = carriesEnd || record.contains(END_PATH);
    }

    _isSendingActive = true;
    const bool isAfterEnd = _isWaitingForBattleEnd;
    const int generation = _generation;
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    if (generation != _generation) co_return;
    if (answer) OnEventsSent(answer->Data(), count, carriesEnd);
    else OnEventsFailed(answer.error(), isAfterEnd);
}

void BattleServer::OnEventsSent(const Json& answer, std::size_t count, bool carriedEnd) {
    _isSendingActive = false;
    if (!_isWaitingForBattleEnd) _secondsToNextBatch = SEND_EVENTS_SECONDS;
    _events.erase(_events.begin(), _events.begin() + std::ptrdiff_t(count));
    if (!carriedEnd) return;
    result.load(answer);
    FinishEnd(true);
}

void BattleServer::OnEventsFailed(const NetworkError& error, bool wasSentAfterEnd) {
    using enum Novaru::Http::Error;
    _isSendingActive = false;
    if (error.ServerError() == BATTLE_NOT_FOUND || error.ServerError() == BATTLE_CLOSED) {
        DropBattle();
        Log::Warning(this, engine::Format("Battle ended. Server error: {0}", error.ServerError()));
        SignalManager::Bus->TryFire(SignalResponseBattleClosed{});
    } else if (!_isWaitingForBattleEnd) {
        _secondsToNextBatch = SEND_EVENTS_RETRY_SECONDS;
    } else if (wasSentAfterEnd && _endRetriesLeft-- == 0) {
        GiveUpEnd();
    }
}

// ---- the end

void BattleServer::EndBattle(const std::string& disconnectCause, engine::Callback<bool> onFinished) {
    if (BattleId.Value() < 1) return DropBattle();
    if (!_gameData->InBattle()) return;  // its end has been answered
    if (onFinished) _onEndFinished = std::move(onFinished);
    if (std::exchange(_isWaitingForBattleEnd, true)) return;
    _secondsToNextBatch = -1;
    _endRetriesLeft = SEND_EVENTS_RETRY_COUNT;
    _secondsLeftForEnd = LONGEST_END_SECONDS;

    Json record = Json::Object({{"place", *BattleStanding::MyVehicleRank},
                                {"isProperBattleEnd", BattleStatistics::Counted("ProperEndBattle")},
                                {"isPhotonDisconnect", BattleStatistics::Counted("PhotonDisconnect")},
                                {"isEnoughPlayers", *BattleStanding::IsEnoughPlayers},
                                {"disconnectCause", disconnectCause},
                                {"controllerStats", _controllers.value().Shares(engine::Time().real)}});
    _controllers.reset();
    if (*BattleStanding::IsTeamBattle) {
        record.Set("myTeamScore", *BattleStanding::FriendTeamScore);
        record.Set("enemyTeamScore", *BattleStanding::EnemyTeamScore);
    }
    Queue(END_PATH, record);
    if (IMoveRecorder::Current) IMoveRecorder::Current->StopRecording();
}

/// A batch that is being sent may still end the battle on the server, but its answer is ignored.
void BattleServer::GiveUpEnd() {
    ++_generation;
    _events.clear();
    _isSendingActive = false;
    Log::Error("Battle result load failed!");
    FinishEnd(false);
}

void BattleServer::FinishEnd(bool hasResult) {
    _gameData->SetInBattle(false);
    _isWaitingForBattleEnd = false;
    std::exchange(_onEndFinished, {})(hasResult);
}

/// Gives the battle up: saves are allowed again, and answers that are still to come are ignored.
void BattleServer::DropBattle() {
    ++_generation;
    _gameData->SetInBattle(false);
    _events.clear();
    _eventsCounter = 0;
    _isSendingActive = _isWaitingForBattleEnd = false;
    _onEndFinished = {};
    _controllers.reset();
    BattleId.Set(-1);
}

}  // namespace Http
