/*
 * Passes squad questions and commands on to the room controller and the invite controller, and
 * reduces the members' data to single values such as the highest vehicle group or the lowest fuel.
 * Questions about members test InSquad before they touch the squad model. Leaving goes through
 * AnnounceLeaving first, because the choice of message depends on the role that the player still
 * has. The pauses after creating a squad and after inviting are kept here as points in scaled game
 * time.
 */
#include "game/features/squads/SquadFacade.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SquadMessages.h"
#include "game/features/squads/room/PhotonSquadController.h"
#include "game/features/squads/server/HttpInviteController.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/Client.h"

using namespace Novaru::Global::Messages;

namespace {
/// From the catalogue, since a battle's room is chosen when the hangar's shops are gone. 0 for an unknown unit.
int GroupOfUnit(int unitId) {
    for (const engine::Json& unit : GameData::Instance->vehiclesDataStorage["tanks"].Items())
        if (const JsonPrefs entry(unit); entry.ValueInt("id") == unitId) return entry.ValueInt("tankGroup");
    // Zero never wins in the maximum that GetMaxGroupLevelInSquad takes, so an unknown unit does
    // not raise the result.
    return 0;
}
}  // namespace

// ---- questions

SquadFacade::State SquadFacade::CurrentState() {
    return SquadController ? SquadController->CurrentState() : State::NotInSquadState;
}

bool SquadFacade::InSquad() { return SquadController && SquadController->InSquad(); }

bool SquadFacade::IsCaptain() { return SquadController && SquadController->IsCaptain(); }

bool SquadFacade::IsInSquadRoom() {
    if (!InSquad()) return false;
    // Being in some room is not enough, since the client may be in a room other than the squad's;
    // only the name tells them apart.
    const realtime::Client& client = SquadController->Client();
    return client.InRoom() && client.CurrentRoom()->Name() == SquadController->SquadRoomName();
}

bool SquadFacade::IsAllPlayersReady() { return InSquad() && SquadController->Squad()->IsAllPlayersReady(); }

// Needs only the controller, not a squad, so the local player can be read and changed before
// joining one.
SquadFacade::Player SquadFacade::MyPlayer() { return SquadController ? SquadController->MyPlayer() : nullptr; }

SquadFacade::Player SquadFacade::Captain() { return InSquad() ? SquadController->Squad()->Captain() : nullptr; }

SquadFacade::Player SquadFacade::GetPlayerByID(int playerID) {
    return InSquad() ? SquadController->Squad()->GetPlayerByID(playerID) : nullptr;
}

std::vector<SquadFacade::Player> SquadFacade::Players() {
    return InSquad() ? SquadController->Squad()->Players() : std::vector<Player>();
}

std::vector<int> SquadFacade::PlayerIds() {
    std::vector<int> ids;
    std::ranges::transform(Players(), std::back_inserter(ids), &PhotonPlayerModel::ID);
    return ids;
}

int SquadFacade::GetMaxGroupLevelInSquad() {
    // Starting from the local vehicle gives an answer without a squad, too. With an own group of 3
    // and members of groups 5 and 0, the result is 5.
    int group = GroupOfUnit(ProfileInfo::Instance->CurrentVehicle());
    for (const Player& member : Players()) group = std::max(group, GroupOfUnit(member->SoldierID()));
    return group;
}

int SquadFacade::GetMaxBattlesCountInSquad() {
    std::int64_t battles = 0;
    for (const Player& member : Players()) battles = std::max(battles, member->BattlesCount());
    // The counts are compared in 64 bits and capped before the cast, so a count above the int
    // range yields the largest int instead of a wrapped number. Without members the result is 0.
    return int(std::min<std::int64_t>(battles, std::numeric_limits<int>::max()));
}

int SquadFacade::GetMinFuelInSquad() {
    // The full tank is the upper bound to start from. Without a squad it is also the result, so
    // this is not the local player's current fuel.
    int fuel = ProfileInfo::Instance->MaxFuel();
    for (const Player& member : Players()) fuel = std::min<int>(fuel, member->Fuel());
    return fuel;
}

bool SquadFacade::IsInvitePending(int playerID) {
    const auto invited = _invitedPlayers->find(playerID);
    // An expired entry may stay in the map, because the time decides. A player invited at 100 is
    // pending until just before 110.
    return invited != _invitedPlayers->end() && engine::Time().scaled < invited->second;
}

// ---- commands

void SquadFacade::CreateSquad() {
    if (!SquadController) return;
    *_nextCreationTime = engine::Time().scaled + PAUSE_SQUAD_CREATE_TIME;
    // Failure is recognised by its outcome: if the player is still without a squad when the
    // controller runs this action, the creation has failed.
    SquadController->CreateSquadWithAction(engine::On([] {
        if (!InSquad()) OnCreationFailed->Raise();
    }));
    _messageBrokerGlobal->Publish(SquadCreatedMessage{});
}

void SquadFacade::AnnounceLeaving() {
    // Must run before the controller is told to leave, as both tests read the current membership.
    // The captain is tested first, so that a captain announces only the dissolution.
    if (IsCaptain()) _messageBrokerGlobal->Publish(SquadDissolvedMessage{});
    else if (InSquad()) _messageBrokerGlobal->Publish(LeaveSquadMessage{});
}

void SquadFacade::LeaveSquad() {
    AnnounceLeaving();
    if (SquadController) SquadController->LeaveSquad();
}

void SquadFacade::LeaveSquadWithReason(LeaveReasons reason) {
    AnnounceLeaving();
    if (SquadController) SquadController->LeaveSquadWithReason(reason);
}

void SquadFacade::KickPlayer(const PhotonPlayerModel& player) {
    if (SquadController) SquadController->KickPlayer(player.ID);
}

void SquadFacade::SendInviteTo(const PhotonPlayerModel& player) {
    // The pause is entered before sending, so the player already counts as invited while the
    // controller works. A repeated invitation overwrites the entry and starts the pause anew.
    if (!InviteController) return;
    (*_invitedPlayers)[player.ID] = engine::Time().scaled + INVITE_PAUSE_TIME;
    InviteController->SendInvite(player);
}

void SquadFacade::SetSquadView(engine::Ref<SquadView> view) {
    if (SquadController) SquadController->SetSquadView(view);
}

void SquadFacade::StartBattle(BattleStart battle) {
    if (SquadController) SquadController->StartBattle(battle);
}

void SquadFacade::PlayerNotEnoughFuel(int playerID) {
    if (SquadController) SquadController->SendCommandToAll(PhotonSquad::Command::NOT_ENOUGH_FUEL, playerID);
}

void SquadFacade::ErrorConnection() {
    if (SquadController) SquadController->Error();
}

void SquadFacade::HandleProfileInfoChanges(const engine::Json& platoonsInfo, bool squadSettingsIsEnabled,
                                           const engine::Json& invitesInfo) {
    // Testing the squad controller covers the invite controller as well, because Initialize
    // creates that one first.
    if (!IsInitilized()) return;
    // With squads switched off, a captain dissolves the squad, while another member does nothing
    // here. The update's squads and invites are then ignored.
    if (!squadSettingsIsEnabled) return IsCaptain() ? LeaveSquad() : void();
    SquadController->HandleSquadInfoUpdate(platoonsInfo);
    // Read receives the start time of the run to judge an entry's age; an entry for which it
    // returns nothing is skipped.
    for (const engine::Json& entry : invitesInfo.Items())
        if (const auto invite = SquadInvite::Read(entry, *_startTime)) InviteController->OnRecieveInvite(*invite);
}
