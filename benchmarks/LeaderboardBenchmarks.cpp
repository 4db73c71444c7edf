/*
 * Hands the scores controller two periods of five full boards and runs the game frame by frame
 * until its task is over. Each iteration reports its slowest frame instead of the sum, since one
 * long frame is what a player notices.
 */
#include <ctime>

#include "VeteranInMenu.h"
#include "game/features/hangar/leaderboards/ScoresController.h"

namespace {
using engine::Json;
constexpr int ROWS = 21;

// Time of this thread only, so neither sleeping nor other threads count.
double ThreadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

/// Full boards for all areas of both periods.
Json FullStats() {
    Json rows = Json::Array(), areas;
    for (int place = 1; place <= ROWS; ++place) {
        const std::string name = fmt::format("A rather long name, number {}", place);
        // The scores fall with the place, from 999,999 for the first to 999,979 for the 21st.
        rows.Add(Json::Object({{"id", place}, {"nickName", name}, {"name", name}, {"score", 1'000'000 - place}}));
    }
    for (const char* area : {"world", "country", "region", "city", "clans"})
        areas.Set(area, Json::Object({{"leaderBoard", rows}}));
    return Json::Object({{"week", areas}, {"allTime", areas}});
}

/// The CPU time of the longest frame in which a veteran's box is filled, without a window.
void LongestFrameOfFillingTheLeaderboards(benchmark::State& state) {
    VeteranInMenu game;
    // The game's own first scores must be in, or their arrival could fall into a measured frame.
    game.RunUntil([] { return ScoresController::Instance->IsScoresReceived(); });

    for (auto _ : state) {
        double longest = 0;
        for (engine::Task<> filling = ScoresController::Instance->ScoresReceived(FullStats()); !filling.IsOver();) {
            const double start = ThreadSeconds();
            game.loop.RunFrameAhead(FRAME);
            longest = std::max(longest, ThreadSeconds() - start);
        }
        state.SetIterationTime(longest);
    }
}
}  // namespace

BENCHMARK(LongestFrameOfFillingTheLeaderboards)->UseManualTime()->Iterations(3);
static const bool HAS_AIM = (Aim::Under("LongestFrameOfFillingTheLeaderboards", 4), true);
