#include "support/ItemRange.h"

using namespace engine;
using namespace testing;

namespace {
/// The player is hit as often as a test likes, and never falls.
struct UnderFire : ItemRange {
    using Stage::Find;
    /// An attacker so many metres to the player's right and ahead of him.
    int AddAttacker(float right, float ahead) {
        return AddAt(Ahead(ahead) + Me().Owner().Right() * right).ActorNumber();
    }
    void Hit(int attackerId, int damage, bool isInvulnerable = false) {
        Dispatcher::Send(EventId::TankTakesDamage,
                         EventInfo_U({Me().PlayerId(), damage, attackerId, 0, glm::vec3(0), isInvulnerable}));
        Me().SetArmor(Me().MaxArmor());
    }
    ui::Sprite& Overlay(std::string_view owner) { return Find(owner).Below<ui::Sprite>("sprDamageEffectScreen"); }
    std::vector<std::string> ArcNumbers() {
        std::vector<std::string> numbers;
        for (const auto* label : Find("arcs").GetAllBelow<ui::TextMesh>()) numbers.push_back(label->Text());
        return numbers;
    }
};
}  // namespace

TEST(HitDisplays, EachOfFourAttackersHasAnArcThatPointsAtHimAndFades) {
    UnderFire range;
    const std::array attackers{range.AddAttacker(9, 0), range.AddAttacker(0, -9), range.AddAttacker(0, 9),
                               range.AddAttacker(-9, 0), range.AddAttacker(5, 5)};
    range.Hit(777, 9);
    Dispatcher::Send(EventId::TankTakesDamage, EventInfo_U({attackers[0], 8, attackers[1], 0, glm::vec3(0), false}));
    for (int damage = 1; const int attacker : attackers) range.Hit(attacker, damage++);
    range.Run(.4);
    EXPECT_THAT(range.ArcNumbers(), ElementsAre("1", "2", "3", "4"));
    const SceneObject& first = *range.Find("arc1").Child("wrapper");
    EXPECT_NEAR(first.Up().x, 1, .01);
    EXPECT_NEAR(range.Find("arc2").Child("wrapper")->Up().y, -1, .01);
    EXPECT_NEAR(first.Child("lblDamage")->Up().y, 1, .01);

    range.Hit(attackers[0], 50, true);
    range.Run(.76);
    EXPECT_THAT(range.ArcNumbers(), ElementsAre("0"));
    EXPECT_NEAR(first.Place().alpha, .48, .05);
    range.Run(.26);
    EXPECT_THAT(range.ArcNumbers(), IsEmpty());
}

TEST(HitDisplays, TheRimFollowsTheRecentDamageAndLeavesTheMiddleClear) {
    UnderFire range;
    const int attacker = range.AddAttacker(9, 0);
    const ui::Sprite& rim = range.Overlay("hits");
    range.Hit(attacker, range.Me().MaxArmor() / 8);
    const float half = rim.Color().a;
    range.Hit(attacker, range.Me().MaxArmor() / 8);
    EXPECT_GT(half, .3);
    EXPECT_NEAR(rim.Color().a, 2 * half, .01);
    const ui::Image& image = *rim.Image();
    const auto row = image.pixels.begin() + std::ssize(image.pixels) / 2;
    EXPECT_GT(row[0] >> 24, 200u);
    EXPECT_EQ(row[image.width / 4] >> 24, 0u);
    range.Hit(attacker, range.Me().MaxArmor() * 2);
    range.Run(1.5);
    EXPECT_FALSE(rim.Owner().IsActive()) << "a deadly hit would lie over the next life";
}

TEST(HitDisplays, TheSpareOverlaysAndTheSingleArrowFadeEachInTheirWay) {
    UnderFire range;
    range.Show("spare: Battle/SpareParts");
    const int attacker = range.AddAttacker(-30, 0);
    const ui::Sprite &flash = range.Overlay("flash"), &fixed = range.Overlay("fixedRim");
    const auto& arrow = range.Find("lastHit").Below<ui::Sprite>("indicator");
    BattleController::FindVehicle(attacker)->SetAttack(100);
    Battle::DataOf(range.Me()).newbie = true;
    range.Hit(attacker, 50);
    range.RunFrames(2);
    EXPECT_LT(glm::distance<4>(flash.Color(), glm::vec4(1, 90 / 255.f, 74 / 255.f, 128 / 255.f)), .01)
        << "the strongest colour";
    EXPECT_LT(arrow.Owner().Up().x, -.9);
    range.Run(.96);
    EXPECT_NEAR(fixed.Color().a, .5, .02);
    EXPECT_NEAR(arrow.Color().a, std::pow(.97, 50), .01);
    EXPECT_TRUE(flash.Owner().IsActive());

    range.Hit(777, 1);
    range.Run(1.5);
    EXPECT_NEAR(fixed.Color().a, .25, .02);
    range.Hit(attacker, 0);
    range.RunFrames();
    EXPECT_FALSE(fixed.Owner().IsActive());
    range.Run(2.5);
    EXPECT_FALSE(flash.Owner().IsActive());
}
