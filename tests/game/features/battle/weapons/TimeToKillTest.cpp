/*
 * Works out for every pair of catalogue soldier and weapon how many body hits, and how much time,
 * the shooter needs against the base armour of the soldiers in its own vehicle group. The combined
 * parameters come from the calculator once per pair and are then held against each victim.
 */
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/VehicleInfo.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "support/Game.h"

using Novaru::Core::UnitsData::Common::UnitParameter;
using Novaru::Core::UPC::UnitParameterCalculator;

TEST(TimeToKill, WithinAGroupEveryWeaponKillsByBodyHitsInOneToThreeSecondsAndOneMagazine) {
    Game game;
    game.Veteran().Play("menu");
    const auto& soldiers = ShopItemPool<VehicleInfo>::Instance->Items();
    const auto& weapons = ShopItemPool<Decal>::Instance->Items();
    // With an empty catalogue the loops below would pass without checking anything.
    ASSERT_GE(soldiers.size() * weapons.size(), 12u * 8);

    for (const auto& shooter : soldiers)
        for (const auto& weapon : weapons) {
            auto& calculator = UnitParameterCalculator::Instance->NewCalculation();
            const auto table = calculator.FillBaseParameters(*shooter).FillDecalGains(weapon->Id()).Calculate();
            for (const auto& victim : soldiers) {
                if (victim->vehicleGroup != shooter->vehicleGroup) continue;
                SCOPED_TRACE(
                    fmt::format("{} with weapon {} at {}", shooter->vehicleName, weapon->Id(), victim->vehicleName));
                // Damage loses its fraction before the division: 100 armour against 34.9 damage
                // takes ceil(100 / 34) = 3 hits.
                const float hits = std::ceil(victim->baseArmor / std::floor(table.at(UnitParameter::Damage)));
                // The first shot costs no time, so 3 hits at 60 rounds a minute take 2 seconds.
                const float seconds = (hits - 1) * 60 / table.at(UnitParameter::RoF);
                EXPECT_GE(seconds, 1);
                EXPECT_LE(seconds, 3);
                EXPECT_LE(hits, table.at(UnitParameter::Magazine));
            }
        }
}
