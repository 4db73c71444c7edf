#include "game/common/scene/MiscTools.h"

#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/ProfileTools.h"
#include "support/Game.h"

using namespace MiscTools;

TEST(MiscTools, ShowsTheSandboxToBeginnersWhileItIsOpen) {
    Game game;
    auto& gameData = game.Get<GameData>();
    auto& profile = game.Get<ProfileInfo>();
    const Objects inside{nullptr, &game.Load("free")}, outside{&game.Load("paid")};
    gameData.rules.playerSandboxLevel = 5;

    for (const auto [isOpen, experience, isInside] :
         {std::tuple{false, 0, false}, {true, 3499, true}, {true, 3500, false}}) {
        gameData.rules.isFreeSandboxRespawn = isOpen;
        profile.SetExperience(experience);
        CheckNewbieSandBoxState(inside, outside, gameData, profile);
        EXPECT_EQ(std::pair(inside[1]->IsActive(), outside[0]->IsActive()), std::pair(isInside, !isInside))
            << experience;
    }
    CheckBtnVipState({}, outside, true);
    EXPECT_FALSE(outside[0]->IsActive());
}

TEST(MiscTools, MasksAreMadeOfLayerKeys) {
    Stage stage;
    const int mask = GetLayerMask({LayerKey::Enemy, LayerKey::Water});
    EXPECT_EQ(mask, 1 << engine::Layers::Named("Enemy") | 1 << engine::Layers::Named("Water"));
    const int rest = ExcludeLayersFromMask(mask, {LayerKey::Water, LayerKey::Bonus});
    EXPECT_TRUE(CheckIfLayerInMask(rest, LayerKey::Enemy));
    EXPECT_FALSE(CheckIfLayerInMask(rest, LayerKey::Water) || CheckIfLayerInMask(rest, LayerKey::Bonus));

    auto& unit = stage.Load("unit\n  arm active=false\n    hand");
    ChangeLayersRecursively(unit, 9);
    for (const int noLayer : {-1, 32}) EXPECT_ANY_THROW(ChangeLayersRecursively(unit, noLayer));
    EXPECT_EQ(std::pair(unit.Layer(), unit.Below("hand")->Layer()), std::pair(9, 9));
}

TEST(MiscTools, ALabelWithoutAPriceOrColourCodesIsLeftAlone) {
    Stage stage;
    auto& label = *stage.Show("label: Text text=15 colors=false").Get<ui::TextMesh>();
    SetMoneySpecificColorForLabelIfCan(&label, {});
    SetMoneySpecificColorForLabelIfCan(&label, Novaru::Core::Prices::Common::Price());
    EXPECT_EQ(label.Text(), "15");
    EXPECT_THAT(stage.errors, testing::ElementsAre("Cant SetMoneySpecificColor. lbl or price is NULL"));
}
