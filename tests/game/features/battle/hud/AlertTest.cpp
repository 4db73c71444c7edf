#include "support/Game.h"

TEST(Alert, MovesUpWhenAnOlderOneGoes) {
    Game game;
    const engine::Ref<engine::SceneObject> older = &game.Load("older: Alert timeToDestroy=2");
    const auto& newer = game.Load("newer at=0,-50: Alert");
    game.Run(1.8);
    EXPECT_EQ(newer.Position().y, -50);
    game.Run(1);
    EXPECT_FALSE(older);
    EXPECT_EQ(newer.Position().y, 0);
}
