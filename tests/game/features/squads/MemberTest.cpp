#include "InSquad.h"
#include "game/common/storage/PrefsExtensions.h"
#include "game/features/hangar/squads/SquadWindow.h"
#include "game/features/squads/room/PhotonSquadController.h"
#include "game/ui/pages/GUIPager.h"

using namespace testing;
using backend::Fault;
using realtime::Array;

namespace {

struct SquadMember : InSquad {
    bool IsInvited() { return std::ranges::count(Read(), "button: btnAcceptInvite") > 0; }
    /// He is in Ann's squad and ready, and she calls him into battle.
    void CallIntoBattle() {
        Squads::Follow(*this, ann);
        Take("--click btnReady");
        Say(ann, Command::GO_TO_BATTLE, Array{701, false});
    }
    /// Ann opens the room in which her squad fights.
    void OpenRoom(const std::string& name) {
        ann.Leave().Create(name, Squads::BattleRoomOf(*this, ann));
        ann.client.CurrentRoom()->SetCustomProperties({{"ct", ann.client.Time()}});
    }
};

TEST_F(SquadMember, DeclinesIgnoresAndIsAskedOnce) {
    Take("--click btnPullPanel --click btnChat");
    Squads::Invite(*this, ann);
    EXPECT_THAT(Read(), Contains("text: Recruit2 invites you to a squad."));
    Take("--hold Escape 0.1");
    EXPECT_EQ(server.Received("/platoons/player/reject/invite").at(0).Field("platoonIds"), "[1]");
    EXPECT_EQ(GUIPager::ActivePageName(), "Chat") << "the key belongs to the invitation alone";

    Squads::Invite(*this, ann);
    Take("--click btnIgnoreInvite");
    Squads::Invite(*this, ann);
    EXPECT_FALSE(IsInvited());
    Squads::Invite(*this, bob);
    Take("--click btnDeclineInvite");
    engine::SetNow(engine::Now() + std::chrono::seconds(300));
    Squads::Invite(*this, ann);
    EXPECT_TRUE(IsInvited());
}

TEST_F(SquadMember, HearsThatAnInvitationHasLapsed) {
    Squads::Invite(*this, ann);
    server.Visit([&](backend::World& world) { world.platoons.Leave(ann.playerId); });
    Take("--click btnAcceptInvite");
    EXPECT_THAT(ReadMessage(), Shows("has been dissolved"));
    Take("--click okButton");
    EXPECT_EQ(server.Count("/platoons/player/reject/invite"), 1);
    EXPECT_TRUE(SquadWindow::Instance->Hidden());
}

TEST_F(SquadMember, DoesNotJoinOnceHeIsOnHisWayIntoABattle) {
    Squads::Invite(*this, ann);
    SquadFacade::StartBattle({701});
    Take("--click btnAcceptInvite");
    EXPECT_FALSE(SquadFacade::InSquad() || HasPlatoon(MyId()));
    SquadFacade::SquadController->OnBattleEnded();
    EXPECT_THAT(ReadMessage(), Shows("cannot take you now"));
}

TEST_F(SquadMember, GetsReadyWaitsAndLeaves) {
    Take("--click btnPullPanel --click btnChat");
    Squads::Follow(*this, ann);
    EXPECT_THAT(Read(),
                AllOf(IsSupersetOf({"page: MainMenu", "text: Squad of Ann", "squad: members=2 ready=1", "text: 1/2"}),
                      Not(Contains("button: btnDissolve"))));
    Take("--click btnReady");
    EXPECT_TRUE(SeenBy<bool>(ann, "READINESS"));
    EXPECT_EQ(SeenBy<std::uint8_t>(ann, "FUEL"), 10);
    EXPECT_THAT(Read(), AllOf(Shows("Waiting for the captain"), Contains("text: 2/2"),
                              Not(Contains("button: btnToBattle")), Not(Contains("button: btnArmory"))));
    Take("--click btnNotReady --click btnToBattle --click btnToBattle");
    EXPECT_THAT(Read(),
                IsSupersetOf({"page: ConsumablesPage", "text: Only the squad's captain can start the battle."}));

    Take("--click okButton --click btnBack --click btnSquad --click btnReady");
    Take("--drag 0");
    EXPECT_TRUE(SquadWindow::Instance->Hidden());
    Take("--click btnSquad --click btnLeaveSquad");
    EXPECT_THAT(Squads::HeardBy(ann), ElementsAre(Command::Leave));
    EXPECT_FALSE(HasPlatoon(MyId()));
    EXPECT_THAT(Read(), Contains("button: btnToBattle"));
}

TEST_F(SquadMember, ObeysOnlyHisRealCaptainAndSoundCommands) {
    Squads::Follow(*this, ann);
    Squads::Enlist(*this, bob);
    for (const std::int64_t claimed : {bob.playerId, ann.playerId}) {
        Say(bob, Command::KICK, MyId(), claimed);
        Say(bob, Command::GO_TO_BATTLE, Array{701, false}, claimed);
    }
    Say(ann, Command::KICK, int(bob.playerId));
    Say(ann, Command(12));
    for (const Array& data : {Array{999, false}, Array{1000, true}, Array{701}, Array{701, 0}, Array{true, false}})
        Say(ann, Command::GO_TO_BATTLE, data);
    Say(ann, Command::GO_TO_BATTLE, Array{701, false});
    EXPECT_EQ(SquadFacade::CurrentState(), State::InSquadState) << "he is not ready";

    Say(ann, Command::PREPARE_TO_BATTLE);
    EXPECT_EQ(SquadFacade::CurrentState(), State::BattlePreparingState);
    Say(ann, Command::BATTLE_CANCELED);
    EXPECT_EQ(SquadFacade::CurrentState(), State::InSquadState);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(SquadMember, WhoseGameWasClosedInABattleIsOutAndToldSo) {
    server.Visit([&](backend::World& world) {
        world.platoons.Create(ann.playerId);
        world.platoons.Join(world.platoons.Of(ann.playerId)->id, MyId());
    });
    Squads::AskForNews(*this);
    EXPECT_THAT(ReadMessage(1), Shows("Your game was closed"));
    Run(0.5);
    EXPECT_FALSE(HasPlatoon(MyId()));
}

TEST_F(SquadMember, IsToldWhyHeIsOut) {
    const std::pair<std::function<void()>, const char*> CASES[] = {
        {[&] { Say(ann, Command::KICK, MyId()); }, "has removed you"},
        {[&] { Say(ann, Command::DECLINE_PLAYER, MyId()); }, "cannot take you now"},
        {[&] { Say(ann, Command::DISSOLVE_SQUAD); }, "has been dissolved"},
        {[&] { ann.Leave(), Run(31); }, "has been dissolved"},
        {[&] { Say(ann, Command::PREPARE_TO_BATTLE), ann.Leave(), Run(52); }, "has been dissolved"},
        {[&] { MyFaults().isCut = true, ann.Leave(), Run(32); }, "cannot take you now"},
        {[&] {
             server.Visit([&](backend::World& world) { world.platoons.Leave(ann.playerId); });
             Squads::AskForNews(*this);
         },
         "has been dissolved"}};
    for (const auto& [happen, text] : CASES) {
        Squads::Follow(*this, ann);
        happen();
        EXPECT_THAT(Read(), Shows(text));
        Take("--click okButton");
        EXPECT_FALSE(SquadFacade::InSquad() || HasPlatoon(MyId()) || Client().IsConnected()) << text;
    }
}

TEST_F(SquadMember, ComesBackAfterAShortCutAndGivesUpAfterALongOne) {
    Squads::Follow(*this, ann);
    for (const Command command : {Command::BATTLE_CANCELED, Command::PREPARE_TO_BATTLE}) {
        Say(ann, command);
        server.Rooms().Script("/session", Fault::Status(401).Times(2));
        MyFaults().isCut = true;
        Run(7);
        EXPECT_TRUE(SquadFacade::IsInSquadRoom() && SeenBy<bool>(ann, "isReconnect"));
    }
    server.Rooms().Script("/session", Fault::Status(401));
    MyFaults().isCut = true;
    EXPECT_THAT(Take("--wait 31").Read(), Shows("connection to the other players was lost"));
    EXPECT_FALSE(SquadFacade::InSquad());
}

TEST_F(SquadMember, WaitsForHisCaptainWhenARestartOfTheServerHasCutOffBoth) {
    Squads::Follow(*this, ann);
    const std::string room = ann.client.CurrentRoom()->Name();
    ann.Faults().isCut = MyFaults().isCut = true;
    RunUntil([&] { return !SquadFacade::IsInSquadRoom(); }, 5);
    RunUntil(SquadFacade::IsInSquadRoom, 10);
    Run(10);
    ann.Join(room);
    Run(25);
    EXPECT_THAT(SquadFacade::PlayerIds(), testing::UnorderedElementsAre(ann.playerId, MyId()));
}

TEST_F(SquadMember, LeavesTheSquadForTheMapPage) {
    Squads::Follow(*this, ann);
    std::vector<State> states;
    SquadFacade::OnStateChanged->Add(engine::On([&](State state) { states.push_back(state); }));
    GUIPager::SetActivePage("MapSelection");
    RunUntil([&] { return Client().InLobby(); }, 5);
    SquadFacade::OnStateChanged->Clear();
    EXPECT_THAT(states, ElementsAre(State::NotInSquadState, State::RoomsListenState));
    Take("--click btnBack");
    EXPECT_FALSE(HasPlatoon(MyId()) || Client().IsConnected());
}

TEST_F(SquadMember, WithoutFuelStaysInTheSquadsRoom) {
    Squads::Follow(*this, ann);
    Take("--click btnReady");
    Get<ProfileInfo>().SetFuel(0);
    Say(ann, Command::GO_TO_BATTLE, Array{701, false});
    RunUntil(SquadFacade::IsInSquadRoom, 5);
    EXPECT_THAT(Read(), Contains("page: RefillGasTank"));
}

TEST_F(SquadMember, FollowsIntoTheBattleTakesTheCaptainsTeamAndLeavesOnlyAfterIt) {
    Squads::Follow(*this, ann);
    Squads::Enlist(*this, bob);
    Take("--click btnReady");
    PrefsExtensions::SetBool("DidFirstBattlePlayed", false);
    Say(ann, Command::GO_TO_BATTLE, Array{701, true});
    EXPECT_EQ(Get<ProfileInfo>().lastMapId, 1000);
    EXPECT_TRUE(PrefsExtensions::GetBool("DidFirstBattlePlayed")) << "later he chooses his maps himself";

    const realtime::RoomOptions options = Squads::BattleRoomOf(*this, ann);
    AddGuest().Create("A stranger's trap", options);
    OpenRoom("arena");
    AddGuest().Create("zTrap", options);
    bob.Leave().Join("arena");
    RunUntil([&] { return std::ranges::count(Squads::HeardBy(ann), Command::READY) > 0; }, 20);

    for (int exchange = 0; exchange < 2; ++exchange) {
        Say(bob, Command::START_BATTLE, 0);
        Say(bob, Command::START_BATTLE, 0, ann.playerId);
        EXPECT_FALSE(BattleController::MyVehicle());
        Say(ann, Command::START_BATTLE, 1);
        Run(1);
    }
    EXPECT_EQ(Me().TeamId(), 1);

    for (const Command command : {Command::PREPARE_TO_BATTLE, Command::BATTLE_CANCELED, Command::DISSOLVE_SQUAD})
        Say(ann, command);
    Run(1);
    EXPECT_THAT(Read(), Contains("squad: members=3 onMySide=1")) << "he has paid for this battle";
    Take("--until battle --hold Tab 0.1 --click btnLeave --until results");
    EXPECT_THAT(Read(), Shows("has been dissolved"));
    EXPECT_FALSE(SquadFacade::InSquad());
}

TEST_F(SquadMember, WhoseCaptainFallsSilentOnceTheBattleIsPaidForGetsATeamWithoutHim) {
    CallIntoBattle();
    OpenRoom("arena");
    RunUntil([&] { return std::ranges::count(Squads::HeardBy(ann), Command::READY) > 0; }, 20);
    Say(ann, Command::START_BATTLE, -1);
    RunUntil([&] { return !GotBy(ann, EventId::FirstRequestToMaster).empty(); }, 30);
    SendFrom(ann, EventId::TakeYourTeamId, EventInfo_I(0));
    Take("--until battle");
    EXPECT_EQ(Me().TeamId(), 0);
}

TEST_F(SquadMember, FollowsACaptainWhoTakesAnotherRoomBeforeAllHaveSetOut) {
    CallIntoBattle();
    for (const char* arena : {"first", "second"}) {
        OpenRoom(arena);
        RunUntil([&] { return Client().CurrentRoom() && Client().CurrentRoom()->Name() == arena; }, 30);
        Run(1);
    }
    EXPECT_FALSE(Novaru::MessageBox::MessageBox::IsShown());
}

TEST_F(SquadMember, WhoseCaptainNeverOpensARoomReturnsWithAMessage) {
    CallIntoBattle();
    ann.Faults().isCut = true;
    EXPECT_THAT(ReadMessage(70), Shows("Cannot connect"));
    Take("--click okButton").RunUntil([] { return SquadFacade::CurrentState() == State::InSquadState; });
    EXPECT_FALSE(SquadFacade::MyPlayer()->IsReady());  // before the others can see him
    RunUntil(SquadFacade::IsInSquadRoom, 5);
}

}  // namespace
