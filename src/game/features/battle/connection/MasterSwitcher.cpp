/*
 * Measures the local ping on a timer, publishes it as player properties and, on the master,
 * compares it with what the other players have published. The timed checks only note a reason in a
 * pending switch; the next physics step takes it and hands the role over. Pausing the program or
 * losing the focus goes to the hand-over without a pending reason or a comparison of pings. Since
 * the choice rests on published values, each client has to publish its own, whether it is master
 * or not.
 */
#include "game/features/battle/connection/MasterSwitcher.h"
#include "game/features/battle/bots/brain/BotAI.h"

#include <numeric>

#include "engine/runtime/Runtime.h"
#include "game/common/data/EnumExtensions.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/logging/Log.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "platform/Device.h"
#include "realtime/Client.h"

using engine::On;
using Players = std::vector<engine::Ref<realtime::Player>>;

COMPONENT(MasterSwitcher);

namespace {
// Against their names, "averagePing" carries the newest sample and "ping" the average.
constexpr const char *PING = "ping", *NEWEST_PING = "averagePing";
constexpr const char *CAN_BE_MASTER = "isCanBeMaster", *IS_WEB = "isWebGl";
constexpr double PAUSE_AFTER_HAND_OVER = 5;

// The list must not be empty, or this divides by zero; both callers check that first. The sum
// starts as a double, so the fraction survives until the rounding.
int Mean(const std::vector<int>& pings) {
    return engine::RoundToInt(std::accumulate(pings.begin(), pings.end(), 0.0) / double(pings.size()));
}

bool IsPlayerWebGl(const engine::Ref<realtime::Player>& player) {
    return realtime::ValueOr(player->CustomProperties(), IS_WEB, false);
}

// Needs at least one player, as the result of the search is dereferenced at once. A missing value
// counts as UNKNOWN_PING and a negative one as 0; among equals the first in the list wins.
MasterSwitcher::Candidate Fastest(const Players& players, const char* key) {
    const auto pingOf = [key](const engine::Ref<realtime::Player>& player) {
        return std::max(realtime::ValueOr(player->CustomProperties(), key, MasterSwitcher::UNKNOWN_PING), 0);
    };
    const auto& best = *std::ranges::min_element(players, {}, pingOf);
    return {best, pingOf(best)};
}
}  // namespace

void MasterSwitcher::OnWake() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&MasterSwitcher::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::NowImMaster, On<&MasterSwitcher::OnImMaster>(this));
    // In a new room the player counts as unmeasured until an average is published again.
    _client->onJoinedRoom.Add(On(this, [this] { Publish(PING, UNKNOWN_PING); }));
    engine::Runtime::Current().onPause.Add(On<&MasterSwitcher::OnPause>(this));
    engine::Runtime::Current().onFocus.Add(On(this, [this](bool hasFocus) {
        if (!hasFocus) HandOverNextFrame();
    }));
}

/// The value of "isCanBeMaster" does not matter: other clients only check that the key exists.
void MasterSwitcher::OnStart() {
    if (_client->OfflineMode()) return;
    _client->LocalPlayer().SetCustomProperties({{CAN_BE_MASTER, false},
                                                {"gram", platform::Device().graphicsMemoryMB},
                                                {PING, _client->roundTripTime},
                                                {IS_WEB, SocialSettings::IsWebPlatform()}});
}

void MasterSwitcher::Publish(const char* key, int ping) {
    if (!_client->OfflineMode()) _client->LocalPlayer().SetCustomProperties({{key, ping}});
}

// At least 1, because it is both the timer's interval and a divisor.
int MasterSwitcher::CheckInterval() const { return std::max(_gameData->masterHandOver.intervalCp, 1); }

/// 0: the pings are not averaged.
int MasterSwitcher::CountPingsForAverage() const {
    const MasterHandOver& rules = _gameData->masterHandOver;
    // With intervalAp 10 and intervalCp 2 an average is made of 10 / 2 = 5 pings.
    return rules.intervalAp <= rules.intervalCp ? 0 : engine::RoundToInt(double(rules.intervalAp) / CheckInterval());
}

void MasterSwitcher::OnMainTankAppeared() {
    engine::CallRepeatedly(On<&MasterSwitcher::CheckHandOver>(this), CheckInterval(), CheckInterval());
}

void MasterSwitcher::OnImMaster() {
    // A new master judges himself by pings taken from now on, and drops a reason left over from
    // before.
    _pingValues.clear();
    _pendingSwitch.reset();
}

/// A phone may stop the program before the next frame.
void MasterSwitcher::OnPause(bool isPaused) {
    if (!isPaused) return;
    ForceSwitchMasterFromMe();
    _client->SendAllOutgoingCommands();
}

engine::Flow MasterSwitcher::HandOverNextFrame() {
    co_await engine::NextFrame();
    ForceSwitchMasterFromMe();
}

void MasterSwitcher::CheckHandOver() {
    if (!_client->IsConnected()) {
        _pendingSwitch.reset();
        return engine::StopCalling(On<&MasterSwitcher::CheckHandOver>(this));
    }
    // The own limit is checked first, so its reason stands if the average would call for a switch
    // in the same check.
    if (CanSwitchMaster() && !_pendingSwitch) CheckOwnLimit(_client->roundTripTime);
    // Not limited to the master: he finds the others' pings only because they run this too.
    if (CountPingsForAverage() >= 1) CheckAverage(_client->roundTripTime);
}

void MasterSwitcher::CheckOwnLimit(int ping) {
    if (ping > _gameData->rules.maxMasterPing) {
        ++_stepMp;
        _maxPingExcessList.push_back(ping);
    } else if (_stepMp > 0) {
        _stepMp = 0;
        _maxPingExcessList.clear();
    }
    // timeMp counts checks: with 3, the fourth slow one in a row gets past this. If nobody is
    // better, the count stays, and the search is repeated at the next slow check.
    if (_stepMp <= _gameData->masterHandOver.timeMp || _maxPingExcessList.empty() || !IsSomebodyBetterThan(ping))
        return;
    _pendingSwitch = ReasonForSwitching::MaxPing;
    Publish(PING, Mean(_maxPingExcessList));
    // With an interval of 1 the count becomes -5, so the next five slow checks only bring it back
    // to 0.
    _stepMp = -engine::RoundToInt(PAUSE_AFTER_HAND_OVER / CheckInterval());
}

void MasterSwitcher::CheckAverage(int ping) {
    // The full list is averaged before the new ping is added: with a count of 5, the sixth call
    // averages the first five and starts the next list with its own.
    if (std::ssize(_pingValues) >= CountPingsForAverage()) {
        const int averagePing = Mean(std::exchange(_pingValues, {}));
        Publish(PING, averagePing);
        if (CanSwitchMaster() && !_pendingSwitch && IsSomebodyBetterThan(averagePing))
            _pendingSwitch = ReasonForSwitching::AveragePing;
    }
    _pingValues.push_back(ping);
    Publish(NEWEST_PING, ping);
}

bool MasterSwitcher::IsSomebodyBetterThan(int ping) const {
    const auto candidate = FindPlayerWithMinPing();
    // The lead must reach deltaAp, which keeps the role from moving between players of nearly
    // equal ping. With deltaAp 100, a ping of 300 gives way to 200 but not to 201.
    return candidate && ping - candidate->ping >= _gameData->rules.deltaAp;
}

bool MasterSwitcher::CanSwitchMaster() const { return _client->IsMasterClient() && !_client->OfflineMode(); }

std::optional<MasterSwitcher::Candidate> MasterSwitcher::FindPlayerWithMinPing() const {
    const auto room = _client->CurrentRoom();
    Players players = room ? room->OtherPlayers() : Players();
    // A player without this key has not run OnStart yet and cannot be chosen.
    std::erase_if(players, [](const auto& player) { return !player->CustomProperties().contains(CAN_BE_MASTER); });
    if (players.empty()) return std::nullopt;
    // Web players are removed only if somebody else remains, so the list is never empty for the
    // search below.
    if (!std::ranges::all_of(players, IsPlayerWebGl)) std::erase_if(players, IsPlayerWebGl);
    const Candidate byNewest = Fastest(players, NEWEST_PING);
    // UNKNOWN_PING as the best newest value means that nobody has published a lower one; then the
    // averages decide.
    return byNewest.ping != UNKNOWN_PING ? byNewest : Fastest(players, PING);
}

void MasterSwitcher::OnPhysicsStep() {
    // The reason is cleared before it is used, so it leads to one attempt even if no candidate is
    // found.
    if (const auto reason = std::exchange(_pendingSwitch, std::nullopt)) SwitchMaster(*reason);
}

void MasterSwitcher::SwitchMaster(ReasonForSwitching reason) {
    // Checked again here, since the role or the players may have changed after the reason was
    // noted, and the pause comes here without any check.
    const auto candidate = CanSwitchMaster() ? FindPlayerWithMinPing() : std::nullopt;
    if (!candidate) return;
    Novaru::Core::Analysis::Log::Error(fmt::format(
        R"(<color=blue>[HighPingDetector] Switch master based on the ={0}= to "{1}" (average ping: {2})</color>)",
        EnumExtensions::ToFriendlyString(reason), candidate->player->NickName(), candidate->ping));
    // Raised before the role is passed on, so its listeners still run while this client is the
    // master.
    Bots::BotAI::LostMasterStatusEvent->Raise(candidate->player->ActorNumber());
    _client->CurrentRoom()->SetMasterClient(*candidate->player);
}
