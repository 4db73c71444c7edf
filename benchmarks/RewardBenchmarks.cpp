#include "VeteranInMenu.h"
#include "backend/Call.h"
#include "backend/rewards/RewardDay.h"
#include "game/ui/pages/GUIPager.h"

namespace {
void OpenPage(benchmark::State& state, std::string_view page) {
    VeteranInMenu game;
    for (auto _ : state) {
        GUIPager::SetActivePage(page);
        game.loop.RunFrameAhead(FRAME);
        GUIPager::ToMainMenu();
    }
}

void RewardCalendarOpens(benchmark::State& state) { OpenPage(state, "DailyBonus"); }
AIM(RewardCalendarOpens, Under, 5);

void RewardTasksOpen(benchmark::State& state) { OpenPage(state, "Quests"); }
AIM(RewardTasksOpen, Under, 5);

void RewardDayAfterTenYears(benchmark::State& state) {
    VeteranInMenu game;
    game.server.SetDaysAhead(backend::Calendar::MAX_DAYS_AHEAD);
    game.server.Visit([&](backend::World& world) {
        backend::Call first(world, world.accounts.Create("away"));
        backend::TurnRewardDay(first);
        const backend::Account& stored = first.Player();
        for (auto _ : state) {
            backend::Call call(world, stored);
            engine::Json& notes = backend::RewardState(call);
            notes.Set("day", notes["day"].AsInteger() - backend::Calendar::MAX_DAYS_AHEAD);
            backend::TurnRewardDay(call);
        }
    });
}
AIM(RewardDayAfterTenYears, Under, 2);
}  // namespace
