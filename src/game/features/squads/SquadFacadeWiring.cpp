// The squad facade's handlers for events of its two controllers, the profile and the hangar's pages.
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/AccountMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/SquadMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/logging/Log.h"
#include "game/features/squads/IBattleDeparture.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/room/PhotonSquadController.h"
#include "game/features/squads/room/SquadModel.h"
#include "game/features/squads/server/HttpInviteController.h"
#include "game/state/config/ServerClock.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/state/project/MapId.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"
#include "realtime/Client.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using engine::On;
using Novaru::Core::Analysis::Log;

namespace {
// FollowPage compares these with the names in PageChangedMessage, so they must match the pages'
// names exactly.
constexpr std::string_view MAP_PAGE = "MapSelection", CONSUMABLES_PAGE = "ConsumablesPage";
}

void SquadFacade::Initialize(Novaru::Exchange::IMessageBrokerGlobal& messageBrokerGlobal, ProfileInfo& profileInfo,
                             Novaru::Core::Network::ServerSystem::INetworkProcessor& networkProcessor) {
    // A second pass would create new controllers and subscribe the game handlers to the broker
    // twice.
    if (IsInitilized()) return;
    _messageBrokerGlobal = &messageBrokerGlobal;
    _profileInfo = &profileInfo;
    *_startTime = ServerClock::CorrectedCurrentTimeStamp().seconds;

    auto& project = engine::Runtime::Current().services;
    auto myPlayer = std::make_shared<PhotonPlayerModel>(profileInfo.profileId, profileInfo.PlayerName());
    // The invite controller comes first because the squad controller is constructed with a
    // reference to it. The listeners follow when both exist, since they dereference both.
    InviteController = &project.Create<HttpInviteController>(networkProcessor);
    SquadController =
        &project.Create<PhotonSquad::PhotonSquadController>(myPlayer, *InviteController, networkProcessor);
    ListenToInvites();
    ListenToSquad();
    ListenToGame();
}

// ---- invitations

void SquadFacade::ListenToInvites() {
    InviteController->OnInvitedToSquad.Add(On([](const SquadInvite& invite) { OnInvitedToSquad->Raise(invite); }));
    // Listeners of the facade's event run before the join begins, and the broker's message goes
    // out after JoinSquad has been called.
    InviteController->OnInviteAccepted.Add(On([](const SquadInvite& invite) {
        OnInviteAccepted->Raise(invite);
        JoinSquad(invite);
        _messageBrokerGlobal->Publish(AcceptSquadInviteMessage{});
    }));
    InviteController->OnInviteSended.Add(On([](const PhotonPlayerModel& player) {
        OnInviteSended->Raise(player);
        _messageBrokerGlobal->Publish(SquadSendInviteMessage{});
    }));
}

void SquadFacade::JoinSquad(const SquadInvite& invite) {
    // The local model starts with the inviter and gets the local player added. The id is set
    // before the controller's JoinSquad call, so that it already names the new squad during the
    // join.
    auto squad = SquadController->CreateNewSquadModel(invite.fromPlayer);
    squad->AddPlayer(MyPlayer());
    SquadController->CurrentSquadID = invite.squadID;
    SquadController->JoinSquad(std::move(squad));
}

// ---- the squad

void SquadFacade::ListenToSquad() {
    // The local player's data is refreshed first, so that listeners to the facade's event read
    // current values.
    SquadController->OnStateChangedEvent.Add(On([](State state) {
        RefreshMyPlayer();
        OnStateChanged->Raise(state);
    }));
    SquadController->OnLeaveWithReasonEvent.Add(On([](LeaveReasons reason) { OnLeaveWithReason->Raise(reason); }));
    SquadController->OnBattleStarted.Add(On(&FollowCaptain));
    SquadController->OnPlayerNotEnoughFuel.Add(On([](int playerID) { OnPlayerNotEnoughFuel->Raise(playerID); }));
    SquadController->OnError.Add(On(&HandleError));
}

/// A lone player's and a captain's start raise the event, too; they are on their way already.
void SquadFacade::FollowCaptain(BattleStart battle) {
    if (!InSquad() || IsCaptain()) return;
    // Only the remembered choice becomes the random map; the departure below still gets the
    // concrete map id that came with the battle.
    if (battle.isRandomMap) _profileInfo->lastMapId = int(MapId::random_map);
    IBattleDeparture::Current->FollowCaptain(battle.mapId);
}

// The reaction depends on the state in which the error occurred. In the squad or while preparing a
// battle, the player is informed and leaves the squad; during a battle the squad is left without a
// message box and the client disconnects; other states are only logged.
void SquadFacade::HandleError(State state) {
    if (state == State::InSquadState || state == State::BattlePreparingState) {
        Inform("MB_CannotConnectToServer");
        LeaveSquad();
        Log::Error(typeid(SquadFacade),
                   fmt::format(" [{0}] Error by {1}! LeaveSquad!", "OnError", engine::NameOf(state)),
                   {.mark = "[SQUAD]"});
        // A player who was preparing a battle is on the pages that lead to it, and without the
        // squad goes back to the main menu.
        if (state == State::BattlePreparingState) GUIPager::ToMainMenu();
    } else if (state == State::InBattleState) {
        // Leaving comes before the disconnect, so that the controller handles it while the client
        // has not yet been told to close.
        LeaveSquad();
        SquadController->Client().Disconnect();
    } else {
        Log::Error(fmt::format("Not implementation {0} for {1}", "OnError", engine::NameOf(state)));
    }
    // Raised for every state and after the handling above, so listeners run when LeaveSquad has
    // already been called.
    OnError->Raise(state);
}

// ---- the profile and the pages

void SquadFacade::ListenToGame() {
    auto& broker = *_messageBrokerGlobal;
    // The squad controller is given as the owner of these subscriptions, since their handlers work
    // through it.
    const engine::Object* owner = SquadController.Get();
    // One handler serves four messages and ignores their contents, because RefreshMyPlayer reads
    // all values anew from the profile and the social settings.
    const auto refresh = On(owner, &RefreshMyPlayer);
    broker.Receive<NickNameChangedMessage>().Subscribe(refresh);
    broker.Receive<FuelUpdatedMessage>().Subscribe(refresh);
    broker.Receive<UnitInstalledMessage>().Subscribe(refresh);
    broker.Receive<AfterSocialPlatformDefinedMessage>().Subscribe(refresh);
    // Arriving in the hangar counts as the end of a battle. The player's data is renewed before
    // the controller hears of it.
    broker.Receive<AfterHangarInitMessage>().Subscribe(On(owner, [] {
        RefreshMyPlayer();
        SquadController->OnBattleEnded();
    }));
    broker.Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(On(owner, &CheckAccount));
    broker.Receive<AccountChangedMessage>().Subscribe(On(owner, &CheckAccount));
    broker.Receive<PageChangedMessage>().Subscribe(
        On(owner, [](const PageChangedMessage& page) { FollowPage(page.PreviousPageName, page.ActivePageName); }));
    broker.Receive<SquadsUpdatedMessage>().Subscribe(On(owner, [](const SquadsUpdatedMessage& update) {
        HandleProfileInfoChanges(update.Platoons, update.AreSquadsEnabled, update.Invites);
    }));
}

void SquadFacade::RefreshMyPlayer() {
    // Outside a squad nothing is written. The values are filled in later, because the controller's
    // state event calls this method again.
    if (!InSquad()) return;
    const ProfileInfo& profile = *_profileInfo;
    const auto* upgrades = profile.vehicleUpgrades.Find(profile.CurrentVehicle());
    PhotonPlayerModel& me = *MyPlayer();
    me.SetNickName(profile.PlayerName());
    // Fuel and the vehicle id are passed as single bytes, so both have to lie between 0 and 255;
    // 256 would become 0.
    me.SetFuel(std::uint8_t(engine::ToInt(profile.Fuel())));
    me.SetSoldierID(std::uint8_t(profile.CurrentVehicle()));
    me.SetExperience(profile.Experience());
    // A vehicle without an upgrades entry counts as one with no battles.
    me.SetBattlesCount(upgrades ? (*upgrades)->battlesCount : 0);
    me.SetSocial(std::string(engine::NameOf(SocialSettings::Platform())));
    me.SetUID(SocialSettings::GetSocialService().Uid());
}

/// The squad is left under the old id, which its other members know.
void SquadFacade::CheckAccount() {
    // Runs after each profile load, too, so an unchanged id must return here or every load would
    // end the squad.
    if (_profileInfo->profileId == MyPlayer()->ID) return;
    LeaveSquad();
    // The shared player object is changed in place, so a squad joined later gets the new id
    // through MyPlayer.
    MyPlayer()->ID = _profileInfo->profileId;
}

void SquadFacade::FollowPage(const std::string& previousPage, const std::string& activePage) {
    const auto departure = IBattleDeparture::Current;
    // Outside the hangar there is no departure, and the page is then handled as usual.
    if (departure && departure->IsBattleEntering()) return;  // pages below the overlay do not cancel the battle

    // The previous page matters for the consumables page: coming from the map selection it means
    // preparing a battle, but reached from elsewhere it falls to the last branch like other pages.
    if (activePage == MAP_PAGE) SquadController->SetState(State::RoomsListenState);
    else if (previousPage == MAP_PAGE && activePage == CONSUMABLES_PAGE)
        SquadController->SetState(State::BattlePreparingState);
    else SquadController->OnBattleEnded();
    // Comes after the state is set, so that the controller reconnects with the state that belongs
    // to the new page.
    if (InSquad()) SquadController->Reconnect();
}
