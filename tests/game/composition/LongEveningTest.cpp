// Battles on one map after the other, with the hangar between them, for as long as it is asked to.
#include <malloc.h>

#include "game/features/battle/bots/brain/AutoPlay.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/project/MapId.h"
#include "game/state/project/SceneLoader.h"
#include "support/BotBattle.h"

namespace {

/// For a long evening: EVENING_MINUTES=180 ./test EnduranceOnAllMaps
int Minutes() {
    const char* text = std::getenv("EVENING_MINUTES");
    return text ? std::atoi(text) : 0;
}

/// The game's own memory, the large blocks among it.
double UsedMegabytes() {
    const struct mallinfo2 memory = mallinfo2();
    return double(memory.uordblks + memory.hblkhd) / (1 << 20);
}

struct EnduranceOnAllMaps : testing::Test {
    static constexpr double FRAME = 0.05, SHORT_BATTLE = 8, LONGEST_BATTLE = 1000;

    Battle game{Battle::Mode::Deathmatch, Battle::Start::InHangar, Battle::Opponents::Bots, Battle::Ground::RealMaps};
    const double start = engine::Time().real;
    int days = 0;

    EnduranceOnAllMaps() {
        if (Minutes() == 0) game.Get<GameData>().rules.battleDuration = SHORT_BATTLE;
        Bots::AutoPlay::SwitchOn();
    }

    double PlayedMinutes() const { return (engine::Time().real - start) / 60; }

    void PlayOn(MapId map) {
        game.server.SetDaysAhead(++days);  // fills the tank
        SceneLoader::loadScene(std::string(engine::NameOf(map)));
        game.RunUntil([] { return bool(BattleController::Instance); });
        game.Until("battle");
        const double latestEnd = engine::Time().real + LONGEST_BATTLE;
        while (StatTable::State() != StatTable::TableState::BattleEnd && engine::Time().real < latestEnd)
            game.loop.RunFrameAhead(FRAME);
        game.Take("--click btnEnd --until results --click btnOkMain --wait 2");
        EXPECT_THAT(game.errors, testing::IsEmpty());
        game.log = std::vector<std::string>();
        game.server.ForgetReceived();
    }
};

}  // namespace

TEST_F(EnduranceOnAllMaps, TheLastBattleLeavesNoMoreThanTheEighth) {
    constexpr double SLACK_MEGABYTES = 5;
    const auto playRound = [&] {
        for (const auto map : BotBattle::Maps()) {
            PlayOn(map);
            fmt::print("battle {}, {}, {:.0f} min: {:.2f} MB\n", days, engine::NameOf(map), PlayedMinutes(),
                       UsedMegabytes());
        }
        return UsedMegabytes();
    };
    const double afterTheEighth = playRound();
    double now = playRound();
    while (PlayedMinutes() < Minutes() && !HasFailure()) now = playRound();
    EXPECT_NEAR(now, afterTheEighth, SLACK_MEGABYTES);
}
