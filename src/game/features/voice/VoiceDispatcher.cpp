/*
 * Listens to battle events and global messages and picks the line that VoiceManager should play.
 * On waking it finds the manager on its own object and then subscribes, because the handlers use
 * that manager. Many battle handlers first check that the event concerns the player's own vehicle;
 * the messages from the broker are passed on without such a check. Whether a chosen line is really
 * heard is decided in VoiceManager::Play, by its interval, its priority and the crash flag that is
 * set and cleared here.
 */
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/chat/BattleChatCommands.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/voice/VoiceManager.h"

using engine::On;
using Novaru::Core::Enums::BonusType;
using namespace Novaru::Global::Messages;
using Key = VoiceEventKey;

namespace {
// A bonus type that is not in this table is picked up in silence.
const std::map<BonusType, Key> PICK_UP_LINES = {{BonusType::Silver, Key::PickedUpBonusSilver},
                                                {BonusType::Gold, Key::PickedUpBonusGold},
                                                {BonusType::Experience, Key::PickedUpBonusExperience},
                                                {BonusType::Fuel, Key::PickedUpBonusFuel},
                                                {BonusType::Reload, Key::PickedUpBonusROF},
                                                {BonusType::Attack, Key::PickedUpBonusDamage},
                                                {BonusType::Health, Key::PickedUpBonusArmor}};

// Without a vehicle of one's own nobody counts as me, so handlers may use MyVehicle() once this
// has returned true.
bool IsMe(int playerId) { return BattleController::MyVehicle() && playerId == BattleController::MyPlayerId(); }

/// In a deathmatch all have the same team number.
bool AreEnemies(int playerId, int otherId) {
    // A player without a row in the statistics is nobody's enemy, which also keeps the at() calls
    // below from failing.
    const auto& rows = *BattleController::GameStat();
    if (!rows.contains(playerId) || !rows.contains(otherId)) return false;
    return !BattleController::Instance->IsTeamMode() || rows.at(playerId)->teamId != rows.at(otherId)->teamId;
}

}  // namespace

/// Turns the battle's events and the hangar's messages into lines of the voice set beside it.
class VoiceDispatcher : public engine::Component {
protected:
    void OnWake() override;

private:
    void ListenToBattle();
    void ListenToHangar();

    // The line is a template argument, so a subscription can name it directly and needs no handler
    // of its own.
    template <Key LINE> void Say() { _voiceManager->Play(LINE); }
    // For events that report a state going on and off: only the change to on is spoken.
    template <Key LINE> void SayIfRaised(bool isOn) {
        if (isOn) Say<LINE>();
    }
    // For events that carry just a player's id and arrive for other players too.
    template <Key LINE> void SayIfAboutMe(int playerId) {
        if (IsMe(playerId)) Say<LINE>();
    }
    void OnShellHit(const ShellHitEvent& hit) { SayIfAboutMe<Key::ShellHit>(hit.victimId); }

    void OnVehicleCrashing(int playerId);
    // Lets the other lines through again; while the flag is set, VoiceManager plays nothing but
    // Crashing.
    void OnMyTankRespawned() { _voiceManager->isCrashing = false; }
    void OnItemTaken(const PickUpEvent& item);
    void OnTargetAimed(const AimEvent& aim);
    void OnTankTakesDamage(const DamageEvent& hit);
    void OnTankKilled(const KillEvent& kill);
    void OnChatCommand(const EventInfo_U& payload);
    // The number is cast unchecked; if the voice set has no clip for it, Play simply does nothing.
    void OnVoiceRequired(const VoiceRequiredMessage& message) { _voiceManager->Play(Key(message.VoiceEventId)); }
    void OnModuleReceived() { AnnounceDelivery(); }
    engine::Flow AnnounceDelivery();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<VoiceManager> _voiceManager;
};

COMPONENT(VoiceDispatcher);

void VoiceDispatcher::OnWake() {
    // Has to come before the subscriptions, since each handler that speaks goes through this
    // reference.
    _voiceManager = Owner().Get<VoiceManager>();
    ListenToBattle();
    ListenToHangar();
}

void VoiceDispatcher::ListenToBattle() {
    using enum EventId;
    using Self = VoiceDispatcher;
    // The first three events pass a flag, and their lines are said only when it is true.
    Dispatcher::Subscribe(SACLOSLaunchRequired, On<&Self::SayIfRaised<Key::SACLOSLaunchRequired>>(this));
    Dispatcher::Subscribe(MissileThreat, On<&Self::SayIfRaised<Key::MissileThreat>>(this));
    Dispatcher::Subscribe(IRCMLaunchRequired, On<&Self::SayIfRaised<Key::IRCMLaunchRequired>>(this));
    Dispatcher::Subscribe(ShellHit, On<&Self::OnShellHit>(this));
    Dispatcher::Subscribe(TankOutOfTime, On<&Self::SayIfAboutMe<Key::BattleEndTimeouted>>(this));
    Dispatcher::Subscribe(TankShotMissed, On<&Self::SayIfAboutMe<Key::MissedShot>>(this));
    // Neither this event nor the next is compared with the player's id; the line is requested
    // whenever they are raised.
    Dispatcher::Subscribe(QuestCompleted, On<&Self::Say<Key::QuestCompleted>>(this));
    Dispatcher::Subscribe(WeaponOverheated, On<&Self::Say<Key::WeaponOverheated>>(this));
    Dispatcher::Subscribe(VehicleCrashing, On<&Self::OnVehicleCrashing>(this));
    Dispatcher::Subscribe(MyTankRespawned, On<&Self::OnMyTankRespawned>(this));
    Dispatcher::Subscribe(ItemTaken, On<&Self::OnItemTaken>(this));
    Dispatcher::Subscribe(TargetAimed, On<&Self::OnTargetAimed>(this));
    Dispatcher::Subscribe(TankTakesDamage, On<&Self::OnTankTakesDamage>(this));
    Dispatcher::Subscribe(TankKilled, On<&Self::OnTankKilled>(this));
    Dispatcher::Subscribe(BattleChatCommand, On<&Self::OnChatCommand>(this));
}

void VoiceDispatcher::ListenToHangar() {
    using Self = VoiceDispatcher;
    auto& broker = *_messageBrokerGlobal;
    // The sender of this message chooses the line itself, unlike those below, which stand for one
    // fixed line each.
    broker.Receive<VoiceRequiredMessage>().Subscribe(On<&Self::OnVoiceRequired>(this));
    broker.Receive<ModuleReceivedMessage>().Subscribe(On<&Self::OnModuleReceived>(this));
    broker.Receive<GameUpdateRequiredMessage>().Subscribe(On<&Self::Say<Key::UpdateGameRequired>>(this));
    broker.Receive<UnitInstalledMessage>().Subscribe(On<&Self::Say<Key::VehicleInstall>>(this));
    broker.Receive<PatternExpiredMessage>().Subscribe(On<&Self::Say<Key::PatternConsumed>>(this));
    broker.Receive<DecalExpiredMessage>().Subscribe(On<&Self::Say<Key::DecalConsumed>>(this));
}

void VoiceDispatcher::OnVehicleCrashing(int playerId) {
    if (!IsMe(playerId)) return;
    // From here on VoiceManager refuses other lines. Crashing itself is exempt, so setting the
    // flag first does not block it.
    _voiceManager->isCrashing = true;
    Say<Key::Crashing>();
}

void VoiceDispatcher::OnItemTaken(const PickUpEvent& item) {
    const auto line = PICK_UP_LINES.find(BonusType(item.bonusType));
    // Both conditions are needed: other players' pick-ups arrive here as well, and the type may
    // have no line.
    if (IsMe(item.playerId) && line != PICK_UP_LINES.end()) _voiceManager->Play(line->second);
}

void VoiceDispatcher::OnTargetAimed(const AimEvent& aim) {
    // Losing the target raises the event too, with isAimed false, and calls for no shot.
    if (!IsMe(aim.playerId) || !aim.isAimed) return;
    const auto* firearm = BattleController::MyVehicle()->FindPart<FirearmsController>();
    // A vehicle without a firearm, or with one that is not ready, gets no call to shoot.
    if (firearm && firearm->IsReady()) Say<Key::ShotRequired>();
}

void VoiceDispatcher::OnTankTakesDamage(const DamageEvent& hit) {
    if (!IsMe(hit.attackerId)) return;
    const VehicleController* victim = BattleController::FindVehicle(hit.victimId);
    // A hit that leaves the victim dead, or a victim that can no longer be found, earns no praise
    // here; kills are announced by OnTankKilled.
    if (victim && victim->IsAlive()) Say<Key::GoodShot>();
}

void VoiceDispatcher::OnTankKilled(const KillEvent& kill) {
    // The names are bound by position, so this line depends on KillEvent declaring the victim
    // before the killer.
    const auto [victimId, killerId] = kill;
    // One's own loss is tested first: a player who destroys himself hears MyTankDestroyed.
    // Destroying a teammate in a team mode says nothing.
    if (IsMe(victimId)) Say<Key::MyTankDestroyed>();
    else if (IsMe(killerId) && AreEnemies(victimId, killerId)) Say<Key::EnemyKilled>();
}

void VoiceDispatcher::OnChatCommand(const EventInfo_U& payload) {
    // A payload that does not read as a command is ignored. The lookup expects chatVoiceDict to
    // have an entry for each command id that Read can return, so a new command needs a line there.
    if (const auto command = BattleChatCommands::Read(payload))
        _voiceManager->Play(BattleChatCommands::chatVoiceDict.at(command->id));
}

engine::Flow VoiceDispatcher::AnnounceDelivery() {
    // Only this line can be held back. The wait suspends this coroutine alone, so other lines may
    // play in the meantime, and the usual checks of Play apply when it ends.
    if (_voiceManager->useDelay) co_await engine::Seconds(_voiceManager->delayBefore);
    Say<Key::ModuleDelivered>();
}
