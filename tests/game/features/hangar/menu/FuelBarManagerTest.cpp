#include "game/features/hangar/menu/FuelBarManager.h"

#include "game/features/hangar/bank/VipShopPage.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Game.h"

namespace {

struct FuelBar : testing::Test {
    FuelBarManager& Show(std::string_view bar = "FuelBarManager") {
        return *game.Show(fmt::format(R"(bar: {}
  emptyFuelCan at=5,7: Sprite image=fuel tiled=true
  commonFuelCan: Sprite image=fuel tiled=true
  vipFuelCan: Sprite image=fuel tiled=true)",
                                      bar))
                    .Get<FuelBarManager>();
    }
    float Cans(std::string_view strip) { return game.Find(strip).Size().x / 30; }
    ui::Sprite& SpriteOf(std::string_view name) { return *game.Find(name).Get<ui::Sprite>(); }

    Game game;
    ProfileInfo& profile = game.Until("options").Get<ProfileInfo>();
};

TEST_F(FuelBar, ShowsWholeCansAndDimsThoseThatThePlayerLacks) {
    const struct {
        bool isVip;
        double fuel;
        float filled, empty, vip, vipAlpha;
    } CASES[] = {{false, 7.9, 7, 10, 2, .3f},
                 {true, 12, 10, 12, 2, 1},
                 {true, 11.5, 10, 12, 1, 1},
                 {true, 10, 10, 12, 0, 1},
                 {false, 0.9, 0, 10, 2, .3f}};
    profile.SetMaxFuel(10);
    Show();
    for (const auto& each : CASES) {
        profile.SetIsPlayerVIP(each.isVip);
        profile.SetFuel(each.fuel);
        EXPECT_EQ(std::tuple(Cans("commonFuelCan"), Cans("emptyFuelCan"), Cans("vipFuelCan"),
                             SpriteOf("vipFuelCan").Color().a),
                  std::tuple(each.filled, each.empty, each.vip, each.vipAlpha))
            << each.fuel;
    }

    *VipShopPage::IsOnScreen = true;
    SpriteOf("vipFuelCan").SetAlpha(.7f);
    profile.SetFuel(5);
    EXPECT_EQ(SpriteOf("vipFuelCan").Color().a, .7f);

    profile.vehicleUpgrades[GameData::EXTRA_FUEL_VEHICLE_ID] = {};
    profile.SetMaxFuel(12);
    EXPECT_EQ(std::pair(Cans("vipFuelCan"), SpriteOf("vipFuelCan").Color().a), std::pair(0.f, 1.f));
}

TEST_F(FuelBar, FailsWithoutAStrip) {
    Show("FuelBarManager vipFuelCan=none");
    EXPECT_EQ(game.Logged("Some of fuel cans was not set"), 1);
}

TEST_F(FuelBar, ZephrineHasASpriteForEachCan) {
    profile.SetMaxFuel(10);
    profile.SetFuel(9);
    auto& bar = Show(
        "FuelBarManagerZP spaceBetweenCans=2 filledCanSpriteName=fuel emptyCanSpriteName=close "
        "disabledCanSpriteName=locked");
    const auto lastCans = [&] {
        return std::vector{SpriteOf("Can_08").ImageName(), SpriteOf("Can_09").ImageName(),
                           SpriteOf("Can_10").ImageName(), SpriteOf("Can_11").ImageName()};
    };
    EXPECT_THAT(lastCans(), testing::ElementsAre("fuel", "close", "locked", "locked"));
    EXPECT_EQ(game.Find("Can_11").Position(), glm::vec3(5 + 11 * 32, 7, 0));
    EXPECT_EQ(bar.GetFuelBonusBars(), (FuelBarManager::Sprites{&SpriteOf("Can_10"), &SpriteOf("Can_11")}));

    profile.SetIsPlayerVIP(true);
    profile.SetFuel(11);
    EXPECT_THAT(lastCans(), testing::ElementsAre("fuel", "fuel", "fuel", "close"));
}

}  // namespace
