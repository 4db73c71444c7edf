/*
 * Reads one JSON description of a consumable into two kinds of record, which differ in defaults
 * and in how they cope with a missing key, then loads lists of such descriptions into the
 * catalogue. The tests start from the same complete description and change or remove single keys,
 * so each difference in the result can be traced to one change. The last test puts the record into
 * a running game, where price and texts also depend on the profile and on the game's data.
 */
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/catalogue/consumables/ConsumableInfoCommon.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Game.h"

using namespace Novaru::Core::Consumables::Common;
using namespace Novaru::Core::Prices::Common;
using engine::Json;

namespace {

// The two effects are spelled differently on purpose of the tests: names may come in either case,
// and the modifier as a name or as a number. Both spellings have to give the same kinds.
Json Mine() {
    return Json::Parse(R"({"id": 40, "name": "Mine", "localizationKey": "", "position": 2, "availabilityLevel": 3,
        "isHidden": false, "isVip": true, "isSpecial": false, "isSuperWeapon": false, "isTutorial": false, "lifetime": 0,
        "price": {"value": 40, "currency": "gold"}, "countToBuy": 5, "maxInBattle": 2, "firstDelay": 0, "reloadTime": 9,
        "duration": 12, "icon": "landmine", "target": "enemy", "prefabName": "Landmine",
        "effects": [{"parameter": "Speed", "modifier": "Product", "value": 0.8, "duration": 1},
                    {"parameter": "attack", "modifier": 1, "value": 1.2}],
        "item": {"enabled": false, "radius": 4, "context": "Owner"}})");
}

}  // namespace

TEST(Consumables, TheTwoRecordsReadOneDescriptionEachInItsWay) {
    Stage stage;
    const ConsumableInfo played(Mine());
    const ConsumableInfoCommon listed(Mine());
    EXPECT_TRUE(stage.log.empty());
    // The played record raises a first delay of 0 to 0.01, while the listed one keeps the 0.
    EXPECT_EQ(played.firstDelay, 0.01f);
    EXPECT_EQ(listed.firstDelay, 0);
    // The description's item is switched off but has a radius of 4. The played record shows 0, and
    // the listed one keeps the 4 and gives -1 for the flight speed that is left out.
    EXPECT_EQ(played.radius, 0);
    EXPECT_EQ(listed.ItemData.radius, 4);
    EXPECT_EQ(listed.ItemData.flightSpeed, -1);
    // The effect asks for a duration of 1, but the consumable's own 12 wins.
    EXPECT_EQ(played.effects.at(0).Duration(), 12);
    EXPECT_EQ(played.effects.at(1).UI_Id(), 1040);
    EXPECT_EQ(listed.EffectsDataList.at(1).type, EffectDataParameterType::Attack);
    EXPECT_EQ(listed.EffectsDataList.at(1).modType, ModifierType::Product);
}

TEST(Consumables, AMissingEarlyKeyLosesWhatFollowsItOnlyInThePlayedRecord) {
    Stage stage;
    Json description = Mine();
    // The played record loses the price and the target that come after this key and keeps their
    // defaults, though targetType and prefabName are still filled. The listed record loses neither
    // its price nor its currency. Each kind logs its own error once.
    description.Remove("availabilityLevel");
    const ConsumableInfo played(description);
    EXPECT_EQ(played.Price(), SimplePrice(0, PriceCurrency::Silver));
    EXPECT_EQ(played.target, ConsumableTargetType::None);
    EXPECT_EQ(played.targetType, ConsumableTargetType::Enemy);
    EXPECT_EQ(played.prefabName, "Landmine");
    EXPECT_EQ(ConsumableInfoCommon(description).price, SimplePrice(40, PriceCurrency::Gold));
    EXPECT_EQ(stage.Logged("Hangar supply parsing errors!!!"), 1);
    EXPECT_EQ(stage.Logged("Hangar consumable parsing errors!!! consumable id = 40"), 1);
}

TEST(Consumables, TheCatalogueKnowsObjectsAndSingleEffectsAndRefusesDoubles) {
    Stage stage;
    Json boost = Mine();
    // The merge replaces the whole list of effects, so this one has a single effect where the
    // other has two. The prefab's name differs only in case.
    boost.Merge(Json::Parse(R"({"id": 41, "prefabName": "landmine", "effects": [{"parameter": "RoF"}]})"));
    const auto load = [](Json::List list) {
        return ConsumableCatalog::LoadConsumableInfos(Json::Object({{"consumables", Json::Array(list)}}));
    };
    const auto catalog = load({Mine(), boost}).value();
    // Both descriptions name a landmine, yet the only entry is the one with the id 40.
    EXPECT_THAT(catalog.MiscBattleItemID,
                testing::ElementsAre(std::pair(ConsumableCatalog::MiscGameItem::Landmine, 40)));
    // Only a consumable with a single effect is entered here, which leaves out 40 with its two.
    EXPECT_FALSE(catalog.BotBonusEffects.contains(40));
    EXPECT_EQ(catalog.BotBonusEffects.at(41).Type(), EffectDataParameterType::RoF);

    // A repeated id or an effect that is no object throws, whereas a value that isn't a list at
    // all gives an empty result.
    EXPECT_THROW(load({boost, boost}), std::exception);
    boost.Set("effects", Json::Array({7}));
    EXPECT_THROW(load({boost}), std::exception);
    EXPECT_FALSE(ConsumableCatalog::LoadConsumableInfos(Json::Object({{"consumables", 5}})));
}

TEST(Consumables, CostMoreForVeteransAndTellWhatTheyDo) {
    Game game;
    auto& gameData = game.Until("options").Get<GameData>();
    const ConsumableInfo& mine = gameData.consumableInfos.Add(40, ConsumableInfo(Mine()));
    // With this much experience the price is tripled, from 40 to 120, in the same currency.
    game.Get<ProfileInfo>().SetExperience(400'000);
    EXPECT_EQ(mine.Price(), SimplePrice(120, PriceCurrency::Gold));
    // Looked up by id in the game's data, which is why the record was added there first. An
    // unknown id counts as not VIP.
    EXPECT_TRUE(ConsumableInfo::IsVip(40));
    EXPECT_FALSE(ConsumableInfo::IsVip(99));
    EXPECT_FALSE(mine.IsEnabledByVipStatus());

    EXPECT_EQ(mine.LocalizedDescription(), "Mine");
    // A factor is shown as its distance from 1 in percent: 0.8 gives -20% and 1.2 gives +20%.
    EXPECT_EQ(mine.effects.at(0).BonusString(), "Speed: -20%");
    EXPECT_EQ(mine.effects.at(1).BonusString(), "Damage: +20%");
    EXPECT_EQ(gameData.consumableInfos.at(4).LocalizedDescription(), "Shield\nDamage taken: -50%");
}
