#include "game/features/social/MailRuUserData.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/Setting.h"

COMPONENT(NV::MailRuUserData);

namespace NV {

using namespace Novaru::Global::Messages;
using engine::On;
using Novaru::Core::Analysis::Log;

namespace {
constexpr std::string_view SECTION = "mailRu";
}

bool MailRuUserData::IsConfigured() { return engine::Settings::Current()[SECTION].Size() > 0; }

void MailRuUserData::GetCommandArgs() {
    platform::LayOver(_appId, SECTION, "appId");
    platform::LayOver(_userName, SECTION, "userName");
    platform::LayOver(_userId, SECTION, "userId");
    platform::LayOver(_locale, SECTION, "locale");
    platform::LayOver(_currency, SECTION, "currency");
    _token = engine::Settings::Current()[SECTION]["token"].StringOr("");  // LayOver would log a wrong value
}

void MailRuUserData::OnStart() {
    const auto stop = On<&MailRuUserData::StopRepeatableRequestToServer>(this);
    _messageBrokerGlobal->Receive<WentToBattleMessage>().Subscribe(stop);
    _messageBrokerGlobal->Receive<VipAccountPurchasedMessage>().Subscribe(stop);
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(On(this, [this](const PageChangedMessage& message) {
        if (message.ActivePageName == "Chat") StopRepeatableRequestToServer();
    }));
}

std::string MailRuUserData::UserName() const {
    if (_userName.empty()) Log::Error("[MailRu] personalName is empty!", true);
    return _userName;
}

std::string MailRuUserData::UserID() const {
    if (_userId.empty()) Log::Error("[MailRu] userId is empty!", true);
    return _userId;
}

void MailRuUserData::SetCyclicVariables(JsonPrefs& options) {
    _countOfCycles = options.ValueInt("countOfCycles", 3);
    _countOfTryInCycle = options.ValueInt("countOfTryInCycle", 6);
    _waitingTimeInCycle = options.ValueFloat("waitingTimeInCycle", 6);
    _multipleRatio = options.ValueFloat("multipleRatio", 1.5f);
}

void MailRuUserData::OnSuccessPurchase() {
    StopRepeatableRequestToServer();
    _isArmed = true;
    SaveOnceRead();
}

/// A purchase whose message is still open when the next one is made goes on with that message.
engine::Flow MailRuUserData::SaveOnceRead() {
    co_await Novaru::MessageBox::MessageBox::ShowUntilRead(Localizer::Instance->GetText("battleChatCommand_5"));
    if (std::exchange(_isArmed, false)) _repeat = RepeatSaving();
}

void MailRuUserData::StopRepeatableRequestToServer() {
    _isArmed = false;
    _repeat.Stop();
}

engine::Routine MailRuUserData::RepeatSaving() {
    for (int cycle = 0; cycle < _countOfCycles; ++cycle) {
        for (int attempt = 0; attempt < _countOfTryInCycle; ++attempt) {
            co_await engine::Seconds(_waitingTimeInCycle * std::pow(_multipleRatio, cycle));
            _profileInfo->SaveToServer();
        }
    }
}

}  // namespace NV
