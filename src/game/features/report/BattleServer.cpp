// How a battle is opened on the game server, and how its records and its end get there.
#include "game/features/report/BattleServer.h"

#include "engine/crypto/Digest.h"
#include "engine/input/InputPlayer.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/logging/Log.h"
#include "game/features/report/BattleStanding.h"
#include "game/features/report/BotNames.h"
#include "game/features/report/IMoveRecorder.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/AccountKey.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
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
constexpr double KEEPING_SECONDS = 1;
/// How long the player waits on the overlay for the answer to the end record, and for the way into the next battle.
constexpr double LONGEST_END_SECONDS = 40, LONGEST_SETTLING_SECONDS = 20;
/// A server that answers, but never accepts the records, is not asked for ever: for half an hour if it seems to be away
/// for maintenance, and for 40 s if it names an error.
constexpr int MOST_REFUSALS = 1000, REFUSALS_OF_AN_ERROR = 50;
/// A server refuses a form with too many fields, which a long outage would pile up.
constexpr std::size_t MAX_BATCH_SIZE = 400;
constexpr const char* REALTIME_VERSION = "2.50";

// The keys under which `DescribePlayer` reports the unit's parameters. The magazine is sent too,
// though `CorrectUnit` does not take it back from the answer.
constexpr std::pair<const char*, UnitParameter> REPORTED_PARAMETERS[] = {
    {"armor", UnitParameter::Armor}, {"damage", UnitParameter::Damage},     {"rof", UnitParameter::RoF},
    {"speed", UnitParameter::Speed}, {"magazine", UnitParameter::Magazine}, {"reloadTime", UnitParameter::ReloadTime}};

std::string TimeStampText() {
    return std::to_string(engine::ToInt<std::int64_t>(GameData::CurrentTimeStamp().seconds));
}

Json DescribeRoom(const realtime::Room& room) {
    // Gives, for example, "Room: 'A' visible,open 3/10 players." The present number of players is
    // sent in this text alone.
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
    // The entry shares these objects with the caller, who therefore sees the corrected values
    // without another call.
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
    // An end that is still unanswered moves to `_lastReport` before `DropBattle` runs, which would
    // otherwise close it and delete its records. Its delivery holds its own pointer and goes on.
    if (_report->hasEnd && !_report->isOver) _lastReport = std::exchange(_report, std::make_shared<BattleReport>());
    DropBattle();
    options.reset();
    result = {};
    const bool hasQuest = !_profileInfo->IsBattleTutorial() && !QuestsInfo::IsAllQuestsCompleted();
    // The quest is copied, so the battle keeps the state it was entered with. `CurrentQuest` is
    // read only if some quest is left.
    quest = hasQuest ? std::make_shared<Quest>(*QuestsInfo::CurrentQuest()) : nullptr;
}

engine::Task<bool> BattleServer::StartBattle(const realtime::Room& room, Entry entry,
                                             engine::CancelToken whileEntering) {
    _isBattleBegin = entry.roomWasFulled;
    // The room is described here, before the first wait, because `SendStart` may be suspended for
    // long and must not depend on the caller's reference to it.
    std::string description = DescribeStart(room, entry).ToText();
    return SendStart(std::move(description), std::move(entry), whileEntering);
}

engine::Task<bool> BattleServer::SendStart(std::string description, Entry entry, engine::CancelToken whileEntering) {
    // This pointer is the battle's identity. `DropBattle` puts a new report in its place, so a
    // difference after a wait means that the battle was given up, and its answer must not touch
    // the present one.
    const ReportPointer report = _report;
    const bool isFree = co_await SettleLastBattle();
    if (report != _report) throw engine::Cancelled{};
    if (!isFree) co_return false;

    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/battle/start");
    request.AddField("timestamp", TimeStampText()).AddField("json", description);
    // Set before the request goes out, since the server may open the battle before its answer
    // arrives. If the start fails, `DropBattle` takes the flag back through `Close`.
    _gameData->SetInBattle(true);

    const auto answer = co_await _networkProcessor->Ask(request, whileEntering);
    if (report != _report) throw engine::Cancelled{};
    if (answer) OnStarted(answer->Data(), entry);
    else DropBattle();
    co_return answer.has_value();
}

/// A new battle would settle the last one as left early.
engine::Task<bool> BattleServer::SettleLastBattle() {
    const ReportPointer last = _lastReport;
    if (!last) co_return true;
    // When the time runs out, the new battle is not started, but the delivery of the old one
    // continues and a later attempt can succeed.
    co_await engine::AnyOf(engine::Until([last] { return last->isOver; }),
                           engine::RealSeconds(LONGEST_SETTLING_SECONDS));
    co_return last->isOver;
}

Json BattleServer::DescribeStart(const realtime::Room& room, const Entry& entry) const {
    const auto property = [&](const char* key) { return realtime::ValueOr(room.CustomProperties(), key, 0); };
    // A number without a `MapId` is sent as its digits, so an unknown 99 becomes "99".
    const auto map = engine::FromNumber<MapId>(property("mp"));
    Json consumables = Json::Object();
    for (const auto& [id, count] : entry.consumables) consumables.Set(std::to_string(id), std::to_string(count));

    // `timeStarted` is 0 if the battle was already running when the player came in, and -1 if it
    // was not.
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
    // The id and the file have to be set before the two flows start, since both work on this
    // report.
    _report->battleId = BattleId.Value();
    _report->file = ReportFile();
    // Without a valid id there is nothing to report to, and `EndBattle` later just drops the
    // battle.
    if (_report->battleId < 1) return;
    Deliver(_report);
    KeepWhatIsNew(_report);
}

void BattleServer::OnFrame() {
    // The controllers are followed from the start answer until the end record is made or the
    // battle is dropped.
    if (_controllers) _controllers->Follow(Novaru::Input::InputPlayer().LastActiveController(), engine::Time().real);
}

// ---- the records

/// Sends what is queued every 20 s, or at once if it is urgent. With the end among it, it goes every 2 s until the
/// server has answered. Sent twice, the records bring the same result.
engine::Flow BattleServer::Deliver(ReportPointer report) {
    double pause = SEND_EVENTS_SECONDS;
    for (int refusals = 0; refusals < MOST_REFUSALS;) {
        // Remembers whether the end was queued before this pause. If it is queued 5 s into a pause
        // of 20 s, the two values differ and the batch goes at once. After a failed try they are
        // equal, so the 2 s of the retry are kept.
        const bool isEndTried = report->hasEnd;
        const auto isDue = [report, isEndTried] {
            return report->isOver || report->isUrgent || report->hasEnd != isEndTried;
        };
        co_await engine::AnyOf(engine::Until(isDue), engine::RealSeconds(pause));
        // An empty queue sends no request. After a quiet spell longer than the pause, the next
        // record therefore leaves immediately.
        co_await engine::Until([report] { return report->isOver || !report->records.empty(); });
        if (report->isOver) co_return;

        // Cleared before the wait for the answer, so that an urgent record queued meanwhile can
        // set it again and cut the next pause short.
        report->isUrgent = false;
        const std::size_t count = std::min(report->records.size(), MAX_BATCH_SIZE);
        // The end is the last record, so a batch carries it only if it takes the whole queue. With
        // 950 records, batches of 400, 400 and 150 go out, and only the third one's answer is the
        // result.
        const bool carriesEnd = report->hasEnd && count == report->records.size();
        NetworkRequestWithContent request("/battle/events", 1, _networkProcessor->DefaultTimeout(),
                                          _networkProcessor->CreateContentForRequest());
        request.AddField("timestamp", TimeStampText()).AddField("battleId", report->battleId);
        for (const std::string& record : std::span(report->records).first(count)) request.AddField("events[]", record);

        const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
        // This must come before the erasing below: `Close` has emptied the list by now, and
        // removing `count` records from it would run past its end.
        if (report->isOver) co_return;
        if (answer) {
            // Just the records that were sent are removed, as new ones may have been queued during
            // the wait. After a failure they all stay and are sent again.
            report->records.erase(report->records.begin(), report->records.begin() + std::ptrdiff_t(count));
            if (carriesEnd) co_return OnResult(report, answer->Data());
            // Without a pause, the rest of a long queue follows directly once the end is in it.
            pause = report->hasEnd ? 0 : SEND_EVENTS_SECONDS;
        } else {
            using enum Novaru::Http::Error;
            const auto code = answer.error().ServerError();
            if (code == BATTLE_NOT_FOUND || code == BATTLE_CLOSED) co_return OnClosedByServer(report, answer.error());
            const bool isAway = code == INTERNAL_SERVER_DEPLOYING || code == INTERNAL_SERVERMAINTENANCE;
            // Failures count only once the end is queued, and only if an HTTP answer came, so a
            // lost connection can last any time. A named error adds 50, which ends the loop after
            // 1000 / 50 = 20 tries; a server away for maintenance adds 1.
            if (report->hasEnd && answer.error().HttpCode() != NetworkError::NO_HTTP_CODE)
                refusals += answer.error().IsServerError() && !isAway ? REFUSALS_OF_AN_ERROR : 1;
            pause = SEND_EVENTS_RETRY_SECONDS;
        }
    }
    // For the present battle the whole state is reset. An older one closes just its own report, so
    // that the battle now running is not disturbed.
    if (report == _report) DropBattle();
    else Close(*report);
}

void BattleServer::OnResult(const ReportPointer& report, const Json& answer) {
    // A late answer of an earlier battle must not overwrite the present result. Loading comes
    // before `Close`, because closing wakes `WaitForResult`, whose callback may read the result.
    if (report == _report) result.load(answer);
    Close(*report);
    if (!_isWaitingForBattleEnd) _profileInfo->SaveToServer();  // until now, saves were refused
}

void BattleServer::OnClosedByServer(const ReportPointer& report, const NetworkError& error) {
    Log::Warning(this, engine::Format("Battle ended. Server error: {0}", error.ServerError()));
    if (report != _report) return Close(*report);
    // The state is reset before the signal, so its receivers already find a `BattleId` of -1. The
    // new report also keeps `WaitForResult` from calling its callback.
    DropBattle();
    SignalManager::Bus->TryFire(SignalResponseBattleClosed{});
}

// ---- the end

void BattleServer::EndBattle(const std::string& disconnectCause, engine::Callback<bool> onFinished) {
    // This also covers a start that is still unanswered: the replaced report makes `SendStart` end
    // with `Cancelled`.
    if (_report->battleId < 1) return DropBattle();
    // A second call is ignored, so that one battle gets one end record.
    if (_report->hasEnd || _report->isOver) return;

    // The shares need `_controllers`, which is present here: `OnStarted` sets it along with the
    // id, and `DropBattle` clears both.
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
    Queue("/battle/end", record);
    // Set after the record is queued, because `Deliver` takes the last record for the end as soon
    // as this is true.
    _report->hasEnd = true;
    // Written at once, without waiting for the next round of `KeepWhatIsNew`.
    KeepReport(*_report);
    if (IMoveRecorder::Current) IMoveRecorder::Current->StopRecording();
    WaitForResult(_report, std::move(onFinished));
}

/// A game that is killed loses no more than the last second of its battle.
engine::Flow BattleServer::KeepWhatIsNew(ReportPointer report) {
    for (int keptEvents = 0; !report->isOver;) {
        // A changed `nextEventId` is the sign of new records. Answered records that leave the list
        // do not cause a write.
        co_await engine::Until([report, keptEvents] { return report->isOver || report->nextEventId != keptEvents; });
        if (report->isOver) co_return;
        keptEvents = report->nextEventId;
        // The worker gets a copy, since the live report can change while the file is being
        // written.
        co_await engine::OnWorker([copy = *report] { KeepReport(copy); });
        // The battle may have been closed during the write, after `Close` had removed the file.
        // Without this second removal, the finished battle would be found by the next run.
        if (report->isOver) co_return ForgetReport(*report);
        co_await engine::RealSeconds(KEEPING_SECONDS);
    }
}

engine::Path BattleServer::ReportFile() const {
    // The digest turns the account key into a plain file name, and gives each account its own
    // file.
    return engine::Runtime::Current().DataFolder() / "battles" /
           (engine::Sha256Hex(AccountKey(*_profileInfo)) + ".json");
}

void BattleServer::ReportLastRun() {
    if (_gameData->InBattle()) return;  // it is a battle of this run
    const auto kept = FindKeptReport(ReportFile());
    if (!kept) return;
    const auto report = std::make_shared<BattleReport>(*kept);
    // This report does not become `_report`, so its answer leaves `result` alone and the empty
    // callback is not called.
    Deliver(report);
    WaitForResult(report, {});
}

engine::Flow BattleServer::WaitForResult(ReportPointer report, engine::Callback<bool> onFinished) {
    _isWaitingForBattleEnd = true;
    co_await engine::AnyOf(engine::Until([report] { return report->isOver; }),
                           engine::RealSeconds(LONGEST_END_SECONDS));
    _isWaitingForBattleEnd = false;
    if (!report->isOver) Log::Error("Battle result load failed!");
    // If the battle was dropped or replaced during the wait, the callback stays silent.
    if (report == _report) onFinished(report->isOver);
}

/// Saves are allowed again.
void BattleServer::Close(BattleReport& report) {
    // Set first, because the flows that hold this report stop by it, and the last line must
    // already see a closed `_lastReport`.
    report.isOver = true;
    ForgetReport(report);
    report.records.clear();
    // The flag stays on while an earlier battle's end is unanswered, so dropping a new battle does
    // not allow saves too early.
    _gameData->SetInBattle(_lastReport && !_lastReport->isOver);
}

/// Gives the battle up; answers that are still to come are ignored.
void BattleServer::DropBattle() {
    Close(*_report);
    // A new object is needed, not a cleared one: running flows still hold the old report, and
    // comparing the pointers tells them that it is no longer the present battle.
    _report = std::make_shared<BattleReport>();
    _isWaitingForBattleEnd = false;
    _controllers.reset();
    BattleId.Set(-1);
}

}  // namespace Http
