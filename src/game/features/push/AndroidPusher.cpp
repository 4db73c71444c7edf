/*
 * Registers the device and schedules local reminders on Android. A registration request is only
 * remembered, and is carried out when the next profile arrives from the server.
 */
#include "game/features/push/AndroidPusher.h"

#include <utility>

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/push/PushNotifications.h"

using namespace Novaru::Global::Messages;

COMPONENT(AndroidPusher);

void AndroidPusher::Initialize() {
    InitializeClient();
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(
        engine::On<&AndroidPusher::OnProfileLoaded>(this));
}

void AndroidPusher::OnProfileLoaded() {
    // Taking the request clears it, so later profile loads do not register again unless asked.
    if (std::exchange(_wantsRegistration, false)) RegisterDevice();
}

void AndroidPusher::SchedulingLocalNotifications() {
    const auto remind = [](const char* textKey, int seconds) {
        // Zero and negative times set no reminder, which is how -1 switches one off.
        if (seconds > 0) ScheduleLocalNotification(Localizer::Instance->GetText(textKey), seconds);
    };
    // The upgrade and bonus times must have been stored by PushNotifications beforehand, whereas
    // the fuel time is worked out here.
    const PushNotifications& conditions = *PushNotifications::Instance;
    remind("lblItemDelivered", *PushNotifications::ModuleUpgradeRemain);
    if (conditions.SendFuelNotification()) remind("lblGasTankRefilled", conditions.SecondsUntilFullTank());
    remind("lblDailyBonusNotification", *PushNotifications::DailyBonusRemain);
}
