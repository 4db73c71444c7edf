#pragma once

#include <string>

#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class GameData;
class IPusher;
class ProfileInfo;
class PushwooshRequestManager;

/// Registers the device with the push service, and sets the reminders to come back when the player leaves the hangar.
class PushNotifications : public engine::Component {
public:
    using PushesScheduled = engine::Event<>;

    static inline engine::Ref<PushNotifications> Instance;
    /// None until the options have loaded.
    static inline engine::Ref<IPusher> Pusher;
    static inline engine::PerRun<bool> IsPushWooshInitialized;
    /// Whether the reminders are set for the current stay in the background.
    static inline engine::PerRun<bool> IsScheduled;
    /// The delays of the last scheduling in seconds; 0 or less is no reminder.
    static inline engine::PerRun<int> ModuleUpgradeRemain, DailyBonusRemain;
    static inline engine::PerRun<PushesScheduled> OnPushesScheduled;

    static PushwooshRequestManager& PwRequestManager() { return *Instance->_pwRequestManager; }
    static int GetModuleUpgradeRemain();
    static int GetDailyBonusRemain();
    bool SendFuelNotification() const;
    int SecondsUntilFullTank() const;

    /// Replaces the reminders inside the call. Does nothing outside a started hangar, or if they are set already.
    void ScheduleLocalNotifications();

protected:
    void OnInjected() override;

private:
    void GameDataOptionsLoadedMessageHandler() { PushwooshInit(); }
    void PushwooshInit();
    void OnPushwooshInitialized();
    void OnFailedToRegisteredForPushNotifications(const std::string& error);
    engine::Flow SettingTags();
    engine::Flow OnApplicationPause(bool isPaused);
    static void SettingLocalNotifications();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<PushwooshRequestManager> _pwRequestManager;
};
