/*
 * Sets up push registration once the game options arrive, and plans local reminders when the
 * application pauses. Registration runs through the pusher, whose success event sets a shared flag
 * that the tag-setting flow polls for. On a pause, the remaining times are computed and stored
 * first, then the pusher reads them and schedules. IsScheduled keeps one pause from scheduling
 * twice and is cleared on return.
 */
#include "game/features/push/PushNotifications.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "engine/runtime/Runtime.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/push/AndroidPusher.h"
#include "game/features/push/PushwooshRequestManager.h"
#include "game/features/settings/NotificationSection.h"
#include "game/features/settings/Settings.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/state/project/IHangar.h"

using namespace Novaru::Global::Messages;
using Novaru::Core::Analysis::Log;

COMPONENT(PushNotifications, _pwRequestManager);

namespace {
constexpr int NO_REMINDER = -1, SECONDS_PER_DAY = 86'400;
constexpr double REGISTRATION_POLL_SECONDS = 0.2, START_UP_SECONDS = 1;

const NotificationSection& Switches() { return Settings::Instance->Notifications(); }

// Converting a double outside the range of int is undefined, so it is clamped first: 3e9 becomes
// 2147483647 and -500 becomes -1, which means no reminder.
int WholeSeconds(double seconds) {
    return int(std::clamp<double>(seconds, NO_REMINDER, std::numeric_limits<int>::max()));
}
}  // namespace

// ---- registration

void PushNotifications::OnInjected() {
    if (!Instance) Instance = this;
    _messageBrokerGlobal->Receive<GameDataOptionsLoadedMessage>().Subscribe(
        engine::On<&PushNotifications::GameDataOptionsLoadedMessageHandler>(this));
    engine::Runtime::Current().onPause.Add(engine::On<&PushNotifications::OnApplicationPause>(this));
}

// Runs whenever the options load, and does nothing once registration has succeeded. The
// application code and sender id are set before the pusher is created.
void PushNotifications::PushwooshInit() {
    if (*IsPushWooshInitialized) return;
    *platform::PushClient::ApplicationCode = _gameData->push.pushwooshAppCode;
    *platform::PushClient::SenderId = _gameData->push.pushwooshFCMSenderId;
    // The handlers and the tag flow from the first run are still in place, so only the request is
    // repeated.
    if (Pusher) return Pusher->RegisterForPushNotifications();  // the options have come again after a failure

    auto& pusher = Owner().Add<AndroidPusher>();
    Pusher = &pusher;
    pusher.Initialize();
    // This only notes the request; the device registers on a profile load, so the handlers can be
    // added after it.
    pusher.RegisterForPushNotifications();
    pusher.OnRegisteredForPushNotifications().Add(engine::On<&PushNotifications::OnPushwooshInitialized>(this));
    pusher.onRegistrationFailed.Add(engine::On<&PushNotifications::OnFailedToRegisteredForPushNotifications>(this));
    SettingTags();
}

void PushNotifications::OnPushwooshInitialized() {
    // A repeated success must not clear IsScheduled again.
    if (*IsPushWooshInitialized) return Log::Error("OnPushwooshInitialized. Ignore Second Initialization");
    *IsPushWooshInitialized = true;
    *IsScheduled = false;
    Log::Debug(this, "HWID: " + Pusher->HWID());
}

void PushNotifications::OnFailedToRegisteredForPushNotifications(const std::string& error) {
    Log::Error("OnFailedToRegisteredForPushNotifications! " + error, true);
}

// Checks five times a second until registration succeeds, however long that takes, because the
// tags are sent under the device's HWID.
engine::Flow PushNotifications::SettingTags() {
    while (!*IsPushWooshInitialized) co_await engine::Seconds(REGISTRATION_POLL_SECONDS);
    Pusher->RemovingOldNotifications();
    co_await _pwRequestManager->SetTags(Pusher->HWID());
}

// ---- reminders

engine::Flow PushNotifications::OnApplicationPause(bool isPaused) {
    // Pause events within the first second of running are ignored, resumes included.
    if (engine::Time().real < START_UP_SECONDS) co_return;
    if (!isPaused) {
        *IsScheduled = false;
        co_return;
    }
    co_await engine::NextFrame();
    ScheduleLocalNotifications();
}

// Reminders need an initialized hangar; elsewhere a pause plans nothing.
void PushNotifications::ScheduleLocalNotifications() {
    if (IHangar::Current && IHangar::Current->IsInitialized() && !*IsScheduled) SettingLocalNotifications();
}

// The order matters: the pusher reads the two stored times while scheduling, and old reminders are
// removed first so that they do not pile up. Without a pusher nothing is marked as scheduled.
void PushNotifications::SettingLocalNotifications() {
    if (!Pusher) return;
    *ModuleUpgradeRemain = GetModuleUpgradeRemain();
    *DailyBonusRemain = GetDailyBonusRemain();
    Pusher->RemovingOldNotifications();
    Pusher->SchedulingLocalNotifications();
    engine::LogInfo("PushNotifications: On pushes scheduled, Quit game");
    OnPushesScheduled->Raise();
    *IsScheduled = true;
}

bool PushNotifications::SendFuelNotification() const { return Switches().PushForFuel() && !_profileInfo->IsFullTank(); }

// Missing fuel times the refuelling time per unit, rounded up so that the reminder does not come
// before the tank is full. With 2.5 units missing at 0.5 seconds each, 1.25 becomes 2.
int PushNotifications::SecondsUntilFullTank() const {
    return WholeSeconds(std::ceil((_profileInfo->MaxFuel() - _profileInfo->Fuel()) * _gameData->refuellingTime));
}

// The bonus reminder comes one day after scheduling, not at a fixed hour.
int PushNotifications::GetDailyBonusRemain() { return Switches().PushForDailyBonus() ? SECONDS_PER_DAY : NO_REMINDER; }

// Finds the upgrade that finishes first among all vehicles, so one reminder covers them all.
int PushNotifications::GetModuleUpgradeRemain() {
    if (!Switches().PushForUpgrade()) return NO_REMINDER;
    std::optional<GameTimeStamp> earliest;
    for (const auto& [id, unit] : Instance->_profileInfo->vehicleUpgrades) {
        // Both a ready time and an awaited module are needed; an entry with just one of them is
        // not a running upgrade.
        if (unit->moduleReadyTime.seconds <= 0 || unit->awaitedModule == VehicleUpgrades::ModuleType::None) continue;
        if (!earliest || unit->moduleReadyTime < *earliest) earliest = unit->moduleReadyTime;
    }
    if (!earliest) return NO_REMINDER;
    // A ready time that has already passed ends up as 0 or -1, and neither sets a reminder.
    const int seconds = WholeSeconds(*earliest - GameData::CurrentTimeStamp());
    engine::LogInfo("moduleUpgradeRemain: {0}", seconds);
    return seconds;
}
