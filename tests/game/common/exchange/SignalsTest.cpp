/*
 * Fires a declared and an undeclared signal: TryFire passes over the undeclared one, while Fire
 * throws.
 */
#include "game/common/exchange/SignalManager.h"
#include "support/Game.h"

TEST(Signals, OnlyTheStrictFormMindsAnUndeclaredOne) {
    Game game;
    auto& bus = game.Get<SignalBus>();
    EXPECT_NO_THROW(bus.Fire(SignalResponseBattleClosed{}));
    EXPECT_NO_THROW(bus.TryFire(ProductBoughtSignal{1}));
    EXPECT_THROW(bus.Fire(ProductBoughtSignal{1}), std::runtime_error);
}
