#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/identity/IMailRuData.h"

class ProfileInfo;

namespace NV {

/// The player's identity on the Mail.ru games service, from the settings' "mailRu". After a purchase there, it saves
/// the profile repeatedly, because the goods reach the game server with a delay.
class MailRuUserData : public engine::Component, public IMailRuData {
public:
    /// Whether the settings name a user of the service.
    static bool IsConfigured();

    std::string AppID() const override { return _appId; }
    std::string UserName() const override;
    std::string UserID() const override;
    std::string Token() const override { return _token; }
    std::string Locale() const override { return _locale; }
    std::string Currency() const override { return _currency; }
    void OnSuccessPurchase() override;
    void SetCyclicVariables(JsonPrefs& options) override;
    void StopRepeatableRequestToServer();

protected:
    void OnInjected() override { GetCommandArgs(); }
    void OnStart() override;

private:
    void GetCommandArgs();
    engine::Flow SaveOnceRead();
    engine::Routine RepeatSaving();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;

    std::string _appId, _userName, _userId, _token, _locale = "ru-RU", _currency = "RUB";
    int _countOfCycles = 0, _countOfTryInCycle = 0;
    float _waitingTimeInCycle = 0, _multipleRatio = 0;
    bool _isArmed = false;  // the saving begins when the player closes the message box
    engine::Routine _repeat;
};

}  // namespace NV
