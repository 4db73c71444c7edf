/*
 * Tries out what a bot does with mines, medical kits, grenades and drones. The fixture makes one
 * bot, raises the chance of each item to 100 and switches his brain off, so that events sent by
 * the tests are what sets him going. Some tests equip him and watch the inventory react, others
 * build a single consumable on his brain and ask CanUse and TryUse directly. Pick-ups, reloads,
 * wounds and respawns are the signals that make an item ready or spend it.
 */
#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/bots/SoldierBotController.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/consumables/BotDrone.h"
#include "game/features/battle/bots/consumables/BotFirstAid.h"
#include "game/features/battle/bots/consumables/BotGrenade.h"
#include "game/features/battle/bots/creation/BotCreator.h"
#include "game/features/battle/bots/settings/BotConsumableSettings.h"
#include "game/features/battle/items/BattleItem.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/config/GameData.h"
#include "support/Battle.h"

using namespace Bots;
using namespace testing;

namespace {
constexpr auto AGRESSOR = BotCreator::BotBehaviours::Agressor;
constexpr int MEDKIT = 1, GRENADE = 2, LANDMINE = 3, DRONE = 8, EXPLOSIVE_DRONE = 9;

/// One bot who stands still, and uses whatever he can. Only Vantorra's get consumables, but its templates are not here.
class BotConsumables : public Test, public Battle {
protected:
    BotConsumables() {
        for (const int id : {MEDKIT, GRENADE, LANDMINE, DRONE, EXPLOSIVE_DRONE}) SetChance(id, 100);
        // Both kits get the plain medkit's effect under their own codes. It is copied first,
        // because the table it comes from is changed in the loop.
        auto& effects = Get<GameData>().consumables.BotBonusEffects;
        const VehicleEffect healing = effects.at(MEDKIT);
        for (const int code : {BotFirstAid::CODE, BotFirstAidBig::CODE}) effects.Set(code, healing);
        brain.SetEnabled(false);
        // Named in full, as the test class has a Run too.
        Battle::Run(.5);
    }
    void SetChance(int id, int percent) {
        Get<BotConsumableSettings>().SettingsOf(AGRESSOR).GetSettingsByID(id)->SetChanceOfActivation(percent);
    }
    void EquipAsInVantorra() {
        // The game is switched only while the behaviour is set, which is when the consumables are
        // handed out. It must be switched back, or the rest would run as the other game.
        GameIdentity::SetCurrentGame(GameIdentity::Game::Vantorra);
        brain.SetBotBehaviour(AGRESSOR);
        GameIdentity::SetCurrentGame(GameIdentity::Game::Marrowgate);
    }
    void Respawn() { bot.MakeRespawn(true, true, false); }
    void PickUp() { Dispatcher::Send(EventId::ItemTaken, EventInfo_III(0, 0, bot.PlayerId())); }
    void Reload() { Dispatcher::Send(EventId::MainVehWeaponReloaded, EventInfo_I(bot.PlayerId())); }
    /// Whether he has healed himself.
    bool WoundTo(float share) {
        const int armor = int(share * float(bot.MaxArmor()));
        bot.SetArmor(armor);
        // Setting the armour is not enough: the event tells his consumables of the wound. The two
        // frames leave time for the healing that the comparison looks for.
        Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(bot.PlayerId(), armor));
        RunFrames(2);
        return bot.Armor() > armor;
    }
    static int Items() { return int(engine::Scenes::Current().Root().GetAllBelow<BattleItem>().size()); }

    // Initialised after the Battle base and before the constructor's body, which uses both. The
    // brain is read from the bot and has to stay below him.
    SoldierBotController& bot = Find("bots").Get<BotCreator>()->CreateBot(AGRESSOR, false);
    BotAI& brain = bot.Part<BotAI>();
};
}  // namespace

TEST_F(BotConsumables, AMineIsLaidAtALifesFirstPickUpUntilAllAreSpent) {
    PickUp();
    EXPECT_EQ(Items(), 0) << "Marrowgate's bots carry none";
    EquipAsInVantorra();
    // One mine a life, whatever the second pick-up, until three are laid; the fourth life adds
    // none. Laid mines stay in the scene, so the count adds up.
    for (const int mines : {1, 2, 3, 3}) {
        PickUp();
        PickUp();
        EXPECT_EQ(Items(), mines);
        Respawn();
    }
}

TEST_F(BotConsumables, TheBigKitHealsOnceALifeAndOutlastsAFailedDraw) {
    EquipAsInVantorra();
    const auto& uses = Listen(EventId::BotConsumableUsed);
    // Half of his armour is not yet low enough for the big kit, but a fifth is.
    EXPECT_FALSE(WoundTo(.5f));
    SetChance(MEDKIT, 0);
    EXPECT_FALSE(WoundTo(.2f));
    SetChance(MEDKIT, 100);
    EXPECT_TRUE(WoundTo(.2f));
    EXPECT_FALSE(WoundTo(.2f));
    // Four wounds and a single use, so the failed draw was not reported as one.
    EXPECT_THAT(uses, ElementsAre(EventInfo_II(900, 3).ToString()));
    Respawn();
    EXPECT_TRUE(WoundTo(.2f));

    // Used directly and not through the inventory, at 40 percent of his armour.
    BotFirstAid small(brain);
    bot.SetArmor(bot.MaxArmor() * 2 / 5);
    EXPECT_TRUE(small.CanUse() && small.TryUse());
    EXPECT_GT(bot.Armor(), bot.MaxArmor() * 2 / 5);
}

TEST_F(BotConsumables, AGrenadeNeedsATargetInRangeAndAReloadSinceTheLast) {
    BotGrenade grenade(brain);
    EXPECT_FALSE(grenade.CanUse());
    BotDispatcher::Instance->BotTakesDamage(bot.PlayerId(), Me().PlayerId());
    // Seven metres is too near and 21 too far. The fitting distance comes last and leaves the
    // player there for the throw that follows.
    for (const auto [metres, isInRange] : {std::pair{7.f, false}, {21.f, false}, {12.f, true}}) {
        Me().Owner().SetWorldPosition(bot.Position() + glm::vec3(0, metres, 0));
        EXPECT_EQ(grenade.CanUse(), isInRange) << metres;
    }
    EXPECT_TRUE(grenade.TryUse());
    EXPECT_FALSE(grenade.CanUse());
    Reload();
    EXPECT_TRUE(grenade.CanUse());
    RunUntil([] { return Items() == 1; }, 3);

    Get<GameData>().consumableInfos.erase(GRENADE);
    // A new grenade with the target still in range, so that only the erased entry can be what
    // forbids it.
    EXPECT_FALSE(BotGrenade(brain).CanUse());
}

TEST_F(BotConsumables, ABotThatWasHandedOverAndHasComeBackStillThrowsGrenades) {
    // Stands for the hand-over: equipping him again must restore the subscription, or the reload
    // would go unheard.
    brain.Inventory().Unsubscribe();
    EquipAsInVantorra();
    BotDispatcher::Instance->BotTakesDamage(bot.PlayerId(), Me().PlayerId());
    Me().Owner().SetWorldPosition(bot.Position() + glm::vec3(0, 12, 0));
    Reload();
    // Called by hand because the brain that would do it is switched off.
    brain.Inventory().Update();
    EXPECT_TRUE(bot.IsThrowing());
}

TEST_F(BotConsumables, DronesAreReadyAfterARespawnAndTheExplosiveOneAfterAReload) {
    BotDrone drone(brain);
    BotTurretDrone turretDrone(brain);
    BotExplosiveDrone explosiveDrone(brain);
    // A reload readies the explosive drone alone; the other two wait for a respawn, and each life
    // allows the plain one once.
    Reload();
    EXPECT_FALSE(drone.CanUse() || turretDrone.CanUse());
    EXPECT_TRUE(explosiveDrone.CanUse());
    Respawn();
    EXPECT_TRUE(turretDrone.CanUse());
    EXPECT_TRUE(drone.CanUse() && drone.TryUse());
    EXPECT_FALSE(drone.CanUse());
    EXPECT_TRUE(bot.IsThrowing());
}
