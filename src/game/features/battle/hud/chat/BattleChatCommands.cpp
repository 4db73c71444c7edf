/*
 * Runs the quick-chat menu, from opening it to sending a command to the other players.
 * OpenChatCommands toggles the menu once the wait is over; a click on an item goes through
 * OnCommandClick to SendChatMessage, which starts the next wait and sends one event per receiver.
 * On the receiving side, Read turns that event's payload back into a Command. Another window, a
 * message box or a click beside the menu closes it, and AfterStateChange announces the change.
 */
#include "game/features/battle/hud/chat/BattleChatCommands.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/Interface.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/sound/BattleSoundManager.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/input/Input.h"

using engine::On;
using Novaru::Global::Messages::MessageBoxChangeVisibilityMessage;

/// Says which command a button of the menu sends.
class BattleChatCommandItem : public engine::Component {
public:
    BattleChatCommands::Id id{};
};

COMPONENT(BattleChatCommandItem, id);
COMPONENT(BattleChatCommands, _buttons, OnCommandClick);

const std::map<BattleChatCommands::Id, VoiceEventKey> BattleChatCommands::chatVoiceDict = {
    {Id::Attack, VoiceEventKey::ChatAttack},     {Id::Affirmative, VoiceEventKey::ChatAffirmative},
    {Id::HelpMe, VoiceEventKey::ChatHelpMe},     {Id::NotInterfere, VoiceEventKey::ChatNotInterfere},
    {Id::Negative, VoiceEventKey::ChatNegative}, {Id::Thanks, VoiceEventKey::ChatThanks}};

std::optional<BattleChatCommands::Command> BattleChatCommands::Read(const EventInfo_U& payload) {
    // Guards the two index reads below; further elements are ignored.
    if (payload.Length() < 2) return std::nullopt;
    const int *senderId = payload[0].As<int>(), *number = payload[1].As<int>();
    // A number outside the enum gives none, which makes the whole payload unreadable, just as a
    // missing sender does.
    const auto id = number ? engine::FromNumber<Id>(*number) : std::nullopt;
    return senderId && id ? std::optional(Command{*senderId, *id}) : std::nullopt;
}

void BattleChatCommands::OnWake() {
    using enum EventId;
    Instance = this;
    InterfaceModuleBase::OnWake();
    Dispatcher::Subscribe({OnStatTableChangeVisibility, OnBattleSettingsChangeVisibility},
                          On<&BattleChatCommands::OnOtherWindow>(this));
    _messageBrokerGlobal->Receive<MessageBoxChangeVisibilityMessage>().Subscribe(
        On<&BattleChatCommands::OnMessageBox>(this));
    for (const auto& button : _buttons) button->onDown.Add(On<&BattleChatCommands::OnBattleChatBtnPressed>(this));
}

/// The menu keeps the cursor free. The key that frees it, pressed anew, gives the menu up and has it captured again, as
/// does a click beside the menu.
void BattleChatCommands::OnFrame() {
    if (IsActive() && (Novaru::Input::GetButtonDown("UnlockMouse") || IsClickedBeside())) Hide();
}

// Looks for a mouse press that has just begun with no interface element under it. The position is
// in screen coordinates, so it is converted before the lookup. A held button or a finger on a
// touch screen does not count.
bool BattleChatCommands::IsClickedBeside() const {
    if (!BattleCamera::Instance || !BattleCamera::Instance->IsMouseControlled()) return false;
    const auto isClick = [](const engine::Touch& touch) {
        return touch.finger == engine::Touch::MOUSE && touch.phase == engine::Touch::Phase::Began;
    };
    const auto& touches = engine::Input::Current().Touches();
    const auto click = std::ranges::find_if(touches, isClick);
    return click != touches.end() && !_interface->Find(engine::Screen::Current().ToInterface(click->position));
}

void BattleChatCommands::AfterStateChange() {
    Dispatcher::Send(EventId::OnBattleChatCommandsChangeVisibility, EventInfo_B(IsActive()));
}

// Six seconds after a command this gives 6 / 15 = .4; after 40 seconds, 2.67 is clamped to 1. The
// subtraction is done in double, before the cast to float, so a long-running clock costs no
// precision.
float BattleChatCommands::Readiness() const {
    if (!_lastCommandSendTime) return 1;
    return engine::Clamp01(float((engine::Time().real - *_lastCommandSendTime) / BATTLE_CHAT_MESSAGE_SEND_INTERVAL));
}

void BattleChatCommands::OpenChatCommands() {
    BattleSoundManager::PlayClick();
    if (CanSend() && _profileInfo->IsBattleTutorialCompleted()) Toggle();
}

void BattleChatCommands::OnBattleChatBtnPressed() const {
    BattleSoundManager::PlayClick();
    Dispatcher::Send(EventId::BattleBtnPressed);
}

void BattleChatCommands::OnCommandClick(ui::TouchItem::Sender button) {
    BattleSoundManager::PlayCheckBox();
    const engine::Ref<BattleChatCommandItem> item = button->Owner().Get<BattleChatCommandItem>();
    // Without an own unit nothing is sent and no wait begins, but the menu still closes.
    if (const VehicleController* me = BattleController::MyVehicle()) SendChatMessage(me->PlayerId(), item->id);
    Hide();
}

void BattleChatCommands::SendChatMessage(int senderId, Id command) {
    const VehicleController* me = BattleController::MyVehicle();
    if (!me) return;
    const bool isForAll = !BattleController::Instance->IsTeamMode();
    // The filter does not leave out the sender's own unit: with two humans and a bot on his team,
    // a team battle gives two receivers, himself and the other human.
    std::vector<int> receivers;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit && !unit->IsBot() && (isForAll || unit->TeamId() == me->TeamId())) receivers.push_back(playerId);

    // Read expects this order: sender first, then the command's number.
    const EventInfo_U payload(realtime::Array{senderId, int(command)});
    _lastCommandSendTime = engine::Time().real;
    for (const int playerId : receivers)
        Dispatcher::Send(EventId::BattleChatCommand, payload, Dispatcher::EventTargetType::ToSpecific, playerId);
}

// Closing the other window does not bring the menu back.
void BattleChatCommands::OnOtherWindow(bool isShown) {
    if (isShown && IsActive()) Hide();
}

void BattleChatCommands::OnMessageBox(const MessageBoxChangeVisibilityMessage& message) {
    if (message.IsActive && IsActive()) Hide();
}
