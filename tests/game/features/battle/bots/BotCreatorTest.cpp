/*
 * Covers how bots are made: which soldier, modules and decal they draw, how their level, looks and
 * team follow from who is in the room, and whether the templates and the matchmaker's settings can
 * supply them. The equipment functions are called directly with small catalogues or many draws,
 * and what must hold is checked on the set of results. The creator's own tests ask it for bots in
 * a running battle and read the data that they come out with.
 */
#include "game/features/battle/bots/creation/BotCreator.h"

#include "engine/animation/Animator.h"
#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/bots/SoldierBotController.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/creation/BotEquipment.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "support/Battle.h"

using namespace BotEquipment;
using namespace testing;

namespace {
BotCreator& Creator(Battle& battle) { return *battle.Find("bots").Get<BotCreator>(); }
}  // namespace

TEST(BotEquipment, DrawsASoldierOnSaleOfTheNearestGroup) {
    Stage stage;
    std::vector<std::shared_ptr<VehicleInfo>> catalogue;
    for (const int group : {1, 2, 3, 5, 6})
        catalogue.emplace_back(std::make_shared<VehicleInfo>())->vehicleGroup = group;
    // Takes groups 3 and 6 off sale, which leaves 1, 2 and 5.
    catalogue[2]->isHidden = catalogue[4]->isComingSoon = true;
    // Level 3 has lost its own group and goes to 2, one step away, not to 5, which is two away;
    // for level 4 it is the reverse. Level 99 gets the highest group on sale, while 100 gets the
    // first.
    for (const auto [level, group] : {std::pair{100, 1}, {-4, 1}, {2, 2}, {3, 2}, {4, 5}, {6, 5}, {99, 5}})
        EXPECT_EQ(DrawVehicle(catalogue, level)->vehicleGroup, group) << level;
    EXPECT_ANY_THROW(DrawVehicle({}, 1));
}

TEST(BotEquipment, UpgradesModulesByTheKindOfBot) {
    Battle battle;
    // A copy, since its upgrades are replaced and the pool's entry is shared.
    const auto info = std::make_shared<VehicleInfo>(*ShopItemPool<VehicleInfo>::Find(1));
    info->cannonUpgrades.clear();
    // Level n adds exactly n damage, so the gain in damage names the level that was drawn.
    for (int level = 1; level <= 10; ++level) info->cannonUpgrades.push_back({float(level), 0});
    const auto vehicle = engine::MakeOwned<UserVehicle>(info);
    const auto gainsOf = [&](BotBehaviours kind, bool byIndex) {
        std::set<float> gains;
        for (int draw = 0; draw < 200; ++draw) {
            // A fresh table for each draw, or the gains would pile up.
            ParameterTable table = BaseParameters(*info);
            if (byIndex) GiveModuleForBot(table, *info, UserVehicle::ModuleType::Cannon, kind);
            else GiveModuleForBot(*vehicle, table, UserVehicle::ModuleType::Cannon, kind);
            gains.insert(table.at(UserVehicle::UnitParameter::Damage) - info->baseDamage);
        }
        return gains;
    };
    EXPECT_THAT(gainsOf(BotBehaviours::Target, false), ElementsAre(0));
    EXPECT_THAT(gainsOf(BotBehaviours::Fighter, false), ElementsAre(4, 5));
    EXPECT_THAT(gainsOf(BotBehaviours::Agressor, false), ElementsAre(6, 7, 8, 9));
    // The variant that works from the catalogue entry reaches one level further for a Fighter than
    // the one for a user's vehicle.
    EXPECT_THAT(gainsOf(BotBehaviours::Fighter, true), ElementsAre(4, 5, 6));

    // No decal is available at level -1, and 0 stands for none.
    EXPECT_EQ(GiveBodykitIdForBot(ShopItemPool<Decal>::Known(), -1), 0);
    for (int draw = 0; draw < 50; ++draw)
        EXPECT_LE(ShopItemPool<Decal>::Find(GiveBodykitIdForBot(ShopItemPool<Decal>::Known(), 3))->AvailabilityLevel(),
                  3);
}

TEST(BotCreator, FitsItsBotsToThePlayers) {
    Battle battle;
    Battle::DataOf(battle.Me()).playerLevel = 8;
    Battle::DataOf(battle.Me()).newbie = false;
    // The players' mean is now 8.5, which becomes 8; a mean of 9.5 would become 10.
    Battle::DataOf(Battle::UnitOf(battle.AddPlayer())).playerLevel = 9;
    const TankData dressed = Creator(battle).CreateBotForRoom().Data();
    EXPECT_EQ(dressed.playerLevel, 8) << "halves go to the even neighbour";
    EXPECT_TRUE(dressed.patternId > 0 && dressed.decalId > 0);

    // With a newbie in the battle the bots come without pattern or decal. This is the second bot,
    // hence 901.
    Battle::DataOf(battle.Me()).newbie = true;
    const TankData plain = Creator(battle).CreateBotForRoom().Data();
    EXPECT_TRUE(plain.patternId == 0 && plain.decalId == 0);
    EXPECT_EQ(plain.playerId, 901);
}

TEST(BotCreator, SharesTheStrongBotsBetweenTheTeams) {
    Battle battle(Battle::Mode::Team, Battle::Start::InHangar);
    // Set in the hangar, so that the rules are in force when the battle is entered. Target and
    // Agressor get the same weight, so the number of strong bots differs from room to room.
    battle.Get<Matchmaking::MatchMaker>().SetMatchmakerRules(engine::Json::Parse(R"([{"battlesLimit": 1000000,
        "normalRoomChance": 1, "targetBotNormalRoomChance": 1, "agressorBotNormalRoomChance": 1}])"));
    battle.Enter();
    for (int room = 0; room < 4; ++room) {
        std::array<int, 2> strongOnes{};
        std::vector<int> bots;
        while (bots.size() < 9) {
            const SoldierBotController& bot = Creator(battle).CreateBotForRoom();
            // Adds 1 to the bot's team if he is an Agressor; a team id other than 0 or 1 would
            // throw.
            strongOnes.at(bot.TeamId()) += bot.Part<Bots::BotAI>().thisBotDifficult == BotBehaviours::Agressor;
            bots.push_back(bot.PlayerId());
        }
        EXPECT_NEAR(strongOnes[0], strongOnes[1], 1);
        // Empties the room, and the frames let the removal take effect, so that the next round
        // does not start with old bots in the balance.
        for (const int bot : bots) BotDispatcher::Instance->RemoveBot(bot);
        battle.RunFrames(2);
    }
}

TEST(BotCreator, GivesHisFeetThePaceOfHisAgent) {
    Battle battle;
    const SoldierBotController& bot = Creator(battle).CreateBotForRoom();
    // The animation's factor times the average run speed has to equal the speed at which the agent
    // moves him, or his feet would slide over the ground.
    EXPECT_FLOAT_EQ(bot.Animator().Engine().GetFloat("runFactor") * SoldierAnimator::AVERAGE_RUN_SPEED,
                    bot.Speed() * Bots::BotAI::PACE);
}

TEST(BotCreator, HasATemplateForEverySoldier) {
    Battle battle;
    ASSERT_EQ(ShopItemPool<VehicleInfo>::Known().size(), 12);
    for (const auto& info : ShopItemPool<VehicleInfo>::Known()) {
        // The template is found by the id in two digits, 1 as 01, and must itself carry the same
        // id. The fixed number of soldiers keeps the loop from passing on an empty pool.
        const auto& bot = battle.Load(fmt::format("bot: Marrowgate/BattleVehicles/BotVehicles/{:02}", info->id));
        EXPECT_EQ(bot.Get<SoldierBotController>()->VehicleId(), info->id);
    }
}

TEST(MatchmakerSettings, GiveEveryRoomAMixOfBots) {
    Stage stage;
    const engine::Json settings = stage.resources.ReadJson("server/options/MatchmakerSettings.json");
    // Every relation in every rule needs at least two kinds of bot with a weight above zero, or
    // its rooms would hold one kind only.
    for (const engine::Json& rule : settings["rules"].Items())
        for (const auto& [relation, weights] : Matchmaking::MatchmakerRule::FromDictionary(rule).botTypeChances)
            EXPECT_THAT(weights, Contains(Pair(_, Gt(0))).Times(Ge(2))) << relation;
    // Pins one entry of the settings that are read from disk, so a change of these weights has to
    // be made here too.
    EXPECT_THAT(Matchmaking::MatchmakerRule::FromDictionary(settings["rules"].Items()[0]).botTypeChances.at(-2),
                ElementsAre(Pair(_, 70), Pair(_, 30), Pair(_, 0)));
}
