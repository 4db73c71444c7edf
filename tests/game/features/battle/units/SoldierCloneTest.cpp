#include "game/features/battle/units/soldier/SoldierClone.h"

#include <random>
#include "engine/animation/Animator.h"

#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "realtime/objects/NetworkView.h"
#include "support/Battle.h"

using namespace engine;

namespace {
constexpr glm::quat NO_TURN{1, 0, 0, 0};

realtime::Array Update(glm::vec3 position, glm::vec2 controls = {0, 1}, glm::quat rotation = NO_TURN) {
    const glm::vec3 sight = position + glm::vec3(0, 1.3f, 50);
    return {position, rotation, controls, glm::vec2(0), sight, sight};
}

/// A battle with a friend's soldier on the field.
struct WithCopy : Battle {
    void Send(realtime::Array update) {
        guest.Stream(viewId, std::move(update));
        Run(.5);
    }

    Guest& guest = AddPlayer("Friend", 0, FIELD);
    SoldierController& copy = dynamic_cast<SoldierController&>(UnitOf(guest));
    const int viewId = copy.NetworkView()->ViewId();
};

class CopyAtRate : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Frames, CopyAtRate, testing::Values(30, 60, 144));
}  // namespace

TEST(StateBuffer, BlendsTheTwoStatesAroundAMomentAndNeverExtrapolates) {
    StateBuffer buffer;
    for (int i = 0; i < 25; ++i)
        buffer.Add({.timestamp = double(i), .pos = {i, 0, 0}, .rot = i % 2 ? NO_TURN : -NO_TURN, .controls = {i, 0}});
    buffer.Add({.timestamp = 23.5, .pos = {-1, 0, 0}});

    for (const auto& [moment, x] : std::map<double, float>{{0, 5}, {7, 7}, {23.25, 23.25f}, {24, 24}, {99, 24}})
        EXPECT_FLOAT_EQ(buffer.At(moment).pos.x, x) << moment;
    EXPECT_EQ(buffer.At(7.9).controls.x, 7);
    EXPECT_NEAR(Angle(buffer.At(7.5).rot, NO_TURN), 0, .1f);

    buffer.Add({.timestamp = 25, .pos = {80, 0, 0}});
    EXPECT_EQ(buffer.At(24.5).pos.x, 80) << "nobody slides to his spawn point";
}

TEST(SoldierClone, TheOwnerStreamsSixValuesTwentyTimesASecondWhileHeIsAvailable) {
    WithCopy battle;
    const auto count = [&] { return battle.guest.Got(realtime::event::STREAMS).size(); };
    battle.Run(.5);
    std::size_t before = count();
    battle.Run(2);
    EXPECT_NEAR(double(count() - before), 40, 2);

    realtime::StreamWriter writer;
    battle.Me().Part<SoldierClone>().OnWriteStream(writer);
    const realtime::Array values = writer.Take();
    ASSERT_EQ(values.size(), 6u);
    EXPECT_EQ(*values[0].As<glm::vec3>(), battle.Me().Position());
    EXPECT_EQ(*values[4].As<glm::vec3>(), battle.Me().CamSightPoint());

    battle.Me().SetIsAvailable(false);
    battle.Run(.5);
    before = count();
    battle.Run(1);
    EXPECT_EQ(count(), before);
}

/// The own soldier's real updates are replayed to a copy, beside him and late.
TEST_P(CopyAtRate, RunsEvenlyOverALateAndJitteringLineWithFeetThatHold) {
    WithCopy battle;
    const double frame = 1.0 / GetParam();
    const float run = battle.Me().Speed() * .15f;
    battle.Me().Owner().SetWorldPosition(FIELD + glm::vec3(0, 0, 5));
    battle.guest.Call(battle.viewId, "UpdateAnimatorParams", {battle.copy.PlayerId(), battle.Me().Speed(), 2.f});
    battle.guest.Call(battle.viewId, "Run", {battle.copy.PlayerId(), true});
    battle.Run(1);
    engine::Input::Current().ReportKey(Key::W, true);

    struct Letter {
        double sent, arrives;
        realtime::Array values;
    };
    std::deque<Letter> line;
    std::mt19937 dice(3);
    double nextSend = 0;
    const SceneObject& foot = *battle.copy.Owner().Below("leftFoot");
    std::optional<glm::vec3> planted;
    for (double time = 0; time < 4; time += frame) {
        const double now = battle.Client().Time();
        if (time >= nextSend) {
            nextSend += .05;
            realtime::StreamWriter writer;
            battle.Me().Part<SoldierClone>().OnWriteStream(writer);
            line.push_back({now, now + .2 + double(dice() % 31) / 1000, writer.Take()});
            line.back().values[0] = battle.Me().Position() + glm::vec3(0, 0, -5);
        }
        for (; !line.empty() && line.front().arrives <= now; line.pop_front()) {
            realtime::StreamReader reader(line.front().values);
            battle.copy.Clone().OnReadStream(reader, {.sentServerTime = line.front().sent});
        }
        const glm::vec3 from = battle.copy.Position();
        battle.loop.RunFrameAhead(frame);
        if (time < 1.5) continue;

        ASSERT_NEAR(glm::distance(from, battle.copy.Position()) / frame, run, run / 5);
        EXPECT_NEAR(glm::length(battle.copy.Velocity()), run, run / 5);
        if (foot.WorldPosition().y > .135f) planted.reset();
        else if (!planted) planted = foot.WorldPosition();
        else EXPECT_LT(glm::distance(*planted, foot.WorldPosition()), .05f);
    }
}

TEST(SoldierClone, RunsOnWithoutAStopHoweverLateAndUnevenlyHisUpdatesCome) {
    WithCopy battle;
    battle.guest.Faults() = {.delay = .4, .jitter = .2};
    int frames = 0, standing = 0, hops = 0;
    for (int update = 0; update < 300; ++update) {
        battle.guest.Stream(battle.viewId, Update(FIELD + glm::vec3(0, 0, .15f * float(update))));
        for (int frame = 0; frame < 3; ++frame) {
            const glm::vec3 from = battle.copy.Position();
            battle.loop.RunFrameAhead(1. / 60);
            if (update < 100) continue;
            ++frames;
            const float metres = glm::distance(from, battle.copy.Position());
            standing += metres < .01f;
            hops += metres > .1f;  // he runs 0.05 m a frame
        }
    }
    EXPECT_LT(standing, frames / 30);
    EXPECT_LT(hops, frames / 100);  // a busy machine may hold an update up
}

TEST(SoldierClone, BadUpdatesAndRespawnsAreDropped) {
    WithCopy battle;
    const glm::vec3 place = FIELD + glm::vec3(1, 0, 0), elsewhere = FIELD + glm::vec3(3, 0, 0);
    battle.Send(Update(place));
    ASSERT_EQ(battle.copy.Position(), place);

    for (const realtime::Array& update :
         {Update({NAN, 0, 0}), Update({0, 0, 1e6}), Update(elsewhere, {INFINITY, 0}),
          Update(elsewhere, {}, glm::quat(0, 0, 0, 0)), realtime::Array{elsewhere, 7}, realtime::Array{}}) {
        battle.Send(update);
        EXPECT_EQ(battle.copy.Position(), place);
    }

    const auto& respawns = battle.Listen(EventId::TankRespawned);
    const int id = battle.copy.PlayerId();
    for (const realtime::Array& call : {realtime::Array{glm::vec3(NAN), NO_TURN, true, false, id},
                                        {glm::vec3(1e6), NO_TURN, true, false, id},
                                        {elsewhere, NO_TURN, true, false, id + 1},
                                        {1, 2, 3, 4, 5}})
        battle.guest.Call(battle.viewId, "Respawn", call);
    battle.Run(.5);
    EXPECT_THAT(respawns, testing::IsEmpty());
}

TEST(SoldierClone, ARespawnedCopyIsHiddenAndCannotBeHitUntilItsStreamHasCaughtUp) {
    WithCopy battle;
    battle.Send(Update(FIELD));
    const glm::vec3 spawn = FIELD + glm::vec3(20, 0, 0);
    battle.guest.Call(battle.viewId, "Respawn", {spawn, NO_TURN, true, false, battle.copy.PlayerId()});
    battle.guest.Stream(battle.viewId, Update(spawn));
    battle.RunUntil([&] { return !battle.copy.IsVisible(); }, 1);

    battle.Run(.3);
    EXPECT_FALSE(battle.copy.IsVisible() || battle.copy.BodyCollider()->IsEnabled());
    battle.RunUntil([&] { return battle.copy.IsVisible(); }, .2);
    EXPECT_EQ(battle.copy.Position(), spawn);
    EXPECT_TRUE(battle.copy.BodyCollider()->IsEnabled() && battle.copy.CritCollider()->IsEnabled());
}

TEST(SoldierClone, TheClipsFollowHisSpeedAndReloadTime) {
    WithCopy battle;
    battle.guest.Call(battle.viewId, "UpdateAnimatorParams", {battle.copy.PlayerId(), 18.31f, 2.167f / 2});
    battle.Send(Update(FIELD, {.1f, .1f}));
    const Animator& animator = battle.copy.Animator().Engine();
    EXPECT_FLOAT_EQ(animator.GetFloat("speedFactor"), 1);
    EXPECT_FLOAT_EQ(animator.GetFloat("runFactor"), 18.31f * .15f / 3.243f);
    EXPECT_FLOAT_EQ(animator.GetFloat("reloadFactor"), 2);
    EXPECT_EQ(animator.GetFloat("yAxis"), 0) << "axes of a tenth are not yet a movement";
}
