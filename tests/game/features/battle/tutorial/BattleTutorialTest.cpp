/*
 * Plays the tutorial battle from start to end as a new player would and checks what the screen,
 * the arrow, the events and the saved account show on the way. Pupil supplies the player: Take
 * brings the game to a stage, AwaitMessageOf waits for a lesson's message, and Practise does what
 * it asks until it goes. The lessons come in a fixed order, so a test that is about a later one
 * has to play through those before it or start its routine by hand. The long parameterised test
 * covers the whole course with both kinds of hands; the others each take up one rule or edge case.
 */
#include "Pupil.h"
#include "engine/graphics/Camera.h"
#include "engine/input/KeyNames.h"
#include "engine/interface/Ui.h"
#include "engine/sound/Audio.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/battle/core/BattleWallet.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/battle/tutorial/BattleTutorialTanks_PC.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/events/EventPayloads.h"
#include "game/ui/pages/GUIPager.h"
#include "realtime/Client.h"
#include "support/Hud.h"

using namespace testing;
using Hands = Pupil::Hands;
using Lesson = Pupil::Lesson;
using Novaru::Global::Messages::VoiceRequiredMessage;

namespace {
// The wait before the click is needed because the skip button is not there yet while the greeting
// shows.
constexpr auto SKIP = "--until battle --wait 8 --click btnSkipLesson --until score";

/// What the tutorial announces, as the numbers of its lessons.
struct Announcements : engine::Service {
    // Nothing is replayed to a late listener, so call this before the lesson whose numbers are to
    // be checked has begun or ended.
    void Listen() {
        Dispatcher::Subscribe(EventId::BattleLessonStarted, engine::On<&Announcements::OnStarted>(this));
        Dispatcher::Subscribe(EventId::BattleLessonAccomplished, engine::On<&Announcements::OnAccomplished>(this));
        SignalManager::Bus->Subscribe<BattleTutorialStepCompletedSignal>(engine::On<&Announcements::OnSignal>(this));
    }
    void OnStarted(int lesson) { started.push_back(lesson); }
    void OnAccomplished(int lesson) { accomplished.push_back(lesson); }
    void OnSignal(const BattleTutorialStepCompletedSignal& signal) { signalled.push_back(signal.TutorialId); }
    // Numbers stay in order of arrival and repeats are kept, so a lesson announced twice fails an
    // exact comparison.
    std::vector<int> started, accomplished, signalled;
};

std::string TutorsWords() { return Pupil::Tutor().LblTutorMessage().Text(); }

// Interface coordinates have their origin in the middle of the screen. On a width of 1920 the left
// edge is at -960, and the panel counts as on screen as soon as its right side is beyond that.
bool IsPanelOnScreen(Pupil& pupil) {
    const engine::SceneObject& panel = *Pupil::Tutor().LblTutorMessage().Owner().Parent();
    return panel.IsActive() && ui::BoundsOf(panel).max.x > -pupil.Get<ui::Interface>().Size().x / 2;
}

// Waits for a target first, since the arrow has nothing to point at before that, and then gives it
// .9 seconds to turn. The arrow may be up to 20 degrees off.
void ExpectArrowInViewAndOnTarget(Pupil& pupil) {
    pupil.RunUntil([] { return Pupil::Tutor().ArrowTarget(); });
    pupil.Run(.9);
    const engine::SceneObject& arrow = *BattleCamera::Instance->Owner().Child("arrow");
    EXPECT_LT(engine::Angle(arrow.Forward(), Pupil::Tutor().ArrowTarget()->WorldPosition() - arrow.WorldPosition()),
              20);
    // A z above 0 means in front of the camera; without that check a point behind it could still
    // give x and y inside the rectangle.
    const glm::vec3 seen = engine::Camera::Main()->WorldToViewport(arrow.WorldPosition());
    EXPECT_TRUE(seen.z > 0 && ui::Rect({.2f, .2f}, {.8f, .9f}).Holds(seen));
    // Viewport runs from 0 to 1 and the interface is centred, so .75 across a width of 1920
    // becomes .25 * 1920 = 480. Only then can the point be compared with the bounds of the message
    // panel.
    const glm::vec2 point = (glm::vec2(seen) - .5f) * pupil.Get<ui::Interface>().Size();
    EXPECT_FALSE(ui::BoundsOf(pupil.Find("messagePanel")).Holds(point));
}

// Leaves the pupil just after the turret message has gone and before the one for the supply is
// awaited. Tests use that gap to change the scene.
void WalkAndLookRound(Pupil& pupil) {
    pupil.AwaitMessageOf(Lesson::move);
    pupil.Practise([&] { pupil.Walk(true); }, 6);
    pupil.AwaitMessageOf(Lesson::turret);
    pupil.Practise([&] { pupil.Turn({2, 0}); }, 3);
}

struct Lessons : TestWithParam<Hands> {};
}  // namespace

TEST_P(Lessons, ArePlayedAsTheMessagesSay) {
    const bool isTouch = GetParam() == Hands::Touch;
    Pupil pupil(GetParam());
    pupil.preferences.SetInt("AutoFire", 0);
    pupil.Take("--until battle");
    // Created once the battle is up and before the greeting ends, so that the end of lesson 0 is
    // still heard.
    auto& heard = pupil.services.Create<Announcements>();
    heard.Listen();
    const auto& voices = pupil.Heard<VoiceRequiredMessage>();

    // Taken before any input, as both the check on the idle stick and the length of the walk are
    // measured from here.
    const glm::vec3 start = Pupil::Me().Owner().WorldPosition();
    pupil.RunUntil([] { return Pupil::Tutor().TutorMessageVisible(); }, 10);
    const auto sounds = pupil.Get<engine::Audio>().WhatIsHeard();
    EXPECT_TRUE(std::ranges::any_of(sounds, [](const auto& sound) { return sound.voice.clip->Name() == "ChatLine"; }));
    pupil.AwaitMessageOf(Lesson::greetings);
    EXPECT_TRUE(IsPanelOnScreen(pupil));
    EXPECT_FALSE(pupil.scenes.Find("btnSkipLesson") || pupil.scenes.Find("btnFire") ||
                 pupil.scenes.Find("sprStaticGunSight"));
    if (isTouch) {
        // The stick is pushed while the greeting still shows, and the tank must stay within .5 of
        // its start.
        pupil.Practise([&] { pupil.Walk(true); }, 5);
        EXPECT_LT(glm::distance(start, Pupil::Me().Owner().WorldPosition()), .5) << "the stick is off";
    }

    pupil.AwaitMessageOf(Lesson::move);
    EXPECT_THAT(TutorsWords(), HasSubstr(isTouch ? "stick" : "W, A, S, D"));
    EXPECT_EQ(bool(pupil.scenes.Find("sprAlt")), !isTouch);
    pupil.Practise([&] { pupil.Walk(true); }, 6);
    // Practise lets go when the message disappears, so the distance shows how far the lesson makes
    // the player drive: between 7 and 9.
    EXPECT_NEAR(glm::distance(start, Pupil::Me().Owner().WorldPosition()), 8, 1);

    pupil.AwaitMessageOf(Lesson::turret);
    EXPECT_TRUE(pupil.scenes.Find(isTouch ? "sprHand" : "mouseSprite"));
    pupil.Practise([&] { pupil.Turn({2, 0}); }, 3);

    pupil.AwaitMessageOf(Lesson::pickUpBonus);
    // The pictures that belonged to the two earlier lessons must be gone by now.
    EXPECT_FALSE(pupil.scenes.Find("sprHand") || pupil.scenes.Find("mouseSprite") || pupil.scenes.Find("sprAlt"));
    ExpectArrowInViewAndOnTarget(pupil);
    const glm::vec3 supply = Pupil::Tutor().ArrowTarget()->WorldPosition();
    EXPECT_LT(glm::distance(supply, Pupil::Me().Owner().WorldPosition()), 12);
    const glm::vec3 seen = engine::Camera::Main()->WorldToViewport(supply);
    // The supply itself has to be visible, not just the arrow, so that the player sees at once
    // what is meant.
    EXPECT_TRUE(seen.z > 0 && ui::Rect({.3f, .1f}, {.9f, .9f}).Holds(seen));
    pupil.Practise([&] { pupil.FollowArrow(); }, 60);

    pupil.AwaitMessageOf(Lesson::killEnemies);
    EXPECT_EQ(BattleController::allVehicles->size(), 3u);
    ExpectArrowInViewAndOnTarget(pupil);
    // Ten idle seconds give the others time to drive off or to shoot, which the distance below and
    // the armour after the fight would show.
    pupil.Run(10);
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        EXPECT_LT(glm::distance(unit->Position(), Pupil::Me().Position()), 24) << "nobody runs away";
    pupil.Practise([&] { pupil.FollowArrow(); }, 60);
    EXPECT_EQ(Pupil::Me().Armor(), Pupil::Me().MaxArmor()) << "nobody shoots back";
    // The wallet of the battle must still equal the silver of the profile after the kills.
    EXPECT_EQ(BattleWallet::Instance->Silver(), pupil.Profile().Silver()) << "nobody pays for the lessons";
    EXPECT_EQ(Hud::Text("earnedExperience"), "0");

    pupil.Take("--until score --timeout 5");
    EXPECT_THAT(pupil.Read(), Contains("text: WELL DONE, RECRUIT!"));
    EXPECT_THAT(heard.started, ElementsAre(1, 2, 5, 8));
    // The numbers follow the messages awaited above: 0 greetings, 1 move, 2 turret, 5 pickUpBonus,
    // 8 killEnemies. The three lists differ on purpose: 0 is heard as accomplished but not as
    // started, and 2 sends no step signal.
    EXPECT_THAT(heard.accomplished, ElementsAre(0, 1, 2, 5, 8));
    EXPECT_THAT(heard.signalled, ElementsAre(0, 1, 5, 8));
    std::vector<int> lines(voices.size());
    std::ranges::transform(voices, lines.begin(), &VoiceRequiredMessage::VoiceEventId);
    // Just the second and third numbers depend on the hands. Further voice lines may be heard and
    // order does not matter, hence a superset.
    EXPECT_THAT(lines, IsSupersetOf({15, isTouch ? 54 : 55, isTouch ? 58 : 59, 20, 25, 65}));

    pupil.Take("--click btnEnd --until menu --wait 1");
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
    // The account on the server must already point to the next tutorial when the menu is reached.
    EXPECT_EQ(pupil.Account()["TutorialIndex"], int(Tutorials::goToBattle));
    EXPECT_EQ(pupil.Profile().Fuel(), 10);
    EXPECT_THAT(pupil.errors, IsEmpty());
    EXPECT_EQ(pupil.Logged("[ERROR]"), 0);
}

// The lambda gives each case a readable ending, as in
// BattleTutorial/Lessons.ArePlayedAsTheMessagesSay/Touch, which can be used in a test filter.
INSTANTIATE_TEST_SUITE_P(BattleTutorial, Lessons, Values(Hands::KeysAndMouse, Hands::Touch),
                         [](const auto& info) { return info.param == Hands::Touch ? "Touch" : "KeysAndMouse"; });

TEST(BattleTutorial, TheMessagesNameTheKeysOfTheKeyboardThatThePlayerHas) {
    Pupil pupil;
    *engine::keyboardLayout = {{engine::Key::W, "Z"}, {engine::Key::A, "Q"}};  // a French one
    pupil.Take("--until battle");
    pupil.AwaitMessageOf(Lesson::move);
    EXPECT_THAT(TutorsWords(), HasSubstr("Z, Q, S, D"));
    EXPECT_THAT(pupil.Read(), IsSupersetOf({"text: z", "text: q", "text: s", "text: d"}));
}

TEST(BattleTutorial, TheHandShowsTheSwipeUntilThePlayerHasTurned) {
    Pupil pupil(Hands::Touch);
    pupil.Take("--until battle");
    pupil.AwaitMessageOf(Lesson::move);
    pupil.Practise([&] { pupil.Walk(true); }, 6);
    pupil.AwaitMessageOf(Lesson::turret);
    const engine::SceneObject& hand = pupil.Find("handWrapper");
    // The pupil does not turn, so the hand has to go through its swipe again. Two passes tell a
    // repeating animation from one that plays once.
    for (int pass = 0; pass < 2; ++pass) {
        pupil.RunUntil([&] { return hand.Position().x >= 400; }, 15);
        EXPECT_GT(hand.Below<ui::Sprite>("sprHand").Color().a, .9);
        // The comparison is exact, so the hand must really be back at 0 in some frame; coming near
        // it is not enough.
        pupil.RunUntil([&] { return hand.Position().x == 0; }, 5);
    }
}

TEST(BattleTutorial, AfterASkipNoMessageComesOverTheTable) {
    Pupil pupil;
    pupil.Take("--until battle");
    pupil.AwaitMessageOf(Lesson::move);
    pupil.Practise([&] { pupil.Walk(true); }, 6);
    // Waits for the lesson alone and not for its message, so that the skip falls into the gap
    // between two messages.
    pupil.RunUntil([] { return BattleTutorial::CurrentBattleLesson() == Lesson::turret; });
    const std::string last = TutorsWords();
    Pupil::Tutor().Skip();
    // No frame runs between the skip and this check, so the battle has to be finished within the
    // call itself.
    EXPECT_TRUE(BattleController::IsBattleFinished()) << "no message had to slide out";

    pupil.Take("--until score --wait 3");
    // Unchanged words after three seconds at the table show that no later lesson has written its
    // message.
    EXPECT_EQ(TutorsWords(), last);
    EXPECT_FALSE(IsPanelOnScreen(pupil) || pupil.scenes.Find("btnSkipLesson"));
    EXPECT_THAT(pupil.errors, IsEmpty());
}

TEST(BattleTutorial, TurningAwayAndBackIsNoLookingRound) {
    Pupil pupil;
    pupil.Take("--until battle");
    pupil.AwaitMessageOf(Lesson::move);
    // The difference between frame and words is what is compared, because the words of the two
    // lessons differ in width themselves.
    const float frameWithKeys =
        pupil.Find("lblTutorMessage").Child("frame")->Size().x - pupil.Find("lblTutorMessage").Size().x;
    pupil.Practise([&] { pupil.Walk(true); }, 6);
    pupil.AwaitMessageOf(Lesson::turret);
    const float frame = pupil.Find("lblTutorMessage").Child("frame")->Size().x - pupil.Find("lblTutorMessage").Size().x;
    EXPECT_NEAR(frameWithKeys - frame, 160, 1) << "room for a picture of keys and its gap";

    // The view goes to 330, back to -330 and again to 330. That is a path of 1650 but nowhere more
    // than 330 from the start, and the lesson must not accept it. The next 330 leads to 660, which
    // is new ground, and the message goes.
    pupil.Take("--look 330 0 --look -660 0 --look 660 0");
    EXPECT_TRUE(Pupil::Tutor().TutorMessageVisible());
    pupil.Take("--look 330 0");
    EXPECT_FALSE(Pupil::Tutor().TutorMessageVisible());
}

TEST(BattleTutorial, BeforeAWallTheSupplyLiesOnThePlayersSideOfIt) {
    Pupil pupil;
    pupil.Take("--until battle");
    WalkAndLookRound(pupil);
    // The direction is taken after the looking round, as the wall has to stand across the view in
    // which the supply will appear.
    const glm::quat view = BattleCamera::Instance->Owner().WorldRotation();
    const glm::vec3 ahead = view * glm::vec3(0, 0, 1), here = Pupil::Me().Position();
    auto& wall = pupil.Load("wall: BoxCollider size=80,12,0.4");
    // Set up before the message for the supply is awaited, so that the wall is there when the
    // place is chosen.
    wall.SetWorldPosition(here + ahead * 2.f);
    wall.SetWorldRotation(view);
    pupil.AwaitMessageOf(Lesson::pickUpBonus);
    pupil.Run(1);
    // The dot product with the unit vector ahead gives the distance along the view. The wall
    // stands at 2, so a smaller value lies on the player's side of it.
    EXPECT_LT(glm::dot(Pupil::Tutor().ArrowTarget()->WorldPosition() - here, ahead), 2);
}

TEST(BattleTutorial, TheArrowMeansTheSupplyInViewAlsoWhenAnotherLayNearer) {
    Pupil pupil;
    pupil.Take("--until battle");
    WalkAndLookRound(pupil);
    const glm::vec3 back = BattleCamera::Instance->Owner().Forward() * -3.f;
    // Moves an existing item to at most 3 behind the player, nearer than the one in view. An arrow
    // that simply took the nearest would now point backwards.
    BonusDispatcher::BonusItems().front()->Owner().SetWorldPosition(Pupil::Me().Position() +
                                                                    glm::vec3(back.x, 1, back.z));
    pupil.AwaitMessageOf(Lesson::pickUpBonus);
    for (const double seconds : {1.5, 70.}) {  // the map is filled up in between
        pupil.Run(seconds);
        const engine::SceneObject* target = Pupil::Tutor().ArrowTarget();
        ASSERT_TRUE(target);
        // The depth must be above 5, which rules out the item behind, whose depth would be far
        // smaller.
        EXPECT_GT(engine::Camera::Main()->WorldToViewport(target->WorldPosition()).z, 5);
        EXPECT_LT(glm::distance(target->WorldPosition(), Pupil::Me().Position()), 11);
    }
}

TEST(BattleTutorial, TheArrowPointsUpToWhatLiesAheadAndDownToWhatLiesBehind) {
    Pupil pupil;
    pupil.Take("--until battle");
    WalkAndLookRound(pupil);
    pupil.AwaitMessageOf(Lesson::pickUpBonus);
    pupil.RunUntil([] { return Pupil::Tutor().ArrowTarget(); });
    const engine::SceneObject& view = BattleCamera::Instance->Owner();
    const engine::SceneObject& arrow = *view.Child("arrow");
    // The target is put ahead with 1 and behind with -1, at the same distance and height, so that
    // only the side changes.
    for (const float side : {1.f, -1.f}) {
        const glm::vec3 way = view.Forward() * side * 8.f;
        Pupil::Tutor().ArrowTarget()->SetWorldPosition(Pupil::Me().Position() + glm::vec3(way.x, 1, way.z));
        pupil.Run(3);
        // Heights are measured through the arrow's own camera, a sibling of the main one, because
        // the slant is to be judged in that picture.
        const auto& eye = *engine::Camera::Main()->Owner().Parent()->Child("arrowCamera")->Get<engine::Camera>();
        const auto heightOf = [&](const glm::vec3& point) { return eye.WorldToViewport(point).y; };
        // Compares a point .1 along the arrow with its origin. Ahead, the tip must be higher in
        // the picture; behind, it must be lower, and the negative difference times -1 is positive
        // again. One limit thus serves both sides.
        EXPECT_GT((heightOf(arrow.WorldPosition() + arrow.Forward() * .1f) - heightOf(arrow.WorldPosition())) * side,
                  .02);
    }
}

TEST(BattleTutorial, OverATargetTheMessageIsReadFirstAndItsWordsStay) {
    Pupil pupil;
    pupil.Take("--until battle");
    WalkAndLookRound(pupil);
    pupil.AwaitMessageOf(Lesson::pickUpBonus);
    pupil.RunUntil([] { return Pupil::Tutor().ArrowTarget(); });
    const engine::SceneObject& words = Pupil::Tutor().LblTutorMessage().Owner();
    const engine::SceneObject &panel = *words.Parent(), &frame = *words.Child("frame");
    // Turns interface coordinates back into viewport ones: a middle at 480 on a width of 1920
    // gives .25 + .5 = .75. The target is then put on the line of sight through the frame, 4 in
    // front of the camera.
    const glm::vec2 place = ui::BoundsOf(frame).Middle() / pupil.Get<ui::Interface>().Size() + .5f;
    Pupil::Tutor().ArrowTarget()->SetWorldPosition(engine::Camera::Main()->ViewportToWorld({place, 4}));

    const auto visibility = [&] { return std::min(panel.Place().alpha, words.Place().alpha); };
    pupil.Run(2);
    // After two seconds panel, words and frame must all be fully opaque, to give time for reading.
    EXPECT_EQ(std::min(visibility(), frame.Place().alpha), 1);
    pupil.Run(4);
    EXPECT_EQ(visibility(), 1);
    // Six seconds in, the frame alone has faded to about .6 so that the target shows through; the
    // words keep their full alpha.
    EXPECT_NEAR(frame.Place().alpha, .6, .1);
}

TEST(BattleTutorial, APickUpCountsAlsoWhileTheArrowHasNoTarget) {
    Pupil pupil;
    pupil.Take("--until battle");
    WalkAndLookRound(pupil);
    pupil.AwaitMessageOf(Lesson::pickUpBonus);
    // Loops over a copy, since removing an item may change the list that is being walked through.
    for (const auto& item : std::vector(BonusDispatcher::BonusItems().begin(), BonusDispatcher::BonusItems().end()))
        item->RemoveFromRoom();
    pupil.RunFrames(2);
    EXPECT_FALSE(Pupil::Tutor().ArrowTarget());

    const int health = int(Novaru::Core::Enums::BonusType::Health);
    // The pick-up is announced by hand with the player's own id, as no item is left to drive into.
    // The lesson must end on the event and not depend on a target.
    Dispatcher::Send(EventId::ItemTaken, EventInfo_III(health, 0, BattleController::MyPlayerId()));
    pupil.AwaitMessageOf(Lesson::killEnemies);
}

TEST(BattleTutorial, TheFireLessonsWaitForThreeShots) {
    for (const Hands hands : {Hands::KeysAndMouse, Hands::Touch}) {
        Pupil pupil(hands);
        pupil.preferences.SetInt("AutoFire", 0);
        pupil.Take("--until battle");
        auto& heard = pupil.services.Create<Announcements>();
        heard.Listen();
        auto& desktop = *Pupil::Tutor().Owner().GetBelow<BattleTutorialTanks_PC>();
        // Both objects run routines of their own, and both are stopped so that the normal course
        // does not go on beside the fire lesson. As this happens during the opening, no lesson has
        // been accomplished yet.
        Pupil::Tutor().StopAllRoutines();
        desktop.StopAllRoutines();
        // The touch version belongs to the tutorial itself, the one for keys and mouse to its
        // companion object.
        hands == Hands::Touch ? Pupil::Tutor().FireLesson() : desktop.FireLesson();
        pupil.AwaitMessageOf(Lesson::fire);
        // A second without a shot proves that the lesson does not end by itself.
        pupil.Run(1);
        EXPECT_THAT(heard.accomplished, IsEmpty());
        pupil.Practise([&] { pupil.Fire(true); }, 5);
        EXPECT_THAT(heard.accomplished, ElementsAre(6));
        // Just the touch version sends the step signal as well; with keys the event alone is
        // heard.
        EXPECT_EQ(heard.signalled.size(), hands == Hands::Touch ? 1u : 0u);
    }
}

TEST(BattleTutorial, LeavingEarlyCompletesItAndLeadsToTheLobby) {
    Pupil pupil;
    pupil.Take("--until battle --wait 100");
    EXPECT_FALSE(BattleController::IsBattleFinished()) << "he may take his time";
    EXPECT_TRUE(pupil.Get<realtime::Client>().OfflineMode());
    // The first save is refused once, so the completed flag can reach the account only if a later
    // save brings it again.
    pupil.server.Script("/player/save",
                        backend::Fault::Refuse(Novaru::Http::Error::INTERNAL_INVALID_NICKNAME).Times(1));
    const std::string leave = "--click btnBattleSettings --click btnExitToHangar";
    // Goes through the exit dialog twice: the first time the pupil stays, the second time he
    // leaves.
    pupil.Take(leave + " --click btnStay --wait 1 " + leave + " --until menu --wait 1");
    EXPECT_FALSE(pupil.Get<realtime::Client>().OfflineMode());
    EXPECT_EQ(pupil.Account()["CompletedTutorials"]["battleTutorial"], true) << "a later save carries the flag";

    pupil.Take("--click btnToBattle --until battle --timeout 30");
    // The next battle must be an ordinary one, without a tutorial object and with the connection
    // in use.
    EXPECT_FALSE(BattleTutorial::Instance || pupil.Get<realtime::Client>().OfflineMode());
}

TEST(BattleTutorial, ComesAgainAfterTheWindowWasClosedButNotAfterASkip) {
    // The folder is shared by all three players and declared first, so it outlives them and
    // carries the saved data from one start to the next.
    const TempFolder device;
    // This Pupil is a temporary and is destroyed at the end of the statement, which stands for
    // closing the window in the middle of the tutorial.
    Pupil(Hands::KeysAndMouse, device.path).Take("--until battle --wait 6");
    // Reaching the skip button here already proves that the tutorial has come again.
    Pupil(Hands::KeysAndMouse, device.path).Take(SKIP).Take("--click btnEnd --until menu --wait 1");
    Pupil third(Hands::KeysAndMouse, device.path);
    third.Take("--until menu --wait 1");
    EXPECT_EQ(third.Profile().TutorialIndex(), int(Tutorials::goToBattle));
    EXPECT_EQ(third.server.Count("/player/rejectNickName"), 0);
}
