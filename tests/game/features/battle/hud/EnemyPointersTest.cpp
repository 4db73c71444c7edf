#include "game/features/battle/hud/marks/EnemyPointer.h"
#include "game/features/battle/hud/minimap/MinimapIcon.h"
#include "support/ItemRange.h"

using namespace engine;
using namespace testing;

namespace {
/// The arrows that show, by player id.
std::map<int, const SceneObject*> Arrows() {
    std::map<int, const SceneObject*> arrows;
    for (const auto* pointer : Scenes::Current().FindAll<EnemyPointer>())
        arrows[pointer->Vehicle()->PlayerId()] = &pointer->Owner();
    return arrows;
}

auto HasAlpha(int playerId, float alpha) {
    return Pair(playerId, ResultOf([](const SceneObject* arrow) { return arrow->Place().alpha; }, FloatEq(alpha)));
}
}  // namespace

TEST(EnemyPointers, OfTheFiveNearestThoseOutOfViewHaveArrowsThatFadeWithTheirRank) {
    ItemRange range;
    const glm::vec3 right = range.Me().Owner().Right();
    range.AddAt(range.Ahead(4));
    for (const float metres : {-9, 6, 7, 8, 12}) range.AddAt(range.Ahead(-1) + right * metres);
    range.Run(.3);
    ASSERT_THAT(Arrows(), ElementsAre(HasAlpha(3, .7f), HasAlpha(4, 1), HasAlpha(5, .9f), HasAlpha(6, .8f)));
    EXPECT_NEAR(Arrows()[3]->Position().x, -640, 1);
    EXPECT_NEAR(Arrows()[3]->Up().x, -1, .01);
    EXPECT_NEAR(Arrows()[4]->Up().x, 1, .01);

    Dispatcher::Send(EventId::SecondaryWeaponUsed, EventInfo_III(4, 0, 5));
    Dispatcher::Send(EventId::SecondaryWeaponUsed, EventInfo_III(range.Me().PlayerId(), 0, 6));
    BattleController::FindVehicle(5)->SetIsAvailable(false);
    range.Run(.3);
    ASSERT_THAT(Arrows(), ElementsAre(HasAlpha(3, .8f), HasAlpha(4, 1), HasAlpha(6, 1), HasAlpha(7, .7f)));
    EXPECT_EQ(std::pair(Arrows()[4]->Scale().x, Arrows()[6]->Scale().x), std::pair(1.f, 1.25f));
}

TEST(EnemyPointers, NewArrowsAndIconsAreDrawnOnlyInTheirPlaces) {
    ItemRange range;
    int drawn = 0, astray = 0;
    const auto look = [&] {
        for (const auto& [playerId, arrow] : Arrows()) ++(arrow->Position() == glm::vec3(0) ? astray : drawn);
        for (const MinimapIcon* icon : Scenes::Current().FindAll<MinimapIcon>())
            ++(icon->Owner().Child("image")->Position() == glm::vec3(0) ? astray : drawn);
    };
    FrameLoop::Current().onDraw.Add(On(look));
    range.AddAt(range.Ahead(-9) + range.Me().Owner().Right());
    range.Run(1);
    EXPECT_GT(drawn, 60);
    EXPECT_EQ(astray, 0);
}

TEST(EnemyPointers, AFriendWhoWasThereFirstLosesHisArrow) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    battle.Spawn(host, Battle::Describe(host));
    battle.Enter();
    const auto followed = [] {
        return std::ranges::count_if(Scenes::Current().FindAll<EnemyPointer>(Inactive::Too), &EnemyPointer::Vehicle);
    };
    EXPECT_EQ(followed(), 1);
    Battle::DataOf(battle.Me()).clanName = Battle::DataOf(Battle::UnitOf(host)).clanName = "Friends";
    Dispatcher::Send(EventId::MainTankAppeared);
    battle.RunFrames();
    EXPECT_EQ(followed(), 0);
}
