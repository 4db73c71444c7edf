#include <malloc.h>

#include "InSquad.h"
#include "game/features/hangar/squads/SquadWindow.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/squads/room/PhotonSquadController.h"
#include "game/state/project/ProjectData.h"

using namespace testing;
using backend::Fault;
using Novaru::Http::Error;

namespace {

struct SquadCaptain : InSquad {
    /// Ann and Bob find the captain's room in the lobby, as members do.
    void FollowIntoBattle(std::initializer_list<Guest*> members) {
        for (Guest* member : members) {
            const auto isCaptains = [](const auto& room) {
                return realtime::ValueOr(room.second.customProperties, "spid", 0) == MyId();
            };
            member->Leave().JoinLobby();
            RunUntil([&] { return std::ranges::any_of(member->lobby, isCaptains); }, 10);
            member->Join(std::ranges::find_if(member->lobby, isCaptains)->first);
        }
    }
};

TEST_F(SquadCaptain, FoundsInvitesKicksAndDissolves) {
    Take("--click btnSquad");
    EXPECT_THAT(Read(), AllOf(IsSupersetOf({"text: Squad of Recruit1", "text: Captain", "text: 30",
                                            "button: btnDissolve", "button: btnAddPlayer"}),
                              Not(Contains("button: btnReady"))));
    EXPECT_EQ(Client().CurrentRoom()->Name(), "squad_1");
    EXPECT_TRUE(Get<Novaru::ProjectLayer::ProjectData>().IsTeamMode());
    EXPECT_NO_THROW(Find("inSquadStatus"));

    Squads::Enlist(*this, ann);
    Squads::Enlist(*this, bob);
    EXPECT_THAT(Read(),
                AllOf(IsSupersetOf({"text: Ann", "squad: members=3 ready=3"}), Not(Contains("button: btnAddPlayer"))));
    EXPECT_EQ(SeenBy<std::uint8_t>(ann, "FUEL"), 10);

    Take("--click SquadMember");
    EXPECT_THAT(Read(), AllOf(Contains("button: ProfileInfoButton"), Not(Contains("button: KickButton"))));
    Take("--click ProfileInfoButton");
    EXPECT_THAT(Read(), IsSupersetOf({"page: PlayerInfo", "text: Recruit1"}));
    Take("--click btnOk --click btnSquad");
    Tap(*Find("members").Children().back());
    Take("--click KickButton");
    EXPECT_THAT(Squads::HeardBy(bob), Contains(Command::KICK));
    EXPECT_FALSE(HasPlatoon(bob.playerId));
    EXPECT_THAT(Read(), IsSupersetOf({"squad: members=2 ready=2", "button: btnAddPlayer"}));

    Take("--click btnDissolve");
    EXPECT_EQ(Squads::HeardBy(ann).back(), Command::DISSOLVE_SQUAD);
    EXPECT_FALSE(HasPlatoon(ann.playerId) || Client().IsConnected());
    EXPECT_TRUE(SquadWindow::Instance->Hidden());
}

TEST_F(SquadCaptain, SeesHisSquadAlsoAfterADoubleClick) {
    Tap("btnSquad");
    RunFrames(6);
    auto& interface = Get<ui::Interface>();
    interface.Press(0, Find("btnSquad").WorldPosition());
    interface.Release(0);
    EXPECT_FALSE(SquadWindow::Instance->Hidden());
    Take("--wait 1 --click btnSquad");
    EXPECT_TRUE(SquadWindow::Instance->Hidden());
}

TEST_F(SquadCaptain, WhoHasLeftForABattleFindsHisNewSquadAfterIt) {
    server.Script("/platoons/add/platoon", Fault::Delay(1));
    SquadFacade::CreateSquad();
    SquadFacade::StartBattle({701});
    SquadFacade::SetSquadView({});  // as in the battle's scene
    RunUntil(SquadFacade::InSquad, 5);
    EXPECT_EQ(SquadFacade::CurrentState(), State::InBattleState);

    SquadFacade::SetSquadView(SquadWindow::Instance);
    SquadFacade::SquadController->OnBattleEnded();
    RunUntil(SquadFacade::IsInSquadRoom, 5);
    Squads::Enlist(*this, ann);
    EXPECT_THAT(Take("--click btnSquad").Read(), Contains("text: Ann"));
}

TEST_F(SquadCaptain, HearsWhyTheServerRefusesASquad) {
    server.Script("/platoons/add/platoon", Fault::Refuse(Error::SHOP_NOT_ENOUGH_MONEY));
    Take("--click btnSquad");
    EXPECT_THAT(ReadMessage(), Shows("not have enough money"));
    EXPECT_TRUE(SquadWindow::Instance->Hidden());
}

TEST_F(SquadCaptain, HearsWhyAnInvitationOrAKickIsRefused) {
    Squads::Found(*this);
    EXPECT_FALSE(SquadFacade::ReadyToCreate());
    server.Visit([&](backend::World& world) { world.chats.AddToBlacklist(ann.playerId, MyId()); });
    SquadFacade::SendInviteTo({int(ann.playerId), "Ann"});
    EXPECT_THAT(ReadMessage(), Shows("does not accept your invitations"));
    Take("--click okButton");

    Squads::Enlist(*this, bob);
    server.Script("/platoons/player/kick", Fault::Refuse(Error::CLAN_MEMBER_IS_NOT_COMMANDER));
    SquadFacade::KickPlayer({int(bob.playerId), "Bob"});
    EXPECT_THAT(ReadMessage(), Shows("has been dissolved"));
    EXPECT_THAT(Squads::HeardBy(bob), IsEmpty());
}

TEST_F(SquadCaptain, TakesNothingOfAMemberOnTrust) {
    Take("--click btnSquad");
    Squads::Enlist(*this, ann);
    ann.client.LocalPlayer().SetNickName("^CFF0000FFEvil\nand far too long");
    ann.client.LocalPlayer().SetCustomProperties({{"FUEL", 9},
                                                  {"EXPERIENCE", std::numeric_limits<std::int64_t>::max()},
                                                  {"BATTLES_COUNT", std::int64_t(1) << 40}});
    EXPECT_THAT(Read(), Shows("^CFF0000FFEvil…"));
    EXPECT_EQ(Find("members").Children().back()->Below<ui::TextMesh>("score").Text(), "44");
    EXPECT_EQ(SquadFacade::GetMinFuelInSquad(), 0);
    EXPECT_EQ(SquadFacade::GetMaxBattlesCountInSquad(), std::numeric_limits<int>::max());

    ann.client.LocalPlayer().SetCustomProperties(
        {{"EXPERIENCE", std::int64_t(-5000)}, {"SOLDIER_ID", std::uint8_t(12)}});
    Say(ann, Command::DISSOLVE_SQUAD);
    Say(ann, Command::DISSOLVE_SQUAD, {}, MyId());
    Say(ann, Command::CHANGE_READINESS, 0);
    EXPECT_TRUE(SquadFacade::IsAllPlayersReady());
    EXPECT_EQ(Find("members").Children().back()->Below<ui::TextMesh>("score").Text(), "1");
    EXPECT_GT(SquadFacade::GetMaxGroupLevelInSquad(), 1);
    Say(ann, Command::Leave);
    EXPECT_THAT(SquadFacade::PlayerIds(), ElementsAre(MyId()));
}

TEST_F(SquadCaptain, StartsOnlyFromTheRoomWhenAllAreReadyAndHaveFuel) {
    Squads::Found(*this);
    Squads::Enlist(*this, ann, 0);
    Take("--click btnToBattle");
    EXPECT_THAT(Read(), Not(Contains("button: btnDeathmatch")));
    EXPECT_THAT(Squads::HeardBy(ann), ElementsAre(Command::PREPARE_TO_BATTLE));
    ann.client.LocalPlayer().SetCustomProperties({{"READINESS", false}});
    MyFaults().delay = 0.6;
    Take("--click scnb_Marrowgate_1");
    EXPECT_NO_THROW(Find("waitingIndicator"));
    EXPECT_THAT(Take("--click btnToBattle").Read(), Shows("Not everybody in the squad is ready"));
    MyFaults().delay = 0;
    ann.client.LocalPlayer().SetCustomProperties({{"READINESS", true}});
    EXPECT_THAT(Take("--click okButton --click btnToBattle").Read(), Shows("Ann does not have enough fuel"));
    Take("--click okButton --click btnBack");
    EXPECT_THAT(Squads::HeardBy(ann), AllOf(Contains(Command::NOT_ENOUGH_FUEL), Not(Contains(Command::GO_TO_BATTLE))));
}

TEST_F(SquadCaptain, CallsHisMembersBackWhenHeLeavesTheMapPage) {
    Squads::Found(*this);
    Squads::Enlist(*this, ann);
    Take("--click btnToBattle --click btnBack").RunUntil(SquadFacade::IsInSquadRoom, 5);
    Run(0.3);
    EXPECT_THAT(Squads::HeardBy(ann), ElementsAre(Command::PREPARE_TO_BATTLE, Command::BATTLE_CANCELED));
}

TEST_F(SquadCaptain, FindsHisSquadAgainWhateverItsRoomsMasterDidMeanwhile) {
    Squads::Found(*this);
    for (Guest* member : {&ann, &bob}) Squads::Enlist(*this, *member);
    Take("--click btnToBattle");
    ASSERT_TRUE(ann.client.IsMasterClient());
    ann.client.CurrentRoom()->SetIsOpen(false);
    ann.client.CloseConnection(*ann.client.CurrentRoom()->GetPlayer(bob.client.LocalPlayer().ActorNumber()));
    Run(1);
    Take("--click btnBack").RunUntil(SquadFacade::IsInSquadRoom, 5);
    EXPECT_THAT(SquadFacade::PlayerIds(), ElementsAre(MyId(), ann.playerId, bob.playerId));
}

TEST_F(SquadCaptain, LeadsHisSquadIntoItsOwnRoomWhenHisLastMemberIsThereAndBack) {
    Squads::Found(*this);
    for (Guest* member : {&ann, &bob}) Squads::Enlist(*this, *member);
    Take(TO_CONSUMABLES).Take("--click btnToBattle");
    const auto start = *ann.Got(PhotonSquad::SQUAD_COMMANDS_EVENT_CODE).back().CustomData().As<PhotonSquad::SendData>();
    EXPECT_EQ(start.data, realtime::Value(realtime::Array{701, false}));
    FollowIntoBattle({&ann, &bob});
    Guest& stranger = AddGuest().Join(Client().CurrentRoom()->Name());

    for (int exchange = 0; exchange < 2; ++exchange) {  // before the team is asked for, and before the spawn
        for (Guest* guest : {&ann, &ann, &stranger}) Say(*guest, Command::READY);
        EXPECT_FALSE(BattleController::MyVehicle());
        Say(bob, Command::READY);
        Run(1);
    }
    const auto last = *ann.Got(PhotonSquad::SQUAD_COMMANDS_EVENT_CODE).back().CustomData().As<PhotonSquad::SendData>();
    EXPECT_EQ(std::pair(last.command, *last.data.As<int>()), std::pair(Command::START_BATTLE, Me().TeamId()));

    Take("--until battle --hold Tab 0.1 --click btnLeave --until results --wait 1");
    EXPECT_TRUE(SquadFacade::IsInSquadRoom());
    EXPECT_THAT(Read(), Contains("squad: members=3 ready=1"));  // the others still fight
    EXPECT_FALSE(ann.client.CurrentRoom()->CustomProperties().contains("spid"));

    for (Guest* member : {&ann, &bob}) member->Leave().Join("squad_1");
    Take("--click btnOkMain --click btnToBattle");
    ann.Leave();
    Take("--click scnb_Marrowgate_1").RunUntil(SquadFacade::IsInSquadRoom, 5);
    RunUntil([&] { return !SquadFacade::ContainsPlayer(int(ann.playerId)); }, 5);
}

TEST_F(SquadCaptain, HearsWithinSecondsThatAMemberIsOutWhoseGameWasClosedInTheBattle) {
    Squads::Found(*this);
    Squads::Enlist(*this, ann);
    Take(TO_CONSUMABLES).Take("--click btnToBattle");
    FollowIntoBattle({&ann});
    for (int exchange = 0; exchange < 2; ++exchange, Run(1)) Say(ann, Command::READY);
    Take("--until battle --hold Tab 0.1 --click btnLeave --until results --click btnOkMain --wait 8");
    EXPECT_THAT(Read(), Contains("squad: members=2 ready=1"));

    ann.Leave();
    server.Visit([&](backend::World& world) { world.platoons.Leave(ann.playerId); });  // as his next start does
    EXPECT_THAT(ReadMessage(5), Shows("Ann is no longer in the squad."));
    EXPECT_FALSE(SquadFacade::ContainsPlayer(int(ann.playerId)));
    const int questions = server.Count("/platoons/player/reject/invite");
    Run(10);
    EXPECT_EQ(server.Count("/platoons/player/reject/invite"), questions);
}

TEST_F(SquadCaptain, FightsOnWithoutAMemberWhoFailsOnTheWayIn) {
    Squads::Found(*this);
    for (Guest* member : {&ann, &bob}) Squads::Enlist(*this, *member);
    Take(TO_CONSUMABLES).Take("--click btnToBattle");
    FollowIntoBattle({&ann, &bob});
    Say(ann, Command::READY);
    Run(6);
    EXPECT_THAT(Read(), Contains("text: Waiting for Bob"));
    bob.Leave();
    Run(1);
    EXPECT_FALSE(BattleController::MyVehicle());
    Say(ann, Command::READY);
    EXPECT_NO_THROW(Take("--until battle"));
}

TEST_F(SquadCaptain, FightsWithoutAMemberWhoFallsSilentOnceTheBattleIsPaidFor) {
    Squads::Found(*this);
    Squads::Enlist(*this, ann);
    Take(TO_CONSUMABLES).Take("--click btnToBattle");
    FollowIntoBattle({&ann});
    Say(ann, Command::READY);
    EXPECT_NO_THROW(Take("--until battle"));
}

TEST_F(SquadCaptain, WaitsAgainForAMemberWhoComesBackInTime) {
    Squads::Found(*this);
    for (Guest* member : {&ann, &bob}) Squads::Enlist(*this, *member);
    Take(TO_CONSUMABLES).Take("--click btnToBattle");
    FollowIntoBattle({&ann, &bob});
    FollowIntoBattle({&bob});
    Say(ann, Command::READY);
    EXPECT_THAT(Squads::HeardBy(ann), Not(Contains(Command::START_BATTLE)));
    Say(bob, Command::READY);
    EXPECT_THAT(Squads::HeardBy(ann), Contains(Command::START_BATTLE));
}

TEST_F(SquadCaptain, MarksARoomThatHeJoinsUntilHisSquadIsIn) {
    Squads::Found(*this);
    Squads::Enlist(*this, ann);
    Get<Matchmaking::MatchMaker>().SetMatchmakerRules(engine::Json::Array());
    Guest& host = AddHost();
    Take(TO_CONSUMABLES).Take("--click btnToBattle");
    FollowIntoBattle({&ann});
    EXPECT_EQ(ann.client.CurrentRoom()->Name(), "Host");
    RunUntil([&] { return !GotBy(host, EventId::FirstRequestToMaster).empty(); }, 5);
    SendFrom(host, EventId::TakeYourTeamId, EventInfo_I(0));
    Say(ann, Command::READY);
    EXPECT_FALSE(host.client.CurrentRoom()->CustomProperties().contains("spid"));
}

TEST_F(SquadCaptain, WaitsHalfAMinuteForAMemberWhoIsCutOff) {
    Squads::Found(*this);
    for (Guest* member : {&ann, &bob}) Squads::Enlist(*this, *member);
    ann.Faults().isCut = bob.Faults().isCut = true;
    Run(5);
    EXPECT_FALSE(SquadFacade::IsAllPlayersReady());
    ann.Join("squad_1");
    Run(26);
    EXPECT_THAT(SquadFacade::PlayerIds(), ElementsAre(MyId(), ann.playerId));
    EXPECT_TRUE(SquadFacade::IsAllPlayersReady());
    EXPECT_FALSE(HasPlatoon(bob.playerId));
}

TEST_F(SquadCaptain, ComesBackAfterAShortCutOnEveryPage) {
    Squads::Found(*this);
    Squads::Enlist(*this, ann);
    for (const char* steps : {"--wait 0", "--click btnToBattle", "--click scnb_Marrowgate_1"}) {
        Take(steps);
        if (Client().IsConnected()) MyFaults().isCut = true;
        Run(5);
        EXPECT_EQ(SquadFacade::IsInSquadRoom(), SquadFacade::CurrentState() != State::RoomsListenState) << steps;
    }
    Take("--click btnToBattle");
    EXPECT_EQ(Squads::HeardBy(ann).back(), Command::GO_TO_BATTLE);
}

/// A restart ends all sockets and rooms, and nothing answers for a while. The platoons stay.
TEST_F(SquadCaptain, OpensTheRoomAnewForHisSquadAfterARestartOfTheServer) {
    Squads::Found(*this);
    Squads::Enlist(*this, ann);
    server.Rooms().Script("/session", Fault::Status(503).Times(6));
    ann.Faults().isCut = MyFaults().isCut = true;
    RunUntil([&] { return server.Rooms().RoomCount() == 0 && !Client().InRoom(); }, 5);
    RunUntil(SquadFacade::IsInSquadRoom, 30);
    Run(10);
    ann.Join("squad_1");
    Run(25);
    EXPECT_THAT(Read(), Contains("squad: members=2 ready=2"));
    EXPECT_TRUE(HasPlatoon(ann.playerId));
}

TEST_F(SquadCaptain, CutOffForGoodIsToldSoAndCanGoOn) {
    Squads::Found(*this);
    Take(TO_CONSUMABLES);
    server.Rooms().Script("/session", Fault::Status(401));
    MyFaults().isCut = true;
    Run(31);
    EXPECT_THAT(Read(), Shows("connection to the other players was lost"));
    EXPECT_EQ(Logged("Try reconnect"), 10);
    EXPECT_FALSE(HasPlatoon(MyId()));
    Take("--click okButton --click btnBack");
}

TEST_F(SquadCaptain, WhoseMemberNeverComesIntoTheBattleReturnsWithAMessage) {
    Squads::Found(*this);
    Squads::Enlist(*this, ann);
    Take(TO_CONSUMABLES).Take("--click btnToBattle");
    ann.Faults().isCut = true;
    EXPECT_THAT(ReadMessage(70), Shows("The battle could not begin without Ann."));
    Take("--click okButton").RunUntil(SquadFacade::IsInSquadRoom, 60);
}

TEST_F(SquadCaptain, WhoMeetsASilentMasterTakesHisSquadIntoARoomOfItsOwn) {
    Squads::Found(*this);
    Squads::Enlist(*this, ann);
    auto options = Get<Matchmaking::MatchMaker>().GetDefaultRoomOptions(MapId::scnb_Marrowgate_1, 1);
    options.customRoomProperties.erase(realtime::Key("spid"));
    options.isVisible = true;
    AddGuest().Create("trap", options);
    Take(TO_CONSUMABLES).Take("--click btnToBattle");
    const auto room = [this] { return Client().CurrentRoom() ? Client().CurrentRoom()->Name() : ""; };
    RunUntil([&] { return room() == "trap"; }, 30);
    RunUntil([&] { return Client().IsMasterClient() && room() != "trap"; }, 30);
    FollowIntoBattle({&ann});
    EXPECT_EQ(ann.client.CurrentRoom()->Name(), room());
    EXPECT_FALSE(Novaru::MessageBox::MessageBox::IsShown());
}

TEST_F(SquadCaptain, IsToldWhenTheRoomRefusesHim) {
    Squads::Found(*this);
    server.Visit([](backend::World& world) { world.platoons.Leave(MyId()); });
    MyFaults().isCut = true;
    EXPECT_THAT(Take("--wait 2").Read(), Shows("Cannot connect"));
    EXPECT_FALSE(SquadFacade::InSquad());
}

TEST_F(SquadCaptain, WithdrawsFromAPlatoonOfAnEarlierRun) {
    server.Visit([&](backend::World& world) {
        world.platoons.Create(MyId());
        world.platoons.Join(world.platoons.Of(MyId())->id, ann.playerId);
    });
    Squads::AskForNews(*this);
    Run(0.5);
    EXPECT_EQ(server.Count("/platoons/remove"), 1);
    EXPECT_FALSE(HasPlatoon(MyId()));
    EXPECT_THAT(Read(), Shows("has been dissolved"));
}

TEST_F(SquadCaptain, HearsNothingOfAnEarlierRunInWhichHeStayedAlone) {
    server.Visit([](backend::World& world) { world.platoons.Create(MyId()); });
    Squads::AskForNews(*this);
    Run(0.5);
    EXPECT_FALSE(HasPlatoon(MyId()) || Novaru::MessageBox::MessageBox::IsShown());
}

TEST_F(SquadCaptain, TwentySquadsLeaveNothingBehind) {
    static constexpr double SLACK_BYTES = 256 * 1024;
    const auto objectsAndBytesAfter = [this](int squads) {
        for (int squad = 0; squad < squads; ++squad) {
            Squads::Found(*this);
            Squads::Enlist(*this, ann);
            SquadFacade::LeaveSquad();
            ann.Leave();
            Run(0.2);
            server.ForgetReceived();
            log.clear();
        }
        return std::pair(engine::Object::LivingCount(), double(mallinfo2().uordblks));
    };
    const auto [objects, bytes] = objectsAndBytesAfter(1);
    EXPECT_THAT(objectsAndBytesAfter(20), Pair(Le(objects), Le(bytes + SLACK_BYTES)));
    EXPECT_FALSE(SquadFacade::MyPlayer()->OnFuelChanged.HasListeners());
}

}  // namespace
