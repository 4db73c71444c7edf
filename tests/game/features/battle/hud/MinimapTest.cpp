#include "game/features/battle/hud/minimap/Minimap.h"

#include <glm/gtc/packing.hpp>

#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/battle/hud/minimap/MapPicture.h"
#include "game/features/battle/hud/minimap/MinimapIcon.h"
#include "game/features/battle/hud/minimap/RadarController.h"
#include "game/features/battle/hud/minimap/RadarPoint.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/report/BattleStanding.h"
#include "support/ItemRange.h"

using namespace engine;
using namespace testing;

namespace {
ui::Sprite& IconOf(int playerId) {
    return engine::Ref<MinimapTankIcon>(Minimap::Instance->GetItem(playerId))->Owner().Below<ui::Sprite>("image");
}
}  // namespace

TEST(Minimap, ASoldierAtACornerOfTheMapIsDrawnAtThatCornerOfThePicture) {
    Battle battle;
    const Guest& guest = battle.AddPlayer();
    const glm::vec3 low = battle.Find("MapCornerBL").WorldPosition(), high = battle.Find("MapCornerTR").WorldPosition();
    const ui::Rect picture = ui::RectOf(battle.Find("sprMap"));
    ASSERT_GT(std::abs((high.x - low.x) - (high.z - low.z)), 5) << "the map must not be square";
    EXPECT_NEAR(picture.Size().x / picture.Size().y, (high.x - low.x) / (high.z - low.z), .01);

    for (const auto& [place, corner] :
         {std::pair{high, picture.max}, {low, picture.min}, {{high.x, 0, low.z}, {picture.max.x, picture.min.y}}}) {
        Battle::UnitOf(guest).Owner().SetWorldPosition(place);
        Minimap::Instance->ShowIcon(guest.ActorNumber());
        battle.RunFrames();
        EXPECT_LT(glm::distance(glm::vec2(IconOf(guest.ActorNumber()).Owner().WorldPosition()), corner), .1);
    }
}

TEST(Minimap, IconsTellTheSidesApartAndComeAndGoWithWhatIsSeen) {
    ItemRange range;
    const int ownId = range.Me().PlayerId(), enemyId = range.AddAt(range.Ahead(9)).ActorNumber();
    const auto turret = range.Place<BaseTurret>("Turret", ItemRange::TURRET, range.Ahead(3));
    range.Run(.6);
    const SceneObject& icons = range.Stage::Find("itemsParent");
    ASSERT_THAT(icons.Children(), SizeIs(3));
    EXPECT_EQ(IconOf(ownId).ImageName(), "minimap_me");
    EXPECT_EQ(IconOf(enemyId).ImageName(), "minimap_enemy");
    EXPECT_FALSE(IconOf(enemyId).Owner().Child("radar")->IsActive());
    const glm::vec3 aim = range.Me().WeaponForward();
    EXPECT_GT(glm::dot(glm::vec2(IconOf(ownId).Owner().Child("radar")->Right()), Normalized(glm::vec2(aim.x, aim.z))),
              .99);

    Dispatcher::Send(EventId::BattleChatCommand, EventInfo_U({ownId, 1}));
    EXPECT_TRUE(IconOf(ownId).Owner().Parent()->Child("chatMessageWrapper")->IsActive());
    for (const int id : {ownId, enemyId}) Dispatcher::Send(EventId::HideEnemy, EventInfo_I(id));
    EXPECT_TRUE(IconOf(ownId).Owner().IsActiveInScene());
    EXPECT_FALSE(IconOf(enemyId).Owner().IsActiveInScene());
    turret->RemoveFromBattle();
    Dispatcher::Send(EventId::ShowEnemy, EventInfo_I(777));
    range.Run(.1);
    EXPECT_THAT(icons.Children(), SizeIs(2));
    EXPECT_EQ(range.Logged("Player 777 was not found"), 1);
    Dispatcher::Send(EventId::OnStatTableChangeVisibility, EventInfo_B(true));
    EXPECT_FALSE(icons.IsActiveInScene());
}

TEST(Minimap, WithoutCornersItSwitchesItselfOffAndADeathmatchHidesItsScores) {
    Battle battle;
    battle.RunFrames(3);
    battle.Find("MapCornerTR").SetName("elsewhere");
    const SceneObject& minimap = battle.Show(R"(
minimap: Battle/Minimap
  sprMinimapGradient size=300,400: Sprite
  battleCountGO
    ourTeamCount: Text
    enemyTeamCount: Text
)");
    battle.RunFrames();
    EXPECT_FALSE(minimap.IsActive());
    EXPECT_EQ(battle.Logged("Cant find corner objects for minimap"), 1);
    EXPECT_FALSE(minimap.Below("battleCountGO")->IsActive());
    EXPECT_EQ(minimap.Below("sprMinimapGradient")->Size(), glm::vec2(300, 319));
    struct Standing : BattleStanding {
        using BattleStanding::SetTeamScores;
    };
    Standing::SetTeamScores(0, 2.5);
    battle.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(Novaru::Global::Messages::TeamScoreChangedMessage{});
    EXPECT_EQ(minimap.Below<ui::TextMesh>("enemyTeamCount").Text(), "2.5");
}

TEST(Minimap, ThePictureShowsAHouseDarkWhereItStandsAndNothingThatMoves) {
    Stage stage;
    stage.Load(R"(
town: Scenery
  ground: MeshRenderer model=maps/course
  house at=6,0,8: MeshRenderer model=houses/cottage
  cloud at=-6,60,8: MeshRenderer model=houses/cottage
)");
    stage.Load("mover at=6,0,-8: MeshRenderer model=houses/cottage");
    const auto picture = DrawMapPicture("town", {{-12, -16}, {12, 16}}, {24, 32});
    const auto red = [&](std::size_t x, std::size_t y) {
        return glm::unpackUnorm4x8(picture->pixels.at(y * 24 + x)).r;
    };
    EXPECT_LT(red(18, 8), .55);
    for (const float ground : {red(6, 8), red(18, 24), red(6, 24)}) EXPECT_GT(ground, .6);
}

TEST(Radar, PointsLieAsTheOwnUnitSeesThemWithinItsRange) {
    ItemRange range;
    const auto& radar = range.Show("spare: Battle/SpareParts").Below<RadarController>("radar");
    Guest &near = range.AddAt(range.Ahead(50)), &far = range.AddAt(range.Ahead(0) + range.Me().Owner().Right() * 98.f);
    const engine::Ref<RadarPoint> ahead = radar.GetItem(near.ActorNumber()), beside = radar.GetItem(far.ActorNumber());
    const SceneObject &dot = *ahead->Owner().Child("mainPoint"), &farDot = *beside->Owner().Child("mainPoint");
    EXPECT_LT(glm::distance(ahead->Owner().Position(), {0, 50, 0}), .1);
    EXPECT_EQ(dot.Get<ui::Sprite>()->Color(), ui::Color(1, 0, 0));
    EXPECT_EQ(std::pair(dot.IsActive(), farDot.IsActive()), std::pair(true, false));
    beside->RedrawForALD();
    EXPECT_NEAR(beside->Owner().Position().x, 97.5, .01);
    EXPECT_TRUE(farDot.IsActive());

    Dispatcher::Send(EventId::SecondaryWeaponUsed, EventInfo_III(far.ActorNumber(), 0, range.Me().PlayerId()));
    Dispatcher::Send(EventId::SecondaryWeaponUsed, EventInfo_III(range.Me().PlayerId(), 0, near.ActorNumber()));
    EXPECT_EQ(std::pair(dot.Scale().x, farDot.Scale().x), std::pair(1.5f, 1.f));
    Battle::UnitOf(near).SetIsAvailable(false);
    EXPECT_FALSE(ahead->Owner().IsActive());
    far.Leave();
    range.Run(.3);
    EXPECT_FALSE(beside);

    EXPECT_FALSE(range.Show("second: Battle/SpareParts").Below("radar")->IsActive());
    EXPECT_EQ(range.Logged("more than one RadarController"), 1);
}
